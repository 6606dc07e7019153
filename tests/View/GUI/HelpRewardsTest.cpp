/*
 * Checks that the help page shows the rewards of the highest arena rank and hides a place it has
 * no reward for. Sample entries are put into the component's list by reflection before the frame
 * in which it fills them.
 */
#include "DB/ArenaRankingRewardDB.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Entity/Reward.h"
#include "View/GUI/Help/IRewardEntryUi.h"

#include <gtest/gtest.h>

class SampleRewardEntry : public Component, public IRewardEntryUi {
public:
    void Setup(const Reward& reward, bool, bool, bool) override { shown = reward.sheetId; }
    int shown = -1;
};
COMPONENT(SampleRewardEntry)

// The page has more places than the highest rank has rewards.
TEST(HelpRewards, ShowWhatTheHighestArenaRankWins)
{
    const ArenaRankingRewardDef* best = nullptr;
    // The lowest sortKey is the highest rank; of equal keys the first one stays.
    for (const ArenaRankingRewardDef* band : ArenaRankingRewardDB::Get().GetAllDefs())
        best = !best || band->sortKey < best->sortKey ? band : best;
    ASSERT_TRUE(best);
    const std::vector<Reward> rewards = best->rewards();
    ASSERT_FALSE(rewards.empty());

    const Ref<Object> page = world::Create("Page");
    Component& fill = page->Add(*FindComponentType("HelpUiUtil_ArenaRankingRewardsFill"));
    const Field* const field = fill.GetType().info->Find("_entryUis");
    // The cast to void* gives the start of the whole object, wherever its Component part lies.
    auto& entries = *static_cast<std::vector<Ref<Component>>*>(field->In(dynamic_cast<void*>(&fill)));
    // The <= makes one entry more than there are rewards, so that the last has to be hidden.
    for (size_t i = 0; i <= rewards.size(); i++)
        entries.emplace_back(&world::Create("Entry", page.Get())->Add<SampleRewardEntry>());
    loop::RunFrame(0.1);
    for (size_t i = 0; i < rewards.size(); i++)
        EXPECT_EQ(static_cast<SampleRewardEntry&>(*entries[i]).shown, rewards[i].sheetId);
    EXPECT_FALSE(entries.back()->GetObject().IsActive());
}
