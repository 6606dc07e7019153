// Without a server: a guild in which there is something to see everywhere.
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildManager.h"
#include "Logic/Guild/SampleGuilds.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/ICharacterManager.h"

#include <algorithm>

static constexpr int lendingSlotCount = 10, helpsADay = 5;

void GuildManager::InitOffline()
{
    *_status = {};
    _status->id = 1000;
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
    _status->towers = {{1, 101, 250}, {2, 202, 900}, {3, 301, 40}, {4, 401, 600}};
    _setting = {.intro = Tr("견본왕국_소개"), .joinType = GuildJoinType::OPEN, .tendency = GuildTendencyType::FRIENDSHIP};

    _self = _leader = std::make_shared<GuildMember>();
    _self->rank = 1;
    _self->job = GuildJobType::LEADER;
    _self->nobility = GuildNobilityType::BARON;
    _self->modifiedTime = _status->createTime;
    _self->contents = {3, 1, 6, 2};
    _status->members = {_self};
    SampleGuilds::AddMembers(*_status, 9);
    for (const int place : {1, 3, 2})
        _status->gwarRanker.push_back(_status->members[size_t(place)]->name);
    for (const int place : {2, 1, 4})
        _status->raidRanker.push_back(_status->members[size_t(place)]->name);

    _own.id = _status->id;
    _own.todayPnts = {4, 10, 0, 0, 10, 0, 5};
    _own.acceptedAttentionRewardIdxes.assign(MiscDB::Get().guildAttentionCount().size(), 0);
    _own.rents.resize(lendingSlotCount);
    _trainingCenterInfo.helpSendCount = _trainingCenterInfo.helpReceiveCount = helpsADay;
    _towerAchievements = {std::make_shared<Quest>(1, QuestState::GOING, 100, 34)};
    if (const auto packages = ShopDB::Get().GetAllShopDefsForProductType(ShopProductType::Nobility); !packages.empty())
        _nobleShopBonusInfos[packages.front()->id] = {.productID = packages.front()->id, .remainCount = 3};
    _hasFullGuildStatus = true;
}

// In a new game one hero has been lent to the guild for three hours, and was rented twice.
void GuildManager::InitForOffline()
{
    const ICharacterManager::Heroes heroes = ICharacterManager::Get().GetCharacterList();
    if (!heroes.empty())
        _own.rents[0] = {heroes.back()->charNo, ClockManager::serverTime() - 3 * DateUtil::HourInMillisec, 2};
}

void GuildManager::SaveForOffline(GameStatusData& data) const
{
    data.guild = std::make_shared<OfflineGuild>(OfflineGuild{.status = *_status,
        .setting = _setting,
        .own = _own,
        .training = _trainingCenterInfo,
        .towerTreasures = _towerAchievements,
        .totalTowerPnt = _totalTowerPnt});
    for (const auto& [id, bonus] : _nobleShopBonusInfos)
        data.guild->nobleShopBonuses.push_back(bonus);
}

void GuildManager::LoadForOffline(GameStatusData& data)
{
    if (!data.guild)
        return;
    *_status = data.guild->status;
    _setting = data.guild->setting;
    _own = data.guild->own;
    _trainingCenterInfo = data.guild->training;
    _towerAchievements = data.guild->towerTreasures;
    _totalTowerPnt = data.guild->totalTowerPnt;
    _nobleShopBonusInfos.clear();
    for (const NobleShopBonusInfo& bonus : data.guild->nobleShopBonuses)
        _nobleShopBonusInfos[bonus.productID] = bonus;
    _self = std::make_shared<GuildMember>();
    _self->nobility = GuildNobilityType::KNIGHT;
    const auto self = std::ranges::find(_status->members, data.player->playerNo, &GuildMember::uid);
    if (self != _status->members.end())
        (*self)->name = data.player->name;    // he may have changed it
    FindSelfAndLeader(data.player->name);
}

void GuildManager::TakeOfflinePlayer(const PlayerStatus& player)
{
    _self->name = player.name;
    _self->uid = player.playerNo;
    _self->portrait = player.portrait;
    _self->lv = player.lv;
    if (_own.dayNo == 0 && ClockManager::Instance)
        _own.dayNo = ClockManager::Get().GetDayNo(MiscDB::Get().guildResetHour());
}

void GuildManager::BeginOfflineDay()
{
    constexpr int earlyMembers = 6;
    _status->attentionCnt = earlyMembers;
    _own.lastAttentionDayNo = 0;
    std::ranges::fill(_own.acceptedAttentionRewardIdxes, 0);
    std::ranges::fill(_own.todayPnts, 0);
    _trainingCenterInfo.helpSendCount = _trainingCenterInfo.helpReceiveCount = helpsADay;
}
