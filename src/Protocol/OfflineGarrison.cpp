#include "Protocol/OfflineGarrison.h"

#include "DB/CharacterDB.h"
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/MiscDB.h"
#include "Entity/Guildwar.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/IGuildwarManager.h"
#include "Protocol/OfflineOpponents.h"

#include <algorithm>

static constexpr int64_t firstId = 1'000'000, mostOfSpot = 100;

ArenaEnemy OfflineGarrison::Get(const GuildwarSpotData& spot, int place)
{
    constexpr int64_t equals = 100;    // people of about the same strength
    IGuildwarManager& war = IGuildwarManager::Get();
    const auto team = war.GetTeamStatus(spot.occuTeam);
    const int highest = MiscDB::Get().charMaxLv0b();
    const int lv = std::clamp(GuildwarUtil::GetSpotLevelDef(*war.GetSpotDef(spot.x, spot.y), spot.lv).npcLv - 1, 0, highest);
    const int64_t number = war.mapInfo()->GetTileIdx(spot.x, spot.y) * mostOfSpot + place;
    const int64_t stronger = (OfflineOpponents::people - equals) * (highest - lv) / highest;
    ArenaEnemy player = OfflineOpponents::Get(1 + stronger + number * 7 % (equals - 1));
    player.uid = firstId + number;
    player.guildName = team ? team->guildName : "";
    player.lv = lv;
    for (ArenaCharacter& hero : player.party) {
        hero.lv = player.lv;
        hero.power = CharacterUtil::GetTotalPower(CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade);
    }
    return player;
}

ArenaEnemy OfflineGarrison::Find(int64_t uid)
{
    const int64_t number = uid - firstId;
    const auto spot = number >= 0 ? IGuildwarManager::Get().GetSpotStatus(int(number / mostOfSpot)) : nullptr;
    return spot ? Get(*spot, int(number % mostOfSpot)) : OfflineOpponents::Get(uid);
}
