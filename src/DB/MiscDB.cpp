/*
 * Looks up the game's parameters by the hash of their name and parses their JSON into the caller's
 * type. The remaining methods pick one value out of parameters that are lists.
 */
#include "DB/MiscDB.h"

#include "DB/OpenTable.h"
#include "Engine/Base/Json.h"
#include "Framework/Math/CRC32.h"

#include <algorithm>

TABLE(MiscDB)

void MiscDB::Read(const char* key, const TypeInfo& type, void* place)
{
    const MiscDef* def = FindDef(CRC32::GetHashForAnsi(key));
    Require(def, "MiscDB has no {0}", key);
    const std::string& json = def->value;
    // Only a text that is stored as a list needs the detour below; all else is parsed directly as
    // its type. An empty list leaves the text as it was.
    if (type.kind != Kind::Text || !json.starts_with('['))
        return ReadJson(json, type, place);
    // A web address stands in a list of its own.
    if (const auto texts = FromJson<Texts>(json); !texts.empty())
        *static_cast<std::string*>(place) = texts[0];
}

const std::vector<int>& MiscDB::GetEvolutionSouls(int step) const
{
    // Any step other than 2 or 3 is treated as step 1.
    return step == 3 ? evolutionSouls3() : step == 2 ? evolutionSouls2() : evolutionSouls1();
}

const std::vector<int>& MiscDB::GetEvolutionGolds(int step) const
{
    return step == 3 ? evolutionGolds3() : step == 2 ? evolutionGolds2() : evolutionGolds1();
}

int MiscDB::GetSkillPntChargeGem(int chargeCnt) const
{
    const Ints& gems = skillPntChargeGems();
    // With prices 10, 20, 50 a chargeCnt of 5 is held to index 2 and costs 50. On an empty list
    // at() throws.
    return gems.at(std::min(size_t(chargeCnt), gems.size() - 1));
}

int MiscDB::GetInitialiationCnt(int stageId) const
{
    // Each entry is a pair of stage id and count. The first match counts, and a stage without an
    // entry has 0.
    for (const Ints& stageAndCnt : initializationType())
        if (stageAndCnt.at(0) == stageId)
            return stageAndCnt.at(1);
    return 0;
}

int MiscDB::GetDailyMaxNobilityPnt(PlayerGuildNobilityPntIdx source) const
{
    using enum PlayerGuildNobilityPntIdx;
    // The lists hold the daily maximum as their second element; attendance is a plain number. Both
    // kinds of siege weapon read the same parameter.
    switch (source) {
    case Guildwar: return gwarNobilityPnt().at(1);
    case Donation: return donationNobilityPnt().at(1);
    case Raid: return raidNobilityPnt().at(1);
    case Attention: return attendNobilityPnt();
    case MakeOffenseSiege:
    case MakeDefenseSiege: return siegeWeaponNobilityPnt().at(1);
    case TrainingHelp: return trainingNobilityPnt().at(1);
    }
    return 0;
}
