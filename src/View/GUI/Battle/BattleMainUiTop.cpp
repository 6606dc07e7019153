/*
 * Fills the upper part of the battle screen: stage, round, timer, drops, boss bar, and for arena
 * and lost tower the two portraits and team bars. InitIndicators sets it all up once, and the
 * Update methods then read the simulator again. IsArena, IsLostTower and HasTeams decide which
 * widgets take part, so boss bar and team bars exclude each other. Timers and team bars remember
 * what they last showed and skip the work when it is unchanged.
 */
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Engine/Scene/Routine.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/BattleRecords.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IDashboard.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/RankedPlayer.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/Util/PortraitFrame.h"
#include "View/Util/TextureLoader.h"

// What one glances at: the place, the time, the boss, or both teams of an arena.

static bool IsLostTower(const IBattleSimulator& battle) { return battle.GetLostTowerBattleContext(); }
// A lost tower battle may carry an arena context too, so it is ruled out here and the two modes
// never overlap.
static bool IsArena(const IBattleSimulator& battle) { return battle.GetArenaBattleContext() && !IsLostTower(battle); }
static bool HasTeams(const IBattleSimulator& battle) { return IsArena(battle) || IsLostTower(battle); }

void BattleMainUi::InitIndicators()
{
    _autoSkillBt->Select(Battle().IsAutoSkillMode());
    _battleSpeedBt->Select(BattleOption::Get().highSpeed);
    OnCameraViewModeChanged();
    const StageDef* stage = Battle().GetStageDef();
    const bool isNormalStage = stage && stage->type == StageType::Normal;
    _normalStageItemDropCntUiRoot->SetActive(isNormalStage);
    _itemDropCntUiRoot->SetActive(isNormalStage);
    _staminaUiRoot->SetActive(isNormalStage);
    // UpdateNormalStageItemDrop reads the stage definition without a test, and isNormalStage
    // implies that there is one.
    if (isNormalStage)
        UpdateNormalStageItemDrop();
    UpdateRoundNo();
    UpdateTimers();
    // Has to come after the lines above, as it hides the drop counter and the round timer which
    // they may have switched on.
    InitArenaTop();
    _tacticalPauseBt->Select(false);
    _tacticalPauseBt->SetActive(!Battle().GetBattleCtx().isDemoBattle);
    _tacticModeCamDragUiRoot->SetActive(false);
}

// ---- Place and time ----

void BattleMainUi::UpdateRoundNo()
{
    const int rounds = Battle().GetRoundCnt();
    _roundNoUiRoot->SetActive(rounds > 1);
    // The index counts from 0, so index 0 of 3 rounds reads "1 / 3". With a single round the text
    // is set but its root stays hidden.
    _roundNoLb->SetText(Format("{0} / {1}", Battle().GetRoundIdx() + 1, rounds));
}

void BattleMainUi::UpdateTimers()
{
    if (IsArena(Battle()))
        UpdateArenaTimer(*_arenaTimerLb);
    else if (IsLostTower(Battle()))
        UpdateArenaTimer(*_lostTowerTimerLb);
    else
        UpdateRoundTimer();
}

static void ShowHurry(UILabel& label, int secondsLeft)
{
    // More than 20 seconds gives level 2, 11 to 20 gives 1, and 10 or less gives 0.
    ViewSettings::Get().timeColor.updateArenaTimeColor(secondsLeft > 20 ? 2 : secondsLeft > 10 ? 1 : 0, &label);
}

void BattleMainUi::UpdateRoundTimer()
{
    // A limit on the whole play time goes before one on the round. With only a round limit of 90
    // and a room time of 30.5, 59.5 seconds are left and 60 is shown.
    float left = 0;
    if (Battle().GetPlayTimeout() > 0)
        left = Battle().GetRemainPlayTime();
    else if (Battle().GetRoundTimeout() > 0)
        left = std::max(0.f, Battle().GetRoundTimeout() - Battle().GetRoomTime());
    const bool isShown = Battle().GetPlayTimeout() > 0 || Battle().GetRoundTimeout() > 0;
    _roundTimerUiRoot->SetActive(isShown);
    // Rounded up, so 0.2 seconds still reads as 1 and zero appears only when the time is really
    // used up.
    const int seconds = int(std::ceil(left));
    // The exchange stores the new second and compares the old one, so the label is written once
    // per second rather than at each update. While the timer is hidden it is not reached and the
    // stored value stays.
    if (!isShown || std::exchange(_shownSeconds, seconds) == seconds)
        return;
    // The formatter takes milliseconds; the widening comes before the multiplication so that the
    // product cannot overflow an int.
    _roundTimerLb->SetText(DateUtil::FormatTimeLeft_HMMSS(int64_t(seconds) * 1000, true));
    ShowHurry(*_roundTimerLb, seconds);
}

void BattleMainUi::UpdateArenaTimer(UILabel& label)
{
    const int seconds = int(std::ceil(Battle().GetBattleTimeout()));
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    label.SetText(std::to_string(seconds));
    ShowHurry(label, seconds);
}

void BattleMainUi::UpdateNormalStageItemDrop()
{
    // Needs a stage definition. InitIndicators and OnItemDropped both make sure of it before they
    // call.
    const StageId stage = Battle().GetStageDef()->id;
    _normalStageNameLb->SetText(Format("{0}-{1}", stage.GetChapterNo(), stage.GetStageNo()));
    _normalStageItemDropCntLb->SetText(std::to_string(Battle().GetDroppedItemCnt()));
}

void BattleMainUi::OnItemDropped(const FieldDropBoxInfo& box)
{
    // Gold does not count as an item here, and a battle without a stage definition has no counter
    // to update.
    if (box.isGoldDrop || !Battle().GetStageDef())
        return;
    UpdateNormalStageItemDrop();
    for (const Ref<TweenScale>& icon : _nomalStageDropItemIconTweeners) {
        icon->PlayForward();
        icon->ResetToBeginning();
    }
}

void BattleMainUi::OnLazyUpdate(LazyUpdateType type)
{
    // Updates may still arrive after the simulator has been taken away, and Battle() must not be
    // called then.
    if (!IBattleSimulator_::Instance)
        return;
    if (_questTickerUi->IsActiveAndEnabled() && _questTickerUi->AllowsAutoFold()
        && Battle().GetPlayTime() > ViewSettings::Get().questTicker.lobbyTickerTime)
        _questTickerUi->DoFold();
    // The stamina text has no event of its own here, so it is polled, but only at the 100 ms step.
    if (type == LazyUpdateType::Every100ms)
        _staminaLb->SetText(IDashboard::Get().GetGoodsQuantityText(DashboardGoodsType::Food));
}

// ---- The boss ----

void BattleMainUi::UpdateBossHp()
{
    // Battles with two teams show no boss bar even if the simulator could name a boss.
    const IActor* boss = HasTeams(Battle()) ? nullptr : Battle().FindBossActor();
    _topBossHPUi->SetActive(boss);
    const StageDef* stage = boss ? StageDB::Get().FindDef(Battle().GetBattleCtx().stageId) : nullptr;
    // Without a boss the stage stays null as well, so hasScore implies a boss and the line that
    // reads its definition never meets a null one.
    const bool hasScore = stage && stage->type == StageType::GuildRaid && boss->GetTeamType() == TeamType::Enemy;
    _topRaidScroeUiCtrl->SetActive(hasScore);
    if (boss)
        _topBossHPUi->UpdateFor(*boss, true);
    if (hasScore)
        _topRaidScroeUiCtrl->UpdateFor(Battle().GetBattleCtx().totalDmg, boss->GetCharDef());
}

// ---- Two teams ----

void BattleMainUi::InitArenaTop()
{
    const bool isArena = IsArena(Battle()), isLostTower = IsLostTower(Battle());
    _arenaUiRoot->SetActive(isArena || isLostTower);
    // Before the early return, so the warnings are also off in battles without teams.
    HideTeamWarnings();
    if (!isArena && !isLostTower)
        return;
    _arenaTimerLb->SetActive(isArena);
    _lostTowerTimerLb->SetActive(isLostTower);
    _lostTowerFloorLb->SetActive(isLostTower);
    // The floor counts from 0, so floor 0 reads "B1F".
    if (isLostTower)
        _lostTowerFloorLb->SetText(Format("B{0}F", Battle().GetLostTowerBattleContext()->currFloor + 1));
    // The round timer stays hidden afterwards, because UpdateTimers does not call UpdateRoundTimer
    // in these two modes.
    for (const Ref<Object>& hidden : {_roundTimerUiRoot, _itemDropCntUiRoot, Ref<Object>(_viewModeBt->GetObject())})
        hidden->SetActive(false);
    _optionBt->GetObject().SetPosition(_optionBtPosForArena->GetPosition());
    _chatBt->GetObject().SetPosition(_chatBtPosForArena->GetPosition());
    ShowArenaPortraits();
}

static void ShowPortrait(const Ref<UITexture>& texture, int portraitId)
{
    TextureLoader::Load(*texture, ResourcesPath::portraitRootDir + PlayerUtil::GetPlayerPortraitSpName(portraitId));
}

void BattleMainUi::ShowArenaPortraits()
{
    const auto frame = [](const Ref<UISprite>& left, const Ref<UISprite>& right, int badge, int nobility) {
        const std::string sprite = GameViewUtil::GetPortraitFrameSpriteName(badge, nobility);
        left->SetSpriteName(sprite);
        right->SetSpriteName(sprite);
    };
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    ShowPortrait(_arenaAllyPortraitTex, player.portrait);
    frame(_arenaAllyPortraitFrameL, _arenaAllyPortraitFrameR, player.badge, IGuildManager::Get().GetMyNobility());

    // The tower context supplies only a portrait, so the enemy's frame sprites are left as they
    // are. Returning here also keeps the arena context from being read for a tower.
    if (const LostTowerBattleCtx* tower = Battle().GetLostTowerBattleContext())
        return ShowPortrait(_arenaEnemyPortraitTex, tower->enemyPortraitId);
    // Without user data the enemy's portrait and frame are left untouched.
    if (const std::shared_ptr<const RankedPlayer>& enemy = Battle().GetArenaBattleContext()->userData) {
        ShowPortrait(_arenaEnemyPortraitTex, enemy->portraitId);
        frame(_arenaEnemyPortraitFrameL, _arenaEnemyPortraitFrameR, 0, enemy->nobility);
    }
}

// Adds up one value, current or maximum hit points, over a team. Actors with slot index -1 are
// left out, and both sums use this same rule, so the ratio compares like with like.
static int64_t SumOfParty(const IBattleSimulator& battle, TeamType team, int64_t (IActor::*value)() const)
{
    int64_t sum = 0;
    for (const IActor* actor : battle.GetAllIActorsForTeam(team))
        if (actor->GetSlotIdx() != -1)
            sum += (actor->*value)();
    return sum;
}

void BattleMainUi::StartTeamHp(TeamHp& team, TeamType type)
{
    if (!HasTeams(Battle()))
        return;
    const bool isMine = type == TeamType::Ally;
    // The values follow the order of the fields in TeamHp: bar, trailing bar, warning, maximum,
    // tween.
    team = {isMine ? _topArenaMyteamHPUi : _topArenaOtherteamHPUi, isMine ? _topArenaMyteamHPUi2 : _topArenaOtherteamHPUi2,
        isMine ? _tMyTeamWarningColor : _tOtherTeamWarningColor, SumOfParty(Battle(), type, &IActor::GetMaxHp),
        std::make_shared<NumberTween>(1.f)};
    const int64_t hp = SumOfParty(Battle(), type, &IActor::GetHp);
    // With 7500 of 10000 points both bars start at 0.75. A team without any maximum gets 0 instead
    // of a division by zero.
    const float ratio = team.maximum > 0 ? float(hp) / float(team.maximum) : 0;
    team.bar->SetValue(ratio);
    team.trailingBar->SetValue(ratio);
}

void BattleMainUi::UpdateTeamHp(TeamHp& team, TeamType type)
{
    // Empty unless StartTeamHp has run for a battle with teams.
    if (!team.bar)
        return;
    constexpr float waitTime = 0.3f, longestTime = 1.5f, lowRatio = 0.2f;
    const int64_t hp = SumOfParty(Battle(), type, &IActor::GetHp);
    const float old = team.bar->GetValue(), ratio = team.maximum > 0 ? float(hp) / float(team.maximum) : 0;
    // An unchanged ratio must not replace the tween, or the trailing bar would begin its wait
    // again at each update.
    if (ratio == old)
        return;
    team.bar->SetValue(ratio);
    // This only switches the warning on, for example at 1900 of 10000, which is 0.19.
    // HideTeamWarnings is what switches it off.
    if (ratio <= lowRatio)
        team.warning->SetActive(true);
    // An inactive screen gets the final value directly, with no delayed routine.
    if (!IsActiveAndEnabled())
        return team.trailingBar->SetValue(ratio);
    // The trailing bar runs from the front bar's previous value. On a fall from 0.8 to 0.5 the
    // front bar jumps to 0.5 while the other one starts at 0.8.
    team.tween = std::make_shared<NumberTween>(old);
    team.tween->onUpdate = [bar = team.trailingBar](const NumberTween::Event& event) {
        if (bar)
            bar->SetValue(event.number);
    };
    team.tween->StartTween(ratio, 1, longestTime);
    // Prepared but held at once; the routine below restarts it after 0.3 seconds, which makes the
    // loss visible between the two bars.
    team.tween->Pause();
    // The tween is held weakly, so the routine does not keep one alive that a later hit has
    // replaced, and it does nothing if the tween has gone.
    routines::After(this, waitTime, [tween = std::weak_ptr(team.tween)] {
        if (const auto waiting = tween.lock())
            waiting->Restart();
    });
}

void BattleMainUi::HideTeamWarnings()
{
    // Uses the widget fields rather than the team records, because InitArenaTop may call this
    // before StartTeamHp has filled them.
    _tMyTeamWarningColor->SetActive(false);
    _tOtherTeamWarningColor->SetActive(false);
}
