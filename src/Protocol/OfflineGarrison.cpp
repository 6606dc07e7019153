/*
 * Makes up the keepers of guild war spots on demand and stores none of them. The spot's tile and
 * the place give a number, which picks a person from OfflineOpponents and, added to firstId,
 * becomes his uid. Find reverses that sum to get back to spot and place.
 */
#include "Protocol/OfflineGarrison.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "Entity/Guildwar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/OfflineOpponents.h"

// Place must stay within 0 to 99, or it runs into the next tile's numbers. Tile 57, place 3 gives
// 5703 and uid 1005703.
static constexpr int64_t firstId = 1'000'000, mostOfSpot = 100;

// With all that they wear, people of a lower level are as strong as the spot's other keepers.
static int64_t FindPerson(const GuildwarSpotData& spot, int64_t number)
{
    constexpr int percentOfLevel = 80;
    const int lv = GuildwarUtil::GetSpotLevelDef(*IGuildwarManager::Get().GetSpotDef(spot.x, spot.y), spot.lv).npcLv;
    // Whole-number arithmetic: npcLv 50 gives 40 - 1 = 39.
    return OfflineOpponents::FindOfLevel(lv * percentOfLevel / 100 - 1, number);
}

static int64_t GetNumber(const GuildwarSpotData& spot, int place)
{
    return IGuildwarManager::Get().mapInfo()->GetTileIdx(spot.x, spot.y) * mostOfSpot + place;
}

ArenaEnemy OfflineGarrison::Get(const GuildwarSpotData& spot, int place)
{
    const auto team = IGuildwarManager::Get().GetTeamStatus(spot.occuTeam);
    const int64_t number = GetNumber(spot, place);
    ArenaEnemy player = OfflineOpponents::Get(FindPerson(spot, number));
    player.uid = firstId + number;
    player.guildName = team ? team->guildName : "";
    return player;
}

std::shared_ptr<ArenaBattlePlayer> OfflineGarrison::GetArmed(const GuildwarSpotData& spot, int place)
{
    return OfflineOpponents::GetArmed(FindPerson(spot, GetNumber(spot, place)));
}

ArenaEnemy OfflineGarrison::Find(int64_t uid)
{
    const int64_t number = uid - firstId;
    const auto spot = number >= 0 ? IGuildwarManager::Get().GetSpotStatus(int(number / mostOfSpot)) : nullptr;
    // A uid below firstId, or one whose tile has no spot, is looked up among the ordinary
    // opponents.
    return spot ? Get(*spot, int(number % mostOfSpot)) : OfflineOpponents::Get(uid);
}
