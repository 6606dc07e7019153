/*
 * Checks the helpers with which a screen asks, sends, reports errors, shows toasts and counts
 * down. What they share is the tie to their screen: once it is closed, its callbacks must no
 * longer run, even if the popup or the answer is still to come. The fixture opens one main screen,
 * and count tells how many callbacks have run.
 */
#include "View/GUI/Base/Talk.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Net/NetManager.h"
#include "Net/Networks.h"
#include "Protocol/ChatCommands.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "tests/View/GUI/Base/Screens.h"

class TalkTest : public ScreensTest {
protected:
    void SetUp() override
    {
        ScreensTest::SetUp();
        ui = gui->LoadMainUi(UiId::TestMainUi1);
    }
    // A popup must be open here, since its pointer is dereferenced; one of another type makes the
    // cast throw.
    MsgBoxUi& Box() { return dynamic_cast<MsgBoxUi&>(*gui->GetTopMostPopupUi()); }
    Ref<UiCtrl> ui;
    int count = 0;
};

TEST_F(TalkTest, GoesOnOnlyAfterOkAndWhileTheScreenIsOpen)
{
    const auto ask = [&] { talk::Ask(*ui, "text", [&] { count++; }); };
    ask();
    Box().DoCancel();
    EXPECT_EQ(0, count);
    ask();
    Box().DoOK();
    EXPECT_EQ(1, count);
    ask();
    ui->Close();
    Box().DoOK();
    EXPECT_EQ(1, count);
}

TEST_F(TalkTest, AScreenWaitsUntilItsRequestHasComeToAnyEnd)
{
    NetChatGuild local("hello");
    // Offline the request is answered within Send, so the callback has run and the waiting is over
    // before the next line.
    local.onlineModeOpt = OnlineModeOpt::Offline;
    talk::Send(*ui, local, [&](const DefaultResult&) { count++; });
    EXPECT_EQ(1, count);
    EXPECT_FALSE(ui->IsWaiting());

    root->Add<NetManager>();
    FrontInfo::SetOnlineForUnitTest();
    talk::Send(*ui, NetChatGuild("hello"), [&](const DefaultResult&) { count++; });
    EXPECT_TRUE(ui->IsWaiting());
    Networks::CloseAll();    // nobody will ever answer
    EXPECT_FALSE(ui->IsWaiting());
    // The broken connection ends the waiting but does not count as an answer, so the callback is
    // not called a second time.
    EXPECT_EQ(1, count);
    FrontInfo::ClearOnlineMode();
}

TEST_F(TalkTest, ListedErrorsAreDealtWith)
{
    // A code leads to a text or to a function. 7 shows the text in a popup, 9 is not listed and is
    // left to others, and 8 still counts as dealt with after the close, though its function does
    // not run.
    const IResponseErrorProcess handle = talk::HandleErrors(*ui, {{7, "text"}, {8, [&] { count++; }}});
    EXPECT_EQ(NetErrorResult::Discard, handle({.code = 7}));
    EXPECT_TRUE(gui->IsPopUpUiActivate());
    EXPECT_EQ(NetErrorResult::None, handle({.code = 9}));
    ui->Close();
    EXPECT_EQ(NetErrorResult::Discard, handle({.code = 8}));
    EXPECT_EQ(0, count);
}

TEST_F(TalkTest, AToastEndsAlsoWhenSomethingHadHiddenIt)
{
    talk::Toast("text");
    for (int i = 0; i < 3; i++)
        Frame(0.05);
    const Ref<UiCtrl> toast = talk::toast;
    ASSERT_TRUE(toast);
    // Hides the toast for one frame in the middle of its course and shows it again; it must still
    // come to its end.
    for (const bool isShown : {false, true}) {
        toast->SetActive(isShown);
        Frame(0.05);
    }
    for (double t = 0; t < 5; t += 0.1)
        Frame(0.1);
    EXPECT_FALSE(talk::toast);
}

TEST_F(TalkTest, ACountdownWritesOnceASecondAndEndsOnce)
{
    UILabel& label = Make<UILabel>({}, 100, 30);
    int written = 0;
    talk::Countdown(
        label, ClockManager::serverTime() + 1'500,
        [&](int64_t left) {
            written++;
            return std::to_string(left);
        },
        [&] { count++; });
    // The first text is written at once, before a frame has passed, and 1500 ms are rounded up to
    // two full seconds.
    EXPECT_EQ("2000", label.GetText());
    Frame();
    EXPECT_EQ(1, written);
    // A second countdown on the same label takes the place of the first, whose end is not
    // reported. This one is already past, so it writes 0 and ends, which makes count 1.
    talk::Countdown(
        label, ClockManager::serverTime() - 1, [](int64_t left) { return std::to_string(left); }, [&] { count++; });
    Frame();
    EXPECT_EQ("0", label.GetText());
    EXPECT_EQ(1, count);
    // An end time of 0 means no end: the label shows the sign and the empty writer is not needed.
    talk::Countdown(label, 0, {});
    Frame();
    EXPECT_EQ("∞", label.GetText());
}
