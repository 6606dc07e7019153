/*
 * Drives the portal logic against a scripted phone, from login and purchases to linking, notices,
 * tracking, prices and logout, and also without a phone as on a desktop. Tests call the portal
 * through IPortal. Replies come from scripted answers that SendAnswers delivers, or from Say,
 * which sends a message straight to the plugin object. Phone tests create their own OnPhone, so
 * they start without a session, while the fixture's TestScreens shows whether the player is kept
 * waiting or was sent to the title.
 */
#include "Entity/PlayerStatus.h"
#include "Framework/Log/LogService.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Ports/IInAppProductsManager.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/ITitleScreen.h"
#include "Ports/SceneId.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Logic/Platform/PhoneTest.h"
#include "tests/Net/TestScreens.h"

using Texts = std::vector<std::string>;
using Messages = std::vector<ScriptedPhone::Message>;
using enum PortalLinkingDefine::LinkingType;

namespace {
    class PortalLogicTest : public SceneTest {
    protected:
        PortalLogicTest() { INetScreens::Fill(&screens); }
        // This body runs before the member screens is destroyed, so the port is not left pointing
        // at a dead object.
        ~PortalLogicTest() override { INetScreens::Fill(nullptr); }

        // Keeps every line of the log.
        struct KeptLog : ILogger {
            std::string text;
            void Log(const LogLine& line) override { text += std::string(line.text) + "\n"; }
        };

        static void Say(OnPhone& on, const char* method, const std::string& text = {})
        {
            const Value argument = text;
            // The plugin object is found by name according to the current platform flag, so an
            // OnPhone must be alive. A failed assertion leaves Say alone; the calling test goes
            // on.
            ASSERT_TRUE(
                world::Find(QvApplication::IsMobileIPhone() ? "QvIOSPlugin" : "QvAndroidPlugin")->Send(method, {&argument, 1}));
            on.phone.SendAnswers();
        }
        PortalOrderInfo MakeOrder(int productId)
        {
            PortalOrderInfo order{.entCode = "gem" + std::to_string(productId), .gameProductId = productId};
            // The fixed number keeps the order id predictable: for product 7 it is hero,
            // 1500000000000, 7 and gem7 joined together.
            order.MakeOrederId("hero", 1'500'000'000'000);
            return order;
        }

        TestScreens screens;
    };
}

TEST_F(PortalLogicTest, LogsInWithAccountAndKey)
{
    // The name ends at the first @, and what follows is the key with further @ signs dropped, so
    // hero@k@e@y gives the key "key". Without an @ the key is empty, and even an empty result
    // makes a session.
    const struct {
        const char *result, *userName, *privateKey;
    } cases[] = {{"hero@key", "hero", "key"}, {"hero@k@e@y", "hero", "key"}, {"hero", "hero", ""}, {"", "", ""}};
    for (const auto& each : cases) {
        OnPhone on;
        // The case before this one logged in, so this also shows that a new OnPhone begins without
        // its session.
        EXPECT_FALSE(IPortal::Get().GetSession());
        on.LogIn(each.result);
        const IPortal::Session* session = IPortal::Get().GetSession();
        ASSERT_TRUE(session) << each.result;
        EXPECT_EQ(each.userName, session->userName);
        EXPECT_EQ(each.privateKey, session->privateKey);
    }
}

TEST_F(PortalLogicTest, AFailedLoginLeavesThePlayerWhoHeWas)
{
    OnPhone on;
    on.LogIn();
    // Replaces the successful answer that LogIn left in the script.
    on.phone.answers["loginKelmora"] = [](auto&) { return Messages{{"LoginResultFailure", "No network."}}; };
    Texts heard;
    IPortal::Get().Login([&](bool success, const std::string& result) { heard.push_back((success ? "+" : "-") + result); });
    on.phone.SendAnswers();
    Say(on, "LoginResultFailure", "again");    // nobody asked
    // The callback is used up by the first failure, so the second message, which no Login is
    // waiting for, adds nothing.
    EXPECT_EQ(Texts{"-No network."}, heard);
    // The session of the earlier login survives the failure.
    EXPECT_EQ("hero", IPortal::Get().GetSession()->userName);
}

TEST_F(PortalLogicTest, NoSecretReachesTheLog)
{
    const auto log = std::make_shared<KeptLog>();
    LogService::enableLog = true;
    LogService::AddLogger(log);
    OnPhone on;
    on.LogIn("hero@topsecret");
    IPortal::Get().SendCouponNumber("GIFT-123");
    // The method names must be in the log. Otherwise the two searches for secrets below would also
    // pass on an empty log and prove nothing.
    EXPECT_NE(std::string::npos, log->text.find("LoginResultSuccess"));
    EXPECT_NE(std::string::npos, log->text.find("SendCouponNumber"));
    EXPECT_EQ(std::string::npos, log->text.find("topsecret"));
    EXPECT_EQ(std::string::npos, log->text.find("GIFT-123"));
    // The coupon is kept out of the log but still reaches the plugin unchanged.
    EXPECT_EQ("GIFT-123", QvAndroidPlugin::couponNumber);
    // EXPECT lets a test run on after a failure, so this clean-up of shared log state is still
    // reached.
    LogService::RemoveLogger(log);
    LogService::enableLog = false;
}

TEST_F(PortalLogicTest, APurchaseThatRunsKeepsItsOrderUntilItsAnswer)
{
    OnPhone on;
    // With no scripted answer the purchase stays open until the test itself speaks for the store.
    on.phone.answers.erase("buyInApp");
    Texts heard;
    const auto hear = [&](const PortalOrderInfo& order, bool success, const std::string& message) {
        heard.push_back(order.entCode + (success ? "+" : "-") + message);
    };
    DeviceConfig::instance().csCode = "EB12";
    on.TakeCalls();
    IPortal::Get().BuyInApp(MakeOrder(7), hear);
    EXPECT_TRUE(screens.isConnecting);
    // The order id goes to the phone before the purchase, and csCode travels along as the second
    // argument of buyInApp.
    EXPECT_EQ((Texts{"setOrderId hero15000000000007gem7", "buyInApp gem7 EB12"}), on.TakeCalls());

    IPortal::Get().BuyInApp(MakeOrder(8), hear);
    // The second order is refused at once through its own callback while gem7 is still open. This
    // is an ASSERT because the next line reads heard[0].
    ASSERT_EQ(1u, heard.size());
    EXPECT_TRUE(heard[0].starts_with("gem8-"));
    // The refusal must not take down the waiting screen that belongs to the first order.
    EXPECT_TRUE(screens.isConnecting);
    EXPECT_EQ(Texts{}, on.TakeCalls());

    Say(on, "BuyInAppSuccess", "paid");
    // The first success closed the order, so this one finds nobody to tell and heard stays at two
    // entries: the refusal of gem8 and the payment of gem7.
    Say(on, "BuyInAppSuccess", "paid twice?");
    EXPECT_EQ("gem7+paid", heard.back());
    EXPECT_EQ(2u, heard.size());
    EXPECT_FALSE(screens.isConnecting);
    // The configuration is shared by the whole process, so the code is cleared for later tests.
    DeviceConfig::instance().csCode.clear();
}

TEST_F(PortalLogicTest, AStoreThatBreaksDownBlocksNothing)
{
    OnPhone on;
    // The call to the store throws, and the portal has to turn that into a failed purchase instead
    // of letting it escape.
    on.phone.answers["buyInApp"] = [](auto&) -> Messages { throw std::runtime_error("no such method"); };
    int failures = 0;
    for (int productId : {7, 8})
        IPortal::Get().BuyInApp(MakeOrder(productId), [&](auto&, bool success, auto&) { failures += !success; });
    // Both orders must hear of their failure, 7 and then 8, which adds up to two, and nobody may
    // be left behind the connecting screen.
    EXPECT_EQ(2, failures);
    EXPECT_FALSE(screens.isConnecting);
}

TEST_F(PortalLogicTest, WithoutAPhoneNothingIsBoughtAndNobodyWaits)
{
    // A portal of its own, with no OnPhone around it, so there is no store to ask.
    PortalLogic portal;
    std::string told;
    portal.BuyInApp(MakeOrder(7), [&](auto&, bool success, const std::string& message) { told = success ? "paid" : message; });
    // A text that is not empty shows that the callback ran before BuyInApp returned and gave a
    // reason; the next check shows that it was not a success.
    EXPECT_NE("", told);
    EXPECT_NE("paid", told);
    EXPECT_FALSE(screens.isConnecting);
}

TEST_F(PortalLogicTest, LinkedAccountsAreToldToEverybodyWhoListens)
{
    OnPhone on;
    Texts heard;
    const auto handler = IPortal::onLinkingState.Add(
        [&](IPortal::LinkingType type, bool isLinked) { heard.push_back(std::to_string(int(type)) + (isLinked ? "+" : "-")); });
    IPortal::Get().Link(LINKINGTYPE_FACEBOOK, [&](const std::string& message) { heard.push_back(message); });
    on.phone.SendAnswers();
    // One Link reports the state of both account types before its own message: 0 is Facebook, now
    // linked, and 1 is Google, not linked.
    EXPECT_EQ((Texts{"0+", "1-", "Linked."}), heard);
    EXPECT_TRUE(IPortal::Get().GetLinks().facebook);
    heard.clear();
    // The comparison is exact. These three count as not linked, while the lower-case "true" in the
    // Google message below counts as linked.
    for (const char* notLinked : {"TRUE", "1", ""})
        Say(on, "GetFacebookLinking", notLinked);
    Say(on, "GetGooglePlusLinking", "true");
    // Unlike the login callback, the one given to Link stays in place and hears later results too.
    Say(on, "LinkingOnResult", "once more");
    EXPECT_EQ((Texts{"0-", "0-", "0-", "1+", "once more"}), heard);
    EXPECT_TRUE(IPortal::Get().GetLinks().google);
    EXPECT_FALSE(IPortal::Get().GetLinks().gameCenter);
    // The event outlives this test and the handler refers to the local heard, so it has to go
    // before the test ends.
    IPortal::onLinkingState.Remove(handler);
}

TEST_F(PortalLogicTest, NoticesAreSwitchedByThePhone)
{
    OnPhone on;
    int changes = 0;
    // The phone already allows notices at night, yet the next check is false because the general
    // switch is still off.
    on.phone.states["getNightPushStatus"] = true;
    EXPECT_FALSE(DeviceConfig::useNightPush());    // as long as there are none at all
    IPortal::Get().ToggleDefaultPushStatus([&] { changes++; });
    on.phone.SendAnswers();
    EXPECT_TRUE(DeviceConfig::useServerPush());
    EXPECT_TRUE(DeviceConfig::useNightPush());
    // An empty callback does not replace the earlier one, so changes reaches 2 although a listener
    // was passed once.
    IPortal::Get().ToggleDefaultPushStatus({});    // the first one goes on listening
    on.phone.SendAnswers();
    EXPECT_FALSE(DeviceConfig::useServerPush());
    EXPECT_EQ(2, changes);
}

TEST_F(PortalLogicTest, SomeEventsAreTrackedByACodeToo)
{
    OnPhone on;
    on.TakeCalls();
    IPortal::Get().SendCustomTracking("Level_10");
    IPortal::Get().SendCustomTracking("Level_11");
    const Texts calls = on.TakeCalls();
    // Level_10 makes two calls, its name and then a code, and Level_11 makes one, which gives
    // three.
    ASSERT_EQ(3u, calls.size());
    EXPECT_EQ("sendCustomTracking Level_10", calls[0]);
    // This checks the length alone: 19 characters for the method name and the space, plus a code
    // of six.
    EXPECT_EQ(std::string("sendCustomTracking ").size() + 6, calls[1].size());
    EXPECT_EQ("sendCustomTracking Level_11", calls[2]);
}

TEST_F(PortalLogicTest, ThePortalHearsWhoPlaysAndWhatFailed)
{
    struct Players : IPlayerManager {
        PlayerStatus status;
        PlayerStatus& GetPlayerData() override { return status; }
    } players;
    players.status.name = "Ember";
    players.status.exp = 12;
    players.status.ruby = 34;
    players.status.mileage = 10;
    players.status.arenaCoin = 5;
    OnPhone on;
    on.TakeCalls();
    IPortal::Get().SendPlayerInfos();
    EXPECT_EQ(Texts{}, on.TakeCalls());    // nobody plays yet

    IPlayerManager::Fill(&players);
    // csCode is the player id in the report, so it is set just for this call and cleared right
    // after it.
    DeviceConfig::instance().csCode = "EB12";
    IPortal::Get().SendPlayerInfos();
    DeviceConfig::instance().csCode.clear();
    IPortal::Get().SendErrorReport({PortalErrorTypes::NetworkError, "ErrorCode 4"});
    // players is a local object, so the port must let go of it before the test ends.
    IPlayerManager::Fill(nullptr);
    // The report is a list of names and a list of values in the same order, both split by a bar.
    // The gold field carries the ruby count, 34. Mileage and the coins travel as JSON in userdata,
    // where coins that were not set appear as 0.
    EXPECT_EQ((Texts{"sendPlayerInfos playerid|name|serverid|level|exp|gold|userdata|vip "
                     "EB12|Ember|0|10101|12|34|{\"mileage\":10,\"guildCoin\":0,\"arenaCoin\":5,\"ancientCoin\":0}|0",
                  "sendLog {\"type\":\"NetworkError\",\"msg\":\"ErrorCode 4\"}"}),
        on.TakeCalls());
}

TEST_F(PortalLogicTest, TheStoreTellsThePricesOfWhatItKnows)
{
    OnPhone on;
    IInAppProductsManager& products = IInAppProductsManager::Get();
    // 9001 has a store code and 9002 has none, which decides whether the store can be asked about
    // it.
    products.AddProducts({std::make_shared<ShopProduct>(ShopProduct{._id = 9001, .codeGO = "price.test"}),
        std::make_shared<ShopProduct>(ShopProduct{._id = 9002})});
    on.TakeCalls();
    QvAndroidPlugin::RequestAndroidProductInfo({products.FindProduct(9002)});
    EXPECT_EQ(Texts{}, on.TakeCalls());    // the store has no name for it
    products.FinishGameItemInfo();
    // A price for an id that no product here has, then an empty message. Neither may disturb the
    // known prices or keep the load from completing.
    Say(on, "ResponseAndroidProductInfo", R"({"productId":"unknown","price":"$9"})");
    Say(on, "ResponseAndroidProductInfo");
    EXPECT_EQ("₩1,100", products.FindProduct(9001)->formattedString);
    EXPECT_EQ("KRW", products.FindProduct(9001)->currencyCode);
    EXPECT_EQ("", products.FindProduct(9002)->formattedString);
    EXPECT_TRUE(products.CompleteAsyncLoad());
}

TEST_F(PortalLogicTest, WhoIsSentToTheTitleLogsInThereAnew)
{
    struct Frame : IMainFrame {
        std::string title;
        void MoveToTitleScene(std::string_view name) override { title = name; }
    } frame;
    struct Title : ITitleScreen {
        int logins = 0;
        // Counts the call and, as the count is not zero, returns true to say that the title screen
        // took over the login.
        bool DoKelmoReLogin() override { return ++logins; }
    } title;
    OnPhone on;
    on.LogIn("hero");
    IMainFrame::Fill(&frame);
    // No title screen is open yet, so the main frame is asked to change the scene.
    Say(on, "MoveToTitleScene");
    EXPECT_EQ(SceneNames::LiveTitle, frame.title);
    frame.title.clear();
    ITitleScreen::Fill(&title);
    // With a title screen open the login happens there, and the frame is left alone, as the empty
    // title shows.
    Say(on, "MoveToTitleScene");
    ITitleScreen::Fill(nullptr);
    IMainFrame::Fill(nullptr);
    EXPECT_EQ("", frame.title);
    EXPECT_EQ(1, title.logins);

    // The session from "hero" has a name but an empty key, so Logout does nothing; after hero@key
    // the same call leads to the title.
    IPortal::Get().Logout();    // without a key nobody is logged in
    EXPECT_FALSE(screens.isAtTitle);
    on.LogIn("hero@key");
    IPortal::Get().Logout();
    EXPECT_TRUE(screens.isAtTitle);
}

TEST_F(PortalLogicTest, ADesktopGoesToTheTitleAndOpensPagesInTheBrowser)
{
    struct Screens : IScreens {
        std::string url;
        void ShowWebview(const std::string& opened) override { url = opened; }
    } browser;
    IScreens::Fill(&browser);
    // No OnPhone is made, so this portal behaves as on a desktop: it is ready at once, needs no
    // login, and Logout goes to the title without a session.
    PortalLogic portal;
    portal.Logout();
    EXPECT_TRUE(screens.isAtTitle);
    EXPECT_EQ("success", portal.GetInitResult());
    EXPECT_FALSE(portal.NeedsLogin());
    EXPECT_FALSE(portal.QuitApplication());
    const LangType before = DeviceConfig::instance().Lang;
    DeviceConfig::instance().Lang = LangType::KOR;
    portal.ShowHomePage();
    EXPECT_TRUE(browser.url.ends_with("/kor")) << browser.url;
    // German has no page of its own and falls back to /usa.
    DeviceConfig::instance().Lang = LangType::GER;
    portal.ShowHomePage();
    EXPECT_TRUE(browser.url.ends_with("/usa")) << browser.url;
    DeviceConfig::instance().Lang = before;
    IScreens::Fill(nullptr);
}

TEST_F(PortalLogicTest, AnIPhoneStartsItsPortalWhenTheGameSays)
{
    OnPhone on(true);
    // Creating the iOS plugin does not start the portal; the result stays empty until KelmoraInit
    // has been called and answered.
    EXPECT_EQ("", IPortal::Get().GetInitResult());
    IPortal::Get().KelmoraInit();
    // Drops the calls of the start itself, so the check below sees what the answer sets off:
    // handing the game's language to the phone.
    on.TakeCalls();
    on.phone.SendAnswers();
    EXPECT_EQ("success", IPortal::Get().GetInitResult());
    EXPECT_EQ(Texts{"SetSDKLanguage " + std::to_string(int(DeviceConfig::instance().Lang))}, on.TakeCalls());

    bool wasHeard = false;
    IPortal::Get().Link(LINKINGTYPE_GOOGLEPLUSORGAMECENTER, [&](auto&) { wasHeard = true; });
    on.phone.SendAnswers();
    // The same linking type that means Google on Android means Game Center here, so just that flag
    // is set. The callback stays silent on this platform.
    EXPECT_TRUE(IPortal::Get().GetLinks().gameCenter);
    EXPECT_FALSE(IPortal::Get().GetLinks().google);
    EXPECT_FALSE(wasHeard);
}
