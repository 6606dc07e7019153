/*
 * Ties the widgets of the battle screen to the running simulator. The scene and the scenario reach
 * it through the IBattleHud overrides, the player through the button handlers, and most figures on
 * show are read afresh through Battle(). Among the little state it keeps are the last shown
 * seconds and a record of each team's hit points, which let an update see that nothing has
 * changed. StartTeamHp has to fill such a record before UpdateTeamHp does anything with it. Giving
 * up runs from OnUserQuitBattle through SendQuitCommand, and the screen closes only after the
 * server has answered.
 */
#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "View/Battle/IBattleHud.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Battle/ActionBarUi.h"
#include "View/GUI/Battle/BattleDialogProcess.h"
#include "View/GUI/Battle/BattleQuestTickerUi.h"
#include "View/GUI/Battle/GuardianSkillSlotUiCtrl.h"
#include "View/GUI/Battle/NameplateUi.h"
#include "View/GUI/Battle/SkillNameCutInUi.h"
#include "View/GUI/Battle/TopEnemyHPUi.h"
#include "View/GUI/Controls/NumberTween.h"
#include "View/GUI/Controls/UISmartButton.h"

class GlobalBuffIconUi;
class Sfx;
struct FieldDropBoxInfo;

// The main screen of a battle: what one glances at stands at the top, what one touches at the bottom.
//
// BattleMainUi.cpp has its life and what the scene and the scenario ask of it, BattleMainUiTop.cpp the upper part,
// BattleMainUiButtons.cpp the buttons, BattleMainUiQuit.cpp the pause and the way out.
class BattleMainUi : public UiCtrlT<>, public IBattleHud {
public:
    const Ref<NameplateUi>& GetBossNameplateUi() const { return _bossNameplateUi; }

    // ---- For the scene and its scenario ----

    void OnCameraViewModeChanged() override;
    // The index is compared with the position in _tacticModeCharFlashes, so a value that fits no
    // entry, such as -1, switches every flash off.
    void OnSelectCharacterInTacticsMode(int slotIdx) override;
    void StartSkillViewUiAnim(IActor& caster, const SkillDef& skill) override;
    void HandleClickOptionBt() override;
    void ShowActorBalloon(IActor& actor, const std::string& text, const std::string& soundId, float seconds) override;
    void ShowPopupMessage(int x, int y, const std::string& sfxId, const std::string& text) override;
    void ShowScreenText(const std::string& name, int x, int y, const std::string& sfxId, const std::string& text) override;

    // ---- Buttons ----

    void OnClickOptionBt() { HandleClickOptionBt(); }
    void OnClickChatBt();
    void OnClickTacticalPauseBt();
    void OnClickTacticalResetBt();
    void OnClickAutoSkillBt();
    void OnClickBattleStreakBt();
    void OnClickBattleSpeed();

    void OnInit() override;
    void OnClose() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool CanButtonClick(UISmartButton& button) override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    // Dereferences the instance without a test. Code that may run after the simulator has gone,
    // such as OnLazyUpdate, HandleClickOptionBt and EndBattle, has to look at
    // IBattleSimulator_::Instance before it calls this.
    static IBattleSimulator& Battle() { return *IBattleSimulator_::Instance; }    // gone before the screen, sometimes

    void InitActionBars();
    void InitBattleStreak();
    void InitWorkersGauge();
    void UpdateWorkersGauge();
    void ListenToBattle();
    void OnGameMsg(const GameMsg& msg);
    void OnActorDialog(bool isBegin);
    void OnCustomCmd(const std::string& cmd);
    void OnItemDropped(const FieldDropBoxInfo& box);

    // The upper part
    void InitIndicators();
    void UpdateRoundNo();
    // Picks one of the timers below by the kind of battle. They share _shownSeconds, so only one
    // of them may run during a battle.
    void UpdateTimers();
    void UpdateRoundTimer();
    void UpdateArenaTimer(UILabel& label);
    void UpdateNormalStageItemDrop();
    void UpdateBossHp();
    void InitArenaTop();
    void ShowArenaPortraits();
    // StartTeamHp fills this by position, so the order of the fields matters. The maximum is
    // summed once at the start and later ratios are measured against it. An empty bar means that
    // the record was never started. The tween is replaced at each change of the ratio while the
    // screen is active.
    struct TeamHp {    // of one side in the arena; the second bar follows the first one slowly
        Ref<UIProgressBar> bar, trailingBar;
        Ref<Object> warning;
        int64_t maximum = 0;
        std::shared_ptr<NumberTween> tween;
    };
    // Does nothing in a battle without two teams, which leaves the record empty and makes
    // UpdateTeamHp return at once.
    void StartTeamHp(TeamHp& team, TeamType type);
    void UpdateTeamHp(TeamHp& team, TeamType type);
    void HideTeamWarnings();

    // Buttons
    void ApplyFirstBattleRule();
    bool HasSpeedButton() const;
    // Ends a tactical pause that has outlasted the combat, because the button itself is ignored
    // outside BattleState::Combat.
    void LeaveLateTacticalPause();
    // Does all that the button means: it calls SetTacticalPaused and also sets the buttons and the
    // camera drag area to match.
    void SwitchTacticalPause(bool paused);    // by its button
    // Changes only the clock, the dimmed edge, the scene and the action bars. Quitting uses it
    // directly, since the buttons no longer matter then. The battle scene must exist.
    void SetTacticalPaused(bool paused);
    void FlashSelectedPortrait();

    // The way out
    void OnUserQuitBattle();
    // Chooses the command that fits the kind of battle, along with what follows a good answer, and
    // hands both to the template below.
    void SendQuitCommand();
    // Sends one command and runs `then` only if it succeeds and this screen is still alive. Errors
    // go to the battle scene, which decides what happens next.
    template<class Command> void SendQuitCommand(Command command, std::function<void()> then);
    void LeaveForArena();
    // Tells the simulator and the scene that the battle is over but leaves this screen open.
    // LeaveBattle adds closing it and, if no screen is stacked, loading the home scene.
    void EndBattle();
    void LeaveBattle();

    // Ordered by character slot, as OnSelectCharacterInTacticsMode compares positions here with
    // the slot index.
    std::vector<Ref<UISprite>> _tacticModeCharFlashes;
    std::vector<Ref<ActionBarUi>> _actionBarCtrls;
    Ref<UISmartButton> _tacticalPauseBt, _tacticalResetBt, _viewModeBt, _chatBt, _optionBt, _autoSkillBt, _battleSpeedBt,
        _battleStreakBt;
    Ref<TweenAlpha> _tacticalPauseBtClickFlicker;
    Ref<UISprite> _viewModeSp;
    Ref<UILabel> _viewModeText;
    Ref<Object> _viewModeHelpGo;
    Ref<Object> _battleStreakStatusGo;
    Ref<UILabel> _battleStreakSuccessCntLb, _battleStreakFailureCntLb;
    Ref<TopEnemyHPUiCtrl> _topBossHPUi;
    Ref<TopRaidScoreUi> _topRaidScroeUiCtrl;
    Ref<NameplateUi> _bossNameplateUi;    // stands below the boss's bar

    // The first bar of each side jumps to the new value, the one ending in 2 trails behind it.
    // StartTeamHp copies these references into _myTeam and _otherTeam.
    Ref<UIProgressBar> _topArenaMyteamHPUi, _topArenaMyteamHPUi2, _topArenaOtherteamHPUi, _topArenaOtherteamHPUi2;
    Ref<UITexture> _arenaAllyPortraitTex, _arenaEnemyPortraitTex;
    Ref<UISprite> _arenaAllyPortraitFrameL, _arenaAllyPortraitFrameR, _arenaEnemyPortraitFrameL, _arenaEnemyPortraitFrameR;
    Ref<Object> _tMyTeamWarningColor, _tOtherTeamWarningColor, _arenaUiRoot;
    Ref<UILabel> _arenaTimerLb, _lostTowerTimerLb, _lostTowerFloorLb;
    Ref<Object> _optionBtPosForArena, _chatBtPosForArena;

    Ref<Object> _itemDropCntUiRoot, _normalStageItemDropCntUiRoot, _staminaUiRoot, _roundNoUiRoot, _roundTimerUiRoot;
    Ref<UILabel> _normalStageItemDropCntLb, _normalStageNameLb, _staminaLb, _roundNoLb, _roundTimerLb;
    std::vector<Ref<TweenScale>> _nomalStageDropItemIconTweeners;
    Ref<Object> _tacticModeCamDragUiRoot, _edgeDimmer;
    Ref<SkillNameCutInUi> _skillNameCutInUi;
    Ref<BattleQuestTickerUi> _questTickerUi;
    Ref<GuardianSkillSlotUiCtrl> _guardianSkillSlotUi;

    std::vector<Ref<GlobalBuffIconUi>> _allyGwarBuffIcons, _enemyGwarBuffIcons;
    Ref<UiCtrl> _raidWorkersGaugeUi;    // of a raid or the guild war
    std::optional<BattleDialogProcess> _dialogProcess;
    TeamHp _myTeam, _otherTeam;
    // Starts at -1, which no countdown of zero or more can equal, so the first update writes the
    // label.
    int _shownSeconds = -1;    // of the timer
    std::map<std::string, Ref<Sfx>, std::less<>> _screenTextSfxes;
    // The team records are not in this list, since StartTeamHp builds them in code out of the bars
    // and warnings that are. A new widget field belongs both in the declarations above and here.
    FIELDS_ON(BattleMainUi, UiCtrl, _tacticModeCharFlashes, _actionBarCtrls, _tacticalPauseBt, _tacticalResetBt, _viewModeBt,
        _chatBt, _optionBt, _autoSkillBt, _battleSpeedBt, _battleStreakBt, _tacticalPauseBtClickFlicker, _viewModeSp,
        _viewModeText, _viewModeHelpGo, _battleStreakStatusGo, _battleStreakSuccessCntLb, _battleStreakFailureCntLb, _topBossHPUi,
        _topRaidScroeUiCtrl, _bossNameplateUi, _topArenaMyteamHPUi, _topArenaMyteamHPUi2, _topArenaOtherteamHPUi,
        _topArenaOtherteamHPUi2, _arenaAllyPortraitTex, _arenaEnemyPortraitTex, _arenaAllyPortraitFrameL,
        _arenaAllyPortraitFrameR, _arenaEnemyPortraitFrameL, _arenaEnemyPortraitFrameR, _tMyTeamWarningColor,
        _tOtherTeamWarningColor, _arenaUiRoot, _arenaTimerLb, _lostTowerTimerLb, _lostTowerFloorLb, _optionBtPosForArena,
        _chatBtPosForArena, _itemDropCntUiRoot, _normalStageItemDropCntUiRoot, _staminaUiRoot, _roundNoUiRoot, _roundTimerUiRoot,
        _normalStageItemDropCntLb, _normalStageNameLb, _staminaLb, _roundNoLb, _roundTimerLb, _nomalStageDropItemIconTweeners,
        _tacticModeCamDragUiRoot, _edgeDimmer, _skillNameCutInUi, _questTickerUi, _guardianSkillSlotUi, _allyGwarBuffIcons,
        _enemyGwarBuffIcons)
    METHODS(BattleMainUi, OnClickOptionBt, OnClickChatBt, OnClickTacticalPauseBt, OnClickTacticalResetBt, OnClickAutoSkillBt,
        OnClickBattleStreakBt, OnClickBattleSpeed, OnCameraViewModeChanged)
};
