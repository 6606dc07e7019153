/*
 * Looks up display names for wear slots and promotion steps, in key tables whose order must match
 * the numbers used as index.
 */
#include "Logic/Common/NameTables.h"

#include "DB/MiscDB.h"
#include "Logic/Common/Captions.h"

static constexpr const char* wearTypeKeys[] = {"착용타입_투구", "착용타입_갑옷", "착용타입_장갑", "착용타입_신발",
    "착용타입_무기", "착용타입_목걸이", "착용타입_반지", "착용타입_코스튬", "착용타입_붉은색보석", "착용타입_푸른색보석",
    "착용타입_노란색보석", "착용타입_하얀색보석", "착용타입_초록색보석", "착용타입_보라색보석", "착용타입_하늘색보석",
    "착용타입_주황색보석"};
static constexpr const char* promotePhaseKeys[] = {
    "승급단계_1", "승급단계_2", "승급단계_3", "승급단계_4", "승급단계_5", "승급단계_6", "승급단계_7"};

const std::string& ItemWearTypeS::GetTypeString(ItemWearType type)
{
    static Captions captions(wearTypeKeys);
    return captions[int(type)];
}

std::string HeroPromote::GetName(int promoteLv, bool optimizeWidth)
{
    static Captions phaseNames(promotePhaseKeys);
    // Steps outside the table or above the game's highest grade yield an empty string.
    if (promoteLv < 0 || promoteLv >= int(std::size(promotePhase)) || promoteLv > MiscDB::Get().maxCharGrade())
        return {};
    // Step 5 has phase 2 and 1 diamond: the third phase's name, then " + 1".
    const std::string& phase = phaseNames[promotePhase[promoteLv]];
    const int diamonds = promoteDiamondCount[promoteLv];
    return diamonds == 0 ? phase : phase + (optimizeWidth ? "+" : " + ") + std::to_string(diamonds);
}
