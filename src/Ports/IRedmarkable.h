#pragma once
#include "Engine/Base/Registry.h"

// What may want a red mark on a button. Values between the groups belong to systems of their own.
ENUM(RedMarkIndex, int, None, char_summon, char_evolve, char_level, char_skill, char_promotion, char_growth, char_status,
    char_gear, char_costume, char_wear, char_smelt, char_reinforcement, char_hero, charGroup_party, charGroup_explorer,
    charGroup_gladiator, charGroup_hunter, charGroup_conqueror, charGroup_hero, charGroup_barrack, charGuardian_enhanceSkill,
    charGuardian_evolution, charGuardian_summon, charGuardian, charGroup_guardian, charGroup, quest_daily, quest_weekly,
    quest_achievement, quest_charAchievement, questGroup, quest_lostTower, guild_visibleAttention = 37, guild_existNobleShopBonus,
    guild_existEmptyLendSlot, guildGroup, attention_daily, attention_new, attention_comeback, diplomacy_quest_0 = 58,
    diplomacy_quest_1, diplomacy_quest_2, diplomacy_quest_3, diplomacyQuestGroup)

// Shows a red mark while at least one of its reasons holds.
class IRedmarkable {
public:
    virtual ~IRedmarkable() = default;
    virtual void SetRedmark(RedMarkIndex index, bool state) = 0;
    virtual void RefreshRedmark() = 0;
};
