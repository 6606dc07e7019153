#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"

#include <functional>

// An effect or a cut scene that a scenario plays: at a beacon, on an actor, or anywhere.
struct ScenarioSfx {
    std::string sfxId;
    std::string beaconFullName;    // empty: none
    IActor* actor = nullptr;
    AttachmentSite attachSite{};
    SfxAttachType attachType{};
    std::vector<std::string> paramKeys, paramValues;
    bool showSkipBt = false;
    std::function<void()> onCutsceneStart;    // may be missing
    std::function<void(bool isSkipBtShown)> onDestroy;
};

// One line that somebody says.
struct ScenarioTalk {
    IActor* actor = nullptr;    // none: only the title says who speaks
    std::string title, text;    // "[101,102]": entries of the chapter dialogs
    float waitTime = 0, typewriteTimeFactor = 0;
    bool hasNextTalk = false;    // the next line follows at once
    ActorTalkLookType lookType{};
};

// What scenarios show in the battle's scene and on its screen. It is its own null form: without them nothing is shown.
class IScenarioView {
public:
    virtual ~IScenarioView() = default;

    virtual bool HasBattleScene() const { return false; }
    virtual std::string GetPlayerName() const { return {}; }

    // Calls back once: when the line is over, or when it is terminated.
    virtual void StartDialog(const ScenarioTalk&, std::function<void()> /*onEnd*/) {}
    virtual void TerminateDialog(bool /*keepDialogUiActivated*/) {}
    virtual void ShowActorBalloon(IActor&, const std::string& /*text*/, const std::string& /*soundId*/, float /*seconds*/) {}
    virtual void ShowPopupMessage(int /*x*/, int /*y*/, const std::string& /*sfxId*/, const std::string& /*text*/) {}
    // One text for each name; an empty one takes it away.
    virtual void ShowScreenText(
        const std::string& /*name*/, int /*x*/, int /*y*/, const std::string& /*sfxId*/, const std::string& /*text*/)
    {
    }

    // From how dark it is now to the given opacity. Without a colour it keeps the one it has.
    virtual void FadeScreen(std::optional<Color>, float /*alpha*/, float /*seconds*/, std::function<void()> onEnd)
    {
        if (onEnd)
            onEnd();
    }
    virtual void LoadSfx(const ScenarioSfx&) {}
    virtual void SetCameraView(const std::string& /*viewName*/) {}
    virtual void ShowHideUI(bool /*show*/) {}    // the reason is BattleUiHideReasons::ByTriggerSystem
    virtual void ShowMeshPart(IActor&, const std::string& /*meshName*/, bool /*show*/) {}
    virtual void PlaySoundId(const std::string& /*soundId*/, float /*volume*/, float /*pitch*/) {}
};
