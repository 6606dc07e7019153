// Without a server: a guild in which there is something to see everywhere.
#include "DB/GuildLevelDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/TowerQuestDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildManager.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/ICharacterManager.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>
#include <utility>

static constexpr int lendingSlotCount = 10, helpsADay = 5;

// Overwrites the object behind _status instead of replacing it, so whoever already holds it sees
// the new guild. The player is leader and first member, and _self, _leader and members[0] are one
// and the same object.
void GuildManager::InitOffline()
{
    *_status = {};
    _status->id = SampleGuilds::startId;
    _status->name = Tr("견본왕국_이름");
    _status->createTime = ClockManager::serverTime();
    _status->badgeUnits = {1, 1003, 1, 5};
    _status->league = GuildLeagueType::A2;
    _status->leagueRank = 2;
    _status->nationId = 1;
    _status->gwarTime = GuildWarTimeType::GuildWarTimeType1;
    _status->gwarTier = 2;
    _status->notice = Tr("견본왕국_공지");
    _status->size = 60;
    _status->exp = 400;
    _status->attentionCnt = 6;
    _status->towers = {{1, 101, 180}, {2, 202, 250}, {3, 301, 40}, {4, 401, 60}};
    _setting = {.intro = Tr("견본왕국_소개"), .joinType = GuildJoinType::OPEN, .tendency = GuildTendencyType::FRIENDSHIP};

    _self = _leader = std::make_shared<GuildMember>();
    _self->rank = 1;
    _self->job = GuildJobType::LEADER;
    _self->nobility = GuildNobilityType::BARON;
    _self->modifiedTime = _status->createTime;
    _self->contents.assign(GuildDeed::Count, 0);
    _status->members = {_self};
    SampleGuilds::AddMembers(*_status, 9);
    // Places count from 0, where the player stands, so these lists name other members only. Place
    // 4 in the second list needs at least five members, which is why AddMembers has to run first.
    for (const int place : {1, 3, 2})
        _status->gwarRanker.push_back(_status->members[size_t(place)]->name);
    for (const int place : {2, 1, 4})
        _status->raidRanker.push_back(_status->members[size_t(place)]->name);

    _own.id = _status->id;
    _own.todayPnts.assign(7, 0);
    // One mark for each step of the attention rewards, 0 while not yet taken. BeginOfflineDay
    // clears them but keeps their number.
    _own.acceptedAttentionRewardIdxes.assign(MiscDB::Get().guildAttentionCount().size(), 0);
    _own.rents.resize(lendingSlotCount);
    _trainingCenterInfo.helpSendCount = _trainingCenterInfo.helpReceiveCount = helpsADay;
    _towerAchievements = {std::make_shared<Quest>(1, QuestState::GOING, 10, 4)};
    if (const auto packages = ShopDB::Get().GetAllShopDefsForProductType(ShopProductType::Nobility); !packages.empty())
        _nobleShopBonusInfos[packages.front()->id] = {.productID = packages.front()->id, .remainCount = 3};
    _hasFullGuildStatus = true;
}

// In a new game one hero has been lent to the guild for three hours, and was rented twice.
void GuildManager::InitForOffline()
{
    // Slot 0 exists only after InitOffline has sized the rents. A player without heroes keeps all
    // slots as they are.
    const ICharacterManager::Heroes heroes = ICharacterManager::Get().GetCharacterList();
    if (!heroes.empty())
        _own.rents[0] = {heroes.back()->charNo, ClockManager::serverTime() - 3 * DateUtil::HourInMillisec, 2};
}

void GuildManager::SaveForOffline(GameStatusData& data) const
{
    // The copied lists still point to the same members and quests as this manager, so a later
    // change to one of those shows in the saved data as well.
    data.guild = std::make_shared<OfflineGuild>(OfflineGuild{.status = *_status,
        .setting = _setting,
        .own = _own,
        .training = _trainingCenterInfo,
        .towerTreasures = _towerAchievements,
        .totalTowerPnt = _totalTowerPnt});
    for (const auto& [id, bonus] : _nobleShopBonusInfos)
        data.guild->nobleShopBonuses.push_back(bonus);
}

// Older games counted all gifts that there ever were.
static void CountForThisBox(Quest& treasure)
{
    // A goal is cut down to what lies in the current box. With a size of 10, 34 done becomes 4 of
    // 10, or 14 of 10 if the quest is RESOLVED, so a full box stays full. A goal that already has
    // the right size is left alone, which makes loading twice harmless. Without a definition the
    // size is 0 and nothing is divided.
    const TowerQuestDef* def = TowerQuestDB::Get().FindDef(treasure.sheetId);
    const int size = def && !def->questGoals().empty() ? def->questGoals().front().deltaCnt : 0;
    for (QuestGoal& goal : treasure.goals)
        if (size > 0 && goal.cnt != size)
            goal = {size, goal.done % size + (treasure.state == QuestState::RESOLVED ? size : 0)};
}

void GuildManager::LoadForOffline(GameStatusData& data)
{
    // A saved game without a guild leaves the fields as they were. With one, data.player must be
    // there too, since it is read below without a check.
    if (!data.guild)
        return;
    *_status = data.guild->status;
    _setting = data.guild->setting;
    _own = data.guild->own;
    _trainingCenterInfo = data.guild->training;
    _towerAchievements = data.guild->towerTreasures;
    for (const std::shared_ptr<Quest>& treasure : _towerAchievements)
        CountForThisBox(*treasure);
    _totalTowerPnt = data.guild->totalTowerPnt;
    // Otherwise the bonus that InitOffline puts in would stay beside the loaded ones.
    _nobleShopBonusInfos.clear();
    for (const NobleShopBonusInfo& bonus : data.guild->nobleShopBonuses)
        _nobleShopBonusInfos[bonus.productID] = bonus;
    // The old _self may belong to the guild that was just overwritten. A new record with the
    // lowest rank of nobility used here gives GetMyNobility something to read even before
    // FindSelfAndLeader has looked through the members.
    _self = std::make_shared<GuildMember>();
    _self->nobility = GuildNobilityType::KNIGHT;
    for (const std::shared_ptr<GuildMember>& member : _status->members)
        if (member->uid == data.player->playerNo)
            member->name = data.player->name;    // he may have changed it
        else {                                   // older games knew him by another name
            // Only name, level, party and portrait are fetched anew by uid. Rank, job, nobility
            // and deeds stay as saved.
            const ArenaEnemy player = OfflineOpponents::Get(member->uid);
            member->name = player.name;
            member->lv = player.lv;
            member->party = player.party;
            member->portrait = player.portrait;
        }
    FindSelfAndLeader(*data.player);
}

// Writes into _self, which is the same object as the player's entry in the member list, so the
// list needs no update of its own.
void GuildManager::TakeOfflinePlayer(const PlayerStatus& player)
{
    _self->name = player.name;
    _self->uid = player.playerNo;
    _self->portrait = player.portrait;
    _self->lv = player.lv;
    _attentionResetHour = MiscDB::Get().guildResetHour();    // one day for all that is done in the guild
    // Without a clock the player is taken over, but no day is counted.
    if (!ClockManager::Instance)
        return;
    _attentionDayNo = ClockManager::Get().GetDayNo(_attentionResetHour);
    // In the first game there is no earlier day to close, so today is merely noted. Later calls
    // leave it to BeginDay to deal with the number.
    if (_own.dayNo == 0)
        _own.dayNo = _attentionDayNo;
    else
        BeginDay(_attentionDayNo);
}

// ---- A new day ----

// Whom the player has invited comes, until the guild is full.
void GuildManager::TakeInvitedPlayers()
{
    // The exchange empties the book before the loop starts, so an invitation counts once. Those
    // still waiting when the guild is full are dropped, not kept for the next day.
    for (const int64_t uid : std::exchange(OfflineBook::Get().invitedPlayers, {})) {
        if (int(_status->members.size()) >= _status->size)
            return;
        const ArenaEnemy player = OfflineOpponents::Get(uid);
        const auto member = std::make_shared<GuildMember>();
        member->name = player.name;
        member->uid = uid;
        member->portrait = player.portrait;
        member->badge = player.badge;
        member->lv = player.lv;
        member->job = GuildJobType::NORMAL;
        member->intro = player.intro;
        // Taken before the member is added: in a guild of 10 the newcomer gets rank 11.
        member->rank = int(_status->members.size()) + 1;
        member->nobility = std::max<int>(player.nobility, GuildNobilityType::KNIGHT);
        member->party = player.party;
        // BeginOfflineDay counts up only the deeds that have a place here, so an empty list would
        // leave the member idle for good.
        member->contents.assign(GuildDeed::Count, 0);
        _status->members.push_back(member);
    }
}

// The guild that the player has asked to take him has thought about it.
void GuildManager::TakeAnswerOfGuild()
{
    // The request is cleared even if Visit finds no guild, so each one is answered once.
    const auto guild = SampleGuilds::Visit(std::exchange(OfflineBook::Get().requestedGuild, 0));
    if (!guild || isJoined())
        return;
    _status = guild;
    _setting = SampleGuilds::GetSettings(guild->id);
    // The same _self moves into the new guild and keeps name and nobility, while job, rank and
    // deeds start afresh. The rank is counted before he is added to the list.
    _self->job = GuildJobType::NORMAL;
    _self->rank = int(guild->members.size()) + 1;
    _self->contents.assign(GuildDeed::Count, 0);
    _status->members.push_back(_self);
    _leader = _status->members.front();
    _own.id = guild->id;
    _own.joinTime = ClockManager::serverTime();
    _hasFullGuildStatus = true;
}

// Membership is settled first, because the counts below depend on it. The deeds of the others
// follow a fixed pattern instead of chance: for uid 7, deed 1 and day 4 the sum 12 divides by 3
// and adds nothing, while 13 on the next day adds one.
void GuildManager::BeginOfflineDay()
{
    constexpr int earlyMembers = 6, loansADay = 2, sharesADay = 3;
    isJoined() ? TakeInvitedPlayers() : TakeAnswerOfGuild();
    // The player himself is not counted: 4 members give 3, 10 give 6, and an empty list gives 0
    // instead of -1.
    _status->attentionCnt = std::clamp(int(_status->members.size()) - 1, 0, earlyMembers);
    _own.lastAttentionDayNo = 0;
    std::ranges::fill(_own.acceptedAttentionRewardIdxes, 0);
    std::ranges::fill(_own.todayPnts, 0);
    _trainingCenterInfo.helpSendCount = _trainingCenterInfo.helpReceiveCount = helpsADay;
    OfflineBook::Get().helpedHeroes.clear();
    OfflineBook::Get().rentedHeroes = 0;
    // Alone or without a guild there is nobody to do deeds, rent heroes or buy packages.
    if (_status->members.size() < 2)
        return;
    // New members give nothing to the towers, which would have to show it.
    for (const std::shared_ptr<GuildMember>& member : _status->members)
        for (size_t deed = 0; member != _self && deed < member->contents.size(); deed++)
            if (deed != GuildDeed::Donation || SampleGuilds::IsOldMember(_status->id, member->uid))
                member->contents[deed] += (member->uid + int64_t(deed) + _own.dayNo) % 3 > 0;
    for (RentCharacter& lent : _own.rents)
        lent.rentCnt += lent.charNo != 0 ? loansADay : 0;
    if (const auto products = ShopDB::Get().GetAllShopDefsForProductType(ShopProductType::Nobility); !products.empty()) {
        // The packages take turns by day: with 5 of them, day 12 picks index 2.
        const int bought = products[size_t(_own.dayNo) % products.size()]->id;    // by somebody: all get a share
        _nobleShopBonusInfos[bought].productID = bought;
        // Added to what is left, so shares not taken yet are not lost.
        _nobleShopBonusInfos[bought].remainCount += sharesADay;
    }
}

// The guild grows with its towers.
void GuildManager::GrowOffline(int64_t points)
{
    // exp counts within the current level, whose row is found under lv + 1. If the rows ask for
    // 500 and 800, a guild at lv 0 with 400 exp that gets 700 has 1100, pays 500, rises to lv 1
    // and stops with 600. Where no row follows under lv + 2 the level stays and exp goes on
    // growing.
    _status->exp += int(points);
    for (const GuildLevelDef* level = GuildLevelDB::Get().FindDef(_status->lv + 1);
         level && _status->exp >= level->exp && GuildLevelDB::Get().FindDef(_status->lv + 2);
         level = GuildLevelDB::Get().FindDef(_status->lv + 1)) {
        _status->exp -= level->exp;
        _status->lv++;
    }
}
