/*
 * Checks how options of a guild war change a battle before it starts: heroes move or are copied
 * between two rounds, and actors of a scenario spawn later. Both helpers change the objects they
 * are given, so the tests read the results from the same rounds and forces.
 */
#include "Entity/ArenaBattlePlayer.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/TS/ScenarioSystem.h"

#include <gtest/gtest.h>

using enum CustomEnemyDeployOption;

static std::shared_ptr<ArenaBattlePlayer> MakePlayer(int heroes)
{
    const auto player = std::make_shared<ArenaBattlePlayer>();
    for (int i = 0; i < heroes; i++)
        player->AddCharacter(std::make_shared<Character>());
    return player;
}

TEST(GuildwarDeployment, SkillsBringEnemiesOfTheSecondRoundForward)
{
    // Moving takes heroes out of the second round and copying leaves them there: with 3 of them,
    // moving two gives 1 + 2 and 3 - 2, copying two gives 3 and 3. Where fewer stand than the
    // option asks for, just those move.
    struct {
        CustomEnemyDeployOption option;
        int second;                        // heroes in the second round
        size_t firstAfter, secondAfter;    // one was in the first
    } const cases[] = {{None, 3, 1, 3}, {MoveOneToFirstRound, 3, 2, 2}, {MoveTwoToFirstRound, 3, 3, 1},
        {MoveTwoToFirstRound, 1, 2, 0}, {CopyOneToFirstRound, 3, 2, 3}, {CopyTwoToFirstRound, 3, 3, 3},
        {EnemySpawnDelay10Sec_2R, 3, 1, 3}, {MoveOneToFirstRound, 0, 1, 0}};
    for (const auto& test : cases) {
        const std::vector rounds{MakePlayer(1), MakePlayer(test.second)};
        GuildwarUtil::ProcCustomEnemyByGuildwarSkill(test.option, rounds);
        EXPECT_EQ(test.firstAfter, rounds[0]->GetCharacters().size()) << int(test.option);
        EXPECT_EQ(test.secondAfter, rounds[1]->GetCharacters().size()) << int(test.option);
    }
}

TEST(GuildwarDeployment, OthersComeLater)
{
    TS::ScenarioSystem scenario(true);
    for (int round = 0; round < 3; round++) {
        scenario._forces.push_back(std::make_shared<TS::Force>());
        scenario._forces.back()->actorDefs.push_back(std::make_shared<TS::ActorDef>());
    }
    GuildwarUtil::ProcCharacterSpawnDelay(EnemySpawnDelay20Sec_2R, scenario);
    GuildwarUtil::ProcCharacterSpawnDelay(MyTeam1ChrSpawnDelay5Sec, scenario);
    // The second call must leave this delay as it is.
    EXPECT_EQ(20, scenario._forces[2]->actorDefs[0]->delayTime);
    EXPECT_TRUE(scenario._forces[2]->actorDefs[0]->isDelayedSpawn);
    EXPECT_EQ(0, scenario._forces[1]->actorDefs[0]->delayTime);
}
