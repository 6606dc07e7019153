/*
 * Maps places in a group to roles, puts heroes into a group, and rearranges the groups when the
 * party changes.
 */
#include "View/GUI/MonsterRush/MonsterRushHeroes.h"

#include <algorithm>

MonsterRushType MonsterRushHeroes::GetGroupOf(int position)
{
    return position == int(battle) ? MonsterRushType::BattleGroup
        : position == int(trainee) ? MonsterRushType::TraineeGroup
                                   : MonsterRushType::SupportGroup;
}

void MonsterRushHeroes::Add(int64_t charNo, MonsterRushType group)
{
    if (group == MonsterRushType::BattleGroup)
        Ids[battle] = charNo;
    else if (group == MonsterRushType::TraineeGroup)
        Ids[trainee] = charNo;
    else if (const auto free = std::ranges::find(Ids, 0); free != Ids.end())
        *free = charNo;
}

std::vector<MonsterRushHeroes> FollowParty(const std::vector<MonsterRushHeroes>& groups, const std::array<int64_t, 4>& members)
{
    std::vector<MonsterRushHeroes> followed;
    for (size_t slot = 0; slot < groups.size(); slot++) {
        const int64_t charNo = slot < members.size() ? members[slot] : 0;
        // The search runs over the old groups while the new ones grow in a vector of their own.
        // With fighters 7 and 9 and members {9, 7, 0, 0}, slot 0 takes over the group of 9 and
        // slot 1 that of 7.
        const auto before = std::ranges::find_if(groups, [&](const MonsterRushHeroes& group) { return group.Ids[0] == charNo; });
        MonsterRushHeroes& group = followed.emplace_back(MonsterRushHeroes{.Slot = int(slot), .Ids = {charNo}});
        // 0 would match another group without a fighter, so an empty place is kept from copying
        // it. A fighter without an earlier group starts alone.
        if (charNo != 0 && before != groups.end())
            group.Ids = before->Ids;
    }
    return followed;
}
