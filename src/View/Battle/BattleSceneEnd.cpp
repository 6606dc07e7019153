/*
 * Leads from a decided fight to its result screen. StartEnding clears the screen and sends the
 * request that fits the mode of the battle; SendEnd ties the reply to the method that shows it.
 * OnBattleEnded puts the hero's celebration in between after a victory and shows other results at
 * once. The state ShowEnding guards this path: a reply that comes in any other state is not shown.
 * _isEndRequestLost records that no result is to be expected, and Leave is the way out when a
 * result can't be shown.
 */
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/TS/IScenarioSystem.h"
#include "Net/Outcome.h"
#include "Ports/IContentsLockManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/ExpeditionCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/ItemCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleResult/BattleResultUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Raid/RaidResultMainUiParam.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Sound/SoundManager.h"

// ---- From the last blow to the result ----

bool BattleSceneManager::IsPlayingEnding() const
{
    // The result state begins before its screen is there. Until a main UI exists, that gap still
    // belongs to the ending.
    return _state == State::ShowEnding || (_state == State::ShowResultUi && !GuiManager::Get().GetCurrMainUi());
}

void BattleSceneManager::CloseWhatCoversHud()
{
    if (!GuiManager::Get().FindUi(UiId::BattleMainUi))
        return;
    // Other windows go first, so that the battle's own UI is on top again. The pause popup is
    // looked up separately and may be absent.
    GuiManager::Get().StackBackTo(UiId::BattleMainUi);
    TooltipManager::CloseTooltip();
    if (const Ref<UiCtrl> pause =
            GuiManager::Get().FindUi(UiId::BattlePausePopupUi))    // others have decided the fight meanwhile
        pause->Close();
}

void BattleSceneManager::StartEnding()
{
    // With the process gone StepRoomCamera does nothing more, so the simulator gets no arrival
    // from an unfinished move.
    _roomCameraProcess = nullptr;    // the camera stops where it is
    CloseWhatCoversHud();
    SoundManager::Get().StopBgm(true);
    ShowHideUI(false, BattleUiHideReasons::ByBattleEnd);
    LogicEvents::onShowWorldSpaceUI(false);    // whoever spoke last is silent now
    // With such a callback set, neither a request is sent nor the scene left from here.
    if (GetBattleCtx()->onEndScenarioCb)       // the opening leads on by itself
        return;
    // A demo battle has nothing to report and ends without a request.
    if (IsDemoBattle())
        Leave();
    else
        SendBattleEndRequest();
}

// The server has answered. After a victory one of the heroes is happy first.
void BattleSceneManager::OnBattleEnded(bool isStage, std::function<void()> showResult)
{
    // Stands before the check, so it happens even when the battle scene has moved on and the
    // result is dropped.
    IContentsLockManager::Get().KnockLockerRoom();
    if (!IBattleSimulator_::Instance || _state != State::ShowEnding)
        return;
    IBattleSimulator_::Get().OnAfterExitProtocol();
    if (GetBattleCtx()->victory != VictoryType::Win) {
        ChangeState(State::ShowResultUi);
        return showResult();
    }
    // The state changes when the celebration is over, not now; until then IsPlayingEnding goes on
    // answering yes through ShowEnding. The process belongs to this object, which is why the
    // callback can use the bare this.
    _endingProcess = std::make_unique<BattleEndingProcess>(isStage, [this, showResult = std::move(showResult)] {
        SoundManager::Get().PlaySoundId(BattleVisualSettings::Get().soundIds.battleSuccess);
        ChangeState(State::ShowResultUi);
        showResult();
    });
}

// Whatever keeps the result from being shown, the player gets out of here.
void BattleSceneManager::Leave()
{
    EndUse();
    // PopScene is tried just when there is a scene to pop. If there is none or popping fails, Home
    // is loaded instead.
    if (!ISceneLoadingManager::Get().HasSceneToPop() || !ISceneLoadingManager::Get().PopScene())
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
}

// ---- Requests ----

// Stars and 1; -1 unless the battle was won.
static int GetClearPoint(const BattleContext& ctx) { return ctx.victory == VictoryType::Win ? ctx.starCnt + 1 : -1; }

// The scores of a special stage, up to the last one that counts.
static std::vector<int> GetRewardPoints(const StageDef* stage)
{
    constexpr int scoreCnt = 10;
    std::vector<int> points;
    const IScenarioSystem* scenario = IBattleSimulator_::Get().GetScenario();
    // Without a stage or a scenario, or for any other type of stage, the list is empty.
    if (!stage || !scenario || (stage->type != StageType::Special && stage->type != StageType::Weekly))
        return points;
    for (int i = 0; i < scoreCnt; i++)
        points.push_back(scenario->GetRewardPnt(i));
    // Zeros are cut from the end alone, so that each score keeps its index: 50, 0, 30, 0, 0
    // becomes 50, 0, 30.
    while (!points.empty() && points.back() <= 0)
        points.pop_back();
    return points;
}

// The session tells the player of errors and may drop the request; then there will be no result.
NetErrorResult BattleSceneManager::OnEndRequestError(const NetError& error)
{
    if (error.code == ErrorCode::ERROR_GWAR_NOT_OPEN_TIME) {
        std::string description = error.description;
        // The text carries a backslash and the letter n as two characters. Both are replaced by
        // one real line break, so each turn removes a match and the loop ends.
        for (size_t at; (at = description.find("\\n")) != std::string::npos;)
            description.replace(at, 2, "\n");
        talk::ShowBox(
            "NetError", Format("Code: {0}\nDescription: {1}", error.code, description), MsgBoxType::Ok | MsgBoxType::LeftAlign)
            ->SetResultCb([] { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); });
        return NetErrorResult::Discard;
    }
    if (error.code == ErrorCode::ERROR_ARENA_SEASON_COOL_TIME) {
        // The box may stay open longer than this object lives, hence the Ref and the check.
        talk::ShowBox(Tr("알림"), Tr("아레나_시즌_종료"))->SetResultCb([self = Ref<BattleSceneManager>(this)] {
            if (self)
                self->Leave();
        });
        return NetErrorResult::Discard;
    }
    if (error.code == ErrorCode::ERROR_GWAR_SYNC_PROBLEM)    // the command leads out
        return NetErrorResult::None;
    // Set anew with each error: one whose request is sent again clears the mark that an earlier
    // one may have left.
    _isEndRequestLost = !IsSentAgain(error);
    return NetErrorResult::None;
}

// The heroes of the lost tower keep their wounds: one with any life left has at least the smallest part of it.
static LostTowerCharInfo DescribeHero(int64_t charNo, const IActor* actor)
{
    LostTowerCharInfo info;
    info.charNo = charNo;
    // An empty slot, a missing actor and a dead hero all keep the default values; an empty slot is
    // known by its number 0.
    if (charNo == 0 || !actor || !actor->IsAlive() || actor->GetHp() <= 0)
        return info;
    constexpr int64_t whole = 10000;
    // Life in parts of ten thousand. 2500 of 10000 gives 2500; 1 of 50000 would round down to 0,
    // which reads as dead, so it is raised to 1. The 64-bit factor keeps the product from
    // overflowing an int.
    info.hp = int(std::clamp<int64_t>(actor->GetHp() * whole / actor->GetMaxHp(), 1, whole));
    // Less than nothing counts as 0, and the rest is sent tenfold: 35 becomes 350.
    info.mp = std::max(actor->GetMp(), 0) * 10;
    return info;
}

static NetExitLostTowerBattle MakeLostTowerExit(const BattleContext& ctx)
{
    const IBattleSimulator& battle = *IBattleSimulator_::Instance;
    LostTowerBattleCtx& tower = *ctx.lostTowerCtx;
    // The first custom enemy stands for the whole opposing party. There may be none, and then all
    // enemy numbers are 0.
    const std::shared_ptr<BattlePlayerInfo> opponent = tower.customEnemy.empty() ? nullptr : tower.customEnemy.front();
    std::vector<LostTowerCharInfo> party, enemies;
    // Both lists get an entry for each of the four slots, empty or not, so that the position in
    // the list is the slot.
    for (int slot = 0; slot < 4; slot++) {
        const int64_t charNo = battle.GetAllyPartyActorNo(slot);
        const IActor* ally = battle.GetIActorByPartyIdx(TeamType::Ally, slot);
        party.push_back(DescribeHero(charNo, ally));
        const bool hasEnemy = opponent && size_t(slot) < opponent->chars.size() && opponent->chars[size_t(slot)];
        enemies.push_back(DescribeHero(
            hasEnemy ? opponent->chars[size_t(slot)]->charId : 0, battle.GetIActorByPartyIdx(TeamType::Enemy, slot)));
        // The context is updated along with the request. A hero who has a number but no actor is
        // written down as 0 of 100, an empty slot as 0 of 0.
        tower.allyCurrHPs[slot] = charNo != 0 && ally ? ally->GetHp() : 0;
        tower.allyMaxHPs[slot] = charNo == 0 ? 0 : ally ? ally->GetMaxHp() : 100;
    }
    // The play time is in milliseconds, the limit in seconds. A limit of 180 and a time of 100500
    // leave 79.5, rounded up to 80; an overrun gives 0.
    const int secondsLeft = std::max(0, int(std::ceil(float(ctx.playTimeoutSec) - float(ctx.playTime) / 1000)));
    return {ctx.victory, std::move(party), std::move(enemies), secondsLeft, ctx.combatLog};
}

std::vector<int64_t> BattleSceneManager::GetPartyHeroNos()
{
    // Four numbers in the order of the slots, whether or not the heroes are still alive.
    std::vector<int64_t> heroes;
    for (int slot = 0; slot < 4; slot++)
        heroes.push_back(IBattleSimulator_::Get().GetAllyPartyActorNo(slot));
    return heroes;
}

static NetExitGuildwarSpotBattle MakeSpotExit(const BattleContext& ctx)
{
    // The values are matched by position, so their order has to follow the command. The last flag
    // is the reverse of isConnectedToBase.
    const GuildwarBattleCtx& war = *ctx.guildwarCtx;
    return {war.tileX, war.tileY, war.prevTileX, war.prevTileY, war.occuCnt, BattleSceneManager::GetPartyHeroNos(),
        {war.tempAccumDmg}, ctx.victory == VictoryType::Win, !war.isConnectedToBase, ctx.combatLog};
}

// Sends one command and hands its reply to showResult, by way of OnBattleEnded. The reply type is
// taken from the command, so a command and a method that don't fit together fail to compile.
template<class Command, class Reply>
void BattleSceneManager::SendEnd(Command command, void (BattleSceneManager::*showResult)(Reply))
{
    using Result = typename Command::Result;
    const Ref<BattleSceneManager> self(this);
    // Both callbacks hold this. When they are gone and no result has come, none will: the answer could not be read.
    const std::shared_ptr<void> waiting(nullptr, [self](void*) {
        // This deleter runs when the last copy of waiting goes, although the pointer itself is
        // null. If the fight still waits in ShowEnding and no celebration has begun, no reply got
        // through, and the request counts as lost.
        if (self && self->_state == State::ShowEnding && !self->_endingProcess && !self->_hasGuildwarEndedBattle)
            self->_isEndRequestLost = true;
    });
    NetSend(
        std::move(command),
        [self, showResult, waiting](Result& result) {
            // The reply is copied, because it is shown after the celebration, when the reference
            // may be gone. The type also decides on the fanfare: just ExitStageResult counts as a
            // stage.
            if (self)
                self->OnBattleEnded(std::is_same_v<Result, ExitStageResult>,
                    [self, showResult, reply = std::make_shared<Result>(result)] { (*self.*showResult)(reply); });
            // Decided while compiling, since the other replies need not have this field.
            if constexpr (std::is_same_v<Result, ExitArenaResult>)
                if (result.noChangeRank)
                    talk::Tell(Tr("상대방_순위_낮음"));
        },
        [self](const NetError& error) { return self ? self->OnEndRequestError(error) : NetErrorResult::None; });
}

void BattleSceneManager::SendBattleEndRequest()
{
    // Marked before anything is sent, whichever of the commands below is chosen.
    _endBattleRequestHasSent = true;
    const BattleContext& ctx = *GetBattleCtx();
    // The first context that is set decides, in the order guild war, raid, arena, lost tower. A
    // battle with none of them is reported as a stage.
    if (ctx.guildwarCtx)
        return SendEnd(MakeSpotExit(ctx), &BattleSceneManager::ShowSpotResult);
    if (ctx.raidCtx)
        return SendEnd(
            NetExitWorldRaid(ctx.raidCtx->raidUID, ctx.raidCtx->regenCnt, ctx.raidCtx->tempAccumDmg, {}, ctx.combatLog),
            &BattleSceneManager::ShowRaidResult);
    if (ctx.arenaCtx)
        return SendEnd(NetEndArenaBattle(ctx.victory == VictoryType::Win, ctx.combatLog), &BattleSceneManager::ShowArenaResult);
    if (ctx.lostTowerCtx)
        return SendEnd(MakeLostTowerExit(ctx), &BattleSceneManager::ShowLostTowerResult);
    // An invalid id gives no definition. The battle is then reported as an ordinary stage with no
    // reward scores.
    const StageDef* stage = ctx.stageId == StageId::Invalid ? nullptr : StageDB::Get().FindDef(ctx.stageId);
    // Both names have to match; a stage with such a scene but another scenario takes the ordinary
    // command.
    const bool isRush = stage && stage->scene.find("SPDungeon_Monster") != std::string::npos
        && stage->scenario.find("Special_MonsterHunter_") != std::string::npos;
    if (!isRush)
        return SendEnd(NetExitBattle(ctx.victory, ctx.stageId, GetClearPoint(ctx), ctx.combatLog, GetRewardPoints(stage)),
            &BattleSceneManager::ShowStageResult);
    // A rush reports one number more than other stages, read from the scenario and cut to a whole
    // number.
    const int lastFloor = int(IBattleSimulator_::Get().GetScenario()->GetNumber("MinWave"));
    QvDebug::Log(Format("MinWave: {0}", lastFloor));
    SendEnd(NetExitMonsterRush(lastFloor, ctx.victory, ctx.stageId, GetClearPoint(ctx), ctx.combatLog, GetRewardPoints(stage)),
        &BattleSceneManager::ShowStageResult);
}

// ---- Results ----

static std::vector<std::shared_ptr<Item>> FindItemsToBreak(const ExitStageResult& reply)
{
    const BattleOption::AutoDisassembleOption& wanted = BattleOption::Get().streakOption.disassemble;
    std::vector<std::shared_ptr<Item>> items;
    // Gear is broken just while a streak of battles runs and the option is on. A reply without new
    // items gives an empty list.
    if (!BattleStreakStatus::IsProgressing() || !wanted.enable || !reply.changed || !reply.changed->addItems)
        return items;
    for (const std::shared_ptr<Item>& item : *reply.changed->addItems) {
        const GearItemDef* gear = GearItemDB::Get().FindDef(item->itemId);
        // The chosen rarity is included: a limit of 2 takes 1 and 2 but leaves 3. The kind of gear
        // must be ticked as well, and items without a gear definition stay.
        if (gear && gear->rarity <= wanted.rarity
            && ((wanted.weapon && ItemUtil::IsWeapon(*gear)) || (wanted.armour && ItemUtil::IsArmour(*gear))
                || (wanted.accessory && ItemUtil::IsAccessory(*gear))))
            items.push_back(item);
    }
    return items;
}

void BattleSceneManager::ShowStageResult(std::shared_ptr<ExitStageResult> reply)
{
    GameStatusData::Save();
    // Has to come before param is filled, which moves the reply away.
    const auto items = FindItemsToBreak(*reply);
    BattleResultUiParam param{.stageId = GetBattleCtx()->stageId, .battleCtx = GetBattleCtx(), .netResult = std::move(reply)};
    // With nothing to break there is no second request to wait for, and the result comes at once.
    if (items.empty())
        return ShowResult(std::move(param));
    // The result waits for the answer about the gear. The function holds its own copies of param
    // and items, as this method has returned by then; it is mutable so that it can move param on.
    const auto outcome = std::make_shared<Outcome>([=, self = Ref<BattleSceneManager>(this)](bool isBroken) mutable {
        // Without this list the result screen gets the same param as when nothing was to be
        // broken.
        if (isBroken)
            param.disassembled = items;
        if (self && !ISceneLoadingManager::Get().IsLoading())    // else the player has left, and the request with him
            self->ShowResult(std::move(param));
    });
    // Both callbacks share the outcome, so it lives as long as either of them. The success
    // callback reports true; the error callback just decides whether the request stays.
    NetSend(
        NetItemSell(RemoveType::BREAK, items, true), [outcome](RemoveItemResult&) { outcome->Tell(true); },
        [outcome](const NetError& error) {    // when it is late, the gear may be broken by now
            return IsSentAgain(error) ? NetErrorResult::None : NetErrorResult::Discard;
        });
}

void BattleSceneManager::ShowArenaResult(std::shared_ptr<ExitArenaResult> reply)
{
    // The arena reply goes into a field of its own, and netResult stays empty; the lost tower does
    // likewise.
    ShowResult({.stageId = GetBattleCtx()->stageId, .battleCtx = GetBattleCtx(), .arenaExitResult = std::move(reply)});
}

void BattleSceneManager::ShowLostTowerResult(std::shared_ptr<ExitLostTowerResult> reply)
{
    ShowResult({.stageId = GetBattleCtx()->stageId, .battleCtx = GetBattleCtx(), .lostTowerExitResult = std::move(reply)});
}

void BattleSceneManager::ShowRaidResult(std::shared_ptr<EndWorldRaidResult> reply)
{
    const auto& sounds = BattleVisualSettings::Get().soundIds;
    const bool hasWon = GetBattleCtx()->victory == VictoryType::Win;
    SoundManager::Get().PlaySoundId(hasWon ? sounds.battleSuccess : sounds.battleFail);
    // The raid has a result screen of its own and so doesn't pass through ShowResult, but the way
    // out is the same: if the screen doesn't load, the player leaves the battle.
    if (!GuiManager::Get().LoadMainUi(RaidResultMainUiParam{.battleCtx = GetBattleCtx(), .netResult = std::move(reply)}))
        Leave();
}

void BattleSceneManager::ShowResult(BattleResultUiParam param)
{
    // Stage, arena and lost tower all end here. A screen that fails to load would leave the player
    // in a finished battle, so he is led out instead.
    if (!GuiManager::Get().LoadMainUi(std::move(param)))
        Leave();
}
