// The way of a new account through the real client, with a server: title, opening, player, home.
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/RestUri2.h"
#include "tests/App/Road.h"
#include "tests/Net/TestServer.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

class NewAccountTest : public testing::Test {
protected:
    NewAccountTest()
    {
        server.LoadAnswers("tests/Net/session.json");
        std::string login = server.GetAnswer(RestUri2::Login);
        const std::string has = "\"needCreatePlayer\":";
        const size_t at = login.find("false", login.find(has));
        server.AddAnswer(RestUri2::Login, {.resp = login.replace(at, 5, "true")});
        ClientSettings::frontServerUrl = server.GetAddress();
        road.hasSeenOpening = false;
        road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };    // the server has a clock of its own
        DeviceConfig::instance().firstLanguageSetting = true;
    }
    ~NewAccountTest() override { ClientSettings::frontServerUrl.clear(); }

    void SkipOpening()
    {
        road.Begin();
        road.Tap("Skip");
        road.Tap("_okBt");
    }

    TestServer server;
    Road road;
};

TEST_F(NewAccountTest, GetsItsPlayerAfterTheOpening)
{
    SkipOpening();
    road.WaitFor(UiId::HomeMainUi, 30);
    const auto requests = server.TakeRequests();
    EXPECT_EQ(1, std::ranges::count(requests, RestUri2::CreatePlayer, &TestServer::Request::path));
}

// The title has gone by then.
TEST_F(NewAccountTest, BeginsAgainAtTheTitleWhenItsPlayerCannotBeRead)
{
    server.AddAnswer(RestUri2::GetPlayerStatus, {.code = 100999});
    SkipOpening();
    road.WaitFor(UiId::SystemMsgBoxUi, 30);
    road.Tap("_okBt2");
    road.WaitFor(UiId::LiveTitleSceneMainUi, 30);
    road.Tap("_touchScreen");
    road.WaitFor(UiId::HomeMainUi, 30);
}
