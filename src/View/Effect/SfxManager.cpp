/*
 * Effects are made here by cloning a template under a 3D or 2D root, then started either by
 * handing them a pool or by Initialize. The load calls narrow down to LoadSfx: an id becomes a
 * path, a path a template, and a template a copy. Effects enter and leave m_sfxes through
 * RegisterSfx and UnregisterSfx; OnFrame starts the delayed ones from that list, and the group
 * unloads pick from it. The roots and the camera are looked up on first use and kept.
 */
#include "View/Effect/SfxManager.h"

#include "DB/SfxDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Layers.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/ContentReset.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(SfxManager)

AT_START([] {
    talk::showTextEffect = [](std::string_view text, std::string_view sfxId, Vec3 place) {
        const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById(sfxId);
        if (!sfx)
            return;
        sfx->GetObject().SetLocalPosition(place);
        sfx->SetParam(0, SfxLabelProperty(std::string(text)));
    };
})

SfxManager& SfxManager::Get()
{
    // Get relies on Add running OnCreated at once, since that is what sets Instance.
    if (!Instance)
        world::Create("SfxManager")->Add<SfxManager>();
    return *Instance;
}

void SfxManager::OnCreated()
{
    Instance = *this;
    ContentReset::parts[ContentReset::Effects].Add<&SfxManager::ResetContent>(this);
}

void SfxManager::RegisterEditingSfx(Sfx& sfx)
{
    if (std::ranges::find(m_editingSfxes, Ref<Object>(sfx.GetObject())) == m_editingSfxes.end())
        m_editingSfxes.push_back(sfx.GetObject());
}

void SfxManager::RegisterSfx(Sfx& sfx)
{
    // Asks Instance rather than Get, so an effect that registers never brings a manager into
    // being.
    if (Instance && std::ranges::find(Instance->m_sfxes, Ref<Sfx>(sfx)) == Instance->m_sfxes.end())
        Instance->m_sfxes.push_back(sfx);
}

void SfxManager::UnregisterSfx(Sfx& sfx)
{
    if (Instance)
        std::erase_if(Instance->m_sfxes, [&](const Ref<Sfx>& known) { return known.Unchecked() == &sfx; });
}

// ---- Making ----

Ref<Sfx> SfxManager::LoadSfxById(std::string_view sfxId, ISfxPool* pool)
{
    const std::string path = SfxDB::Get().FindSfxPrefabName(sfxId);
    QvDebug::Assert(!path.empty(), "Cannot find sfxId: " + std::string(sfxId));
    const Ref<Sfx> sfx = path.empty() ? MakeStandIn() : LoadSfxByResPath(path, 0, pool);
    QvDebug::Assert(bool(sfx), "Invalid sfx path(or SfxContainer NOT attached): " + path);
    if (!sfx)
        return {};
    sfx->m_sfxId = sfxId;
    if (path.empty()) {
        sfx->pool = pool;
        if (!pool)
            sfx->Initialize(false);
    }
    return sfx;
}

Ref<Sfx> SfxManager::LoadSfxBySfxId(std::string_view sfxId, ISfxPool* pool, SfxEventCallback cb)
{
    return LoadSfxByResPath(SfxDB::Get().GetSfxPrefabName(sfxId), 0, pool, std::move(cb));
}

Ref<Sfx> SfxManager::LoadTemplate(const std::string& resPath)
{
    const Ref<Object> object = assets::LoadTemplate(resPath);
    const Ref<Sfx> templ = object ? object->Get<Sfx>() : Ref<Sfx>();
    QvDebug::Assert(bool(object), "Invalid sfx path: " + resPath);
    QvDebug::Assert(!object || templ, "Prefab exists. but it has NO SfxContainer: " + resPath);
    return templ;
}

Ref<Sfx> SfxManager::LoadSfxByResPath(const std::string& resPath, float timeout, ISfxPool* pool, SfxEventCallback cb)
{
    return LoadSfx(LoadTemplate(resPath), timeout, pool, std::move(cb));
}

Ref<Sfx> SfxManager::LoadSfx(Ref<Sfx> templ, float timeout, ISfxPool* pool, SfxEventCallback cb)
{
    const Ref<Object> root = templ ? GetSfxRoot(*templ) : Ref<Object>();
    if (!root)
        return {};
    const Ref<Sfx> sfx = world::Clone(templ->GetObject(), root.Get())->Get<Sfx>();
    sfx->GetObject().SetLocalPosition({});
    sfx->_relatedScene = ISceneLoadingManager::Get().GetCurrSceneId();
    sfx->runtimeCreated = true;
    // The callback, and the decay time below, must be in place before the start, or events sent
    // during the start would find no listener.
    sfx->eventCallback = std::move(cb);
    if (timeout > 0)
        sfx->SetDecayTime(timeout);
    if (pool)
        sfx->pool = pool;    // which starts it
    else
        sfx->Initialize(false);
    return sfx;
}

void SfxManager::PreLoadSkillSfx(Ref<Sfx> templ)
{
    if (!templ)
        return;
    if (!_sfxPoolRoot)
        _sfxPoolRoot = world::Create("SfxPoolRoot", &GetObject());
    const Ref<Sfx> copy = world::Clone(templ->GetObject(), _sfxPoolRoot.Get())->Get<Sfx>();
    copy->SetActive(false);
    // Each call adds one more copy under the same template id, so three calls leave three sleeping
    // copies.
    _sfxPool[templ->GetObject().GetInstanceId()].push_back(copy);
}

static ClipRef MakeStandInClip()
{
    const auto clip = std::make_shared<Clip>();
    clip->name = "end";
    clip->length = 0.1f;
    clip->events.push_back({0, "AnimEvent_Impact", Value(0)});
    return clip;
}

Ref<Sfx> SfxManager::MakeStandIn()
{
    const Ref<Object> object = world::Create("Dummy SFX", GetSfxRoot(false).Get());
    object->Add<Animation>().AddClip(MakeStandInClip());
    Sfx& sfx = object->Add<Sfx>();
    sfx.runtimeCreated = true;
    sfx._relatedScene = ISceneLoadingManager::Get().GetCurrSceneId();
    return sfx;
}

// ---- Where they stand ----

Ref<Object> SfxManager::GetSfxRoot(const Sfx& sfx)
{
    return GetSfxRoot(sfx.GetObject().layer == layers::Find("UI"), sfx.m_layerForWidgets);
}

Ref<Object> SfxManager::GetSfxRoot(bool for2D, GuiLayer layer)
{
    if (!for2D) {
        if (!m_sfxRoot3D)
            m_sfxRoot3D = world::Find("SFX Root");
        return m_sfxRoot3D;
    }
    // Until a GuiManager exists this root stays empty, and LoadSfx then makes no 2D effect.
    if (!m_sfxRoot2D && GuiManager::Instance)
        m_sfxRoot2D = GuiManager::Get()._sfxSlot;
    QvDebug::Assert(bool(m_sfxRoot2D), "There is no place for effects among the screens.");
    return m_sfxRoot2D && layer > GuiLayer::_RootUi ? FindQueueRoot(layer) : m_sfxRoot2D;
}

Ref<Object> SfxManager::FindQueueRoot(GuiLayer layer)
{
    // Layer 20 gives queue 3020, the object "RQ3020" and panel depth 20. The name is the key by
    // which the next call finds the panel again.
    const int queue = int(layer) + 3000;
    const std::string name = "RQ" + std::to_string(queue);
    if (const Ref<Object> known = m_sfxRoot2D->FindChild(name))
        return known;
    const Ref<Object> made = world::Create(name, m_sfxRoot2D.Get());
    UIPanel& panel = made->Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = queue;
    panel.SetDepth(int(layer));
    return made;
}

Ref<Camera> SfxManager::FindCamera()
{
    if (!m_camera)
        m_camera = world::First<Camera>();
    return m_camera;
}

// ---- Each frame: those that wait for their beginning ----

void SfxManager::OnFrame()
{
    for (size_t i = 0; i < m_sfxes.size(); i++) {    // one that ends leaves the list
        const Ref<Sfx> sfx = m_sfxes[i];
        // Only a positive resumeTime marks an effect as waiting.
        if (!sfx || sfx->resumeTime <= 0 || sfx->GetState() == Sfx::State::Unloaded)
            continue;
        if (sfx->GetState() > Sfx::State::Initialized) {
            sfx->Unload();
        } else if (sfx->resumeTime < (float(clocks.game) - sfx->GetStartTime()) * sfx->GetPlaybackSpeed()) {
            // With a resumeTime of 2 and a playback speed of 2, the wait ends just after 1 second
            // of game time. Zero takes the effect out of the waiting ones, and the attachment is
            // updated before SetActive so that it appears in its place.
            sfx->resumeTime = 0;
            sfx->UpdateAttachment();
            sfx->SetActive(true);
            sfx->ApplyParticleSpeed();
        }
    }
}

// ---- Ending many ----

template<class Choose> void SfxManager::UnloadIf(Choose isChosen)
{
    // Walks a copy, because Unload can take effects out of m_sfxes during the loop.
    for (const Ref<Sfx>& sfx : std::vector(m_sfxes))
        if (sfx && isChosen(*sfx))
            sfx->Unload();
}

void SfxManager::UnloadSfx(const Ref<Sfx>& sfx)
{
    if (sfx)
        sfx->Unload();
}

void SfxManager::UnloadAllSfxes(SceneId sceneId)
{
    UnloadIf(
        [&](const Sfx& sfx) { return sfx._isDestorySceneLoading && (sceneId == SceneId::None || sceneId == sfx._relatedScene); });
}

void SfxManager::UnloadAllFontMove()
{
    UnloadIf([](const Sfx& sfx) { return sfx.isFontMove; });
}

void SfxManager::UnloadAllInfiniteSfxes(float safeTime)
{
    // A safeTime of 3 spares an endless effect that has played for 2. Effects not made at run time
    // stay as well.
    UnloadIf([&](const Sfx& sfx) { return sfx.runtimeCreated && sfx.IsInfiniteSfx() && sfx.GetLocalTime() > safeTime; });
}

void SfxManager::OnAppQuit()
{
    // All are silenced before the first is unloaded, including those that UnloadAllSfxes leaves
    // because _isDestorySceneLoading is off.
    for (const Ref<Sfx>& sfx : m_sfxes)
        if (sfx)
            sfx->Silence();
    UnloadAllSfxes(SceneId::None);
}
