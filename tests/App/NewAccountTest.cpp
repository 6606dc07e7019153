// The way of a new account through the real client, with a server: title, opening, player, home.
#include "Engine/Data/Preferences.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/ErrorCode.h"
#include "Net/Networks.h"
#include "Net/RestUri2.h"
#include "Protocol/NetBehaviour.h"
#include "tests/App/Road.h"
#include "tests/Net/TestServer.h"

#include <chrono>
#include <gtest/gtest.h>
#include <set>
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

    // What was asked of the server to make players.
    std::vector<std::string> GetCreated()
    {
        std::vector<std::string> created;
        for (const TestServer::Request& request : server.TakeRequests())
            if (request.path == RestUri2::CreatePlayer)
                created.push_back(request.param);
        return created;
    }

    TestServer server;
    Road road;
};

TEST_F(NewAccountTest, GetsItsPlayerAfterTheOpening)
{
    SkipOpening();
    road.WaitFor(UiId::HomeMainUi, 30);
    EXPECT_EQ(1u, GetCreated().size());
}

TEST_F(NewAccountTest, FindsTheServerAgainThatWasLostMeanwhile)
{
    road.Begin();
    road.WaitFor(UiId::BattleMainUi, 30);
    server.CutSockets();
    for (int i = 0; i < 200 && Networks::netBehaviours[0]->IsOnline(); i++)    // a request into the breaking line would ask him
        road.Wait(Road::frame);
    road.Tap("Skip");
    road.Tap("_okBt");
    road.WaitFor(UiId::HomeMainUi, 60);
    EXPECT_EQ(1u, GetCreated().size());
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

TEST_F(NewAccountTest, ChoosesAnotherNameWhenTheFirstIsTaken)
{
    server.AddAnswer(RestUri2::CreatePlayer, {.code = ErrorCode::PlayerNameAlreadyExist});
    SkipOpening();
    road.WaitFor(UiId::PlayerNamePopupUi, 30);
    road.Tap("_okBt2");    // of the box that says so
    road.Tap("_userName");
    for (int letters = 20; letters > 0; letters--)
        UICamera::Key("Backspace");
    UICamera::Text("Rowan", "");
    road.Tap("Ok");
    road.WaitFor(UiId::HomeMainUi, 30);
    EXPECT_NE(std::string::npos, GetCreated().back().find("Rowan"));
}

// A server for many players knows them by the names that their accounts were made with.
class OwnAccountTest : public testing::Test {
protected:
    OwnAccountTest()
    {
        server.LoadAnswers("tests/Net/session.json");
        server.AskFirst([this](const TestServer::Request& request) -> std::optional<TestServer::Answer> {
            const size_t at = request.param.find("\"accountId\":\"") + 13;
            const std::string name = request.param.substr(at, request.param.find('"', at) - at);
            if (request.path == RestUri2::CreateAccount)
                accounts.insert(name);
            if (request.path == RestUri2::Login && !accounts.contains(name))
                return TestServer::Answer{.code = ErrorCode::IdNotFound};
            return {};
        });
        ClientSettings::frontServerUrl = server.GetAddress();
        road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };
        DeviceConfig::instance().firstLanguageSetting = true;
    }
    ~OwnAccountTest() override { ClientSettings::frontServerUrl.clear(); }

    std::set<std::string> accounts;
    TestServer server;
    Road road;
};

TEST_F(OwnAccountTest, IsFoundAgainAndNoOtherMachinesWhateverItsName)
{
    road.Start();
    EXPECT_EQ("C-1", FrontInfo::accountName());    // his files are the support code's
    road.Restart();
    EXPECT_EQ("C-1", FrontInfo::accountName());
    ASSERT_EQ(1u, accounts.size()) << testing::PrintToString(accounts);
    EXPECT_NE(QvApplication::GetMachineName(), *accounts.begin());
}

// They made it with the machine's name, and kept only the support code that the server gave it.
TEST_F(OwnAccountTest, OfAnEarlierVersionIsFoundOnce)
{
    accounts = {QvApplication::GetMachineName()};
    preferences::SetText("account_name", "C-1");
    DeviceConfig::instance().csCode = "C-1";
    road.Start();
    road.Restart();
    EXPECT_EQ(1u, accounts.size()) << testing::PrintToString(accounts);
}
