/*
 * Works out a character's HP, attack and defence from level and grade, and the condition flag of a
 * stage. The three stat functions share one sum: the base value, plus the level growth scaled by
 * the character's own percentage, plus what the grade adds. GetGrowth serves them all, as the
 * caller names the stat by a member pointer.
 */
#include "Logic/Battle/BattleRules.h"

#include "DB/CharacterDef.h"
#include "DB/NpcLvStatDB.h"
#include "DB/StageDB.h"
#include "DB/UpgradeStatDB.h"
#include "Framework/Math/QvUtilRules.h"

#include <algorithm>

// What the levels have added, before the character's own percentage. The first level is 0.
static int GetGrowth(const CharacterDef& charDef, int lv, int (CharLvStatDef::*stats)[4])
{
    // The battle type less 1 is the index into the four growth values below, so any type outside
    // this range gets no growth.
    if (charDef.battle < BattleType::Defender || charDef.battle > BattleType::Supporter)
        return 0;
    // Levels count from 0 here but from 1 in the tables: lv 0 reads row 1. A missing row is logged
    // and counts as no growth.
    const CharLvStatDef* const growth =
        charDef.charType == CharacterType::NPC ? NpcLvStatDB::Get().FindDef(lv + 1) : CharLvStatDB::Get().FindDef(lv + 1);
    if (!growth)
        QvDebug::Error(Format("Character {0} has a level without stats: {1}", charDef.id, lv));
    return growth ? (growth->*stats)[int(charDef.battle) - 1] : 0;
}

int64_t CharacterUtil::GetCharHp(const CharacterDef& charDef, int lv, int grade)
{
    // Only the growth is scaled by hpMul, neither the base nor the grade's part. A negative grade
    // counts as 0.
    return charDef.hp + QvUtil::SafePercentMul(GetGrowth(charDef, lv, &CharLvStatDef::hpU), charDef.hpMul)
        + int64_t(UpgradeStatDB::GetHp(charDef.id, std::max(0, grade)));
}
int CharacterUtil::GetCharAtk(const CharacterDef& charDef, int lv, int grade)
{
    return charDef.atk + QvUtil::SafePercentMul(GetGrowth(charDef, lv, &CharLvStatDef::atkU), charDef.atkMul)
        + UpgradeStatDB::GetAtk(charDef.id, std::max(0, grade));
}
int CharacterUtil::GetCharDef(const CharacterDef& charDef, int lv, int grade)
{
    return charDef.def + QvUtil::SafePercentMul(GetGrowth(charDef, lv, &CharLvStatDef::defU), charDef.defMul)
        + UpgradeStatDB::GetDef(charDef.id, std::max(0, grade));
}

// Special stages have a flag for each of their lobbies, others one for their type.
DungeonConditionFlags StageUtil::GetDungeonConditionFlagForStage(const StageDef& stageDef)
{
    // Takes the digits above the last two, at most three of them: id 100305 gives 305 / 100 = 3,
    // which for a special stage means bit 23.
    const int lobby = stageDef.id % 100000 / 100;
    const int bit = stageDef.type == StageType::Special ? lobby + 20 : int(stageDef.type);
    return DungeonConditionFlags(1u << (bit & 31));
}
