/*
 * Runs a client session against a scripted server in the same process and checks what reaches that
 * server, what the player is shown and which callbacks run. A test scripts the server's answers,
 * triggers something with LogIn, StartLogin or Ask, and steps the client with RunUntil or Frames
 * until the effect is there. The expected strings list the request paths in order, so a
 * superfluous login, connect or repeat fails a test too. Several tests call Requests after LogIn
 * just to drop the login's own paths.
 */
#include "Engine/Web/WebRequest.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/NetEventBroker.h"
#include "Net/NetProtocolJson.h"
#include "tests/Net/NetTest.h"

#include <malloc.h>

namespace {
    struct TextParam : DefaultParam {
        std::string text;
        FIELDS_ON(TextParam, DefaultParam, text)
    };
    struct NetTestCommand : NetProtocolGeneric<TextParam, DefaultResult> {
        explicit NetTestCommand(std::string text) : NetProtocolGeneric("/test") { param.text = std::move(text); }
    };
}

class SessionTest : public NetTest {
protected:
    // The paths of the requests since the last call, repeated ones marked.
    std::string Requests()
    {
        // Taking the requests empties the server's list, so two calls never report the same one. A
        // first /test and its repeat read "/test /test* ", with a space after the last path too.
        std::string paths;
        for (const auto& request : server.TakeRequests())
            paths += request.path + (request.isRepeated ? "* " : " ");
        return paths;
    }
    void Ask()
    {
        NetSend(NetTestCommand("hello"), [this](const DefaultResult&) { answers++; });
    }
    bool WaitForAnswer()
    {
        // The count is not set back between calls, so this waits for the first answer of a test
        // and is satisfied already after that.
        return RunUntil([&] { return answers > 0; });
    }

    int answers = 0;
};

TEST_F(SessionTest, LogsInJoinsAndFetchesTheStatus)
{
    // A queued answer replaces the standing one entirely, so the usual resp is copied in to let
    // the login succeed with a cookie added.
    server.AddAnswer("/account/login", {.resp = server.GetAnswer("/account/login"), .cookie = "sessionId=s7; Path=/"});
    ASSERT_TRUE(LogIn());
    const auto requests = server.TakeRequests();
    std::string numbers;
    for (const auto& request : requests)
        numbers += request.path + " " + std::to_string(request.number) + " ";
    EXPECT_EQ("/account/login 1 /websocket/connect 2 /player/getStatus 3 ", numbers);
    EXPECT_EQ("sessionId=s7", requests[1].cookie);
    EXPECT_FALSE(screens.isWaiting || screens.isConnecting);
    EXPECT_TRUE(session->IsOnline());
    EXPECT_EQ("C-1", DeviceConfig::instance().csCode);
}

TEST_F(SessionTest, AsksForThePlayerAgainAtOnceWhenTheServerHasNoTime)
{
    for (const int code : {ErrorCode::RetryRequest, ErrorCode::SessionExpired}) {
        // Queued once, so the second try gets the standing answer. A failure is not kept by the
        // server, hence no asterisk on the repeated path.
        server.AddAnswer("/player/getStatus", {.code = code});
        ASSERT_TRUE(LogIn());
        EXPECT_TRUE(Requests().ends_with("/player/getStatus /player/getStatus ")) << code;
        EXPECT_TRUE(screens.boxes.empty()) << code;
    }
}

// What he touched may go on by itself behind the box.
TEST_F(SessionTest, NothingSeemsToWaitBehindABox)
{
    ASSERT_TRUE(LogIn());
    server.AddAnswer("/test", {.code = ErrorCode::Internal});
    Ask();
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    Ask();
    EXPECT_FALSE(screens.isWaiting);
    screens.Answer(true);
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_FALSE(screens.isWaiting);
}

TEST_F(SessionTest, CreatesTheAccountThatTheServerDoesNotKnow)
{
    server.AddAnswer("/account/login", {.code = ErrorCode::IdNotFound});
    ASSERT_TRUE(LogIn());
    EXPECT_EQ("/account/login /account/create /account/login /websocket/connect /player/getStatus ", Requests());
}

// A hotel's portal answers everything with its own page.
TEST_F(SessionTest, AsksAgainWhenNobodyConfirmsTheAccount)
{
    server.AddAnswer("/account/login", {.code = ErrorCode::IdNotFound});
    server.AddAnswer("/account/create", {.text = "<html>Welcome to our hotel</html>"});
    DeveloperConfig::Get().network.overrideNetworkTimeout = 0.3f;
    bool isIn = false;
    session->StartLogin([&](int) { isIn = true; }, true);
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    EXPECT_FALSE(screens.isConnecting);
    // The short limit has to go before the box is answered, or the new attempt would run under it
    // as well.
    DeveloperConfig::Get().network.overrideNetworkTimeout = 0;
    screens.Answer(true);
    EXPECT_TRUE(RunUntil([&] { return isIn; }));
}

// Meanwhile the server has forgotten the session: the name waits for the new one.
TEST_F(SessionTest, APlayerMayThinkLongAboutHisName)
{
    bool isIn = false;
    std::optional<int> created;
    session->StartLogin([&](int) { isIn = true; }, true);
    ASSERT_TRUE(RunUntil([&] { return isIn; }));
    const int timeout = MiscDB::Get().loginSessionTimeoutMSec();
    // One millisecond of validity and three of sleep make the session look expired. The old value
    // returns after one frame; otherwise the renewed session would soon be too old as well.
    MiscDB::Get().loginSessionTimeoutMSec.Set(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(3));
    session->SendCreatePlayer("Rowan", [&](int code) { created = code; });
    Frames(1);
    MiscDB::Get().loginSessionTimeoutMSec.Set(timeout);
    ASSERT_TRUE(RunUntil([&] { return created.has_value(); }));
    EXPECT_EQ(0, *created);
    std::string numbers;
    for (const auto& request : server.TakeRequests())
        numbers += request.path + " " + std::to_string(request.number) + " ";
    EXPECT_EQ("/account/login 1 /websocket/connect 2 /account/login 1 /websocket/connect 2 /account/createPlayer 3 ", numbers);
}

TEST_F(SessionTest, RepairsABrokenConnectionWithTheNextRequest)
{
    ASSERT_TRUE(LogIn());
    server.CutSockets();
    ASSERT_TRUE(RunUntil([&] { return !session->IsOnline(); }));
    // Losing the socket leaves the state as it was; the next request opens a connection without a
    // new login.
    EXPECT_EQ(NetState::READY, session->GetState());
    Requests();
    Ask();
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_EQ("/websocket/connect /test ", Requests());
    EXPECT_TRUE(screens.boxes.empty());
}

TEST_F(SessionTest, AsksInABattleWhetherToConnectAgain)
{
    ASSERT_TRUE(LogIn());
    SetClient(BuildMode::Live, ClientType::CLIENT_TYPE_LIVE);
    session->recoverModeForDisconnect = NetRecoverMode::TryReconnect;
    server.CutSockets();
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    EXPECT_EQ(3, screens.boxes[0].autoRetry);
    EXPECT_TRUE(RunUntil([&] { return session->IsOnline(); }));
}

TEST_F(SessionTest, CarriesARequestOutOnceWhoseAnswerWasLost)
{
    ASSERT_TRUE(LogIn());
    Requests();
    server.AddAnswer("/test", {.isLost = true});
    Ask();
    std::string requests;
    // Each look empties the server's list, so what was seen is added up for the comparison below.
    ASSERT_TRUE(RunUntil([&] { return !(requests += Requests()).empty(); }));
    for (int i = 0; i < 100 && screens.boxes.empty(); i++)
        Frames(1, 0.1);
    ASSERT_TRUE(WaitForAnswer());
    // The asterisk shows that the repeat had the same number and content, so the server sent the
    // kept answer and did not carry it out again.
    EXPECT_EQ("/test /websocket/connect /test* ", requests + Requests());
    EXPECT_EQ(1, answers);
}

TEST_F(SessionTest, LogsInAgainWhenTheSessionHasExpired)
{
    ASSERT_TRUE(LogIn());
    Requests();
    // Tried once more in silence, then the player is asked.
    server.AddAnswer("/test", {.code = ErrorCode::SessionExpired});
    // One for the first try and one for the silent second; the third /test, after the new login,
    // finds the queue empty.
    server.AddAnswer("/test", {.code = ErrorCode::SessionExpired});
    Ask();
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    EXPECT_EQ(0, screens.boxes[0].autoRetry);
    screens.Answer(true);
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_EQ("/test /test /account/login /websocket/connect /test ", Requests());
}

TEST_F(SessionTest, RenewsASessionBeforeTheServerForgetsIt)
{
    ASSERT_TRUE(LogIn());
    Requests();
    const int timeout = MiscDB::Get().loginSessionTimeoutMSec();
    // The session looks old for one frame, in which the client must choose to log in before it
    // sends /test.
    MiscDB::Get().loginSessionTimeoutMSec.Set(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(3));
    Ask();
    Frames(1);
    MiscDB::Get().loginSessionTimeoutMSec.Set(timeout);
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_EQ("/account/login /websocket/connect /test ", Requests());
}

TEST_F(SessionTest, StaysConnectedToABusyServer)
{
    ASSERT_TRUE(LogIn());
    Requests();
    server.AddAnswer("/test", {.code = ErrorCode::RetryRequest});
    server.AddAnswer("/test", {.code = ErrorCode::RetryRequest});
    Ask();
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    screens.Answer(false);
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_EQ("/test /test /test ", Requests());
}

TEST_F(SessionTest, ErrorsLeadWhereTheirBoxesSay)
{
    struct Case {
        int code;
        std::string_view title, text;
        bool isOk = true;
        std::string_view end = "go on";
    };
    const Case cases[] = {
        {ErrorCode::NotUsed, "", "잠시_점검중입니다"},
        {ErrorCode::AlreadyJoinedGuildExist, "", "가입된_왕국_존재함"},
        {ErrorCode::ERROR_NOT_ENOUGH_ENERGY, "서버_에러", "행동력_부족"},
        {ErrorCode::InspectingServer, "오류", "잠시_점검중입니다", true, "quit"},
        {ErrorCode::IdBlocked, "오류", "오류_블럭된_계정", true, "wait"},    // with the help page open
        {ErrorCode::Accountkick, "오류", "게임_이용_제한", false, "quit"},
        {ErrorCode::CooldownTimeCreatePlayer, "오류", "재가입_경고", true, "quit"},
        {ErrorCode::InvalidVersion, "오류", "오류_버전이_맞지_않음", true, "title"},
        {ErrorCode::LoggedInAnother, "중복_로그인", "중복_로그아웃_알림", true, "title"},
    };
    for (const Case& each : cases) {
        // Some cases end at the title or quit, so every round logs in afresh. The flags are
        // cleared after that, so the login cannot leave a mark on the result.
        ASSERT_TRUE(LogIn());
        screens.hasQuit = screens.isAtTitle = false;
        server.AddAnswer("/test", {.code = each.code});
        Ask();
        ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); })) << each.code;
        EXPECT_EQ(each.title, screens.boxes[0].title) << each.code;
        EXPECT_TRUE(screens.boxes[0].text.starts_with(each.text)) << screens.boxes[0].text;
        screens.Answer(each.isOk);
        // Quit is looked at before title, and title before an open box, so the first that holds
        // names the end.
        const std::string_view end = screens.hasQuit ? "quit"
            : screens.isAtTitle                      ? "title"
            : session->IsShowingMsgBoxState()        ? "wait"
                                                     : "go on";
        EXPECT_EQ(each.end, end) << each.code;
        // Answer has taken the first box away, so one that is open now came up after it.
        EXPECT_EQ(end == "wait", !screens.boxes.empty()) << each.code;
        if (!screens.boxes.empty())    // the same again, for when he comes back
            screens.Answer(false);
        EXPECT_TRUE(queue->IsIdle());
    }
}

TEST_F(SessionTest, GivesUpWhenThePlayerDoes)
{
    FrontInfo::loginSeverAddress = "http://127.0.0.1:1";
    session->StartLogin({}, true);
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    EXPECT_NE(std::string::npos, screens.boxes[0].text.find("(code 3)"));
    screens.Answer(false);
    EXPECT_TRUE(RunUntil([&] { return screens.hasQuit; }));
}

TEST_F(SessionTest, RetriesByItselfThreeTimes)
{
    FrontInfo::loginSeverAddress = "http://127.0.0.1:1";
    session->StartLogin({}, true);
    // The countdown grows from 3 to 6 to 10; the fourth box has 0 and waits for the player. The
    // boxes are answered directly, so the test need not sit through 19 seconds.
    for (const float seconds : {3.0f, 6.0f, 10.0f, 0.0f}) {
        ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
        EXPECT_NEAR(seconds, screens.boxes[0].autoRetry, 0.02);
        screens.Answer(true);
    }
}

TEST_F(SessionTest, PingsWhenNothingElseHappens)
{
    ASSERT_TRUE(LogIn());
    Requests();
    std::this_thread::sleep_for(std::chrono::milliseconds(1010));    // the server wants one after a second
    Frames(600, 0.001);
    // A look that finds another path drops it and the wait goes on, so the ping has to be alone in
    // one look.
    ASSERT_TRUE(RunUntil([&] { return Requests() == "/ping "; }));
    EXPECT_TRUE(RunUntil([&] { return queue->IsIdle(); }));
}

TEST_F(SessionTest, SpeaksOnlyWithServersThatItKnows)
{
    TestServer stranger(false);
    ASSERT_TRUE(LogIn());
    // Changed after the login, so it is the reconnect caused by Ask that meets the stranger.
    FrontInfo::gameServerAddress = stranger.GetSecureAddress();
    server.CutSockets();
    ASSERT_TRUE(RunUntil([&] { return !session->IsOnline(); }));
    Ask();
    ASSERT_TRUE(RunUntil([&] { return !screens.boxes.empty(); }));
    EXPECT_NE(std::string::npos, screens.boxes[0].text.find("(code 5)"));
}

TEST_F(SessionTest, IgnoresWhatIsNotTheProtocols)
{
    ASSERT_TRUE(LogIn());
    struct Listener {
        int calls = 0;
        void OnChat(const NetResponseData&) { calls++; }
    } listener;
    const auto processor = IResponseProcess::Bind<&Listener::OnChat>(&listener);
    // The processor points at the local listener, so it has to be removed before the test returns.
    NetEventBroker::Add("chat", processor);
    // No JSON, a number that is text, an answer to a number nobody asked with, and a proper event;
    // just the last may reach the listener.
    for (const char* text :
        {"nonsense", "{\"_reqNo_\":\"one\"}", "{\"cmd\":\"/test\",\"_reqNo_\":4711}", "{\"cmd\":\"chat\",\"chat\":{\"id\":1}}"})
        server.Push(text);
    // Sent after the pushes over the same socket, so its answer arrives behind them and the four
    // texts are in when the wait ends.
    Ask();
    ASSERT_TRUE(WaitForAnswer());
    EXPECT_EQ(1, listener.calls);
    NetEventBroker::Remove("chat", processor);
}

// All clients begin with the same numbers.
TEST_F(SessionTest, EachClientGetsAnAnswerOfItsOwn)
{
    const auto ask = [this](const std::string& path, const std::string& param) {
        const WebRequest request = WebRequest::PostJson(server.GetAddress() + path, param, {});
        return RunUntil([&] { return request.IsDone(); }) ? request.GetReply().body : "";
    };
    // The same number twice at /version/check must not bring the kept answer, because the server
    // forgets its kept answers there. With number 50 it is the differing path that tells the
    // requests apart.
    const std::string check = "/version/check", first = ask(check, R"({"_reqNo_": 10000})");
    server.SetAnswer(check, {.resp = R"({"serverName": "Harbour"})"});
    EXPECT_NE(first, ask(check, R"({"_reqNo_": 10000})"));
    ask("/chat/find", R"({"_reqNo_": 50})");
    EXPECT_NE(std::string::npos, ask("/account/search", R"({"_reqNo_": 50})").find("Tester"));
}

// Every hundredth request breaks the connection. All are carried out once, in order, and answered once, and nothing piles up.
TEST_F(SessionTest, LosesNothingInTenThousandRounds)
{
    constexpr int rounds = 10'000;
    ASSERT_TRUE(LogIn());
    Requests();
    // A cut request has been carried out and its answer kept before the connection breaks, so the
    // client must repeat it to get the answer.
    server.CutEvery(100);
    SetClient(BuildMode::Live, ClientType::CLIENT_TYPE_LIVE);
    session->recoverModeForDisconnect = NetRecoverMode::TryReconnect;
    int asked = 0, carriedOut = 0;
    const auto runTo = [&](int end) {
        return RunUntil(
            [&] {
                // Keeps at most five requests unanswered: with 7 answers in, the numbers up to 11
                // have been sent.
                for (; asked < end && asked < answers + 5; asked++)
                    NetSend(NetTestCommand(std::to_string(asked)),
                        [this, number = asked](const DefaultResult&) { EXPECT_EQ(answers++, number); });
                for (const auto& request : server.TakeRequests())
                    if (request.path == "/test" && !request.isRepeated) {
                        // Repeats are passed over, so the texts must run 0, 1, 2 without a gap or
                        // a double; a 7 straight after 5 fails here.
                        EXPECT_EQ(std::to_string(carriedOut++), FromJson<TextParam>(request.param).text);
                    }
                return answers == end || HasFailure();
            },
            std::chrono::microseconds(50));
    };
    ASSERT_TRUE(runTo(rounds / 5));
    // Measured after 2000 rounds, when buffers have had time to grow to their size. The other 8000
    // must add less than 10000 bytes, about 1.25 each, so a small block left behind per round is
    // noticed.
    const size_t used = mallinfo2().uordblks;
    ASSERT_TRUE(runTo(rounds));
    EXPECT_EQ(rounds, carriedOut);
    EXPECT_LT(mallinfo2().uordblks, used + 10'000);
}
