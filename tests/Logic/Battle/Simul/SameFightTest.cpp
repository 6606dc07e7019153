/*
 * Plays a fight of four against four for 1200 steps and folds the health, place and heading of the
 * actors into one hash after each step. The result is compared with a fixed number, so a
 * difference at any step shows at the end, though not where it began.
 */
#include "Logic/Battle/Move/PathManager.h"
#include "tests/Logic/Battle/TestBattle.h"

#include <bit>

namespace {
    // Debug and release builds and every processor must agree on a fight, down to the last digit of every place. When its rules
    // change, so does the number.
    TEST_F(BattleTest, AFightIsTheSameOnEveryMachine)
    {
        AddSkill(1).atkMul = 12000;
        AddSkill(2).distance = 5;
        AddBuff(3, BuffType::RunSpeed, -3000).coolTime = 5;
        for (const TeamType team : {TeamType::Ally, TeamType::Enemy})
            for (int i = 0; i < 4; i++) {
                CharacterDef def = MakeCharacter();
                def.attackIds = {1 + i % 2};
                def.skillIds = {3};
                def.move = MoveType::General;
                def.ai = AIType::Default;
                def.criRate = def.dodgeRate = 2000;
                def.hp = 3000;
                Actor& actor = Enter(team, def);
                actor.SetPosition(
                    {team == TeamType::Ally ? -4.f + 0.3f * float(i) : 4.f, 0, 1.7f * float(i) - 2.4f}, 30.f * float(i));
            }
        IPathManager_::Get().CreateTile(12, 9, {}, 20);

        uint64_t hash = 14695981039346656037u;
        // The multiplication after each xor makes the order of the values count. Unsigned overflow
        // wraps by the rules of the language, so it is the same everywhere.
        const auto add = [&](uint64_t value) { hash = (hash ^ value) * 1099511628211u; };
        for (int i = 0; i < 1200; i++) {
            Step();
            for (const Actor* actor : _simul->GetAllActors()) {
                add(uint64_t(actor->hp));
                // The raw bits are hashed, not a rounded value, so even the smallest difference in
                // a float is seen.
                for (const float value : {actor->_position.x, actor->_position.z, actor->_heading})
                    add(std::bit_cast<uint32_t>(value));
            }
        }
        // At least four of the eight must be gone, or else the hash might stand for a fight in
        // which little happened.
        EXPECT_LT(_simul->GetAllActors().size(), 5);
        EXPECT_EQ(hash, 2522957137582888882u);
    }
}
