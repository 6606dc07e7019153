#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Object.h"
#include "View/GUI/Base/ButtonFindParam.h"

#include <functional>

enum class TutorialTrickType : int;

ENUM(TutorialNpcType, int, AideNPC, InnNPC, BarrackNPC, ForgeNPC, EmbassyNPC, Player)
// Where a step takes the player before it shows: see TutorialUtil.
ENUM(TutorialShortcutType, int, None, Home, Shop, CharacterList, ChapterMap, GuildLobby, Character, GuildSiegeCraft)

// ShowQuestNpc: the inhabitant with a quest stays in view. UseLongTouch: a short touch of the hole is not enough.
ENUM(TutorialStepFlags, int, None, ShowQuestNpc = 1, UseLongTouch = 2, PlayChapterIntro = 4)
FLAGS(TutorialStepFlags)
// HeroLvMax: the hero of the hole cannot grow beyond the player's level. ButtonDisabled: its button.
ENUM(TutorialBranchConditions, int, None, HeroLvMax = 1, ButtonDisabled = 2)
FLAGS(TutorialBranchConditions)
ENUM(TutorialBranchActions, int, None, GoToStep = 1)
FLAGS(TutorialBranchActions)

// One step of a tutorial: where to go, what is said, what to touch, and how it ends. A template in content/Tutorial says it all;
// what is drawn inside of the step shows as long as the step lasts:
//
//   =ToMap: .step npcSay=튜토리얼_101_지도 holeTargetId=Explore
class TutorialStep : public Component {
public:
    bool IsNpcSay() const { return !_npcSay.empty(); }
    bool HasButtonHole() const { return !_holeTargetId.empty(); }
    bool NeedTouch() const { return IsNpcSay() || HasButtonHole() || _waitTouch; }
    bool CanSkipNpcSay() const { return IsNpcSay() && !HasButtonHole() && !_waitTouch && _uiIdWaitClose.empty(); }
    bool TargetsPartyHero() const;    // one of the default party, by its slot
    bool UsesLongTouch() const { return Has(_specialFlags, TutorialStepFlags::UseLongTouch); }
    bool WaitsForTouch() const { return _waitTouch; }
    const std::string& GetAwaited() const { return _uiIdWaitClose; }    // the screen or effect that ends it; empty: none
    ButtonFindType GetHoleTargetType() const { return _holeTargetType; }
    // Where it goes on in place of the next step, or none.
    Ref<TutorialStep> GetBranch() const;
    const Ref<TutorialStep>& GetBranchStep() const { return _branchStep; }    // whether it goes there or not

    void OnEnter(std::function<void()> onComplete);
    void OnExit();
    void OnTutorialButtonFound(const ButtonFindParam& found);    // once, when the hole has its target

    void OnFrame() override;

private:
    void HandleSpecialFlags();
    void Show();
    void DisableUI();
    bool IsTimeOver();
    bool IsAwaitedMissing() const;

    TutorialShortcutType _shortcutType{};
    std::string _shortcutParam;
    std::string _npcSay;    // of GuideLocalDB
    TutorialNpcType _npcType{};
    std::string _sayTarget;    // stands for {0}
    ButtonFindType _sayTargetType{};
    std::string _holeTargetId;
    ButtonFindType _holeTargetType{};
    bool _waitTouch = false;       // a touch anywhere, also without words
    std::string _uiIdWaitClose;    // ends with this screen, or with an effect of this name
    bool _skipIfUiNotEixsts = false;
    float _waitTime = 0;    // seconds until it ends by itself; 0: never
    TutorialStepFlags _specialFlags{};
    TutorialBranchConditions _branchConditions{};
    TutorialBranchActions _branchActions{};
    Ref<TutorialStep> _branchStep;

    float _localTime = 0;
    bool _branchCondMatches = false;
    FIELDS_ON(TutorialStep, Component, _shortcutType, _shortcutParam, _npcSay, _npcType, _sayTarget, _sayTargetType,
        _holeTargetId, _holeTargetType, _waitTouch, _uiIdWaitClose, _skipIfUiNotEixsts, _waitTime, _specialFlags,
        _branchConditions, _branchActions)
    MAYBE(TutorialStep, _branchStep)
};

// A tutorial: its steps are its children. Either the request with which it ends saves it, or the end of one of its steps.
class TutorialTask : public Component {
public:
    std::string _saveProtocolCmd;
    Ref<TutorialStep> _stepForManualSave;

    TutorialTrickType trick{};
    bool _saved = false, _forceShowQuestNpcUi = false;

    // For what is drawn in its steps:  button "다음" -> ExitStep
    void ExitStep();
    void StartTutorialStepManually(std::string name);    // the next one, when none runs
    // Whether a branch leads past the step that saves it: the tutorial would begin again and again.
    bool CanEndUnsaved() const;

private:
    FIELDS_ON(TutorialTask, Component, _saveProtocolCmd)
    MAYBE(TutorialTask, _stepForManualSave)
    METHODS(TutorialTask, ExitStep, StartTutorialStepManually)
};
