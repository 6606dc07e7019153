#pragma once
#include "Framework/Port.h"

#include <string>

class IActor;
struct SkillDef;

// The main screen of a battle, as its scene drives it. BattleMainUi is one.
class IBattleHud {
public:
    virtual ~IBattleHud() = default;

    virtual void OnCameraViewModeChanged() {}
    virtual void OnSelectCharacterInTacticsMode(int /*slotIdx*/) {}    // -1: nobody
    virtual void StartSkillViewUiAnim(IActor& /*caster*/, const SkillDef&) {}
    virtual void HandleClickOptionBt() {}    // pauses the battle and asks whether to give up

    // What the scenario writes on it, by effects that bring texts into view.
    virtual void ShowActorBalloon(IActor&, const std::string& /*text*/, const std::string& /*soundId*/, float /*seconds*/) {}
    virtual void ShowPopupMessage(int /*x*/, int /*y*/, const std::string& /*sfxId*/, const std::string& /*text*/) {}
    virtual void ShowScreenText(
        const std::string& /*name*/, int /*x*/, int /*y*/, const std::string& /*sfxId*/, const std::string& /*text*/)
    {
    }
};

// Names, bars and numbers over the fighters, while the HUD has them.
class IBattleOverlays : public Port<IBattleOverlays> {
public:
    virtual ~IBattleOverlays() = default;

    virtual void ShowNameplates(bool) {}
    virtual void UpdateAllFontMoveSfxPos() {}    // numbers keep their place while the camera jumps
};
