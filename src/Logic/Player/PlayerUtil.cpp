/*
 * Works out from the player's record what he has and how far he got, and plans the device's local
 * pushes. Nothing is stored here: each call reads the player, the server's settings and the tables
 * afresh through their ports. Stamina is computed on demand, from the stored amount and the time
 * step that the server sets for its type. GetStamina does so for callers that ask for the amount,
 * and CheckSteminaLocalPush for the moment when Food will be full.
 */
#include "Logic/Player/PlayerUtil.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/SettingsObject.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILocalPush.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldManager.h"

static const PlayerStatus& Player_() { return IPlayerManager::Get().GetPlayerData(); }

// ---- Stamina ----

static int64_t GetTimeStep(int feeType)
{
    const ServerStatus& server = IPlayerManager::Get().GetServerStatus();
    switch (feeType) {
    case EntranceFeeType::Food: return server.stamina1IncTime;
    case EntranceFeeType::BloodCrystal: return server.stamina2IncTime;
    case EntranceFeeType::EvilCrystal: return server.stamina3IncTime;
    // Arena and guild raid have storages as well but no step here, so GetStamina throws for them.
    default: ExceptionUtil::Throw("Invalid Fee Type:{0}", feeType);
    }
}

PlayerUtil::Stamina PlayerUtil::GetStamina(int feeType)
{
    // Looked up before the storage, so that a wrong type throws even if the player has no storage
    // of it.
    const int64_t timeStep = GetTimeStep(feeType);
    const PlayerStatus& player = Player_();
    const IntTimed* storage = player.entranceFeeListStatus ? player.entranceFeeListStatus->GetIntTimed(feeType) : nullptr;
    if (!storage)
        return {};
    const int max = GameConst::StaminaMax(player.lv);
    // An amount above the maximum is passed on as stored, with no time to wait: 130 of 100 gives
    // 130 and 0.
    if (storage->now > max)
        return {storage->now};
    TimeLeft left;
    const int now = TimeStepPntUtil::GetNormalized(*storage, max, timeStep, 0, &left).now;
    return {now, left.toNextPnt};
}

// Plans the push for the moment when stamina is full, or withdraws it if the alarm is off or the
// stamina is full already. It uses the player's present level, so the record must be up to date
// before the call.
void PlayerUtil::CheckSteminaLocalPush(const EntranceFeeStorageStatus& stamina)
{
    if (!DeviceConfig::instance().useSteminaAlarm)
        return ILocalPush::Get().UnregisterLocalPush(LocalPushId::SteminaFull);
    const int max = GameConst::StaminaMax(Player_().lv);
    TimeLeft left;
    // The time left is filled in only when something is missing. Otherwise now is at least max,
    // and the branch that reads it is not taken.
    const int now = stamina.now < max
        ? TimeStepPntUtil::GetNormalized(stamina, max, GetTimeStep(EntranceFeeType::Food), 0, &left).now
        : stamina.now;
    // The division rounds down, and the added second puts the push after the full point: 90'500 ms
    // become 91 seconds.
    if (now < max)
        ILocalPush::Get().RegisterLocalPush(
            Tr("게임_제목"), Tr("행동력_최대_알림"), LocalPushId::SteminaFull, left.toMaxPnt / TimeStampConst::Second + 1);
    else
        ILocalPush::Get().UnregisterLocalPush(LocalPushId::SteminaFull);
}

// ---- What the player has ----

static constexpr std::pair<PriceUnitType, int Player::*> currencies[] = {
    {PriceUnitType::Cash, &Player::ruby},
    {PriceUnitType::Gem, &Player::ruby},
    {PriceUnitType::Mileage, &Player::mileage},
    {PriceUnitType::Gold, &Player::gold},
    {PriceUnitType::GuildCoin, &Player::guildCoin},
    {PriceUnitType::ArenaCoin, &Player::arenaCoin},
    {PriceUnitType::AncientCoin, &Player::ancientCoin},
};
// These units are paid with stack items, which are looked up by their use and not by an item id.
static constexpr std::pair<PriceUnitType, StockItemUseType> tickets[] = {
    {PriceUnitType::ShopDisplayRight, StockItemUseType::ShopInitialization},
    {PriceUnitType::SummonRightNormalGacha1, StockItemUseType::NormalGacha1},
    {PriceUnitType::SummonRightHighGacha1, StockItemUseType::HighGacha1},
    {PriceUnitType::SummonRightHighGacha10, StockItemUseType::HighGacha10},
};
static constexpr PriceUnitType summonStones[] = {PriceUnitType::HighExplorerSummonStone, PriceUnitType::LegendExplorerSummonStone,
    PriceUnitType::HighFighterSummonStone, PriceUnitType::LegendFighterSummonStone, PriceUnitType::HighDragonHunterSummonStone,
    PriceUnitType::LegendDragonHunterSummonStone, PriceUnitType::HighConquerorSummonStone,
    PriceUnitType::LegendConquerorSummonStone};

int PlayerUtil::GetPlayerAmount(PriceUnitType unit)
{
    for (const auto& [currency, amount] : currencies)
        if (currency == unit)
            return Player_().*amount;
    for (const auto& [ticket, useType] : tickets)
        if (ticket == unit) {
            const auto item = IItemManager::Get().FindStackItem(useType);
            return item ? item->stack : 0;
        }
    // For summon stones the unit's number is itself the item's id. The check keeps other units
    // from being taken for one.
    Require(std::ranges::find(summonStones, unit) != std::end(summonStones), "Invalid PriceUnitType: {0}", unit);
    return IItemManager::Get().GetStackItemQuantity(int(unit));
}

int PlayerUtil::GetPlayerAmount(const Reward& reward)
{
    if (RewardUtil::IsItemReward(reward))
        return IItemManager::Get().GetItemQuantity(reward.sheetId);
    if (reward.type == int(RewardType::PlayerExp))
        return Player_().exp;
    // General rewards count the currencies as prices do.
    const bool isCurrency = reward.type == int(RewardType::General) && reward.sheetId >= PredefinedItemId::Gem
        && reward.sheetId <= PredefinedItemId::AncientCoin;
    // Relies on PredefinedItemId and PriceUnitType having the same numbers from Gem to
    // AncientCoin. Rewards outside that range count as 0 instead of throwing.
    return isCurrency ? GetPlayerAmount(PriceUnitType(reward.sheetId)) : 0;
}

float PlayerUtil::GetExpGauge(int curLevel, int newExp)
{
    if (curLevel >= MiscDB::Get().maxPlayerLv0b())
        return 1;
    const PlayerLevelDef* level = PlayerLevelDB::Get().FindDef(curLevel + 1);
    // With a level that needs 5, a newExp of 2500 gives 2500 / 1000 / 5 = 0.5. A missing level or
    // a need of 0 shows a full gauge and avoids the division.
    return level && level->exp != 0 ? float(newExp) / 1000 / float(level->exp) : 1;
}

const std::string& PlayerUtil::GetPlayerPortraitSpName(int portraitId)
{
    constexpr int gameMaster = 100;
    if (portraitId == gameMaster)
        return MiscDB::Get().gmPortrait();
    // An id above 100 that belongs to no hero falls through to the list of portraits, just like
    // the ids below 100.
    const CharacterDef* hero = portraitId > gameMaster ? CharacterDB::Get().FindDef(portraitId) : nullptr;
    return hero ? hero->portrait : EntryOrFirst(MiscDB::Get().playerPortraitList(), portraitId);
}

ProgressLevel PlayerUtil::GetProgressLevel()
{
    using enum ProgressLevel;
    // Must stay in falling order, because the first step that is reached wins: chapter 10 misses
    // 14 and 11 and gives Intermediate. Unknown is left for negative chapters.
    static constexpr std::pair<int, ProgressLevel> steps[] = {
        {14, Expert}, {11, Advanced}, {9, Intermediate}, {7, Novice}, {0, Beginner}};
    const int chapter = IWorldManager::Get().GetMaxClearedChapter();
    for (const auto& [from, level] : steps)
        if (chapter >= from)
            return level;
    return Unknown;
}

// ---- Notifications ----

void PlayerUtil::NotifyNewUserAttendanceBookLocalPush()
{
    const auto log = [](std::string_view what) { QvDebug::Log("NotifyNewUserAttendanceBookLocalPush - " + std::string(what)); };
    if (!DeviceConfig::instance().useNewUserAttentionAlarm)
        return log("useAlarm is false, useNewUserAttentionAlarm is false");
    const AttentionInfo* book = IAttentionDataManager::Get().GetNewUsrAttentionInfo();
    if (!book)
        return log("newInfo is null");
    const std::vector<int>& days = book->_attentionCheck;
    // Position of the first day marked -1. If that is the very first day, or no day is marked, a
    // push planned earlier is left as it is.
    const int first = int(std::ranges::find(days, -1) - days.begin());
    if (first == 0 || first == int(days.size()))
        return;
    if (book->_curAttentionDay >= int(days.size()))
        return TurnOffNewUserAttendanceBookLocalPush();

    const int resetHour = IPlayerManager::Get().GetServerStatus().resetAttentionHour;
    // Moves the clock back by the reset hour, so that the hours before the reset still belong to
    // the previous day. With a reset at 5, 03:00 on the 10th reads 22:00 on the 9th.
    const DateTime now = ClockManager::TimestampToLocalDateTime(ClockManager::serverTime() - resetHour * TimeStampConst::Hour);
    // Is on the same shifted clock, so the difference is real time. In that example a push hour of
    // 12 gives 07:05 on the 10th, which is 9 hours and 5 minutes away, at a real 12:05.
    const DateTime due = now.GetDate() + TimeSpanConst::OneDay
        + TimeSpan::FromHours(MiscDB::Get().newUserAttentionPushTime() - resetHour) + TimeSpan::FromMinutes(5);
    // With first at 2, a current day up to 2 announces day 3, and a later one announces day 4.
    const int shownDay = book->_curAttentionDay < first + 1 ? first + 1 : first + 2;
    const int64_t seconds = TimeUtil::ToIntSec(due - now);
    ILocalPush::Get().RegisterLocalPush(
        Tr("게임_제목"), Tr("신규출석부_푸시_{0}일차", shownDay), LocalPushId::NewAttention, seconds);
    log("RegisterLocalPush, after(seconds): " + std::to_string(seconds));
}

void PlayerUtil::TurnOffNewUserAttendanceBookLocalPush() { ILocalPush::Get().UnregisterLocalPush(LocalPushId::NewAttention); }

void PlayerUtil::SetDailyMissionPush()
{
    const bool isOn = DeviceConfig::instance().useMissionAlarm;
    QvDebug::Log(Format("[test] SetDailyMissionPush : {0}", isOn));
    // The port is told in both cases, so that switching the alarm off reaches it too.
    ILocalPush::Get().SetLocalPushDailyMission(isOn);
}
