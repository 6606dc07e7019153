#include "Entity/ArenaBattlePlayer.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/TS/SecondRound.h"

// What a guild-war skill does to the enemies of a spot before the fight: some come earlier, others later.

using enum CustomEnemyDeployOption;

void GuildwarUtil::ProcCustomEnemyByGuildwarSkill(
    CustomEnemyDeployOption option, const std::vector<std::shared_ptr<ArenaBattlePlayer>>& rounds)
{
    const bool isMove = option == MoveOneToFirstRound || option == MoveTwoToFirstRound;
    const bool isCopy = option == CopyOneToFirstRound || option == CopyTwoToFirstRound;
    if ((!isMove && !isCopy) || rounds.size() < 2 || !rounds[0] || !rounds[1])
        return;
    const int wanted = option == MoveTwoToFirstRound || option == CopyTwoToFirstRound ? 2 : 1;
    ArenaBattlePlayer::Characters heroes = rounds[1]->GetCharacters();    // they know where their gear is before they go
    std::erase(heroes, nullptr);
    for (const int index : UiUtil::GetRandomIndex(wanted, int(heroes.size()))) {
        rounds[0]->AddCharacter(heroes[size_t(index)]);
        if (isMove)
            rounds[1]->RemoveCharacter(heroes[size_t(index)]);
    }
}

void GuildwarUtil::ProcCharacterSpawnDelay(CustomEnemyDeployOption option, TS::ScenarioSystem& scenario)
{
    if (option == EnemySpawnDelay10Sec_2R || option == EnemySpawnDelay20Sec_2R)
        TS::DelaySpawn2REnemy(scenario, option == EnemySpawnDelay20Sec_2R ? 20 : 10);
}
