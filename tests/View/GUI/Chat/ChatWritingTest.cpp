/*
 * Checks what the chat keeps for the player: a refused line, the tab last used, and the chosen
 * channel and filter. The requests are answered offline, so the tests can read the input field or
 * the received lines right after sending, without a Wait.
 */
#include "View/GUI/Chat/ChatWriting.h"

#include "Entity/Chat.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/NetProtocolJson.h"
#include "Protocol/ChatCommands.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

namespace {
    // A request that is always refused. Before that it runs meanwhile, which stands for what the
    // player does while the answer is on its way.
    struct RefusedLine : NetProtocolGeneric<DefaultParam, DefaultResult> {
        explicit RefusedLine(std::function<void()> meanwhile) : NetProtocolGeneric("/refused"), meanwhile(std::move(meanwhile)) {}
        void DoRequestOffline() override
        {
            meanwhile();
            Refuse(ErrorCode::PlayerNotFound);
        }
        std::function<void()> meanwhile;
    };
    using ChatWritingTest = OfflineScreensTest;

    // "There is no such player": he corrects the name and need not write everything again.
    TEST_F(ChatWritingTest, ARefusedLineComesBackUnlessThereIsANewOne)
    {
        UIInput& input = MakeTouchable({}, 300, 40).GetObject().Add<UIInput>();
        const auto send = [&](const std::function<void()>& meanwhile) {
            input.SetValue("@Kya see you at nine");
            // Sending leaves the prefix "@Kya " in the field. If that is still there at the
            // refusal, the whole line comes back. If the player has begun "@Kay see" in the
            // meantime, his new text stays.
            SendChatLine(input, RefusedLine(meanwhile), "@Kya ", [](const NetError&) { return NetErrorResult::Discard; });
            return input.GetValue();
        };
        EXPECT_EQ("@Kya see you at nine", send([&] { EXPECT_EQ("@Kya ", input.GetValue()); }));
        EXPECT_EQ("@Kay see", send([&] { input.SetValue("@Kay see"); }));
    }

    TEST_F(ChatWritingTest, TheWindowOpensWhereItWasClosed)
    {
        // Looks the tabs up anew at each call, so the check also holds if the window was built
        // again.
        const auto findTabs = [&] { return gui->FindUi(UiId::ChatMainUi)->GetObject().FindDown<TabCtrl>(true); };
        ChatMainUi::Whisper("Kay");
        const int tab = findTabs()->GetCurrIdx();
        // On tab 0 the test could not tell a remembered tab from a window that opens on its first
        // one.
        ASSERT_GT(tab, 0);
        ChatMainUi::ShowChatUi(false);
        Wait();
        ChatMainUi::ShowChatUi(true);
        EXPECT_EQ(findTabs()->GetCurrIdx(), tab);
    }

    // The window empties its lists before it shows the answer.
    TEST_F(ChatWritingTest, AnotherChannelOrFilterHasLinesWithoutAServer)
    {
        size_t lines = 0;
        const auto count = [&](const FindChatResult& result) { lines = result.chats.size(); };
        NetSend(NetChatChannel(7), count);
        // Sets the count back to 0, so the next check cannot pass on the lines of this answer.
        EXPECT_GT(std::exchange(lines, 0), 0u);
        NetSend(NetSetChatFilter(false, int(LangType::JPN), ChatType::Channel), count);
        EXPECT_GT(lines, 0u);
        // Changed in memory alone. That it is false after the restart shows that the settings were
        // read back and not just left as they were.
        DeviceConfig::instance().isShowAllChat = true;
        Restart();
        EXPECT_EQ(7, NetLogic::activeChannel);
        EXPECT_EQ(int(LangType::JPN), DeviceConfig::instance().chatFilterLang);
        EXPECT_FALSE(DeviceConfig::instance().isShowAllChat);
    }
}
