/*
 * Hands out passive skills twice, once to everybody at the start of a fight and once to a single
 * newcomer, and reads from the status effects who got what. One passive is bound to the entrance,
 * one to entrance and spawn, and one to no event at all.
 */
#include "Logic/Battle/Skill/StatusEffect.h"
#include "tests/Logic/Battle/TestBattle.h"

namespace {
    TEST_F(BattleTest, WhoJoinsAFightGetsWhatTheOthersGotAtItsStart)
    {
        using enum SkillEventConditionType;
        const auto addPassive = [&](int id, SkillEventConditionType condition) {
            SkillDef& skill = AddBuff(id, BuffType::AtkPower, 1000);
            skill.skillType = SkillFilter::HardPassive;
            skill.eventCondType = condition;
            skill.areaFlags = int(AreaType::SelfAll);
        };
        addPassive(1, Entrance);
        addPassive(2, EntranceAndSpawn);
        // Its owner has this one too, but without an event neither exchange gives it to anybody.
        addPassive(3, None);
        CharacterDef def = MakeCharacter();
        def.exSkillIds = {1, 2, 3};
        Actor &first = Enter(TeamType::Ally, def), &second = Enter(TeamType::Ally), &enemy = Enter(TeamType::Enemy);
        const BattleRandom::Scope draws = _simul->UseRandom();
        _simul->ExchangePassiveSkills(true, nullptr);
        const auto effectsOf = [](const Actor& actor) {
            std::vector<int> skillIds;
            for (const auto& effect : actor._statusEffects)
                skillIds.push_back(effect->GetSkillDef().id);
            return skillIds;
        };
        EXPECT_EQ(effectsOf(first), (std::vector{1, 2}));
        EXPECT_EQ(effectsOf(second), (std::vector{1, 2}));
        EXPECT_EQ(effectsOf(enemy), std::vector<int>());

        // With its second effect taken away, this ally would show it again if the exchange for the
        // newcomer reached the others as well.
        second.RemoveStatusEffect(2);
        Actor& newcomer = Enter(TeamType::Ally);
        _simul->ExchangePassiveSkills(false, &newcomer);
        EXPECT_EQ(effectsOf(newcomer), std::vector{2});
        EXPECT_EQ(effectsOf(second), std::vector{1}) << "nobody else is reached";
    }
}
