// How the guild's commands answer without a server. Its members are there, and what the player does for the guild counts.

#include "DB/CharLevelDB.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/TowerDB.h"
#include "DB/TowerQuestDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

using UnifiedChangedUtil::ModifyGuild;

static int64_t Now() { return ClockManager::serverTime(); }

// ---- In and out ----

static std::shared_ptr<GuildMember> MakeSelf(int job)
{
    const IPlayer& player = IPlayerManager::Get().GetPlayerData();
    // Nobility is carried over from the member that self() holds, so it must be there even while
    // the player is in no guild.
    const std::shared_ptr<GuildMember> before = IGuildManager::Get().self();
    const auto self = std::make_shared<GuildMember>();
    self->name = player.name;
    self->uid = player.playerNo;
    self->portrait = player.portrait;
    self->lv = player.lv;
    self->job = job;
    // A newcomer starts as a knight at least, and a higher nobility is kept.
    self->nobility = std::max<int>(before->nobility, GuildNobilityType::KNIGHT);
    self->rank = 1;
    self->modifiedTime = Now();
    return self;
}

// Tells the player's side of joining: which guild, since when and in what job. It copies from
// status, so callers have to fill that first.
static void TellMembership(UnifiedChanged& uc, const GuildStatus& status, int job)
{
    GuildChange& guild = ModifyGuild(uc);
    guild.id = LongChange{status.id};
    guild.joinTime = LongChange{Now()};
    guild.name = status.name;
    guild.job = IntChange{job};
    guild.badgeUnits = status.badgeUnits;
    guild.lv = IntChange{status.lv};
}

// The player is here, and the others were so a while ago.
static int64_t GetLastSeen(const GuildMember& member)
{
    constexpr int longest = 20;    // hours
    // Spreads the others over 1 to 20 hours ago by their uid, so that a member stays equally far
    // back in every answer: uid 45 gives 45 % 20 + 1 = 6 hours.
    return member.uid == IGuildManager::Get().self()->uid ? Now() : Now() - (member.uid % longest + 1) * DateUtil::HourInMillisec;
}

void NetGuildGetInfo::DoRequestOffline()
{
    // Without a guild both status and settingStatus stay unset, and the receiver has to expect
    // that.
    if (!IGuildManager::Get().isJoined())
        return;
    IGuildManager::Get().self()->lv = IPlayerManager::Get().GetPlayerData().lv;    // he grows outside of the guild
    result.status = std::make_shared<GuildStatus>(IGuildManager::Get().status());
    // The members are held by pointer, so the copied status shares them with its source and the
    // new times show there, too.
    for (const auto& member : result.status->members)
        member->modifiedTime = GetLastSeen(*member);
    result.settingStatus = std::make_shared<GuildSettingStatus>(IGuildManager::Get().setting());
    if (result.settingStatus->joinType == 0)    // of a guild that he has joined
        *result.settingStatus = SampleGuilds::GetSettings(result.status->id);
    // The clock may not be set up yet, and dayNo then keeps its default.
    if (ClockManager::Instance)
        result.status->dayNo = ClockManager::Get().GetDayNo(MiscDB::Get().guildResetHour());
}

void NetGuildCreate::DoRequestOffline()
{
    // The reference is to the object in result, so all that is set below goes straight into the
    // answer.
    auto& status = *(result.status = std::make_shared<GuildStatus>());
    status.id = 1;
    status.name = param.name;
    status.notice = param.intro;
    status.createTime = Now();
    status.league = GuildLeagueType::B1;
    status.lv = 2;
    status.size = 3;
    status.leagueRank = -1;
    status.badgeUnits = param.badgeUnits;
    status.nationId = param.nationId;
    status.gwarTime = param.gwarTime;
    // A new guild has the player as its only member, and he leads it.
    status.members = {MakeSelf(GuildJobType::LEADER)};
    result.settingStatus = std::make_shared<GuildSettingStatus>(GuildSettingStatus{
        .intro = param.intro, .joinType = param.joinType, .tendency = param.tendency, .lvLimit = param.lvLimit});
    // Comes last, as it reads the id, name, badge and level set above.
    TellMembership(*result.changed, status, GuildJobType::LEADER);
}

void NetGuildGetList::DoRequestOffline()
{
    constexpr int guildsOnPage = 6;
    const std::vector<GuildIntroStatus> found = SampleGuilds::Find(param.name, param.joinType, param.tendency);
    // Pages count from 0, and a negative one is taken as the first. With 14 guilds page 2 holds 12
    // and 13, while page 5 starts at 30, is cut to 14 and stays empty.
    const int begin = std::min(std::max(param.page, 0) * guildsOnPage, int(found.size()));
    const int end = std::min(begin + guildsOnPage, int(found.size()));
    // Rounds up, so 14 guilds make (14 + 5) / 6 = 3 pages.
    result.page = {.cur = param.page, .total = (int(found.size()) + guildsOnPage - 1) / guildsOnPage};
    result.guilds.assign(found.begin() + begin, found.begin() + end);
}

// Open guilds take everybody. The others have to think about it.
void NetGuildJoin::DoRequestOffline()
{
    const std::vector<GuildIntroStatus> guilds = SampleGuilds::Find({}, 0, 0);
    const auto guild = std::ranges::find(guilds, param.id, &GuildIntroStatus::id);
    // An unknown id is treated like a closed guild: the result is 1 and no status is set.
    if (guild == guilds.end() || guild->joinType == GuildJoinType::CLOSED) {
        result.result = 1;
        return;
    }
    // Neither open nor closed: the request goes through without an error, but also without a
    // status or a change of membership.
    if (guild->joinType != GuildJoinType::OPEN)
        return;
    result.status = SampleGuilds::Visit(param.id);
    // The player is added to the visited guild before it is answered, so he finds himself among
    // its members.
    result.status->members.push_back(MakeSelf(GuildJobType::NORMAL));
    TellMembership(*result.changed, *result.status, GuildJobType::NORMAL);
}

void NetGuildExit::DoRequestOffline()
{
    GuildChange& guild = ModifyGuild(*result.changed);
    // Id 0 means no guild. Job, league and level are cleared with it, so nothing of the old guild
    // is left in them.
    guild.id = LongChange{0};
    guild.job = guild.league = guild.lv = IntChange{0};
}

// ---- The members ----

static std::shared_ptr<GuildMember> FindMember(int64_t uid)
{
    const auto members = IGuildManager::Get().members();
    const auto member = std::ranges::find(members, uid, &GuildMember::uid);
    // The pointer is shared with the list, so a caller that writes to the member changes the
    // manager's own.
    return member == members.end() ? nullptr : *member;
}

// Only who hands the guild over changes himself, too.
void NetGuildChangeJob::DoRequestOffline()
{
    const std::shared_ptr<GuildMember> member = FindMember(param.uid);
    if (!member)
        Refuse(ErrorCode::NotGuildMember);
    // Written to the member himself, as the guild's change has room only for the player's own job.
    member->job = param.job;
    if (param.job == GuildJobType::LEADER)
        ModifyGuild(*result.changed).job = IntChange{GuildJobType::NORMAL};
}

void NetGuildBanishMember::DoRequestOffline()
{
    // A uid that isn't in the guild is passed over without an error.
    if (const std::shared_ptr<GuildMember> member = FindMember(param.uid))
        IGuildManager::Get().RemoveMemberManually(member);
}

void NetGuildUsurpation::DoRequestOffline() { Refuse(ErrorCode::CannotUsurpActiveLeader); }    // no leader stays away

// ---- Each day ----

void NetGuildAttention::DoRequestOffline()
{
    if (IGuildManager::Get().HasAttendedToday())
        Refuse(ErrorCode::ERROR_ALREADY_CHECKED_DAY);
    GuildChange& guild = ModifyGuild(*result.changed);
    // Day and count travel together in one change, with the new count as a total and not as a
    // step.
    guild.lastAttentionDayNo = IntChange{IGuildManager::Get().attentionDayNo()};
    guild.attentionCnt = IntChange{IGuildManager::Get().status().attentionCnt + 1};
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Attention, MiscDB::Get().attendNobilityPnt());
}

// The tower, with what it has grown by.
static GuildTowerChange GrowTower(int type, int sheetId, int points)
{
    const auto& towers = IGuildManager::Get().status().towers;
    const auto tower = std::ranges::find(towers, type, &GuildTower::type);
    // A tower that the guild doesn't have yet starts from 0 points.
    int donated = points + (tower == towers.end() ? 0 : tower->donatePnt);
    // Climbs as many levels as the points pay for. With 90 held, 250 given and levels that need
    // 100 and 150, the tower rises twice and keeps 90. On the last level points just pile up. This
    // needs the ids of a tower to follow one another, with a gap after the last.
    for (const TowerDef* def = TowerDB::Get().FindDef(sheetId);
         def && donated >= def->needProgress && TowerDB::Get().FindDef(sheetId + 1); def = TowerDB::Get().FindDef(sheetId)) {
        donated -= def->needProgress;
        sheetId++;
    }
    return {.type = type, .sheetId = IntChange{sheetId}, .donatePnt = IntChange{donated}};
}

// All towers fill one treasure box.
static void FillTreasure(UnifiedChanged& uc, int gifts)
{
    for (const std::shared_ptr<Quest>& quest : IGuildManager::Get().GetGuildTowerAchievementInfo()) {
        const TowerQuestDef* def = TowerQuestDB::Get().FindDef(quest->sheetId);
        // Only a quest that is still going is filled, and one without a definition or goals has no
        // step to count by.
        if (!def || def->questGoals().empty() || quest->goals.empty() || quest->state != QuestState::GOING)
            continue;
        const int step = def->questGoals().front().deltaCnt, done = quest->goals.front().done;
        // Full when the gifts cross a multiple of step: from 8 to 11 with a step of 10 goes from 0
        // to 1. Comparing the quotients also catches gifts that jump past the mark, and a step of
        // 0 is kept out of the division.
        const bool isFull = step > 0 && (done + gifts) / step > done / step;
        uc.guildTowerAchievements = std::make_shared<UnifiedChanged_Quest>();
        // The goal gets its new total, not the gifts alone.
        uc.guildTowerAchievements->changed.push_back({.sheetId = quest->sheetId,
            .state = IntChange{isFull ? QuestState::RESOLVED : QuestState::GOING},
            .dones = {{.idx = 0, .now = done + gifts}}});
    }
}

void NetDonateGuildTower::DoRequestOffline()
{
    const IGuildManager& guild = IGuildManager::Get();
    const MiscDB& misc = MiscDB::Get();
    constexpr int giftsADay = 5;    // of gold, and of crystals
    int gifts = 0, coins = 0, service = 0, growth = 0;
    for (const DonateItem& item : param.items) {
        const bool isGold = item.itemId == PredefinedItemId::Gold;
        // Gifts are whole units: 25000 at a value of 10000 are 2. Less than one unit is skipped
        // below, and max keeps a value of 0 out of the division.
        const int units = item.stack / std::max(1, isGold ? misc.goldValue() : misc.crystalValue());
        if (units <= 0)
            continue;
        // Includes what was given before, so the limit holds over several donations and not just
        // for this one. Gold and crystals have a limit each.
        const int64_t given = guild.GetCurrentDonationQuantity(item.itemId) + item.stack;
        if (given > int64_t(giftsADay) * (isGold ? misc.goldValue() : misc.crystalValue()))
            Refuse(ErrorCode::ERROR_DONATION_LIMIT_EXCEEDED);
        UnifiedChangedUtil::ModifyCurrency(*result.changed, item.itemId, -item.stack);
        GuildChange& change = ModifyGuild(*result.changed);
        // Both donation counts are sent as new totals, while ModifyCurrency above takes the
        // difference.
        change.curTowerDonation.push_back({.sheetId = item.itemId, .quantity = LongChange{given}});
        change.totalTowerDonation.push_back(
            {.sheetId = item.itemId, .quantity = LongChange{guild.GetTotalDonationQuantity(item.itemId) + item.stack}});
        // Sums run over both currencies, so coins, service, growth and treasure are booked once
        // after the loop.
        gifts += units;
        coins += units * (isGold ? misc.ancientCoinByGold() : misc.ancientCoinByCrystal());
        service += units * (isGold ? misc.guildServiceByGold() : misc.guildServiceByCrystal());
        growth += units * (isGold ? misc.towerExpByGold() : misc.towerExpByCrystal());
    }
    // No item reached a whole unit, so there is nothing to book.
    if (gifts == 0)
        return;
    UnifiedChangedUtil::ModifyCurrency(*result.changed, PredefinedItemId::AncientCoin, coins);
    GuildChange& change = ModifyGuild(*result.changed);
    // Only the tower that was chosen grows, though the gifts may be of both currencies.
    change.towers = {GrowTower(param.towerType, param.towerId, growth)};
    change.totalTowerPnt = LongChange{guild.totalTowerPnt() + growth};
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::Donation, service);
    FillTreasure(*result.changed, gifts);
}

// ---- Rankings: the members in their order, and the player where he belongs ----

template<class Row, class Value, class Make> static std::vector<Row> RankMembers(Value Row::*value, Value own, Make make)
{
    // Builds a row for each member and ranks them by one field. make supplies what is special to
    // the ranking; the fields every row shares are set here and override whatever make put there.
    std::vector<Row> rows;
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members()) {
        Row row = make(*member);
        row.uid = member->uid;
        row.portrait = member->portrait;
        row.badge = member->badge;
        row.nobility = member->nobility;
        row.lv = member->lv;
        row.name = member->name;
        // The others' values are made up, but the player's is his real one, whatever make returned
        // for him.
        if (member == IGuildManager::Get().self())
            row.*value = own;
        rows.push_back(row);
    }
    // Highest first. The sort is stable, so members with equal values stay in the guild's order.
    std::ranges::stable_sort(rows, std::greater(), value);
    // Ranks count from 0, and equal values still get different ranks.
    for (int rank = 0; Row & row : rows)
        row.rank = rank++;
    return rows;
}

void NetConstructionRanking::DoRequestOffline()
{
    const IGuildManager& guild = IGuildManager::Get();
    result.rankings =
        RankMembers<GuildTowerDonationRank>(&GuildTowerDonationRank::pnt, guild.totalTowerPnt(), [&](const auto& member) {
            // make gets a reference to the member, so he is recognised by his address. pnt needs
            // no such case, as RankMembers puts the player's own there.
            const bool isSelf = &member == guild.self().get();
            // Falls with the member's rank: rank 3 makes 11 units, so 99000 gold, 330 cash and
            // 2970 points. From rank 13 on it stays at 1.
            const int64_t units = std::max(1, 14 - member.rank);
            return GuildTowerDonationRank{.gold = isSelf ? guild.GetTotalDonationQuantity(PredefinedItemId::Gold) : units * 9000,
                .cash = isSelf ? guild.GetTotalDonationQuantity(PredefinedItemId::Gem) : units * 30,
                .pnt = units * 270};
        });
}

void NetGetGuildNobilityShopRanking::DoRequestOffline()
{
    const auto& statuses = IPlayerManager::Get().GetPlayerData().productStatusesInNobilityShop;
    // All products of the shop are added up by their total counts.
    int bought = 0;
    for (const auto& status : statuses)
        bought += status->boughtCountTotal;
    // Rank 3 has bought 5 times, and from rank 8 on nobody has bought anything. The player's row
    // gets his real count.
    result.rankings = RankMembers<GuildNobilityShopRank>(&GuildNobilityShopRank::buyCnt, bought,
        [](const GuildMember& member) { return GuildNobilityShopRank{.buyCnt = std::max(0, 8 - member.rank)}; });
}

void NetGetGuildLendRanking::DoRequestOffline()
{
    // A fixed list in falling order, so it needs no sorting: the counts are 23, 19, 15, 11 and 7.
    for (int rank = 0; const int hero : {220010, 130010, 110010, 230010, 120020}) {
        result.rankings.push_back({.rank = rank, .stoneId = CharacterUtil::CharIdToSoulstoneId(hero), .rentCnt = 23 - rank * 4});
        rank++;
    }
}

// ---- Heroes that are lent ----

void NetRegisterGuildRentCharacter::DoRequestOffline()
{
    const auto& slots = IGuildManager::Get().own().rents;
    int64_t forTime = 0, forUsers = 0;
    for (const RegisterCharacter& hero : param.characters) {
        // Income is settled when a hero is taken back. The index is checked for sign before the
        // cast, as a negative one would turn into a huge size_t.
        if (hero.charNo <= 0 && hero.idx >= 0 && size_t(hero.idx) < slots.size()) {
            const GuildUtil::LendIncome income = GuildUtil::GetLendIncome(slots[size_t(hero.idx)]);
            forTime += income.forTime;
            forUsers += income.forUsers;
        }
        // Each entry gets its change, so several slots can be emptied and filled in one request.
        ModifyGuild(*result.changed)
            .rents.push_back(
                {.idx = hero.idx, .charNo = LongChange{std::max<int64_t>(hero.charNo, 0)}, .rentTime = LongChange{Now()}});
    }
    // Called once for the time and once for the users, which keeps the two rewards apart in the
    // answer.
    const auto pay = [this](int64_t gold) {
        const Reward reward(RewardType::General, int(gold), PredefinedItemId::Gold);
        return gold > 0 ? UnifiedChangedUtil::CreateReward(*result.changed, reward) : std::vector<Reward>();
    };
    result.rentTimeRewards = pay(forTime);
    result.rentUserRewards = pay(forUsers);
}

// ---- Training ----

static std::vector<TrainingCenterMemberCharacterInfo> GetTrainees(const GuildMember& member)
{
    static constexpr int heroes[] = {220010, 110010, 230010, 130010, 120010};
    std::vector<TrainingCenterMemberCharacterInfo> trainees;
    // Members whose uid divides by 4 train nobody. The others have 1 to 3 heroes.
    for (int slot = 0; slot < int(member.uid % 4); slot++) {
        // Later slots hold weaker heroes, 3 levels apart. At member level 5, slot 2 would come to
        // -3 and is raised to 1.
        const int level = std::max(1, member.lv - 2 - slot * 3);
        const CharLevelDef* next = CharLevelDB::Get().FindDef(level + 1);
        // The sheet follows from uid and slot, so a member shows the same heroes each time: uid 7
        // starts at index 2 with 230010. Experience is 2, 3 or 4 sixths of the next level.
        trainees.push_back({.slotNum = slot,
            .characterId = member.uid * 10 + slot + 1,
            .sheetId = heroes[size_t(member.uid + slot) % std::size(heroes)],
            .cur_level = level,
            .cur_experience = next ? next->exp * (slot + 2) / 6 : 0});
    }
    return trainees;
}

void NetGuildTrainingMember::DoRequestOffline()
{
    // The player has a room of his own and isn't listed with the others.
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members())
        if (member != IGuildManager::Get().self())
            result.memberList.push_back({.id = member->uid,
                .lv = member->lv,
                .portrait = member->portrait,
                .badge = member->badge,
                .nobility = member->nobility,
                .name = member->name,
                .characCount = int(GetTrainees(*member).size()),
                .recvHelpCount = int(member->uid % 5)});
}

void NetGetGuildTrainingGuest::DoRequestOffline()
{
    // The first three members who train somebody. Their times are 12, 59 and 106 minutes ago, as
    // the size is read before the row is added, so the latest comes first.
    constexpr size_t guests = 3;
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members())
        if (member != IGuildManager::Get().self() && !GetTrainees(*member).empty() && result.helpList.size() < guests)
            result.helpList.push_back({.helperId = member->uid,
                .lv = member->lv,
                .portrait = member->portrait,
                .badge = member->badge,
                .nobility = member->nobility,
                .name = member->name,
                .time = Now() - int64_t(result.helpList.size() * 47 + 12) * DateUtil::MinuteInMillisec});
}

void NetGuildTrainingOtherUserDetailInfo::DoRequestOffline()
{
    // For an unknown member the list stays empty and no error is given.
    if (const auto member = FindMember(param.guildMemeberPlayerId))
        result.characterList = GetTrainees(*member);
}

void NetGuildTrainingHelp::DoRequestOffline()
{
    const TrainingCenterInfo& room = IGuildManager::Get().GetTrainingCenterInfo();
    if (room.helpSendCount <= 0)
        Refuse(ErrorCode::ERROR_TRAINING_CENTER_HELP_SEND_LIMIT_COUNT);
    // An unknown member has no trainees, so he ends in the same early return as an unknown hero.
    const auto member = FindMember(param.guildMemeberId);
    const auto trainees = member ? GetTrainees(*member) : std::vector<TrainingCenterMemberCharacterInfo>();
    const auto hero = std::ranges::find(trainees, param.characterId, &TrainingCenterMemberCharacterInfo::characterId);
    result.helpSendCount = std::max(0, room.helpSendCount - 1);
    result.helpReceiveCount = room.helpReceiveCount;
    if (hero == trainees.end())
        return;
    const CharLevelDef* next = CharLevelDB::Get().FindDef(hero->cur_level + 1);
    result.cur_level = hero->cur_level;
    // Adds a tenth of the next level. Trainees hold 4 sixths at most, so the sum stays below a
    // level and cur_level needn't change: 4000 of 6000 becomes 4600.
    result.cur_experience = hero->cur_experience + (next ? next->exp / 10 : 0);
    // Only a help that found its hero earns nobility.
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::TrainingHelp, MiscDB::Get().trainingNobilityPnt().at(0));
}

// ---- The noble shop ----

void NetGetGuildNobleShopBonus::DoRequestOffline()
{
    const auto& bonuses = IGuildManager::Get().GetNobleShopBonusInfos();
    const auto bonus = bonuses.find(param.productId);
    // A product without an entry is refused just like one whose bonuses are used up.
    if (bonus == bonuses.end() || bonus->second.remainCount <= 0)
        Refuse(ErrorCode::ERROR_NOT_ENOUGH_NOBILITY_BONUS);
    // Half an hour has to pass since remainTime: with 20 minutes gone the bonus is refused, with
    // 30 it is given.
    if (Now() - bonus->second.remainTime < 30 * DateUtil::MinuteInMillisec)
        Refuse(ErrorCode::ERROR_NOBILITY_BONUS_DELAY_TIME);
    // Sends the count that is left, not the one that was taken.
    ModifyGuild(*result.changed).nobilityBonus =
        GuildNobilityBonusChange{.productId = param.productId, .remainCnt = IntChange{bonus->second.remainCount - 1}};
    if (const ShopDef* product = ShopDB::Get().FindDef(param.productId))
        UnifiedChangedUtil::CreateRewards(*result.changed, product->nobleShopBonusRewards());
    // Stays after the last use of bonus, which points into the infos, as the manager may change
    // them here.
    IGuildManager::Get().OnNobleShopBonusTaken(param.productId);
}
