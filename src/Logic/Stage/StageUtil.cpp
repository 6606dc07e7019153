/*
 * Answers questions about stages from the definition tables and the managers, and keeps no state
 * of its own, so each call sees the present data. Stages that share daily entries are first led to
 * their key stage, whose record yields today's clears and resets; the entries left and the price
 * of a reset are worked out from these. Names, fees and star rewards are looked up in much the
 * same way, mostly with a fallback when a definition is missing. CheckResetCountDungeon is the
 * part that acts: it asks the player and then sends the request.
 */
#include "Logic/Stage/StageUtil.h"

#include "DB/ChapterDB.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IHotTimeEventManager.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/IWorldManager.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/Arena/PurchaseArenaPntParam.h"

#include <algorithm>

namespace {
    // The type of hot time entry whose value CalcRequiredStamina takes off the fee.
    constexpr int hotTimeStageStaminaDown = 5;

    // The stage whose record counts for all that share their entries.
    const StageDef& KeyStage(const StageDef& stageDef)
    {
        // Key 0 marks a stage that counts for itself. The result is then the argument itself, so
        // the reference is valid only as long as that is.
        return stageDef.dailyLimitKey == 0 ? stageDef : StageDB::Get().GetDef(stageDef.dailyLimitKey);
    }

    // Of a special or weekly dungeon; empty when it has none.
    std::string LobbyName(const StageDef& stageDef)
    {
        // The stage number doubles as the id of the lobby. The lambda is generic because the two
        // lobby tables have different types.
        const auto nameIn = [id = StageId(stageDef.id).GetStageNo()](auto& lobbies) {
            const auto* lobby = lobbies.FindDef(id);
            return lobby ? lobby->Name() : std::string();
        };
        return stageDef.type == StageType::Weekly ? nameIn(WeeklyLobbyDB::Get()) : nameIn(SpecialLobbyDB::Get());
    }

    std::string UnknownChapter(int stageId) { return Format("?? (stageId:{0})", stageId); }

    int StackCount(int itemId)
    {
        const auto item = IItemManager::Get().FindStackItem(itemId);
        return item ? item->stack : 0;
    }
}

bool StageUtil::IsLastStageOfChapter(StageId stageId)
{
    // An unknown chapter has no last stage, so the answer is false rather than a failure.
    const ChapterDef* chapter = ChapterDB::Get().FindDef(stageId.GetChapterNo());
    return chapter && chapter->chapterEndId1 == stageId;
}

// ---- Chapters that the player may enter ----

bool StageUtil::IsChapterLocked(int chapterNo, StageDifficultyType difficulty)
{
    const ChapterDef* chapter = ChapterDB::Get().FindDef(chapterNo);
    // The stored level runs one below the level in the table. With 20 in the table, a stored 19
    // may enter and 18 may not. An unknown chapter counts as locked.
    return !chapter || IPlayerManager::Get().GetPlayerData().lv < chapter->playerLvs[int(difficulty)] - 1;
}

bool StageUtil::IsAllowedNextChapter(StageDifficultyType difficulty)
{
    const StageId cleared = IWorldManager::Get().GetMaxClearedStageId();
    if (cleared == StageId::Invalid)
        return false;
    const int chapterNo = cleared.GetChapterNo();
    // Chapters below 100 end at maxChapterNo: with a maximum of 12, chapter 12 has no next one.
    // The others are counted apart, and from 9901 on none is offered.
    const bool isLastChapter = chapterNo < 100 ? chapterNo >= MiscDB::Get().maxChapterNo() : chapterNo > 9900;
    return !isLastChapter && ChapterDB::Get().GetDef(chapterNo).chapterEndId1 == cleared
        && !IsChapterLocked(chapterNo + 1, difficulty);
}

// ---- Names ----

std::string StageUtil::BuildChapterName(const ChapterDef& chapterDef, bool useChapterNoPrefix)
{
    if (!useChapterNoPrefix || chapterDef.id < 1)
        return chapterDef.Name();
    // The remainder keeps the number within its own world, so chapter 9901 is shown as 1.
    return Tr("제_{0}장", chapterDef.id % 100) + " " + chapterDef.Name();
}

std::string StageUtil::BuildChapterName(const StageDef& stageDef, bool useChapterNoPrefix)
{
    // Dungeons are named after their lobby, so this has to be settled before the chapter table is
    // asked.
    if (IsSpecialTypeLike(stageDef.type)) {
        const std::string lobby = LobbyName(stageDef);
        return lobby.empty() ? UnknownChapter(stageDef.id) : lobby;
    }
    if (stageDef.type == StageType::Arena || stageDef.type == StageType::GuildRaid
        || stageDef.type == StageType::LostTower)    // they belong to no chapter
        return StageTypeS::GetTypeString(stageDef.type);
    const ChapterDef* chapter = ChapterDB::Get().FindDef(StageId(stageDef.id).GetChapterNo());
    return chapter ? BuildChapterName(*chapter, useChapterNoPrefix) : UnknownChapter(stageDef.id);
}

std::string StageUtil::BuildChapterName(StageId stageId, bool useChapterNoPrefix)
{
    const StageDef* stageDef = StageDB::Get().FindDef(stageId);
    return stageDef ? BuildChapterName(*stageDef, useChapterNoPrefix) : UnknownChapter(stageId);
}

std::string StageUtil::MakeStageCaption(const StageDef& stageDef, StageCaptionType captionType)
{
    if (captionType == StageCaptionType::StageNameOnly)
        return stageDef.Name();
    const StageId stageId = stageDef.id;
    // Stage 5 of chapter 2 becomes "2-5", while the boss of chapter 2 is just "2", as a chapter's
    // number is enough to tell it. Dungeons show their lobby and the remaining types their own
    // name.
    const std::string place = stageDef.type == StageType::Normal ? Format("{0}-{1}", stageId.GetChapterNo(), stageId.GetStageNo())
        : stageDef.type == StageType::Boss                       ? Format("{0}", stageId.GetChapterNo())
        : IsSpecialTypeLike(stageDef.type)                       ? LobbyName(stageDef)
                                                                 : StageTypeS::GetTypeString(stageDef.type);
    const std::string caption = "[" + place + "]";
    return captionType == StageCaptionType::StageIdOnly ? caption : caption + " " + stageDef.Name();
}

std::string_view StageUtil::GetDungeonName(const StageDef& stageDef)
{
    static constexpr std::pair<int, std::string_view> names[] = {{500101, "보물사냥"}, {500201, "호위임무"}, {500301, "제단정화"},
        {500401, "괴수토벌"}, {500501, "공성작전"}, {510101, "던전타입_요일던전"}};
    if (stageDef.type == StageType::Boss)
        return "보스";
    // The key must match exactly; a dungeon whose key is not in the table gets an empty view. The
    // views point to literals, so callers may keep them.
    if (IsSpecialTypeLike(stageDef.type))
        for (const auto& [key, name] : names)
            if (key == stageDef.dailyLimitKey)
                return name;
    return {};
}

// ---- What it costs to enter ----

int StageUtil::GetCurrStamina(const StageDef& stageDef)
{
    // The fee can be held in three places: as a stack of items, as a value that PlayerUtil works
    // out for the present moment, or in the player's list of fees. Whatever the player does not
    // hold counts as 0.
    const int kind = stageDef.feeKind();
    if (StockItemDB::Get().FindDef(kind))
        return StackCount(kind);
    // This test relies on the values from Food to EvilCrystal lying next to each other.
    if (kind >= EntranceFeeType::Food && kind <= EntranceFeeType::EvilCrystal)
        return PlayerUtil::CalcCurrentSteminaForFeeType(kind);
    const auto& fees = IPlayerManager::Get().GetPlayerData().entranceFeeListStatus;
    const IntTimed* held = fees ? fees->GetIntTimed(kind) : nullptr;
    return held ? held->now : 0;
}

int StageUtil::GetBossTicketCnt() { return StackCount(GameConst::BossTicketItemId); }

int StageUtil::CalcRequiredStamina(const StageDef& stageDef)
{
    int stamina = stageDef.fee;
    if (stageDef.type == StageType::Normal)
        for (const auto& [uid, event] : IHotTimeEventManager::Get().GetEvents()) {
            // Each event lowers the fee by its first entry of this type, and the events add up. A
            // fee of 8 with events of 2 and 3 leaves 3; with 2 and 7 it would be -1, which the
            // last line raises to 0.
            const auto lower = std::ranges::find(event->typeToValue, hotTimeStageStaminaDown, &HotTime::hotTimeType);
            if (lower != event->typeToValue.end())
                stamina -= lower->value;
        }
    return std::max(0, stamina);    // several may run at once
}

std::string_view StageUtil::GetEntranceFeeSpriteName(int feeType)
{
    static constexpr std::pair<int, std::string_view> sprites[] = {{EntranceFeeType::Food, "Home_Stamina_Small"},
        {EntranceFeeType::BloodCrystal, "Inven_RadioIcn_RuneY"}, {EntranceFeeType::EvilCrystal, "Inven_RadioIcn_RuneR"},
        {EntranceFeeType::GwarSupply, "Icon_Frame"}, {EntranceFeeType::SpecialDungeon, "Type_BaMelee_Icn"},
        {EntranceFeeType::BossTicket, "BossTicketA"}};
    // A fee type without a sprite of its own gives an empty view.
    for (const auto& [type, sprite] : sprites)
        if (type == feeType)
            return sprite;
    return {};
}

// ---- How often a day ----

StageUtil::TodayCounts StageUtil::CalcStageTodayPoints(const StageDef& stageDef)
{
    const StageDef& key = KeyStage(stageDef);
    // The record of the key stage is read even if the player entered another stage of the group.
    // OnExitStage writes the same counts to all of them.
    const auto stage = IWorldManager::Get().GetStage(key.id);
    const int resetHour =
        key.type == StageType::Weekly ? MiscDB::Get().resetWeeklyHour() : MiscDB::Get().resetStageDailyLimitHour();
    // Days change at the reset hour, not at midnight. With an hour of 5, a clear at 04:30 and a
    // look at 05:10 on the same date fall on different days.
    const auto dayOf = [resetHour](int64_t time) { return DateUtil::GetDaySequenceForRenewTime(time, resetHour, 0); };
    // Counts from an earlier day are ignored, not erased: the record keeps them until the next
    // battle overwrites them.
    if (dayOf(stage->lastClearTimeForDailyLimit) != dayOf(ClockManager::serverTime()))
        return {};
    return {stage->playCountForDailyLimit, stage->resetCount};
}

int StageUtil::GetDungeonEntranceDailyLimit(const StageDef& stageDef)
{
    int limit = KeyStage(stageDef).dailyLimit;
    const std::vector<int>& extra = MiscDB::Get().chargingCrystalQuest();    // a quest, and what it adds
    // A negative limit must leave here unchanged. Adding 2 to -1 would turn a stage without a
    // limit into one with a single entry. Both entries of the list are needed below, hence the
    // size check.
    if (limit < 0 || !IsSpecialTypeLike(stageDef.type) || extra.size() < 2)
        return limit;
    for (int index : {0, 1}) {
        // Both places are looked at and each match adds its share: a limit of 3 with an extra of 1
        // becomes 4 for one match and 5 for two.
        const auto quest = IChargingEventsManager::Get().GetChargingCrystalEventByIndex(index);
        if (quest && quest->sheetId == extra[0] && quest->state == QuestState::DONE)
            limit += extra[1];
    }
    return limit;
}

int StageUtil::CountEntriesLeft(const StageDef& stageDef)
{
    // The limit can fall below the clears already made, for example 4 clears against 3, and that
    // gives 0 instead of -1. An unlimited stage ends at 0 as well, so check for -1 before reading
    // 0 as used up.
    return std::max(0, GetDungeonEntranceDailyLimit(stageDef) - CalcTodayClearedCnt(stageDef));
}

static void Tell(std::string_view key) { INetScreens::Get().ShowSystemMsgBox({.text = Tr(key)}); }
static void ShowOverResetLimit() { Tell("일일_구매횟수를_모두_소진함"); }

static void ResetDailyLimit(StageId stageId)
{
    NetSend(NetStageResetDailyLimit(stageId), {}, [](const NetError& error) {
        // The request may be refused for the count although CheckResetCountDungeon tested it
        // before. The player then reads the same message as from that test.
        if (error.code != ErrorCode::OverResetCount)
            return NetErrorResult::None;
        ShowOverResetLimit();
        return NetErrorResult::Discard;
    });
}

int StageUtil::GetResetPrice(const StageDef& stageDef)
{
    const std::vector<int>& prices = MiscDB::Get().resetStagePrice();
    // The resets already made today pick the price, and the last price holds from there on. With
    // prices 10, 20 and 30, the first reset costs 10, the third 30 and the sixth still 30. With an
    // empty list at() throws.
    return prices.at(std::min(size_t(CalcTodayResetCnt(stageDef)), prices.size() - 1));
}

void StageUtil::CheckResetCountDungeon(const StageDef& stageDef)
{
    // From here on only the key stage is used, so that limit, price and request all concern the
    // record that is counted.
    const StageDef& key = KeyStage(stageDef);
    if (GetDungeonEntranceDailyLimit(key) == -1)
        return;
    // Zero means that this stage's entries cannot be bought anew, so the player only hears that
    // they are used up.
    const int resets = MiscDB::Get().GetInitialiationCnt(key.id);
    if (resets == 0)
        return Tell("입장횟수_초과");
    const int price = GetResetPrice(key);
    // Holds the price by value because the popup calls it again after this method has returned.
    // When the gems fall short it also opens the shop, so it is more than a test.
    const auto canPay = [price] {
        const bool isEnough = IPlayerManager::Get().GetPlayerData().cash() >= price;
        if (!isEnough)
            IScreens::Get().GotoRubyShop();
        return isEnough;
    };
    if (!canPay())
        return;
    if (CalcTodayResetCnt(key) >= resets)
        return ShowOverResetLimit();
    PurchaseArenaPntParam question{.srcCnt = price, .customMsg = Tr("입장횟수_초기화_질문")};
    // During a battle streak the player did not ask for this himself, so the question starts by
    // telling him that the entries ran out.
    if (BattleStreakStatus::IsProgressing()) {
        question.customTitle = Tr("연속전투확인창_타이틀");
        question.customMsg = Tr("도전_횟수부족") + "\n" + question.customMsg;
    }
    IScreens::Get().ShowPopup(question, [canPay, stageId = key.id](const UiResult& result) {
        // The gems may have been spent while the popup was open, so they are counted again before
        // the request goes out.
        if (result.btId == "Ok" && canPay())
            ResetDailyLimit(stageId);
    });
}

// ---- Skills that are stronger in some dungeons ----

DungeonConditionFlags StageUtil::GetDungeonConditionFlagForStage(int stageId)
{
    return GetDungeonConditionFlagForStage(StageDB::Get().GetDef(stageId));
}

DungeonConditionFlags StageUtil::GetDungeonConditionFlagForStage(int stageId, int partyType)
{
    // An id of -1 means no stage. An unknown id is treated the same way, and the type of the party
    // decides in both cases.
    const StageDef* stageDef = stageId == -1 ? nullptr : StageDB::Get().FindDef(stageId);
    return stageDef ? GetDungeonConditionFlagForStage(*stageDef) : PartyUtil::PartyTypeToDungeonCondition(partyType);
}

bool StageUtil::HasDungeonSpecificAddSkill(const SkillDef& skillDef, DungeonConditionFlags flags)
{
    return std::ranges::any_of(skillDef.addSkill, [flags](int skillId) {
        const SkillDef* added = SkillDB::Get().FindDef(skillId);
        // The conditions are bit masks and one common bit is enough: 6 and 2 match, 4 and 3 do
        // not. Added skills that are unknown or have no condition are passed over.
        return added && added->HasDungeonCondition() && (int(added->dungeonCond) & int(flags)) != 0;
    });
}

// ---- The rewards for a chapter's stars ----

StageUtil::ChapterAccRewardValues StageUtil::GetChapterAccRewardValues(int chapterNo)
{
    constexpr size_t rewardCnt = 3;
    ChapterAccRewardValues values;
    const Quests quests = IStageAccDataManager::Get().GetChapterAccRewardsList(chapterNo);
    // Suspended quests are absent from the list, so even one of them leads here. The chapter is
    // then shown with the ids it would have, all NEW, with no stars yet and the maximum from the
    // third reward's definition.
    if (quests.size() != rewardCnt) {
        const int firstId = IStageAccDataManager::FirstQuestId(chapterNo);
        values.questIds = {firstId, firstId + 1, firstId + 2};
        values.questStates.assign(rewardCnt, QuestState::NEW);
        if (const StageAccRewardDef* last = StageAccRewardDB::Get().FindDef(firstId + 2))
            values.maxStarCnt = last->completePnt;
        return values;
    }
    // Both lists are filled in step, so an index means the same reward in each.
    for (const auto& quest : quests) {
        values.questIds.push_back(quest->sheetId);
        values.questStates.push_back(quest->state);
    }
    // DONE, RESOLVED, GOING gives phase 1. If no reward is waiting, the phase stays 0, so look at
    // the states to tell that case from a waiting first reward.
    const auto waits = std::ranges::find_if(
        values.questStates, [](int state) { return state == QuestState::GOING || state == QuestState::RESOLVED; });
    if (waits != values.questStates.end())
        values.requestPhase = int(waits - values.questStates.begin());
    // The manager sorts by id, so the last quest is the third reward, whose goal spans all stars
    // of the chapter.
    if (!quests.back()->goals.empty()) {
        values.currStarCnt = quests.back()->goals[0].done;
        values.maxStarCnt = quests.back()->goals[0].cnt;
    }
    return values;
}
