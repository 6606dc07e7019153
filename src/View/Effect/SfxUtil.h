#pragma once
#include "Engine/Sound/AudioClip.h"
#include "View/Effect/Sfx.h"

class AudioSource;
class CharacterModel;
class UIPanel;
class UIWidget;

// What the texts of clips and command lines mean by a name. "{hero}" stands for what was put into the effect's slot "hero": the
// name of an actor, or an object.
namespace SfxUtil {
    Ref<Sfx> GetOwnerSfx(const Object& object);    // on the object or above it

    // An actor of the battle, "Camera", or something inside the effect. Effects that stand in a scene also find what is there.
    Ref<Object> FindTargetTransform(Ref<Sfx> sfx, const std::string& targetName);
    Ref<CharacterModel> FindTargetCharacterModel(Ref<Sfx> sfx, const std::string& targetName);
    std::string ResolveBracedTargetName(Sfx& sfx, const std::string& targetName);    // empty when its slot holds no name
    std::string GetSfxGameObjectRelativePath(const Object& object);                  // within its effect: "arm/hand"

    Vec3 GetGameObjectCenter(const Object& object);                 // of its widget, if it has one
    Vec3 GetWidgetCenterOffsetFromPivot(const UIWidget& widget);    // in its own units
    Ref<UIPanel> FindOwnerPanel(const Object& object);              // of the first widget there or below

    // For many at once. Those that have gone are passed over.
    void SafeDecay(const std::vector<Ref<Sfx>>& sfxes);
    void SetSfxesPlaybackSpeed(const std::vector<Ref<Sfx>>& sfxes, float speed);
    // Ends those that would never end, and those that have not begun, which leave the list empty in their place. The others end
    // in their time.
    void ForceDecayIfHasNoTimeout(std::vector<Ref<Sfx>>& sfxes);
    bool ForceDecayIfHasNoTimeout(Sfx& sfx);    // true: it had not begun and has gone

    // At the listener's ears, whatever volumes the player has chosen. None when nobody listens.
    Ref<AudioSource> PlaySound(AudioClipRef clip, bool isLoop = false, float volume = 1, float pitch = 1);
}
