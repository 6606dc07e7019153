/*
 * Takes a party from the start button to the battle. TryBattleStart answers the types that only
 * report to their opener, stores the party, and checks heroes, gold and free places; EnterBattle
 * then picks the way in by the battle's context. After the server agrees, EnterStage puts the
 * drops into the context and LoadBattleScene swaps the screen for the scene. Repeated battles use
 * the same path without a touch, so each refusal must reach the callback, which also tells
 * BattleStreakStatus. The healing button of the lost tower stands apart from this.
 */
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Option/GameOption.h"
#include "Logic/Rival/LostTowerUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IShortcutManager.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/IGuildRentPanel.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/BattleReady/ReadyRules.h"
#include "View/GUI/Popups/MsgBoxUi.h"

using namespace CharacterPartyType;

// ---- May they go ----

void PartySettingMainUi::TryBattleStart(BoolCallback onEnd)
{
    // Leaves without calling onEnd.
    if (IsWaiting())    // for the answer to the start before
        return;
    // Each way out below goes through this wrapper: it reports a refusal to the streak and allows
    // for an empty callback.
    const auto end = [onEnd = std::move(onEnd)](bool isStarted) {
        if (!isStarted)
            BattleStreakStatus::OnEntryRefused();
        if (onEnd)
            onEnd(isStarted);
    };
    const Party party = GetParty();
    // A defence has no battle to enter, so the screen just closes. This comes before the check for
    // heroes: an empty defence ends with true as well.
    if (IsType({ArenaDefense, GWarDefense})) {
        end(true);
        return Close();
    }
    // Hands back the places as they stand, even when empty; OnStart stays false.
    if (IsType({GWarNomination})) {
        end(true);
        return Close(PartySettingUiResult{{}, party.charNos});
    }
    // An expedition's party travels only in the result below, so the manager and the current party
    // type are left alone.
    if (!IsExpedition()) {
        IPartyManager::Get().SetCurrPartyType(GetCurrPartyType());
        IPartyManager::Get().AddParty(GetCurrPartyType(), party);    // the battle takes it as it is shown, with its leader
        GameOption::SaveAll();
    }
    if (party.GetValidCharCnt() == 0) {
        talk::Toast(Tr("파티배치_없음"));
        return end(false);
    }
    // Placed after the check for heroes, since OnStart is true here and somebody has to leave.
    if (IsExpedition()) {
        end(true);
        return Close(PartySettingUiResult{{}, party.charNos, true});
    }
    // Only with a rent panel. Gold equal to the price is enough: at a price of 500, 499 is refused
    // and 500 goes on.
    if (_rentPanel && IPlayerManager::Get().GetPlayerData().gold < _rentPanel->GetRentPrice()) {
        talk::Toast(Tr("골드가_부족합니다."));
        return end(false);
    }
    // The question about free places is left out where it would get in the way, as in a tutorial
    // or a streak that has to run without the player, and where no further hero could join.
    const bool asksNobody = IsType({ArenaOffense, GuildWar}) || ITutorialManager::Get().HasActiveTutorial()
        || BattleStreakStatus::IsProgressing() || !partyediting::CouldBeFuller(party, _bannedCharNos);
    if (asksNobody)
        return EnterBattle(end);
    talk::Ask(*this, Tr("배치가능영웅_있음"), [this, end] { EnterBattle(end); });
}

// ---- Entering ----

void PartySettingMainUi::EnterBattle(BoolCallback onEnd)
{
    // IsBagFull shows its own message, so nothing more is said here. Other party types are not
    // held up by a full bag.
    if (IsType({Default}) && readyrules::IsBagFull())
        return onEnd(false);
    if (IsType({GuildWar})) {    // whoever opened the screen asks for the spot's battle
        onEnd(true);
        return Close(PartySettingUiResult{{ButtonId::Ok}});
    }
    const BattleContext* ctx = _uiParam->battleCtx.get();
    // Past this line both the context and the stage exist; the Enter methods and LoadBattleScene
    // rely on it.
    if (!ctx || !FindStage())
        return onEnd(false);
    // The first match wins, and a context with none of these parts is a plain stage. The tower
    // needs both the party type and its context.
    if (ctx->raidCtx)
        EnterRaid(onEnd);
    else if (IsType({LostTower}) && ctx->lostTowerCtx)
        EnterLostTower(onEnd);
    else if (ctx->arenaCtx)
        EnterArena(onEnd, false);
    else
        EnterStage(onEnd);
}

// Tells the portal how far new players get.
static void ReportFirstEntry(const StageDef& stage)
{
    // Counts wins, not tries: a stage that was entered and lost is reported again until it is
    // first cleared.
    if (IWorldManager::Get().GetStage(stage.id)->clearCount > 0)
        return;
    const StageId id = stage.id;
    // Chapter 3, stage 7 gives Stage_Start_03_07.
    if (stage.type == StageType::Normal)
        IPortal::Get().SendCustomTracking(Format("Stage_Start_{0:00}_{1:00}", id.GetChapterNo(), id.GetStageNo()));
    static constexpr std::string_view levels[] = {"Normal", "Hard", "Extreme"};
    // The last digit of the id is the level, and the part above the last four digits is the boss:
    // 20003 gives Boss_Extreme_Start_02. A last digit outside 1 to 3 reports nothing.
    const int level = stage.id % 10;
    if (stage.type == StageType::Boss && level >= 1 && level <= 3)
        IPortal::Get().SendCustomTracking(Format("Boss_{0}_Start_{1:00}", levels[level - 1], stage.id / 10000));
}

void PartySettingMainUi::EnterStage(BoolCallback onEnd)
{
    const StageId stageId = GetStageId();
    SendEntry(
        NetEnterBattle(stageId, GetCurrPartyType()), onEnd,
        [=, this](const EnterStageResult& result) {
            // The caller is told first, because LoadBattleScene closes the screen. The report at
            // the end uses the captured stageId, not the screen's parameters.
            onEnd(true);
            _uiParam->battleCtx->dropItemInfoes = std::make_shared<const std::vector<DropItem>>(result.dropItems);
            LoadBattleScene();
            ReportFirstEntry(StageDB::Get().GetDef(stageId));
        },
        [stageId](const NetError& error) { return NetEnterBattle::DefaultErrorProcess(error, stageId); });
}

void PartySettingMainUi::LoadBattleScene()
{
    // The scene's name and parameter are made before Close, as both are read from the open
    // screen's parameters.
    const std::string scene = FindStage()->scene;
    const auto param = std::make_shared<BattleSceneParam>(_uiParam->battleCtx);
    Close();
    ISceneLoadingManager::Get().LoadScene(scene, param, ScenePush::Push);
}

// ---- Battles that repeat by themselves ----

static bool IsOfRepeatableKind(const StageDef& stage)
{
    return stage.type == StageType::Normal || stage.type == StageType::Boss || stage.type == StageType::Special
        || stage.type == StageType::Weekly;
}

static bool CanRepeat(const StageDef& stage)
{
    return DeveloperConfig::Get().misc.battleTreakAlways || IWorldManager::Get().GetStage(stage.id)->clearGrade == 3;
}

void PartySettingMainUi::CheckBattleStreak()
{
    const StageDef* stage = FindStage();
    const bool isRepeatable = stage && IsOfRepeatableKind(*stage);
    // Gives the button four states: hidden without a stage, disabled for kinds that cannot repeat,
    // dark but clickable before the third star, and fully usable after it.
    _battleStreakBt->SetActive(stage);
    _battleStreakOptionBt->SetActive(isRepeatable);
    if (!stage)
        return;
    const bool canStreak = isRepeatable && CanRepeat(*stage);
    _battleStreakBt->SetButtonEnabled(isRepeatable);
    _battleStreakBt->SetDarkButton(!canStreak);    // a touch explains why
    // The streak has led back to this stage, so the next battle starts without a click.
    if (canStreak && BattleStreakStatus::LeadsTo(stage->id))
        TryBattleStart({});
}

void PartySettingMainUi::OnClickBattleStreakBt()
{
    // CheckBattleStreak hides the button when there is no stage, so one is found here.
    const StageDef& stage = *FindStage();
    const std::string title = Tr("연속전투확인창_타이틀");
    if (!CanRepeat(stage)) {
        talk::Tell(Tr("3성_통과_후_사용할_수_있습니다"), title);
        return;
    }
    talk::ShowBox(title, Tr("연속전투를_시작하시겠습니까?"), MsgBoxType::YesNo)
        ->SetResultCb(*this, [this, stageId = stage.id](const UiResult& result) {
            if (result.btId != ButtonId::Ok)
                return;
            // Started before the battle, so that TryBattleStart sees a streak in progress and
            // skips the question about free places.
            BattleStreakStatus::Start(stageId);
            TryBattleStart({});
        });
}

void PartySettingMainUi::OnClickBattleStreakOptionBt() { Open(UiId::BattleStreakMsgBoxUi); }

// ---- Healing between the floors of the lost tower ----

static std::shared_ptr<Item> FindPotions()
{
    // Null also when there are too few: if 3 are needed, a stack of 2 counts as none.
    const auto potions = CashItemManager::GetTrialDungeonRecovery();
    return potions && potions->stack >= CashItemManager::GetTrialDungeonRecoveryNeedCount() ? potions : nullptr;
}

void PartySettingMainUi::UpdateHPRecoveryBt()
{
    _hpRecovery->SetActive(
        IsType({LostTower}) && FindPotions() && LostTowerUtil::HasWounded(*ILostTowerManager::Get().GetLostTowerStatus()));
}

void PartySettingMainUi::OnClickHPRecovery()
{
    // Looked up again, since the stack may have shrunk after the button was last updated.
    const auto potions = FindPotions();
    if (!potions)
        return talk::Tell(Tr("HP_물약_부족 회복 물약이 부족합니다."));
    talk::Ask(*this, Tr("HP_회복 모든 영웅들의 HP를 회복하시겠습니까?"), [this, itemNo = potions->itemNo] {
        talk::Send(*this, NetRecoveryLostTower(itemNo), [this](const auto&) {
            _heroListCtrl->SetNeedRefresh();
            // The potions or the wounds may be gone now, and then the button hides.
            UpdateHPRecoveryBt();
        });
    });
}
