/*
 * Talks to a TestServer on the same machine to check what WebRequest and WebSocket report to their
 * callers. Both work while the test goes on, so a request is polled with IsDone and a socket with
 * TakeEvent, each through WaitFor. An answer has to be given to the server before the request that
 * is to get it, and TakeRequests tells afterwards what arrived. A socket reports its opening, its
 * messages and its end as a row of events, of which each Next takes one.
 */
#include "Engine/Web/WebRequest.h"
#include "Engine/Web/WebSocket.h"
#include "tests/Net/TestServer.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

namespace {
    using Happening = WebSocket::Happening;

    // Gives up after two minutes, so that an answer that never comes fails the test instead of
    // hanging it.
    template<class F> bool WaitFor(F&& isTrue)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
        while (!isTrue()) {
            if (std::chrono::steady_clock::now() > end)
                return false;
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        }
        return true;
    }

    WebRequest::Reply Post(const std::string& url, const std::string& body, WebRequest::Options options = {})
    {
        const WebRequest request = WebRequest::PostJson(url, body, std::move(options));
        EXPECT_TRUE(WaitFor([&] { return request.IsDone(); })) << url;
        return request.GetReply();
    }

    WebSocket::Event Next(WebSocket& socket)
    {
        std::optional<WebSocket::Event> event;
        EXPECT_TRUE(WaitFor([&] { return (event = socket.TakeEvent()).has_value(); }));
        // If nothing came in time, the expectation above has already failed; this event only lets
        // the caller go on.
        return event.value_or(WebSocket::Event{Happening::Failed, "nothing happened"});
    }
}

TEST(WebRequest, PostsAndKeepsCookiesInItsJar)
{
    TestServer server;
    server.AddAnswer("/account/login", {.resp = "{\"csCode\":\"C7\"}", .cookie = "sessionId=abc; Path=/"});
    WebRequest::Options options{.cookies = web::NewCookieJar()};

    // Post takes a copy of the options, but the copies share one jar: the cookie set by this login
    // goes out with the next request. The new jar further down starts empty, so the third request
    // carries none.
    const auto login = Post(server.GetAddress() + "/account/login", "{\"_reqNo_\":1}", options);
    EXPECT_EQ(200, login.status);
    EXPECT_NE(login.body.npos, login.body.find("\"csCode\":\"C7\""));
    EXPECT_EQ("abc", login.Cookie("sessionId"));
    Post(server.GetAddress() + "/a", "{\"_reqNo_\":2}", options);
    options.cookies = web::NewCookieJar();
    Post(server.GetAddress() + "/b", "{\"_reqNo_\":3}", options);

    const auto requests = server.TakeRequests();
    ASSERT_EQ(3u, requests.size());
    EXPECT_EQ("{\"_reqNo_\":1}", requests[0].param);
    EXPECT_EQ("sessionId=abc", requests[1].cookie);
    EXPECT_EQ("", requests[2].cookie);
}

TEST(WebRequest, TellsFailuresFromAnswers)
{
    TestServer server;
    server.AddAnswer("/busy", {.status = 503});
    // An answer with an error status is still an answer. Status 0 means that none was taken, be it
    // for a timeout, a port where nobody listens or an address that is not a web address.
    EXPECT_EQ(503, Post(server.GetAddress() + "/busy", "{}").status);
    server.AddAnswer("/late", {.delay = 5});
    const auto late = Post(server.GetAddress() + "/late", "{}", {.timeout = 0.05});
    EXPECT_EQ(0, late.status);
    EXPECT_NE("", late.error);
    EXPECT_EQ(0, Post("http://127.0.0.1:1/", "{}").status);
    EXPECT_EQ(0, Post("file:///etc/passwd", "{}").status);
}

TEST(WebRequest, TakesNoMoreThanItWantsAndNothingInTheClearAfterASecureBeginning)
{
    TestServer server;
    EXPECT_EQ(200, Post(server.GetAddress() + "/x", "{}", {.maxSize = 1000}).status);
    // The same reply that passes under a limit of 1000 breaks one of 10, and the caller gets the
    // error in place of an answer.
    EXPECT_EQ("The reply is too long", Post(server.GetAddress() + "/x", "{}", {.maxSize = 10}).error);
    // The second round replaces the answer for /old. Both begin at the secure address, but only
    // the redirect that stays there is followed to its 200; the one to the plain address ends with
    // status 0.
    for (const bool isSecure : {true, false}) {
        server.AddAnswer(
            "/old", {.status = 307, .location = (isSecure ? server.GetSecureAddress() : server.GetAddress()) + "/new"});
        EXPECT_EQ(isSecure ? 200 : 0, Post(server.GetSecureAddress() + "/old", "{}", {.followRedirects = true}).status);
    }
}

TEST(WebRequest, TrustsOnlyKnownCertificatesOfTheRightHost)
{
    // The argument false makes a server whose certificate the client does not accept.
    TestServer known, unknown(false);
    EXPECT_EQ(200, Post(known.GetSecureAddress() + "/x", "{}").status);
    EXPECT_EQ(0, Post(unknown.GetSecureAddress() + "/x", "{}").status);
    std::string otherHost = known.GetSecureAddress() + "/x";
    // Leads to the same server and port, but the name in the address no longer matches the
    // certificate.
    otherHost.replace(otherHost.find("localhost"), 9, "127.0.0.1");
    EXPECT_EQ(0, Post(otherHost, "{}").status);
}

TEST(WebSocket, CarriesWholeMessagesInOrder)
{
    TestServer server;
    // Turns the leading http into ws and keeps host and port.
    WebSocket socket(server.GetAddress().replace(0, 4, "ws") + "/websocket", "sessionId=abc");
    EXPECT_EQ(Happening::Opened, Next(socket).happening);
    EXPECT_TRUE(socket.IsOpen());

    // 3 MiB do not travel in one piece, so a single event with the full text shows that the parts
    // were put together.
    const std::string big(3 << 20, 'x');
    server.AddAnswer("/big", {.text = big});
    socket.Send("{\"cmd\":\"/big\",\"param\":{\"_reqNo_\":7,\"text\":\"" + big + "\"}}");
    socket.Send("{\"cmd\":\"/small\",\"param\":{\"_reqNo_\":8}}");
    EXPECT_EQ(big, Next(socket).text);
    EXPECT_EQ(Happening::Binary, Next(socket).happening);
    const auto requests = server.TakeRequests();
    ASSERT_EQ(2u, requests.size());
    EXPECT_EQ("sessionId=abc", requests[0].cookie);
    // 23 is the length of {"_reqNo_":7,"text":""}, the parameter without the big text.
    EXPECT_EQ(big.size() + 23, requests[0].param.size());
}

TEST(WebSocket, TellsHowItEnded)
{
    TestServer server;
    const std::string url = server.GetAddress().replace(0, 4, "ws") + "/websocket";
    WebSocket closed(url);
    Next(closed);
    server.CloseSockets();
    const auto goodbye = Next(closed);
    EXPECT_EQ(Happening::Closed, goodbye.happening);
    // The close code and the reason, joined by a space. 1001 is the standard code for an end that
    // goes away, and the reason here is empty.
    EXPECT_EQ("1001 ", goodbye.text);
    EXPECT_FALSE(closed.IsOpen());

    WebSocket cut(url);
    Next(cut);
    // Breaks the connection without a closing message, which has to show as Failed instead of
    // Closed.
    server.CutSockets();
    EXPECT_EQ(Happening::Failed, Next(cut).happening);

    WebSocket nobody("ws://127.0.0.1:1/websocket");
    EXPECT_EQ(Happening::Failed, Next(nobody).happening);
    // The domain .invalid is reserved and never resolves, so this fails at the name, while the
    // socket before it fails at the port.
    WebSocket nowhere("ws://no.such.host.invalid/websocket");
    EXPECT_EQ(Happening::Failed, Next(nowhere).happening);
}

TEST(WebSocket, MayBeDroppedAtAnyMoment)
{
    TestServer server;
    const std::string url = server.GetAddress().replace(0, 4, "ws") + "/websocket";
    // Lifetimes from 0 to 499 microseconds let the destructor meet the connection at different
    // stages. The socket after the loop shows that new ones can still open.
    for (int microseconds = 0; microseconds < 500; microseconds++) {
        WebSocket dropped(url);
        std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
    }
    WebSocket kept(url);
    EXPECT_EQ(Happening::Opened, Next(kept).happening);
}

TEST(WebSocket, TrustsOnlyKnownCertificatesOfTheRightHost)
{
    TestServer known, unknown(false);
    WebSocket good(known.GetSecureAddress().replace(0, 5, "wss") + "/websocket");
    EXPECT_EQ(Happening::Opened, Next(good).happening);
    std::string otherHost = known.GetSecureAddress().replace(0, 5, "wss") + "/websocket";
    otherHost.replace(otherHost.find("localhost"), 9, "127.0.0.1");
    for (const std::string& url : {unknown.GetSecureAddress().replace(0, 5, "wss") + "/websocket", otherHost}) {
        WebSocket bad(url);
        const auto event = Next(bad);
        EXPECT_EQ(Happening::Failed, event.happening);
        // The text shows that the TLS check ended the connection; a wrong port or path would also
        // give Failed.
        EXPECT_NE(event.text.npos, event.text.find("Internal TLS error")) << event.text;
    }
}
