/*
 * Checks that cached tables are kept in files for one player and read back by a new manager. LogIn
 * builds a fresh CacheDataManager for every step, so what a step sees must come from disk and not
 * from memory. A hash of 0 means there is no usable table.
 */
#include "Logic/Player/CacheDataManager.h"

#include "Entity/Account.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Session/FrontInfo.h"
#include "tests/Framework/DataFolder.h"

namespace {
    using enum InfoType;

    class CacheDataManagerTest : public DataFolderTest {
    protected:
        CacheDataManagerTest()
        {
            FrontInfo::SetAccountName("player");
            reply.AttentionRewardInfo = {{}, {}};
            // Gives the second entry an id that differs from a default one, so the table read back
            // can be recognised.
            reply.AttentionRewardInfo[1]._id = 1002;
        }
        ~CacheDataManagerTest() override { FrontInfo::SetAccountName(""); }

        // The application starts anew, and a player logs in.
        static std::unique_ptr<CacheDataManager> LogIn(const std::string& playerId)
        {
            auto tables = std::make_unique<CacheDataManager>();
            tables->SetPlayerId(playerId);
            return tables;
        }
        GetInfoResult reply;
    };

    TEST_F(CacheDataManagerTest, TablesOutliveTheApplicationForTheirPlayer)
    {
        EXPECT_EQ(LogIn("a")->GetHash(INFO_TYPE_ATTENTION_REWARD), 0);
        LogIn("a")->UpdateData(INFO_TYPE_ATTENTION_REWARD, reply, 77);
        EXPECT_EQ(LogIn("a")->GetHash(INFO_TYPE_ATTENTION_REWARD), 77);
        EXPECT_EQ(LogIn("a")->attentionRewardDB().at(1)._id, 1002);
        // Player b uses the same account, yet must not be given the table that a stored with hash
        // 77.
        EXPECT_EQ(LogIn("b")->GetHash(INFO_TYPE_ATTENTION_REWARD), 0);
        LogIn("a")->ClearData(INFO_TYPE_ATTENTION_REWARD);
        EXPECT_TRUE(LogIn("a")->attentionRewardDB().empty());
    }

    TEST_F(CacheDataManagerTest, AFileOfNoUseIsNoTable)
    {
        // The file can be read and names the right player, but its hash is a text instead of a
        // number, so it counts as absent.
        PlayerFileManager::SaveText(
            "Cache/INFO_TYPE_ATTENTION_REWARD", R"({"playerKey": "a", "hash": "x"})", FrontInfo::playerFileEncKey());
        EXPECT_EQ(LogIn("a")->GetHash(INFO_TYPE_ATTENTION_REWARD), 0);
        // Now the file itself cannot be opened, and the result is again 0 rather than an error.
        MakeUnreadable(paths::data + "/" + FrontInfo::accountHash() + "_Cache/INFO_TYPE_ATTENTION_REWARD");
        EXPECT_EQ(LogIn("a")->GetHash(INFO_TYPE_ATTENTION_REWARD), 0);
    }
}
