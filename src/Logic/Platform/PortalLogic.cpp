/*
 * Connects the game with the portal on Android phones and iPhones. Requests go through OnPhone to
 * the plugin of the running phone; answers, such as those that PhoneBridge receives, come back
 * into the methods named for results, which call the callback kept for them. The callbacks for
 * login, unregistering and buying are taken out before they are called, so each hears one answer,
 * while those for linking and notices stay for further ones. Only one order can be open at a time,
 * from BuyInApp until BuyInAppResult.
 */
#include "Logic/Platform/PortalLogic.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Json.h"
#include "Engine/Scene/Loop.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/IPhone.h"
#include "Logic/Platform/PortalSettings.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Logic/Platform/QvIOSPlugin.h"
#include "Net/NetUtil.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IWorldManager.h"
#include "Ports/SceneId.h"

PortalLogic& PortalLogic::Get()
{
    static PortalLogic portal;
    return portal;
}

// Lets code such as GPGSManager reach the portal through IPortal without knowing this class.
AT_START([] { IPortal::Fill(&PortalLogic::Get()); })

// Calls the bridge of the phone that the game runs on. Elsewhere, nobody.
template<class A, class I> static void OnPhone(A&& android, I&& iPhone)
{
    if (QvApplication::IsMobileAndroid())
        android();
    else if (QvApplication::IsMobileIPhone())
        iPhone();
}

// For reports to the portal. The game waits for no answer, and goes on when the call fails.
template<class A, class I> static void Inform(A&& android, I&& iPhone)
{
    loop::Guard("the portal", [&] { OnPhone(android, iPhone); });
}

// For buttons: a player who touches one elsewhere reads why nothing comes.
template<class A, class I> static void ShowOnPhone(A&& android, I&& iPhone)
{
    if (QvApplication::IsMobile())
        OnPhone(android, iPhone);
    else
        INetScreens::Get().ShowInstantError(Tr("이_버전에_없음"), 1);
}

// ---- At the start ----

void PortalLogic::DeviceLog(std::string_view str)
{
    QvDebug::Log("[test]DeviceLog:" + std::string(str));
    if (QvApplication::IsMobileIPhone())
        QvIOSPlugin::DeviceLog(std::string(str));
}

// An Android phone starts its portal by itself.
void PortalLogic::KelmoraInit()
{
    DeviceLog("[test] KelmoraInit 44");
    if (QvApplication::IsMobileIPhone())
        QvIOSPlugin::InitKelmora("");
}

// Off the phones no portal has to start, so the result is "success" from the beginning.
std::string PortalLogic::GetInitResult() const { return QvApplication::IsMobile() ? sdkInitResult : "success"; }
bool PortalLogic::NeedsLogin() const { return QvApplication::IsMobile(); }

void PortalLogic::Login(LoginCallback callee)
{
    // Off the phones nobody would answer, so the callback is neither kept nor called. NeedsLogin
    // tells a caller this beforehand.
    if (!QvApplication::IsMobile())
        return;
    // Has to be in place before the phone is called, in case the answer comes during the call.
    _loginCallee = std::move(callee);
    OnPhone(QvAndroidPlugin::LoginKelmora, QvIOSPlugin::KelmoraLogin);
}

// "account@key". Whatever else looks like a separator isn't part of the key.
void PortalLogic::LoginResult(bool success, std::string_view result)
{
    // A failure leaves the session and _enable as they were; the callback hears of it all the
    // same.
    if (success) {
        // Without an '@', find gives npos, which is cut to the length of the text: all of it
        // becomes the name and the key stays empty.
        const size_t separator = std::min(result.find('@'), result.size());
        _session.userName = result.substr(0, separator);
        // Begins at the separator itself, which the next line removes together with later ones:
        // "player7@ab@c" gives the name "player7" and the key "abc".
        _session.privateKey = result.substr(separator);
        std::erase(_session.privateKey, '@');
        _enable = true;
    }
    // Emptied before the call, so that the callback may log in again and set a new one. A second
    // answer finds nothing to call.
    if (const LoginCallback callee = std::exchange(_loginCallee, nullptr))
        callee(success, std::string(result));
}

// A game without a server begins at the live title, too, unless developers have one and do without.
static bool IsOfflineTest()
{
    return FrontInfo::_offlineTest() && !ClientSettings::Get().GetFrontServerUrl(QvApplication::GetBuildMode()).empty();
}

void PortalLogic::Logout()
{
    // On a phone, a session without a name or a key means that nobody is logged in, and the scene
    // stays. Elsewhere there is no such session, so the way to the title is open at once.
    if (QvApplication::IsMobile() && (_session.userName.empty() || _session.privateKey.empty()))
        return;
    if (IsOfflineTest())
        IMainFrame::Get().MoveToTitleScene(SceneNames::DevTitle);
    else
        INetScreens::Get().MoveToTitleScene();
}

void PortalLogic::HealthCheckServer(int serverId)
{
    Inform([&] { QvAndroidPlugin::HealthCheckServer(serverId); }, [&] { QvIOSPlugin::KelmoraHealthCheckServer(serverId); });
}

// ---- The account ----

void PortalLogic::AskForLinks() { OnPhone(QvAndroidPlugin::GetKelmoraLinkingState, QvIOSPlugin::KelmoraSetLinkingListner); }

void PortalLogic::Link(LinkingType type, PortalLinkingResultCb callback)
{
    // The callback goes to the plugin together with the request instead of being kept here. Just
    // one of the two lambdas runs, so moving it in the first takes nothing from the second.
    OnPhone([&] { QvAndroidPlugin::KelmoraLinking(type, std::move(callback)); },
        [&] { QvIOSPlugin::KelmoraLinking(type, callback); });
}

void PortalLogic::LinkingResult(const std::string& message)
{
    // Calls a copy and keeps the member, so several messages can reach the same callback, even if
    // it replaces the member meanwhile.
    if (const PortalLinkingResultCb callback = _linkingResultCb)
        callback(message);
}

void PortalLogic::SetLinked(bool Links::*account, LinkingType type, std::string_view isLinked)
{
    // Nothing but the exact text "true" counts as linked: "True", "1" or an empty text clears the
    // flag.
    _links.*account = isLinked == "true";
    // Runs after the flag is stored, so listeners who read the links see the new state. They are
    // also told when nothing has changed.
    onLinkingState(type, _links.*account);
}

void PortalLogic::Unregister(UnregisterCallback callee)
{
    // A new request replaces a callback that is still waiting, which then hears nothing.
    _unregisterCallee = std::move(callee);
    OnPhone(QvAndroidPlugin::Unregister, QvIOSPlugin::KelmoraUnregister);
}

void PortalLogic::UnregisterResult(const std::string& message)
{
    // Taken out first, as in LoginResult: the callback runs once, and a repeated answer does
    // nothing.
    if (const UnregisterCallback callee = std::exchange(_unregisterCallee, nullptr))
        callee(message);
}

// ---- Notices ----

bool PortalLogic::GetDefaultPushStatus() const
{
    // Whatever isn't an Android phone takes the answer of the iPhone's plugin.
    return QvApplication::IsMobileAndroid() ? QvAndroidPlugin::GetDefaultPushStatus() : QvIOSPlugin::GetDefaultPushState();
}

bool PortalLogic::GetNightPushStatus() const
{
    return QvApplication::IsMobileAndroid() ? QvAndroidPlugin::GetNightPushStatus() : QvIOSPlugin::GetNightPushState();
}

void PortalLogic::ToggleDefaultPushStatus(PortalTogglePushResultCb callback)
{
    // Without a new callback the earlier one stays and hears of this change, too. Daytime and
    // night notices share the one member, so a callback set for either also hears of the other.
    if (callback)
        _togglePushResultCb = std::move(callback);
    OnPhone(QvAndroidPlugin::ToggleDefaultPushStatus, QvIOSPlugin::KelmoraDefaultPush);
}

void PortalLogic::ToggleNightPushStatus(PortalTogglePushResultCb callback)
{
    if (callback)
        _togglePushResultCb = std::move(callback);
    OnPhone(QvAndroidPlugin::ToggleNightPushStatus, QvIOSPlugin::KelmoraNightPush);
}

void PortalLogic::TogglePushResult()
{
    // Stays set after the call, because a later toggle may come without a callback of its own.
    if (const PortalTogglePushResultCb callback = _togglePushResultCb)
        callback();
}

// ---- The store ----

static void SendOrder(const PortalOrderInfo& order)
{
    // Both phones get the player's csCode with the order, but only the iPhone is told the number
    // of the active server.
    const std::string& playerId = DeviceConfig::instance().csCode;
    OnPhone([&] { QvAndroidPlugin::BuyInApp(order.orderId, order.entCode, playerId); },
        [&] {
            QvIOSPlugin::KelmoraCharge(order.orderId, std::to_string(FrontInfo::activeServerLoc()), order.entCode, playerId);
        });
}

// A second order would take the answer to the first, and nobody would get what was paid for.
void PortalLogic::BuyInApp(const PortalOrderInfo& order, BuyCallback callee)
{
    // A refused order is answered here and now, before anything is stored or the connecting
    // display is shown.
    if (!QvApplication::IsMobile() || !IPhone::IsFilled())
        return callee(order, false, Tr("이_버전에_없음"));
    // The refusal goes to the new callback; the open order and the callback that waits for it
    // aren't touched.
    if (_currentOrder)
        return callee(order, false, Tr("결제_진행중"));
    // Order and callback are stored before anything is sent, since BuyInAppResult needs both, even
    // when the answer or a failure comes during SendOrder.
    _currentOrder = order;
    _buyInappCallee = std::move(callee);
    // Shown before sending; BuyInAppResult takes it down, whether the order succeeds or fails.
    NetUtil::ShowConnectingUI(0, true);
    try {
        SendOrder(order);
    } catch (const std::exception& failure) {
        QvDebug::Error(failure.what());
        // Takes the same way as an answer from the phone: it hides the display, frees the order
        // and tells the buyer. If the order stayed open, each later purchase would be refused.
        BuyInAppResult(false, Tr("오류_발생"));    // no other answer will come
    }
}

// Whoever bought may hold up a screen until his callback is gone.
void PortalLogic::BuyInAppResult(bool success, const std::string& message)
{
    // A late or repeated answer ends here, so it can't hide the connecting display of something
    // else or call anybody.
    if (!_currentOrder)
        return QvDebug::Log("BuyInAppResult : no order waits for it.");
    NetUtil::ShowConnectingUI(0, false);
    // Order and callback are both taken out before the call, so the callback can start the next
    // purchase without being refused as a second one.
    const PortalOrderInfo order = *std::exchange(_currentOrder, std::nullopt);
    if (const BuyCallback callee = std::exchange(_buyInappCallee, nullptr))
        callee(order, success, message);
}

void PortalLogic::SendCouponNumber(const std::string& code)
{
    // On other devices the code is dropped without a message.
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::SendCouponNumber(code);
}

// ---- What the portal hears ----

void PortalLogic::SendPlayerInfo(const std::string& key, const std::string& value)
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::SendPlayerInfo(key, value);
}

void PortalLogic::SendPlayerInfos()
{
    // Until the player manager is there, no player can be described, so nothing is sent.
    if (!QvApplication::IsMobile() || !IPlayerManager::IsFilled())
        return;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const StageId cleared = IWorldManager::Get().GetMaxClearedStageId();
    // The number of this stage goes out as "level". A player who has cleared none is reported at
    // the first tutorial stage, so that the portal doesn't get the number of StageId::Invalid.
    const StageId reached = cleared == StageId::Invalid ? IWorldManager::InitialTutorialStageId : cleared;
    // These four amounts travel together as one JSON text under "userdata", while the gold has a
    // key of its own.
    const PlayerInfoUserData coins{player.mileage, player.guildCoin, player.arenaCoin, player.ancientCoin};
    const std::pair<const char*, std::string> infos[] = {
        {"playerid", DeviceConfig::instance().csCode},
        {"name", player.name},
        {"serverid", std::to_string(FrontInfo::activeServerLoc())},
        {"level", std::to_string(int(reached))},
        {"exp", std::to_string(player.exp)},
        {"gold", std::to_string(player.cash())},
        {"userdata", ToJson(coins)},
        {"vip", "0"},
    };
    // The plugins want two lists in step, where the key at an index belongs to the value at the
    // same index. Filling both in one loop keeps them so; the iPhone also gets their length.
    std::vector<std::string> keys, values;
    for (const auto& [key, value] : infos) {
        keys.emplace_back(key);
        values.push_back(value);
    }
    Inform([&] { QvAndroidPlugin::SendPlayerInfos(keys, values); },
        [&] { QvIOSPlugin::KelmoraPlayerinfos(keys, values, int(keys.size())); });
}

void PortalLogic::SendErrorReport(const PortalErrorReport& report)
{
    const std::string json = ToJson(report);
    Inform([&] { QvAndroidPlugin::KelmoraSendLog(json); }, [&] { QvIOSPlugin::KelmoraSendLog(json); });
}

// Some events have a code of the portal's besides their name.
void PortalLogic::SendCustomTracking(std::string_view trackingCode)
{
    // One event can lead to two reports: first its name as it is, then the code that
    // SendCustomTrackingCode finds for the store in use.
    QvDebug::Log("[test] SendCustomTracking : " + std::string(trackingCode));
    KelmoraSendTracking(std::string(trackingCode));
    SendCustomTrackingCode(trackingCode);
}

void PortalLogic::SendCustomTrackingCode(std::string_view trackingName)
{
    const std::vector<std::string>* codes = PortalSettings::Get().trackingCodes.Find(trackingName);
    // A name's list has the code for the alternative store at index 1 and the one for other stores
    // at index 0. With a list of one entry, the alternative store gets no report; an unknown name
    // or an empty code sends none either.
    const size_t store = QvApplication::isAlternativeStore() ? 1 : 0;
    if (codes && store < codes->size() && !(*codes)[store].empty())
        KelmoraSendTracking((*codes)[store]);
}

void PortalLogic::KelmoraSendTracking(const std::string& trackingCode)
{
    Inform([&] { QvAndroidPlugin::SendCustomTracking(trackingCode); }, [&] { QvIOSPlugin::KelmoraSendTracking(trackingCode); });
}

void PortalLogic::SetSDKLanguage(LangType langType)
{
    OnPhone([&] { QvAndroidPlugin::SetSDKLanguage(langType); }, [&] { QvIOSPlugin::SetSDKLanguage(int(langType)); });
}

void PortalLogic::SetSDKLanguage()
{
    // Takes the language from DeviceConfig at the time of the call, so call this again after the
    // option has changed.
    const LangType language = DeviceConfig::instance().Lang;
    QvDebug::Log("[test] SetLanguage : " + EnumName(language));
    SetSDKLanguage(language);
}

// Does nothing outside Android. An exception from the plugin goes on to the caller; GPGSManager
// catches it in Report.
void PortalLogic::AchievementUnlock(const std::string& achievementId)
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::AchievementUnlock(achievementId);
}

// Like AchievementUnlock, leaves failures to the caller and ignores other devices.
void PortalLogic::AchievementIncrement(const std::string& achievementId, int nIncrement)
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::AchievementIncrement(achievementId, nIncrement);
}

// ---- Pages ----

void PortalLogic::ShowIntroPage() { Inform(QvAndroidPlugin::ShowIntroPage, QvIOSPlugin::KelmoraIntro); }
// This page and those below go through ShowOnPhone: unlike the intro page, they answer with a
// message off the phones and don't hold back an exception from a plugin.
void PortalLogic::ShowEventPage() { ShowOnPhone(QvAndroidPlugin::ShowEventPage, QvIOSPlugin::KelmoraEvent); }
void PortalLogic::ShowDeepPage() { ShowOnPhone(QvAndroidPlugin::ShowDeepPage, QvIOSPlugin::KelmoraOpenDeepPage); }
void PortalLogic::ShowHelpPage() { ShowOnPhone(QvAndroidPlugin::ShowHelpPage, QvIOSPlugin::KelmoraHelp); }
void PortalLogic::ShowSubscriptionPage() { ShowOnPhone(QvAndroidPlugin::ShowSubscriptionPage, QvIOSPlugin::KelmoraSubscription); }
void PortalLogic::ShowLinkingPage() { ShowOnPhone(QvAndroidPlugin::ShowLinkingPage, QvIOSPlugin::KelmoraLink); }

void PortalLogic::ShowCommunityPage(int index)
{
    QvDebug::Log(Format("ShowCommunityPage() {0}", index));
    ShowOnPhone([&] { QvAndroidPlugin::ShowCommunityPage(index); }, [&] { QvIOSPlugin::ShowCommunityPage(index); });
}

void PortalLogic::ShowWebPage(const std::string& url)
{
    // Off the phones the game shows the page in its own web view instead of turning the player
    // away.
    if (!QvApplication::IsMobile())
        return IScreens::Get().ShowWebview(url);
    OnPhone([&] { QvAndroidPlugin::ShowWebPage(url); }, [&] { QvIOSPlugin::KelmoraShowWebPage(url); });
}

// The players' community, in their language.
static const std::string& GetCommunityUrl()
{
    const MiscDB& misc = MiscDB::Get();
    switch (DeviceConfig::instance().Lang) {
    case LangType::KOR: return misc.korCommunityUrl();
    case LangType::JPN: return misc.jpnCommunityUrl();
    case LangType::SCN: return misc.scnCommunityUrl();
    case LangType::TCN: return misc.tcnCommunityUrl();
    // Languages other than the four above share this address.
    default: return misc.usaCommunityUrl();
    }
}

void PortalLogic::ShowHomePage()
{
    // Off the phones the community page for the player's language takes the place of the portal's
    // home page.
    if (!QvApplication::IsMobile())
        return IScreens::Get().ShowWebview(GetCommunityUrl());
    OnPhone(QvAndroidPlugin::ShowHomePage, QvIOSPlugin::KelmoraHomepage);
}

void PortalLogic::ShowAchievements()
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::ShowAchievements();
}

void PortalLogic::ShowLeaderBoard()
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::ShowLeaderBoard();
}

// Doesn't ask which device it runs on: the caller gets the Android plugin's answer everywhere.
bool PortalLogic::QuitApplication() { return QvAndroidPlugin::QuitApplication(); }
