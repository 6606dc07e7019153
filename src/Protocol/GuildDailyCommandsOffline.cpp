/*
 * Answers the daily guild requests offline, with costs and gains taken from the databases and the
 * present state from the managers. A method first refuses what is not allowed, then writes
 * payments, gains and new counts into the result's UnifiedChanged. Donating to a tower is the
 * longest path: it counts gifts, grows the tower, earns nobility and fills the treasure box. The
 * member rankings share RankMembers, which puts the player's own value among the others' made-up
 * ones.
 */
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/SiegeItemDB.h"
#include "DB/TowerDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

using UnifiedChangedUtil::ModifyGuild;
// In milliseconds, the unit in which the wait between two shop bonuses is measured.
static int64_t Now() { return ClockManager::serverTime(); }

// ---- Donations ----

// The tower, with what it has grown by.
static GuildTowerChange GrowTower(int type, int sheetId, int points)
{
    const auto& towers = IGuildManager::Get().status().towers;
    const auto tower = std::ranges::find(towers, type, &GuildTower::type);
    // A type that the guild has no tower of yet starts from nothing but the new points.
    int donated = points + (tower == towers.end() ? 0 : tower->donatePnt);
    // Climbs as many rows as the points pay for. If a row needs 100, 90 points from before and 40
    // new ones make 130, which leads to the next row with 30 left. On the last row the loop ends
    // and the points stay as they are; an unknown sheetId ends it at once.
    for (const TowerDef* def = TowerDB::Get().FindDef(sheetId);
         def && donated >= def->needProgress && TowerDB::Get().FindDef(sheetId + 1); def = TowerDB::Get().FindDef(sheetId)) {
        donated -= def->needProgress;
        sheetId++;
    }
    return {.type = type, .sheetId = IntChange{sheetId}, .donatePnt = IntChange{donated}};
}

// All towers fill one treasure box. What comes while a full one waits is for the next.
static void FillTreasure(UnifiedChanged& uc, int gifts)
{
    for (const std::shared_ptr<Quest>& quest : IGuildManager::Get().GetGuildTowerAchievementInfo()) {
        // The count is read from the first goal, so a quest without goals has to be passed over.
        if (quest->goals.empty())
            continue;
        // Not cut at the goal, so the surplus is still there for the next box.
        const int done = quest->goals.front().done + gifts;
        // A box that is already RESOLVED stays so. With a goal of 50, 48 gifts and 5 more make 53,
        // which fills it; 40 and 5 leave it GOING.
        const bool isFull = quest->state == QuestState::RESOLVED || done >= quest->goals.front().cnt;
        uc.guildTowerAchievements = std::make_shared<UnifiedChanged_Quest>();
        uc.guildTowerAchievements->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{isFull ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = done}}});
    }
}

void NetDonateGuildTower::DoRequestOffline()
{
    const IGuildManager& guild = IGuildManager::Get();
    const MiscDB& misc = MiscDB::Get();
    // Asked before the first payment is written, so a tower at its highest level costs nothing.
    if (GuildUtil::GetTowerLevel(param.towerType) >= misc.towerLevelMax())
        Refuse(ErrorCode::ERROR_GUILD_DONATE_MAX);
    constexpr int giftsADay = 5;    // of gold, and of crystals
    int gifts = 0, coins = 0, service = 0, growth = 0;
    for (const DonateItem& item : param.items) {
        const bool isGold = item.itemId == PredefinedItemId::Gold;
        // Full gifts only, rounded down: with a gift worth 1000, a stack of 3000 counts as 3 and
        // one of 900 as 0. The max keeps a value of 0 from dividing by zero.
        const int units = item.stack / std::max(1, isGold ? misc.goldValue() : misc.crystalValue());
        if (units <= 0)
            continue;
        // The day's sum with this stack included, in currency and not in gifts. It serves for the
        // limit and again as the new value below.
        const int64_t given = guild.GetCurrentDonationQuantity(item.itemId) + item.stack;
        // Exactly five gifts still pass. Worth 1000 each, 2000 from before and 3000 now make 5000
        // and are taken; one more is refused. The 64-bit product keeps large values from
        // overflowing.
        if (given > int64_t(giftsADay) * (isGold ? misc.goldValue() : misc.crystalValue()))
            Refuse(ErrorCode::ERROR_DONATION_LIMIT_EXCEEDED);
        UnifiedChangedUtil::ModifyCurrency(*result.changed, item.itemId, -item.stack);
        GuildChange& change = ModifyGuild(*result.changed);
        change.curTowerDonation.push_back({.sheetId = item.itemId, .quantity = LongChange{given}});
        change.totalTowerDonation.push_back(
            {.sheetId = item.itemId, .quantity = LongChange{guild.GetTotalDonationQuantity(item.itemId) + item.stack}});
        gifts += units;
        // Coins, service and growth each have their own rate per gift for gold and for crystals,
        // so they are added up here and booked once after the loop.
        coins += units * (isGold ? misc.ancientCoinByGold() : misc.ancientCoinByCrystal());
        service += units * (isGold ? misc.guildServiceByGold() : misc.guildServiceByCrystal());
        growth += units * (isGold ? misc.towerExpByGold() : misc.towerExpByCrystal());
    }
    // Nothing reached a full gift, so nothing was paid and there is nothing to book.
    if (gifts == 0)
        return;
    UnifiedChangedUtil::ModifyCurrency(*result.changed, PredefinedItemId::AncientCoin, coins);
    GuildChange& change = ModifyGuild(*result.changed);
    // Grown once with the sum, because GrowTower starts from the manager's present points and
    // would not see the growth of an earlier call.
    change.towers = {GrowTower(param.towerType, param.towerId, growth)};
    change.totalTowerPnt = LongChange{guild.totalTowerPnt() + growth};
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Donation, service);
    FillTreasure(*result.changed, gifts);
}

void NetGuildDonate::DoRequestOffline()
{
    // Gives the donated amounts back as the new stacks, so a positive donation meets what
    // DoUnitTest asks for.
    for (const GuildConstruction& part : param.constructions)
        UnifiedChangedUtil::ModifyGuild(*result.changed)
            .constructions.push_back({.itemId = part.itemId, .stack = IntChange{part.stack}});
}

void NetGuildTower::DoRequestOffline()
{
    GuildChange& guild = UnifiedChangedUtil::ModifyGuild(*result.changed);
    // The double braces make a list with one tower, the size that DoUnitTest requires.
    guild.buildingTowerIds = {{param.towerId}};
    guild.constructions = {{.itemId = 700001, .stack = IntChange{100}}};
}

// ---- Attendance ----

void NetGuildAttention::DoRequestOffline()
{
    // One attendance a day; without this each call would raise the count and earn nobility again.
    if (IGuildManager::Get().HasAttendedToday())
        Refuse(ErrorCode::ERROR_ALREADY_CHECKED_DAY);
    GuildChange& guild = ModifyGuild(*result.changed);
    guild.lastAttentionDayNo = IntChange{IGuildManager::Get().attentionDayNo()};
    // The count that the attendance rewards are later measured against.
    guild.attentionCnt = IntChange{IGuildManager::Get().status().attentionCnt + 1};
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Attention, MiscDB::Get().attendNobilityPnt());
}

void NetGetGuildAttentionReward::DoRequestOffline()
{
    const auto& rewards = MiscDB::Get().guildAttentionRewards();
    // A copy, so that the manager's marks stay as they are until the change is applied.
    std::vector<int> taken = IGuildManager::Get().own().acceptedAttentionRewardIdxes;
    // The index is checked against both lists before it is used on either. Then the reward has to
    // be untaken and the attendance high enough: if it needs 5, a count of 4 is refused and 5
    // passes. All these cases share one error code.
    if (param.idx < 0 || size_t(param.idx) >= std::min(rewards.size(), taken.size()) || taken[param.idx]
        || IGuildManager::Get().status().attentionCnt < MiscDB::Get().guildAttentionCount().at(size_t(param.idx)))
        Refuse(ErrorCode::AlreadyAccepted);
    taken[param.idx] = 1;
    result.rewards = UnifiedChangedUtil::CreateRewards(*result.changed, rewards[param.idx]);
    // The whole list of marks is sent, not just the new one.
    UnifiedChangedUtil::ModifyGuild(*result.changed).acceptedAttentionRewardIdxes = taken;
}

// ---- Siege weapons ----

void NetCraftGuildSiege::DoRequestOffline()
{
    const SiegeItemDef& def = SiegeItemDB::Get().GetDef(param.siegeId);
    // A cost is a negative change: 3 weapons at 200 gold each give -600.
    UnifiedChangedUtil::ModifyGold(*result.changed, -def.goldCost * param.quantity);
    for (const SiegeItemMtrlInfo& material : def.mtrlInfos)
        if (material.cnt > 0)
            UnifiedChangedUtil::Pay(*result.changed, material.itemId, material.cnt * param.quantity);
    UnifiedChangedUtil::CreateItem(*result.changed, param.siegeId, param.quantity);
    constexpr int wall = 1;
    using enum PlayerGuildNobilityPntIdx;
    // The kind of weapon decides which nobility is earned; whatever is not of the wall kind counts
    // as offense. The points grow with the quantity.
    OfflineNobility::Earn(*result.changed, def.siegeType == wall ? MakeDefenseSiege : MakeOffenseSiege,
        MiscDB::Get().siegeWeaponNobilityPnt().at(0) * param.quantity);
}

// ---- Rankings: the members in their order, and the player where he belongs ----

static bool IsOldMember(const GuildMember& member)
{
    // Tells the members a sample guild had from the start from those who came later, who get no
    // made-up purchases.
    return SampleGuilds::IsOldMember(IGuildManager::Get().guildId(), member.uid);
}

// Makes a row for each member through make, fills in what all rankings share, then sorts by the
// field that value points to. For the player that field is overwritten with own, so make need not
// set it for him.
template<class Row, class Value, class Make> static std::vector<Row> RankMembers(Value Row::*value, Value own, Make make)
{
    std::vector<Row> rows;
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members()) {
        Row row = make(*member);
        row.uid = member->uid;
        row.portrait = member->portrait;
        row.badge = member->badge;
        row.nobility = member->nobility;
        row.lv = member->lv;
        row.name = member->name;
        // Compares pointers, so it relies on members() and self() sharing one object for the
        // player.
        if (member == IGuildManager::Get().self())
            row.*value = own;
        rows.push_back(row);
    }
    // Highest value first, and equal values keep the members' order. Ranks follow from the sorted
    // places, from 0: values 30, 50 and 50 give the two with 50 the ranks 0 and 1, and 30 the rank
    // 2.
    std::ranges::stable_sort(rows, std::greater(), value);
    for (int rank = 0; Row & row : rows)
        row.rank = rank++;
    return rows;
}

// Others give as much each time, and the members' list counts how often.
void NetConstructionRanking::DoRequestOffline()
{
    constexpr int gold = 5, crystals = 3;    // gifts of each
    const IGuildManager& guild = IGuildManager::Get();
    const MiscDB& misc = MiscDB::Get();
    result.rankings =
        RankMembers<GuildTowerDonationRank>(&GuildTowerDonationRank::pnt, guild.totalTowerPnt(), [&](const auto& member) {
            // The player's row takes his real totals. Its points are left out here, as RankMembers
            // sets them from totalTowerPnt.
            if (&member == guild.self().get())
                return GuildTowerDonationRank{.gold = guild.GetTotalDonationQuantity(PredefinedItemId::Gold),
                    .cash = guild.GetTotalDonationQuantity(PredefinedItemId::Gem)};
            // The list of deeds can be shorter than the index, and then counts as no donation.
            const int64_t times = member.contents.size() > GuildDeed::Donation ? member.contents[GuildDeed::Donation] : 0;
            // A member with 2 donations shows 2 * 5 = 10 gold gifts and 2 * 3 = 6 crystal gifts,
            // and his points follow from the same numbers.
            return GuildTowerDonationRank{.gold = times * gold * misc.goldValue(),
                .cash = times * crystals * misc.crystalValue(),
                .pnt = times * (gold * misc.towerExpByGold() + crystals * misc.towerExpByCrystal())};
        });
}

void NetGetGuildNobilityShopRanking::DoRequestOffline()
{
    const auto& statuses = IPlayerManager::Get().GetPlayerData().productStatusesInNobilityShop;
    int bought = 0;
    // Adds up the purchases of all products, as the ranking does not tell them apart.
    for (const auto& status : statuses)
        bought += status->boughtCountTotal;
    result.rankings = RankMembers<GuildNobilityShopRank>(&GuildNobilityShopRank::buyCnt, bought, [](const GuildMember& member) {
        // The members' list sets the number: rank 1 gives 7, rank 7 gives 1, and from rank 8 on it
        // is 0.
        return GuildNobilityShopRank{.buyCnt = IsOldMember(member) ? std::max(0, 8 - member.rank) : 0};
    });
}

void NetGetGuildLendRanking::DoRequestOffline()
{
    const auto members = IGuildManager::Get().members();
    // Without members from the start there is nobody whose lending could be shown, so the list
    // stays empty.
    if (std::ranges::none_of(members, [](const auto& member) { return IsOldMember(*member); }))
        return;
    for (int rank = 0; const int hero : {220010, 130010, 110010, 230010, 120020}) {
        // The counts fall by 4 with each rank, from 23 over 19, 15 and 11 to 7, so the order of
        // the heroes above is the ranking. Rows carry the soulstone's id instead of the hero's.
        result.rankings.push_back({.rank = rank, .stoneId = CharacterUtil::CharIdToSoulstoneId(hero), .rentCnt = 23 - rank * 4});
        rank++;
    }
}

// ---- The noble shop ----

void NetGetGuildNobleShopBonus::DoRequestOffline()
{
    const auto& bonuses = IGuildManager::Get().GetNobleShopBonusInfos();
    const auto bonus = bonuses.find(param.productId);
    // A product without an entry is treated like one whose bonuses are used up. The end has to be
    // ruled out before the entry is read.
    if (bonus == bonuses.end() || bonus->second.remainCount <= 0)
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_NOBILITY_BONUS);
    // Half an hour has to pass since the entry's remainTime: after 29 minutes it is refused, after
    // exactly 30 it passes.
    if (Now() - bonus->second.remainTime < 30 * DateUtil::MinuteInMillisec)
        Refuse(ErrorCode::ERROR_NOBILITY_BONUS_DELAY_TIME);
    ModifyGuild(*result.changed).nobilityBonus =
        GuildNobilityBonusChange{.productId = param.productId, .remainCnt = IntChange{bonus->second.remainCount - 1}};
    // A product that is not in the database brings no rewards, but its remaining count has still
    // gone down.
    if (const ShopDef* product = ShopDB::Get().FindDef(param.productId))
        UnifiedChangedUtil::CreateRewards(*result.changed, product->nobleShopBonusRewards());
    // Told last, once the entry behind the iterator is no longer needed.
    IGuildManager::Get().OnNobleShopBonusTaken(param.productId);
}
