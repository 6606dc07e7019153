/*
 * Tests what the player and the log get to see of network errors. The fixture puts recording
 * screens and a recording portal in place of the real ones; the tests then call NetUtil directly,
 * read the boxes or reports that result and answer the boxes to close them. Retry counts and the
 * time since the last report outlast a single test, so the constructor resets the first and lets
 * 100 seconds pass for the second.
 */
#include "Net/NetUtil.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Net/NetLog.h"
#include "Ports/IPortal.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Logic/Platform/RestorePlatform.h"
#include "tests/Net/TestScreens.h"

class NetUtilTest : public SceneTest {
protected:
    struct TestPortal : IPortal {
        std::vector<std::string> reports;
        void SendErrorReport(const PortalErrorReport& report) override
        {
            reports.push_back(EnumName(report.type) + ": " + report.msg);
        }
    };

    NetUtilTest()
    {
        INetScreens::Fill(&screens);
        IPortal::Fill(&portal);
        NetUtil::ResetAutoRetryCnts();
        Frames(1, 100);    // the last test's report is long past
    }
    ~NetUtilTest() override
    {
        INetScreens::Fill(nullptr);
        RestorePlatform();
    }

    TestScreens screens;
    TestPortal portal;
};

TEST_F(NetUtilTest, TellsOfEachErrorWhatHelps)
{
    struct Case {
        std::optional<NetError> error;
        std::string text;
        float autoRetry;
    };
    const Case cases[] = {
        {{}, "네트웍_연결_이상 다시_시도하시겠습니까", 3},
        {NetError{ErrorCode::Timeout, "timeout", "/a"}, "네트웍_연결_이상 다시_시도하시겠습니까\n[4488cc](code 4)[-]", 3},
        {NetError{ErrorCode::SessionExpired}, "서버_접속_종료 다시_시도하시겠습니까\n[4488cc](code 100202)[-]", 0},
        {NetError{16, "no \\uc544", "/a"}, "오류_발생 다시_시도하시겠습니까\n[4488cc]에러코드:16 (/a, no 아)[-]", 0},
        {NetError{16}, "오류_발생 다시_시도하시겠습니까\n[4488cc]에러코드:16 [-]", 0},
    };
    for (const Case& each : cases) {
        NetUtil::ResetAutoRetryCnts();
        NetUtil::ShowRetryMsgBox(0, each.error ? &*each.error : nullptr, {});
        ASSERT_EQ(1u, screens.boxes.size());
        EXPECT_EQ(each.text, screens.boxes[0].text);
        EXPECT_EQ(each.autoRetry, screens.boxes[0].autoRetry);
        screens.Answer(false);
    }
}

TEST_F(NetUtilTest, OneBoxAsksForAllNetworks)
{
    std::string heard;
    const auto ask = [&](int network) {
        NetUtil::ShowRetryMsgBox(
            network, nullptr, [&, network](bool isRetry) { heard += std::to_string(network) + (isRetry ? "+" : "-"); });
    };
    ask(1);
    ask(0);
    ASSERT_EQ(1u, screens.boxes.size());
    screens.Answer(true);
    // The one answer goes to both networks, in the order of their numbers and not in that of
    // asking.
    EXPECT_EQ("0+1+", heard);

    ask(0);
    ask(1);
    NetUtil::CloseRetryMsgBox(0);
    EXPECT_EQ(1u, screens.boxes.size());
    // The box stays until the last network has withdrawn its question. Closing it this way calls
    // nobody back, so heard keeps its old text.
    NetUtil::CloseRetryMsgBox(1);
    EXPECT_TRUE(screens.boxes.empty());
    EXPECT_EQ("0+1+", heard);
}

TEST_F(NetUtilTest, HidesDetailsOfInternalErrorsFromPlayers)
{
    const NetError error{ErrorCode::Internal, "table x is broken", "/a"};
    const auto textFor = [&](ClientType type) {
        FrontInfo::remotedClientType = type;
        NetUtil::ShowNetErrorMsgBox(error, [] {});
        const std::string text = screens.boxes[0].text;
        screens.Answer(true);
        return text;
    };
    EXPECT_EQ("서버오류_발생 (CODE: 99999)\\n\\n", textFor(ClientType::CLIENT_TYPE_LIVE));
    EXPECT_NE(std::string::npos, textFor(ClientType::CLIENT_TYPE_DEV).find("table x is broken"));
    // Two boxes in quick succession made a single report. After 61 more seconds the same error is
    // reported again, which makes two.
    EXPECT_EQ((std::vector<std::string>{"ServerError: ErrorCode 99999, /a, table x is broken"}), portal.reports);
    Frames(1, 61);
    textFor(ClientType::CLIENT_TYPE_UNKNOWN);
    EXPECT_EQ(2u, portal.reports.size());
}

TEST_F(NetUtilTest, ShowsAnOverlayWhileAnyNetworkWaits)
{
    NetUtil::ShowWaitingUI(0, true);
    NetUtil::ShowWaitingUI(1, true);
    NetUtil::ShowWaitingUI(0, false);
    EXPECT_TRUE(screens.isWaiting);
    NetUtil::ShowWaitingUI(1, false);
    EXPECT_FALSE(screens.isWaiting);
}

TEST(NetLog, BlotsOutSecrets)
{
    struct Case {
        std::string_view text, shown;
    };
    // An escaped quote does not end a value, a value cut off in the middle is still hidden, and
    // null stays. The name passwd counts only as a key: as a value, or with no colon after it, it
    // is left alone.
    const Case cases[] = {
        {R"({"passwd":"1234","a":1})", R"({"passwd":"***","a":1})"},
        {R"({"receipt" : "a\"b\\","signature":"s","idToken":null})", R"({"receipt" : "***","signature":"***","idToken":null})"},
        {R"({"enterSessionKey":"cut off)", R"({"enterSessionKey":"***")"},
        {R"({"name":"passwd"})", R"({"name":"passwd"})"},
        {R"("passwd")", R"("passwd")"},
    };
    for (const Case& each : cases)
        EXPECT_EQ(each.shown, NetLog::Redact(each.text));
    // The two halves of a surrogate pair become one character, and an escape with too few digits
    // stays as it is.
    EXPECT_EQ("한😀\\u12", NetLog::UndoEscapes("\\ud55c\\uD83D\\uDE00\\u12"));
}
