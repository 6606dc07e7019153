#include "Protocol/CompleteBundleNotifyProcess.h"

#include "Engine/Data/Preferences.h"
#include "tests/Engine/Data/ContentFolder.h"
#include "tests/Net/NetTest.h"

namespace {
    class CompleteBundleNotifyProcessTest : public NetTest {
    protected:
        CompleteBundleNotifyProcessTest() { preferences::Reload(); }
        ~CompleteBundleNotifyProcessTest() override { preferences::Reload(); }

        // How often the title was told to go on, once the exchange or its box has come to an end.
        int Send()
        {
            int ends = 0;
            preferences::Reload();    // as after a restart
            CompleteBundleNotifyProcess::CheckAndSend([&] { ends++; });
            RunUntil([&] { return ends || !screens.boxes.empty(); });
            if (!screens.boxes.empty())
                screens.Answer(false);
            return ends;
        }

        ContentFolder folder;
    };
}

TEST_F(CompleteBundleNotifyProcessTest, TellsOnceHoweverLongItTakes)
{
    EXPECT_EQ(1, Send());
    EXPECT_TRUE(server.TakeRequests().empty());

    CompleteBundleNotifyProcess::ReserveSend();
    FrontInfo::gameServerAddress = "http://127.0.0.1:1";
    EXPECT_EQ(1, Send());    // the player did not want to try again
    FrontInfo::gameServerAddress = server.GetAddress();
    EXPECT_EQ(1, Send());
    EXPECT_EQ(1, Send());
    const auto requests = server.TakeRequests();
    ASSERT_EQ(1u, requests.size());
    EXPECT_EQ("/bundle/complete", requests[0].path);
}

TEST_F(CompleteBundleNotifyProcessTest, ARefusalEndsTheGame)
{
    server.SetAnswer("/bundle/complete", {.code = 7});
    CompleteBundleNotifyProcess::ReserveSend();
    EXPECT_EQ(0, Send());
    EXPECT_TRUE(screens.hasQuit);
    EXPECT_EQ(1, preferences::GetInt("CBNP State"));
}
