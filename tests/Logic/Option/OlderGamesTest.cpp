/*
 * Turns a running game into one saved by an older version, starts it again and checks what the
 * conversion made of it. Stages, rewards and building quests are set up in the live player,
 * written with contentNo 0 and read back by Restart. A second restart shows that the conversion is
 * not repeated.
 */
#include "Engine/Base/Json.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IWorldManager.h"
#include "tests/Logic/OfflineGameTest.h"

namespace {
    class OlderGames : public OfflineGameTest {
    protected:
        // Makes the saved game one of before there were six chapters.
        void RestartAsOlderGame()
        {
            // The whole live game is collected, so whatever a test has changed before goes into
            // the file; contentNo 0 marks it as old.
            GameStatusData data = GameStatusData::collect();
            data.contentNo = 0;
            PlayerFileManager::SaveText("GameStatus", ToJson(data));
            Restart();
        }
    };

    TEST_F(OlderGames, KeepWhatTheirPlayersHave)
    {
        PlayerStatus& player = Player();
        player.stageAccRewardListStatus = std::make_shared<QuestListStatus>();
        player.stageClearRewardListStatus = std::make_shared<QuestListStatus>();
        player.buildingQuestListStatus = std::make_shared<QuestListStatus>();    // all done
        // 10101 and 11102 are found again under their ids, while 30101 and 61001 appear as cleared
        // after the conversion; 21003 as the last entered stage becomes 61001.
        for (const int id : {10101, 10102, 21003, 11102})
            player.stageListStatus->stages.push_back(
                std::make_shared<Stage>(Stage{.sheetId = id, .clearCount = 1, .clearGrade = 3}));
        player.stageListStatus->lastEnteredSheetId = 21003;
        RestartAsOlderGame();

        for (const int id : {10101, 30101, 61001, 11102})
            EXPECT_TRUE(IWorldManager::Get().IsClearedStage(id)) << id;
        EXPECT_EQ(Player().stageListStatus->lastEnteredSheetId, 61001);
        const auto findState = [](const QuestListStatus& list, int id) {
            // A quest that is missing gives -1, so the expectation fails instead of reading past
            // the end.
            const auto found = std::ranges::find(list.quests, id, &Quest::sheetId);
            return found == list.quests.end() ? -1 : (*found)->state;
        };
        EXPECT_EQ(findState(*Player().stageClearRewardListStatus, 301), QuestState::RESOLVED);
        EXPECT_EQ(findState(*Player().stageClearRewardListStatus, 302), QuestState::GOING);
        EXPECT_EQ(Player().buildingQuestListStatus->quests.at(0)->sheetId, 810004);
        EXPECT_FALSE(IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Arena));

        // Were the new quests added at every start, the emptied list would be full again after
        // this one.
        Player().buildingQuestListStatus->quests.clear();    // all of the new ones, too
        GameStatusData::Save();
        Restart();
        EXPECT_TRUE(Player().buildingQuestListStatus->quests.empty());
    }
}
