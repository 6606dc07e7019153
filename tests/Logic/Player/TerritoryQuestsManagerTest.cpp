/*
 * Checks which building quests count as completed once a change list takes them away, and what
 * that allows the buildings to do. The fixture is itself the player manager that the port hands
 * out, and it passes its one player object to the manager under test. The whole status goes in
 * first through OnPlayerStatus, then removals follow through OnUnifiedChanged.
 */
#include "Logic/Player/TerritoryQuestsManager.h"

#include "DB/BuildingDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Ports/IPlayerManager.h"

#include <gtest/gtest.h>

namespace {
    // The inhabitants' first wish lets buildings reach their second level.
    constexpr int firstQuest = 810000, secondQuest = 810001;

    // A new inn, and a forge at its last level.
    class TerritoryQuestsManagerTest : public testing::Test, IPlayerManager {
    protected:
        TerritoryQuestsManagerTest()
        {
            Port<IPlayerManager>::Fill(this);
            player->buildingListStatus = std::make_shared<BuildingListStatus>();
            player->buildingListStatus->buildings = {{.buildingType = 5}, {.buildingType = 3, .level = 9}};
            player->buildingQuestListStatus = std::make_shared<QuestListStatus>();
            for (const auto& [id, state] :
                {std::pair(firstQuest, QuestState::RESOLVED), std::pair(secondQuest, QuestState::GOING)})
                player->buildingQuestListStatus->quests.push_back(std::make_shared<Quest>(id, int(state), 1, 1));
            quests.OnPlayerStatus(player);
        }
        // Empties the port, which would otherwise keep a pointer to a destroyed fixture for the
        // next test.
        ~TerritoryQuestsManagerTest() override { Port<IPlayerManager>::Fill(nullptr); }

        void Remove(int questId)
        {
            UnifiedChanged changed;
            changed.buildingQuests = std::make_shared<UnifiedChanged_Quest>();
            // Besides the id the entry holds zeros, so whether the quest was resolved has to come
            // from the list passed in before.
            changed.buildingQuests->remove = {std::make_shared<Quest>(questId, 0, 0, 0)};
            quests.OnUnifiedChanged(changed);
        }

        std::shared_ptr<PlayerStatus> player = std::make_shared<PlayerStatus>();
        TerritoryQuestsManager quests;

    private:
        PlayerStatus& GetPlayerData() override { return *player; }
    };

    TEST_F(TerritoryQuestsManagerTest, OnlyQuestsThatWereResolvedLetBuildingsGrow)
    {
        Remove(secondQuest);
        EXPECT_TRUE(quests.GetCompletedQuestIds().empty());
        EXPECT_FALSE(quests.HasLvUpCapableBuildings());
        Remove(firstQuest);
        // Removing it twice must not enter the id twice, as the expected list has one element.
        Remove(firstQuest);
        EXPECT_EQ(quests.GetCompletedQuestIds(), (std::vector{firstQuest}));
        EXPECT_TRUE(quests.CanBuildingLvUp(BuildingType::Inn));
        EXPECT_FALSE(quests.CanBuildingLvUp(BuildingType::Forge));
        EXPECT_EQ(quests.GetTopQuest(), nullptr);
    }
}
