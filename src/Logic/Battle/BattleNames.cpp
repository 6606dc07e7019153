/*
 * Turns battle enumerations into translated words, sprite names and colours. Words and sprites
 * come from tables read by the number of the enumeration value, so the order of a table's entries
 * must follow its enumeration. Both go through one bounds check, and a number outside the table
 * gives an empty string. Colours come from the view settings instead.
 */
#include "Logic/Battle/BattleNames.h"

#include "DB/I18N.h"
#include "Framework/Settings/ViewSettings.h"

namespace {
    // By the value of their enumeration; an empty key shows nothing.
    constexpr std::string_view battleTypes[] = {
        "배틀타입_없음", "배틀타입_방어", "배틀타입_공격", "배틀타입_마법", "배틀타입_지원"};
    constexpr std::string_view battleTypeSprites[] = {
        "", "Type_BaDefense_Icn", "Type_BaMelee_Icn", "Type_BaRange_Icn", "Type_BaHeal_Icn", "Type_BaWarrior_Icn"};
    constexpr std::string_view jobTypes[] = {
        "용병_적성_없음", "용병_적성_탐험가", "용병_적성_검투사", "용병_적성_사냥꾼", "용병_적성_정복자"};
    constexpr std::string_view damageTypes[] = {"없음", "물리공격", "마법공격"};
    // The blank at 19 holds a place: without it the last key would move from 20 to 19.
    constexpr std::string_view ccTypes[] = {"", "CC타입_기절", "CC타입_감전", "CC타입_침묵", "CC타입_빙결", "CC타입_마비",
        "CC타입_실명", "CC타입_석화", "CC타입_도발", "CC타입_위협", "CC타입_속박", "CC타입_혼란", "CC타입_공중뜸",
        "CC타입_끌려감", "CC타입_넉백", "CC타입_중독", "CC타입_출혈", "CC타입_화상", "CC타입_즉사", "", "CC타입_어그로 흡수"};
    // Not in step with ccTypes: binding is 9 here but 10 there, so one number cannot serve both
    // tables.
    constexpr std::string_view immunityTypes[] = {"", "기절면역", "감전면역", "침묵면역", "빙결면역", "마비면역", "실명면역",
        "석화면역", "도발면역", "속박면역", "혼란면역", "공중부양면역", "끌려감면역", "넉백면역", "중독면역", "출혈면역",
        "화상면역", "즉사면역", "상태이상면역", "물리피해면역", "마법피해면역", "피해면역", "약화효과면역"};

    template<class E, size_t n> std::string_view Find(const std::string_view (&table)[n], E value)
    {
        // A negative value becomes a huge size_t and fails the same test.
        return size_t(value) < n ? table[size_t(value)] : std::string_view();
    }
    template<class E, size_t n> std::string Translate(const std::string_view (&keys)[n], E value)
    {
        const std::string_view key = Find(keys, value);
        return key.empty() ? std::string() : Tr(key);
    }
}

std::string BattleTypeS::GetTypeString(BattleType type) { return Translate(battleTypes, type); }

std::string BattleTypeS::GetTypeString(BattleTypeMask mask)
{
    // Asks only that the bits of All are there; further bits in the mask do not matter.
    if ((mask & BattleTypeMask::All) == BattleTypeMask::All)
        return Tr("모든_직업");
    std::string names;
    // Bit i stands for BattleType(i): a mask of 6 has bits 1 and 2 set and gives those two names
    // with a comma between them. A mask of 0 gives an empty string.
    for (int i = 0; i < int(BattleType::NumOfTypes_); i++)
        if (int(mask) >> i & 1)
            names += (names.empty() ? "" : ", ") + GetTypeString(BattleType(i));
    return names;
}

std::string BattleTypeS::GetBattleTypeSpriteName(BattleType type) { return std::string(Find(battleTypeSprites, type)); }

std::string JobTypeS::GetTypeString(JobType type) { return Translate(jobTypes, type); }

Color JobTypeS::GetTypeColor(JobType type)
{
    const auto& colors = ViewSettings::Get().inven;
    switch (type) {
    case JobType::Explorer: return colors.jobExplorerColor;
    case JobType::Gladiator: return colors.jobGladiatorColor;
    case JobType::DragonSlayer: return colors.jobDragonSlayerColor;
    case JobType::Conqueror: return colors.jobConquerorColor;
    default: return {};
    }
}

std::string DamageTypeS::GetTypeString(DmgPowerType type) { return Translate(damageTypes, type); }
std::string CCTypeS::GetTypeString(CCType type) { return Translate(ccTypes, type); }
std::string ImmuneTypeS::GetTypeString(ImmunityType type) { return Translate(immunityTypes, type); }
