/*
 * Turns the names written in effects into live objects, and holds helpers for widgets, lists of
 * effects and sounds. Both target searches first run Resolve, which swaps a braced name for what
 * its slot holds, and then try wider and wider places: the battle's actors, the inside of the
 * effect, the scene. The first hit ends the search, and effects whose top owner is runtimeCreated
 * do not reach the scene.
 */
#include "View/Effect/SfxUtil.h"

#include "Engine/Draw/Camera.h"
#include "Engine/Sound/AudioSource.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIWidget.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Battle/ActorProxy.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

#include <strings.h>

Ref<Sfx> SfxUtil::GetOwnerSfx(const Object& object) { return object.FindUp<Sfx>(); }

namespace {
    struct Target {
        bool isResolved = false;    // it stood in braces, and the slot was filled
        std::string name;
        Ref<Object> object;
    };

    // Effects that the game has loaded know objects by their names only.
    Target Resolve(Sfx& sfx, const std::string& targetName)
    {
        // Text without both braces comes back unresolved and is later searched as it stands.
        // "{hero}" has six characters, so four from index 1 give the slot name "hero".
        if (targetName.size() < 2 || targetName.front() != '{' || targetName.back() != '}')
            return {};
        const SfxParamSlot* slot = sfx.FindParamSlotByName(std::string_view(targetName).substr(1, targetName.size() - 2));
        if (!slot)
            return {};
        if (const auto* name = slot->Get<std::string>())
            return {true, *name};
        const auto* object = slot->Get<Ref<Object>>();
        // An object in the slot counts only while the top owner is not runtimeCreated; otherwise
        // the target stays unresolved and the callers go on with the braced text itself.
        if (object && *object && !sfx.GetTopOwnerSfx().runtimeCreated)
            return {true, {}, *object};
        return {};
    }

    ActorProxy* FindView(const Target& target)
    {
        // Plain names leave target.name empty, so the battle is asked only for names that came out
        // of a slot.
        IBattleSimulator* battle = target.name.empty() ? nullptr : IBattleSimulator_::Instance;
        IActor* actor = battle ? battle->FindIActorByName(target.name) : nullptr;
        return actor ? actor->GetProxy() : nullptr;
    }

    // Only an effect that belongs to a scene looks around in it.
    template<class T> Ref<T> FindInScene(Sfx& sfx, const std::string& name)
    {
        return sfx.GetTopOwnerSfx().runtimeCreated ? Ref<T>() : QvUtil::FindTypeInScene<T>(name);
    }
}

Ref<Object> SfxUtil::FindTargetTransform(Ref<Sfx> sfx, const std::string& targetName)
{
    if (!sfx)
        return {};
    const Target target = Resolve(*sfx, targetName);
    if (target.object)
        return target.object;
    if (const ActorProxy* view = FindView(target))
        return view->GetTransform();
    if (const Ref<Camera> camera = Camera::Main(); camera && strcasecmp(targetName.c_str(), "Camera") == 0)
        return camera->GetObject();
    // A name out of a slot means an actor or something in the scene, so the effect's own children
    // are searched only for unresolved text.
    if (!target.isResolved)
        if (const Ref<Object> inside = sfx->GetObject().FindDeep(targetName))
            return inside;
    if (sfx->GetTopOwnerSfx().runtimeCreated)
        return {};
    return world::Find(target.isResolved ? target.name : targetName);
}

Ref<CharacterModel> SfxUtil::FindTargetCharacterModel(Ref<Sfx> sfx, const std::string& targetName)
{
    if (!sfx)
        return {};
    const Target target = Resolve(*sfx, targetName);
    if (const auto* agent = dynamic_cast<CharacterAgent*>(FindView(target)))
        return agent->GetModel();
    if (!target.isResolved)
        if (const Ref<Object> inside = sfx->GetObject().FindDeep(targetName))
            if (const Ref<CharacterModel> model = inside->Get<CharacterModel>())
                return model;
    return FindInScene<CharacterModel>(*sfx, target.isResolved ? target.name : targetName);
}

std::string SfxUtil::ResolveBracedTargetName(Sfx& sfx, const std::string& targetName) { return Resolve(sfx, targetName).name; }

std::string SfxUtil::GetSfxGameObjectRelativePath(const Object& object)
{
    std::string path;
    // Builds the path from the bottom: "hand" first, then "arm/hand". The object with the Sfx ends
    // the walk and stays out of the path; without one the walk runs up to the root.
    for (const Object* step = &object; step && !step->Get<Sfx>(); step = step->GetParent())
        path = path.empty() ? step->name : step->name + "/" + path;
    return path;
}

// ---- Widgets ----

Vec3 SfxUtil::GetGameObjectCenter(const Object& object)
{
    const Ref<UIWidget> widget = object.Get<UIWidget>();
    return widget ? widget->GetWorldCenter() : object.GetPosition();
}

Vec3 SfxUtil::GetWidgetCenterOffsetFromPivot(const UIWidget& widget)
{
    const Vec2 pivot = widget.GetPivotOffset();
    // With a pivot offset of (0, 0), a widget of 100 by 40 gives (50, 20, 0); an offset of 0.5
    // both ways gives zero.
    return {(0.5f - pivot.x) * float(widget.GetWidth()), (0.5f - pivot.y) * float(widget.GetHeight()), 0};
}

Ref<UIPanel> SfxUtil::FindOwnerPanel(const Object& object)
{
    const Ref<UIWidget> widget = object.FindDown<UIWidget>();
    return widget ? widget->GetPanel() : nullptr;
}

// ---- Many effects ----

void SfxUtil::SafeDecay(const std::vector<Ref<Sfx>>& sfxes)
{
    for (const Ref<Sfx>& sfx : sfxes)
        if (sfx)
            sfx->Decay();
}

void SfxUtil::SetSfxesPlaybackSpeed(const std::vector<Ref<Sfx>>& sfxes, float speed)
{
    for (const Ref<Sfx>& sfx : sfxes)
        if (sfx)
            sfx->SetPlaybackSpeed(speed);
}

void SfxUtil::ForceDecayIfHasNoTimeout(std::vector<Ref<Sfx>>& sfxes)
{
    for (Ref<Sfx>& sfx : sfxes)
        if (sfx && ForceDecayIfHasNoTimeout(*sfx))
            sfx = nullptr;
}

bool SfxUtil::ForceDecayIfHasNoTimeout(Sfx& sfx)
{
    if (sfx.GetDecayTime() == 0) {
        sfx.Decay();
        return false;
    }
    const bool waits = sfx.resumeTime > 0;
    if (waits)
        sfx.Unload();
    return waits;
}

// ---- Sound ----

static Ref<AudioListener> FindListener()
{
    // Kept between calls. When it is empty the scene is searched, and failing that a listener is
    // added to the main camera, or else to the first camera found.
    static Ref<AudioListener> listener;
    if (!listener)
        listener = world::First<AudioListener>();
    const Ref<Camera> camera = listener ? nullptr : Camera::Main() ? Camera::Main() : world::First<Camera>();
    if (camera)
        listener = camera->GetObject().Add<AudioListener>();
    return listener;
}

Ref<AudioSource> SfxUtil::PlaySound(AudioClipRef clip, bool isLoop, float volume, float pitch)
{
    // A missing clip or a volume of 0 stops here, before a listener could be added to a camera for
    // nothing.
    const Ref<AudioListener> listener = clip && volume != 0 ? FindListener() : nullptr;
    // Calls share the listener's one source: a new loop replaces the clip of the one before, and
    // SetPitch acts on the source as a whole.
    const Ref<AudioSource> source = listener ? Ref<AudioSource>(listener->GetObject().GetOrAdd<AudioSource>()) : nullptr;
    if (!source || !source->IsEnabled())
        return nullptr;
    source->SetPitch(pitch);
    if (!isLoop) {
        source->PlayOnce(std::move(clip), volume);
        return source;
    }
    source->SetClip(std::move(clip));
    source->SetVolume(volume);
    source->SetLoop(true);
    source->Play();
    return source;
}
