#include "Protocol/OfflineGarrison.h"

#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "Entity/Guildwar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/OfflineOpponents.h"

static constexpr int64_t firstId = 1'000'000, mostOfSpot = 100;

ArenaEnemy OfflineGarrison::Get(const GuildwarSpotData& spot, int place)
{
    IGuildwarManager& war = IGuildwarManager::Get();
    const auto team = war.GetTeamStatus(spot.occuTeam);
    const int lv = GuildwarUtil::GetSpotLevelDef(*war.GetSpotDef(spot.x, spot.y), spot.lv).npcLv - 1;
    const int64_t number = war.mapInfo()->GetTileIdx(spot.x, spot.y) * mostOfSpot + place;
    ArenaEnemy player = OfflineOpponents::Get(OfflineOpponents::FindOfLevel(lv, number));
    player.uid = firstId + number;
    player.guildName = team ? team->guildName : "";
    for (ArenaCharacter& hero : player.party)    // they fight without their gear
        hero.power = CharacterUtil::GetTotalPower(CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade);
    return player;
}

ArenaEnemy OfflineGarrison::Find(int64_t uid)
{
    const int64_t number = uid - firstId;
    const auto spot = number >= 0 ? IGuildwarManager::Get().GetSpotStatus(int(number / mostOfSpot)) : nullptr;
    return spot ? Get(*spot, int(number % mostOfSpot)) : OfflineOpponents::Get(uid);
}
