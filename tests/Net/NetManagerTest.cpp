/*
 * Tests the request queue against a played session and, offline, commands that answer themselves.
 * Ask puts a command into the queue, a frame sends it through TestProxy, which notes it in sent,
 * and Answer feeds in a reply by number and runs the frame that delivers it. What the callbacks
 * were told ends up in diary, so one comparison checks results, errors and their order. Ordinary
 * numbers count up from 10000, so a test knows in advance which number belongs to which request.
 * Two tests need no queue and feed damaged text to the parser of replies.
 */
#include "Net/NetManager.h"
#include "Entity/Account.h"
#include "Entity/PlayerStatus.h"
#include "Net/NetEventBroker.h"
#include "Net/NetProtocolJson.h"
#include "Net/NetServiceProxy.h"
#include "Net/Networks.h"
#include "Net/Outcome.h"
#include "Ports/ITutorialManager.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Net/Spoil.h"
#include "tests/Net/TestScreens.h"
#include "tests/Net/TestServer.h"

namespace {
    struct TextParam : DefaultParam {
        std::string text;
        FIELDS_ON(TextParam, DefaultParam, text)
    };
    struct TextResult : DefaultResult {
        std::string answer;
        FIELDS_ON(TextResult, DefaultResult, answer)
    };

    struct NetTestCommand : NetProtocolGeneric<TextParam, TextResult> {
        explicit NetTestCommand(std::string text, std::string_view path = "/test") : NetProtocolGeneric(path)
        {
            param.text = std::move(text);
        }
        void DoRequestOffline() override
        {
            if (param.text == "impossible")
                throw std::runtime_error("there is no answer");
            if (param.text == "dear")
                Refuse(ErrorCode::NotEnoughMileage);
            result.answer = "local " + param.text;
        }
        void HandleResult() override { handled = result.answer; }
        // Static, because the tests hand NetSend a temporary command and have no object left to
        // ask afterwards.
        static inline std::string handled;
    };

    // A connection that notes what is sent and answers what it is told.
    struct TestProxy : NetServiceProxy {
        bool isOpen = true, isConnecting = false, isShowingBox = false;
        std::string going;
        std::vector<std::string> sent;    // "path text number"
        std::vector<std::pair<int, ServerErrorHandlingType>> errors;
        // What the session decides about an error. Discard drops the request, so a test that wants
        // it sent again has to set Retry first.
        NetErrorResult answer = NetErrorResult::Discard;

        bool IsConnecting() const override { return isConnecting; }
        bool IsShowingMsgBoxState() const override { return isShowingBox; }
        const std::string& GetGoingProtocol() const override { return going; }
        void CollectReplies() override {}
        bool Send(SendInfo& request) override
        {
            // The cast holds as long as the commands sent here carry a TextParam. A closed
            // connection notes nothing and returns false, which leaves the unsent request to the
            // queue.
            if (isOpen)
                sent.push_back(request.command->protocolId + " " + static_cast<TextParam&>(request.command->GetParam()).text + " "
                    + std::to_string(request.reqNo));
            return isOpen;
        }
        void CloseSocket() override {}
        NetErrorResult DefaultErrorCallback(SendInfo&, const NetError& error, ServerErrorHandlingType type) override
        {
            errors.emplace_back(error.code, type);
            return answer;
        }
        void DefaultExceptionCallback(const std::exception&) override {}
    };
}

class NetManagerTest : public SceneTest {
protected:
    NetManagerTest() : queue(world::Create("NetManager")->Add<NetManager>())
    {
        FrontInfo::SetOnlineForUnitTest();
        queue.SetNetServiceProxy(&proxy);
    }
    ~NetManagerTest() override { FrontInfo::ClearOnlineMode(); }

    // Runs a command that writes its text and what became of it into the diary.
    bool Ask(const std::string& text, std::string_view path = "/test")
    {
        // The callbacks run after this call has returned, so they keep a copy of text. onError is
        // read through this when the error arrives. The value returned is false for a request that
        // the queue refuses.
        return NetSend(
            NetTestCommand(text, path), [=, this](const TextResult& result) { diary += text + ":" + result.answer + " "; },
            [=, this](const NetError& error) {
                diary += text + "!" + std::to_string(error.code) + " ";
                return onError;
            });
    }
    // The number names the request that is answered; cmd stays /test whatever its path was. The
    // answer goes into the JSON unescaped, so it must contain no quotes or backslashes. The frame
    // at the end runs the callbacks and also sends the next request in line.
    void Answer(int number, const std::string& answer, int code = 0)
    {
        queue.Recv(*NetResponseData::Parse("{\"cmd\":\"/test\",\"_reqNo_\":" + std::to_string(number)
            + ",\"code\":" + std::to_string(code) + ",\"resp\":{\"answer\":\"" + answer + "\"}}"));
        Frames(1);
    }

    NetManager& queue;
    TestProxy proxy;
    std::string diary;
    NetErrorResult onError = NetErrorResult::None;
    using Texts = std::vector<std::string>;
};

TEST_F(NetManagerTest, SendsOneAtATimeInOrder)
{
    Ask("a");
    Ask("b");
    Frames(3);
    EXPECT_EQ((Texts{"/test a 10000"}), proxy.sent);
    Answer(10000, "1");
    EXPECT_EQ("a:1 ", diary);
    EXPECT_EQ((Texts{"/test a 10000", "/test b 10001"}), proxy.sent);
    Answer(10001, "2");
    EXPECT_EQ("a:1 b:2 ", diary);
    EXPECT_TRUE(queue.IsIdle());
}

TEST_F(NetManagerTest, RefusesARequestThatWaitsAlready)
{
    EXPECT_TRUE(Ask("a"));
    EXPECT_FALSE(Ask("a"));
    EXPECT_TRUE(Ask("b"));
    Frames(1);
    EXPECT_FALSE(Ask("a"));
    Answer(10000, "1");
    EXPECT_TRUE(Ask("a"));

    // The same command again: what the last sending wrote into its parameters makes no difference.
    const auto command = std::make_shared<NetTestCommand>("c");
    EXPECT_TRUE(command->DoRequest());
    // By now b, the second a and c hold the numbers 10001 to 10003. All three are answered, so
    // that c is free to be asked again.
    Answer(10001, "");
    Answer(10002, "");
    Answer(10003, "");
    EXPECT_TRUE(command->DoRequest());
    EXPECT_FALSE(command->DoRequest());
}

TEST_F(NetManagerTest, APingMakesRoom)
{
    // The text is empty, so the note in sent reads "/ping  10000" with two spaces. The ping is
    // given up as soon as a real request wants to go out, and its late reply reaches nobody.
    Ask("", RestUri2::Ping);
    Frames(1);
    Ask("a");
    Frames(1);
    Answer(10000, "late");
    EXPECT_EQ("", diary);
    EXPECT_EQ((Texts{"/ping  10000", "/test a 10001"}), proxy.sent);

    Answer(10001, "1");
    proxy.isOpen = false;
    Ask("", RestUri2::Ping);
    Frames(1);
    EXPECT_TRUE(queue.IsIdle());

    // Whoever waited for it may send something else at once.
    NetSend(NetTestCommand("", RestUri2::Ping),
        [outcome = std::make_shared<Outcome>([this](bool) { Ask("instead"); })](const TextResult&) {});
    // Asking for b throws out the ping, and with its callback goes the last owner of outcome,
    // whose function then asks for "instead" in the middle of this call. Both must end up in the
    // queue, hence two waiting paths.
    Ask("b");
    EXPECT_EQ(2u, queue.GetWaitingPaths(9).size());
}

TEST_F(NetManagerTest, WaitsWhileTheSessionConnects)
{
    proxy.isConnecting = true;
    proxy.going = "/account/login";
    Ask("a");
    const auto login = std::make_shared<NetTestCommand>("login", proxy.going);
    // byLoginProcess lets a command pass while a, asked earlier, has to wait. The first login is
    // numbered 1 and the join 2; a gets its 3 only when it really goes out.
    login->byLoginProcess = true;
    login->isFirstLogin = true;
    login->DoRequest();
    Frames(400);    // nothing times out meanwhile
    EXPECT_EQ((Texts{"/account/login login 1"}), proxy.sent);
    Answer(1, "");

    // The join is number 2 until something else was sent.
    for (int i = 0; i < 2; i++) {
        const auto join = std::make_shared<NetTestCommand>("join", RestUri2::Join);
        join->byLoginProcess = true;
        join->DoRequest();
        Frames(1);
        EXPECT_EQ("/websocket/connect join 2", proxy.sent.back());
        queue.OnPrepareReconnection();
    }
    proxy.isConnecting = false;
    Frames(1);
    EXPECT_EQ("/test a 3", proxy.sent.back());    // what waited goes out as if it were new
    Answer(3, "1");
    EXPECT_EQ("a:1 ", diary);
}

TEST_F(NetManagerTest, TimesOutOnceAFrameAndNotWhileAsleep)
{
    Ask("a");
    Frames(1);
    // One frame of 3600 seconds must not count as an hour of waiting. The 200 ordinary frames
    // after it do use up the time, and the error comes just once.
    Frames(1, 3600);    // the phone was in a pocket
    EXPECT_EQ("", diary);
    Frames(200);
    EXPECT_EQ("a!-4 ", diary);
    EXPECT_EQ(1u, proxy.errors.size());
    EXPECT_TRUE(queue.IsIdle());
}

TEST_F(NetManagerTest, SendsAgainUnderTheSameNumber)
{
    proxy.answer = NetErrorResult::Retry;
    Ask("a");
    Ask("b");
    Frames(1);
    // The caller leaves the decision to the session, as onError is None, and the session says
    // Retry. The same frame reports the error and sends a again, still as 10000 and before b.
    Answer(10000, "", 99998);
    EXPECT_EQ((Texts{"/test a 10000", "/test a 10000"}), proxy.sent);
    // After this a counts as unsent until the next frame, so a reply with its number that arrives
    // in between is ignored. Once the frame has sent it again, 10000 is accepted.
    queue.OnPrepareReconnection();
    queue.Recv(*NetResponseData::Parse("{\"cmd\":\"/test\",\"_reqNo_\":10000,\"resp\":{\"answer\":\"old\"}}"));
    Frames(1);
    EXPECT_EQ("a!99998 ", diary);    // the reply came from the connection before
    Answer(10000, "1");
    Answer(10001, "2");
    EXPECT_EQ("a!99998 a:1 b:2 ", diary);

    // While the player is asked whether to try again, it still waits.
    Ask("c");
    Frames(1);
    proxy.isShowingBox = true;
    Answer(10002, "", 99998);
    EXPECT_FALSE(Ask("c"));
}

TEST_F(NetManagerTest, AsksTheCallerThenTheSession)
{
    struct Case {
        int code;
        NetErrorResult caller;
        std::optional<ServerErrorHandlingType> session;
    };
    // Discard from the caller settles the matter and the session is not asked. None reaches it as
    // Default and Retry as SoftRetry, but code 2002 turns even the caller's Retry into Quit.
    const Case cases[] = {
        {16, NetErrorResult::Discard, {}},
        {16, NetErrorResult::None, ServerErrorHandlingType::Default},
        {16, NetErrorResult::Retry, ServerErrorHandlingType::SoftRetry},
        {2002, NetErrorResult::Retry, ServerErrorHandlingType::Quit},
    };
    int number = 10000;
    for (const Case& each : cases) {
        proxy.errors.clear();
        onError = each.caller;
        Ask("a");
        Frames(1);
        Answer(number++, "", each.code);
        ASSERT_EQ(each.session.has_value(), !proxy.errors.empty()) << each.code;
        if (each.session) {
            EXPECT_EQ(std::pair(each.code, *each.session), proxy.errors[0]);
        }
        EXPECT_TRUE(queue.IsIdle());
    }
}

TEST_F(NetManagerTest, SurvivesWhatCallbacksDo)
{
    // A callback that throws loses its request, no other one.
    NetSend(NetTestCommand("a"), [](const TextResult&) { throw std::runtime_error("oops"); });
    Ask("b");
    Frames(1);
    Answer(10000, "1");
    EXPECT_EQ(1u, TakeErrors().size());
    Frames(1);
    Answer(10001, "2");
    EXPECT_EQ("b:2 ", diary);

    NetSend(NetTestCommand("never answered"), {}, [](const NetError&) -> NetErrorResult { throw std::runtime_error("oops"); });
    Frames(170);
    EXPECT_EQ(1u, TakeErrors().size());
    EXPECT_TRUE(queue.IsIdle());

    // One that goes back to the title takes everything with it.
    Ask("c");
    NetSend(NetTestCommand("d"), {}, [](const NetError&) {
        Networks::CloseAll();
        return NetErrorResult::Retry;
    });
    Ask("e");
    Frames(1);
    // The request that timed out used up 10002, so c is 10003 and d is 10004. d closes everything
    // and still returns Retry, which must not bring it back. e is dropped without a call, or "e!"
    // would stand in the diary.
    Answer(10003, "3");
    Answer(10004, "", 16);
    Frames(2);
    EXPECT_TRUE(queue.IsIdle());
    EXPECT_EQ("b:2 c:3 ", diary);
}

TEST_F(NetManagerTest, WhoeverAsksAgainWhileItClosesIsDropped)
{
    // Each request that is thrown away asks again through its Outcome while CloseAll is still at
    // work. Those new requests must be dropped as well, or the queue would not be idle afterwards.
    for (const char* text : {"a", "b", "c", "d"})
        NetSend(NetTestCommand(text),
            [outcome = std::make_shared<Outcome>([=, this](bool) { Ask(text + std::string(" again")); })](const TextResult&) {});
    Networks::CloseAll();
    EXPECT_TRUE(queue.IsIdle());
    Frames(1);
    EXPECT_EQ(Texts(), proxy.sent);
}

TEST_F(NetManagerTest, TellsListenersOfPushesAndOfAnswers)
{
    struct Listener {
        std::string heard;
        void OnPush(const NetResponseData& push)
        {
            heard += push.protocolId + " ";
            // The listener removes itself in the middle of being told, so the second "once" goes
            // unheard. Binding the same method and object again gives a processor equal to the one
            // added.
            NetEventBroker::Remove("once", IResponseProcess::Bind<&Listener::OnPush>(this));
        }
    } listener;
    const auto processor = IResponseProcess::Bind<&Listener::OnPush>(&listener);
    NetEventBroker::Add("once", processor);
    NetEventBroker::Add("/test", processor);
    for (const char* text : {R"({"cmd":"once"})", R"({"cmd":"once"})", R"({"cmd":"nobody"})", R"({"cmd":"","_reqNo_":0})"})
        queue.Recv(*NetResponseData::Parse(text));
    Ask("a");
    Frames(1);
    Answer(10000, "", 16);    // an error is nobody else's business
    Ask("b");
    Frames(1);
    Answer(10001, "1");
    EXPECT_EQ("once /test ", listener.heard);
    NetEventBroker::Remove("/test", processor);
}

TEST_F(NetManagerTest, AnswersItselfOffline)
{
    FrontInfo::ClearOnlineMode();
    EXPECT_TRUE(Ask("a"));
    // No frame has run: offline the callback is called before Ask returns.
    EXPECT_EQ("a:local a ", diary);
    EXPECT_EQ("local a", NetTestCommand::handled);
    const auto forced = std::make_shared<NetTestCommand>("b");
    forced->DoRequest({}, {}, OnlineModeOpt::Online);
    Frames(1);
    EXPECT_EQ((Texts{"/test b 10000"}), proxy.sent);
}

// The game is saved once whoever asked has done his part, and not for a refusal, which changes nothing.
TEST_F(NetManagerTest, SaysNoOfflineAsAServerDoes)
{
    FrontInfo::ClearOnlineMode();
    TestScreens screens;
    // The screens and the note below live in this test but are registered globally, so both must
    // be taken out again before it ends.
    INetScreens::Fill(&screens);
    const auto note = NetProtocolBase::onAnsweredLocally.Add([this] { diary += "saved "; });
    onError = NetErrorResult::Discard;
    EXPECT_TRUE(Ask("dear"));
    EXPECT_EQ("dear!100302 ", diary);
    EXPECT_TRUE(screens.boxes.empty());
    onError = NetErrorResult::None;    // then the player is told
    Ask("dear");
    EXPECT_EQ(1u, screens.boxes.size());
    EXPECT_FALSE(screens.isWaiting);
    diary.clear();
    Ask("a");
    EXPECT_EQ("a:local a saved ", diary);
    NetProtocolBase::onAnsweredLocally.Remove(note);
    INetScreens::Fill(nullptr);
}

TEST(NetResponseData, TakesOnlyWhatIsTheProtocols)
{
    EXPECT_EQ(7, NetResponseData::Parse(R"({"_reqNo_":7,"resp":{"chat":"\u0022code\u0022:2002"}})")->reqNo);
    std::string deep(100'000, '[');
    // 99999999999 does not fit into 32 bits, 100,000 open brackets could exhaust the stack of a
    // recursive parser, and the last text needs its length of 3 because it would otherwise end at
    // the zero byte.
    for (const std::string& text : {std::string(), std::string("{"), std::string("[1,2]"), std::string(R"({"_reqNo_":"x"})"),
             std::string(R"({"_reqNo_":99999999999})"), R"({"cmd":"a","x":)" + deep, std::string("\xff\xfe\0", 3)})
        EXPECT_FALSE(NetResponseData::Parse(text)) << text.substr(0, 50);
}

// Spoilt replies of a session are read or refused, never worse.
TEST(NetResponseData, ReadsAnythingWithoutHarm)
{
    std::minstd_rand random(1);
    TestServer server;
    server.LoadAnswers("tests/Net/session.json");
    std::vector<std::string> replies;
    for (const char* path : {"/account/login", "/player/getStatus", "/stage/exit"})
        replies.push_back("{\"_reqNo_\":1,\"resp\":" + server.GetAnswer(path) + "}");
    int read = 0;
    for (int round = 0; round < 20'000; round++) {
        try {
            if (const auto reply = NetResponseData::Parse(Spoil(replies[random() % replies.size()], random))) {
                reply->ToObj<NetResponse<LoginResult>>();
                reply->ToObj<NetResponse<GetPlayerStatusResult>>();
                read++;
            }
        } catch (const JsonError&) {
        }
    }
    // JsonError is the one exception that the loop accepts. The count makes sure that enough
    // spoilt replies stay readable to get through ToObj: more than 1000 of 20,000, or one in
    // twenty.
    EXPECT_GT(read, 1000);
}

TEST_F(NetManagerTest, NobodyWaitsForAnAnswerThatFailed)
{
    FrontInfo::ClearOnlineMode();
    TestScreens screens;
    INetScreens::Fill(&screens);
    EXPECT_THROW(Ask("impossible"), std::runtime_error);
    EXPECT_FALSE(screens.isWaiting);
    INetScreens::Fill(nullptr);
}
