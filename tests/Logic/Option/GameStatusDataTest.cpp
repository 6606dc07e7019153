/*
 * Checks the file that keeps an offline game. Save takes its data from the `collect` hook, Load
 * reads the file back or returns null when it is of no use, and ApplyGameStatusForOffline hands
 * the data to the `apply` hook. The fixture puts a very small game behind `collect`, so no real
 * game has to run. The hooks are static and have to be emptied after each test.
 */
#include "Logic/Option/GameStatusData.h"

#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Session/FrontInfo.h"
#include "tests/Framework/DataFolder.h"

namespace {
    class OfflineGame : public DataFolderTest {
    protected:
        OfflineGame()
        {
            FrontInfo::SetAccountName("offline");
            GameStatusData::collect = [] {
                GameStatusData data;
                data.player = std::make_shared<PlayerStatus>();
                data.player->gold = 77;
                data.nextItemNo = data.nextCharNo = 2;
                data.characters = {std::make_shared<Character>()};
                data.characters[0]->charNo = 1;
                // A party of four empty places, though character 1 exists. The first test relies
                // on this.
                data.parties = {{.charNos = {0, 0, 0, 0}}};
                data.itemLists = {{}, {std::make_shared<Item>()}};
                return data;
            };
        }
        ~OfflineGame() override
        {
            GameStatusData::collect = nullptr;
            // A test's hook may refer to its local variables, which are gone by now.
            GameStatusData::apply = nullptr;
            FrontInfo::ClearOnlineMode();
            FrontInfo::SetAccountName("");
        }
    };

    TEST_F(OfflineGame, GoesOnWhereItWasLeft)
    {
        EXPECT_EQ(GameStatusData::Load(), nullptr);
        EXPECT_TRUE(GameStatusData::Save());
        const auto data = GameStatusData::Load();
        ASSERT_TRUE(data);
        EXPECT_EQ(data->player->gold, 77);
        EXPECT_EQ(data->itemLists[1].size(), 1u);
        int64_t first = 0;
        // Apply sees character 1 in the first place where 0 was saved, so the empty party is
        // filled before the hook is called.
        GameStatusData::apply = [&](GameStatusData& applied) { first = applied.parties[0].charNos[0]; };
        GameStatusData::ApplyGameStatusForOffline(*data);
        EXPECT_EQ(first, 1);
    }

    TEST_F(OfflineGame, FilesOfNoUseStartANewOne)
    {
        // Version 119 without a player is refused, and so is a player with version 118 or with
        // none: a file needs both. The refused text is kept under another name.
        for (const char* text : {"{", "null", "{\"version\":119}", "{\"version\":118,\"player\":{}}", "{\"player\":{}}"}) {
            PlayerFileManager::SaveText("GameStatus", text);
            EXPECT_EQ(GameStatusData::Load(), nullptr) << text;
            EXPECT_EQ(PlayerFileManager::LoadText("GameStatus.damaged"), text) << "somebody may still mend it";
        }
    }

    TEST_F(OfflineGame, WhatTheLastStartFoundStandsInForADamagedOne)
    {
        std::string told;
        GameStatusData::showMsgBox = [&](const std::string& text) { told = text; };
        ASSERT_TRUE(GameStatusData::Save() && GameStatusData::Load());
        EXPECT_EQ(told, "");
        // An empty file stands for the damage. The game with 77 gold comes back all the same, and
        // the player is told.
        PlayerFileManager::SaveText("GameStatus", "");
        const auto data = GameStatusData::Load();
        // Taken away before the assertion, which may leave the test while the hook still refers to
        // `told`.
        GameStatusData::showMsgBox = nullptr;
        ASSERT_TRUE(data);
        EXPECT_EQ(data->player->gold, 77);
        EXPECT_NE(told, "");
    }

    TEST_F(OfflineGame, AHoleInAListIsNobody)
    {
        // The null is dropped on loading, so character 3 moves up to index 0.
        PlayerFileManager::SaveText("GameStatus", R"({"version":119,"player":{},"characters":[null,{"charNo":3}]})");
        const auto data = GameStatusData::Load();
        ASSERT_TRUE(data);
        ASSERT_EQ(data->characters.size(), 1u);
        EXPECT_EQ(data->characters[0]->charNo, 3);
    }

    TEST_F(OfflineGame, IsNoneOfAnOnlineGamesBusiness)
    {
        FrontInfo::SetOnlineForUnitTest();
        EXPECT_FALSE(GameStatusData::Save());
        EXPECT_THROW(GameStatusData::Load(), std::runtime_error);
    }
}
