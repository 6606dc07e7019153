/*
 * Turns the game's requests into calls by name on the Android activity, and passes the activity's
 * answers on to the portal, the title screen and the list of products. Requests go out through
 * Call, or through Tell when the log should have a line as well. Both do nothing without an
 * activity, so callers needn't check the platform first. Answers to questions such as the language
 * return at once; the outcomes of longer work, such as linking or product prices, arrive later at
 * the handlers near the end, which take one text.
 */
#include "Logic/Platform/QvAndroidPlugin.h"

#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/IPhone.h"
#include "Logic/Platform/PortalLogic.h"
#include "Ports/IInAppProductsManager.h"
#include "Ports/ITitleScreen.h"

COMPONENT(QvAndroidPlugin)

// ---- The activity ----

bool QvAndroidPlugin::HasActivity() { return QvApplication::IsMobileAndroid() && IPhone::IsFilled(); }

// Goes to IPhone directly, since Call would ask for Instance() while this very object is being
// created. The activity gets the object's name, so that it knows whom to address with its answers.
void QvAndroidPlugin::OnCreated()
{
    PhoneBridge::OnCreated();
    if (HasActivity())
        IPhone::Get().Call("setListener", {GetObject().name, DeviceConfig::instance().Lang, true});
}

// From here on HasActivity finds nothing filled in, so later requests end in Call's early return.
void QvAndroidPlugin::Destroy() { IPhone::Fill(nullptr); }

// None without an activity.
Value QvAndroidPlugin::Call(std::string_view method, const Value::List& arguments)
{
    if (!HasActivity())
        return {};
    Instance();    // answers need somebody to come to
    return IPhone::Get().Call(method, arguments);
}

// The line is written before the call, so it stands in the log even when the call throws. Callers
// build its text before the activity is checked, so put nothing costly or secret in it.
Value QvAndroidPlugin::Tell(std::string_view line, std::string_view method, const Value::List& arguments)
{
    if (HasActivity())
        QvDebug::Log(line);
    return Call(method, arguments);
}

// Makes one Value of a whole vector, so that it can travel as a single argument among others.
static Value::List ToValues(const std::vector<std::string>& texts) { return Value::List(texts.begin(), texts.end()); }

// ---- The device ----

std::string QvAndroidPlugin::GetLanguage() { return Tell("GetLanguage", "getLanguage").AsText(); }

// An exception from the call ends the game, but the caller still gets an empty text back and has
// to cope with it until the loop stops. Without an activity nothing is thrown: the text comes from
// Call's empty Value, and the game goes on.
std::string QvAndroidPlugin::GetLoc()
{
    try {
        return Call("getLoc2").AsText();
    } catch (const std::exception& failure) {
        QvDebug::Log(failure.what());
        loop::Quit();
        return {};
    }
}

std::string QvAndroidPlugin::GetDeviceAdid() { return Call("getDeviceAdid").AsText(); }

// Bytes need the 64 bits: 8 GB is 8,589,934,592, while a 32-bit int ends at 2,147,483,647.
int64_t QvAndroidPlugin::getTotalExternalMemorySize()
{
    return Tell("getTotalExternalMemorySize", "getTotalExternalMemorySize").AsInt();
}

void QvAndroidPlugin::SetFrontVal(const std::string& val) { Call("setFront", {val}); }
void QvAndroidPlugin::SetClipBoard(const std::string& text) { Call("SetClipBoard", {text}); }

void QvAndroidPlugin::SendSMS(const std::string& title, const std::string& message)
{
    // The log gets the title but not the message.
    Tell("SendSMS " + title, "sendSMS", {title, message});
}

void QvAndroidPlugin::SendEmail(const std::string& title, const std::string& message)
{
    Tell("SendEmail " + title, "sendEmail", {title, message});
}

void QvAndroidPlugin::RegisterNotification(const std::string& title, const std::string& desc, int second, int pushId)
{
    // For pushId 7 the log reads "RegisterNotification 7". The same id takes the notification back
    // in UnregisterNotification.
    Tell(Format("RegisterNotification {0}", pushId), "registerNotification", {title, desc, second, pushId});
}

void QvAndroidPlugin::UnregisterNotification(int pushId)
{
    Tell(Format("UnregisterNotification {0}", pushId), "unregisterNotification", {pushId});
}

bool QvAndroidPlugin::QuitApplication()
{
    Call("quitApplication");
    // Tells whether there was an activity to ask, not what the player answered.
    return HasActivity();
}

// ---- The account ----

void QvAndroidPlugin::LoginKelmora() { Tell("LoginKelmora", "loginKelmora"); }

void QvAndroidPlugin::LogoutKelmora() { Tell("LogoutKelmora", "logoutKelmora"); }

void QvAndroidPlugin::Unregister() { Tell("Unregister", "processUnregister"); }

void QvAndroidPlugin::KelmoraLinking(IPortal::LinkingType type, IPortal::PortalLinkingResultCb linkingCb)
{
    // The callback has to be in place before the activity is called, or an early answer would find
    // none. PortalLogic has room for one, so a second request replaces the callback of the first.
    PortalLogic::Get().ExpectLinkingResult(std::move(linkingCb));
    Tell("KelmoraLinking " + EnumName(type), "kelmoraLinking", {type});
}

void QvAndroidPlugin::GetKelmoraLinkingState() { Tell("GetKelmoraLinkingState", "getkelmoraLinkingState"); }

void QvAndroidPlugin::HealthCheckServer(int serverId)
{
    Tell(Format("HealthCheckServer {0}", serverId), "healthCheckServer", {serverId});
}

void QvAndroidPlugin::SetSDKLanguage(LangType langType)
{
    Tell("SetSDKLanguage " + EnumName(langType), "setSDKLanguage", {langType});
}

bool QvAndroidPlugin::GetDefaultPushStatus()
{
    // Call and a line of its own instead of Tell, because the line holds the answer and can't be
    // written before it is known. It is written without an activity too.
    const bool isOn = Call("getDefaultPushStatus").AsBool();
    QvDebug::Log(Format("GetDefaultPushStatus {0}", isOn));
    return isOn;
}

bool QvAndroidPlugin::GetNightPushStatus()
{
    const bool isOn = Call("getNightPushStatus").AsBool();
    QvDebug::Log(Format("GetNightPushStatus {0}", isOn));
    return isOn;
}

void QvAndroidPlugin::ToggleDefaultPushStatus() { Tell("ToggleDefaultPushStatus", "toggleDefaultPushStatus"); }

void QvAndroidPlugin::ToggleNightPushStatus() { Tell("ToggleNightPushStatus", "toggleNightPushStatus"); }

// ---- The store ----

bool QvAndroidPlugin::isLoginedGoogle() { return !HasActivity() || Tell("isLoginedGoogle", "isLoginedGoogle").AsBool(); }

bool QvAndroidPlugin::hasInstalledAndroidMarket()
{
    // True without an activity, so that other platforms aren't held up by a missing market. The
    // test comes first, and Tell is then never reached.
    return !HasActivity() || Tell("hasInstalledAndroidMarket", "hasInstalledAndroidMarket").AsBool();
}

// Products without a goCode are left out. With three products, one of them lacking a code, the log
// says 2 and two codes are sent. When no code remains, the activity isn't called at all. The
// pointers are followed unchecked, so none may be null.
void QvAndroidPlugin::RequestAndroidProductInfo(const std::vector<std::shared_ptr<InAppProductInfo>>& infos)
{
    Value::List codes;
    for (const auto& info : infos)
        if (!info->goCode.empty())
            codes.emplace_back(info->goCode);
    if (HasActivity())
        QvDebug::Log(Format("RequestAndroidProductInfo : {0}", codes.size()));
    // The list itself is the argument list here: the codes are separate arguments, not one nested
    // list as in SendPlayerInfos.
    if (!codes.empty())
        Call("requestInappInfo", codes);
}

void QvAndroidPlugin::BuyInApp(const std::string& orderId, const std::string& productCode, const std::string& playerId)
{
    Tell(Format("BuyInApp {0} {1}", orderId, productCode), "setOrderId", {orderId});    // before the purchase begins
    // These arguments lack the order id; the activity has it from setOrderId, so the two calls
    // must stay together and in this order.
    Call("buyInApp", {productCode, playerId});
}

// A code is worth money to whoever reads it first: the log doesn't have it.
void QvAndroidPlugin::SendCouponNumber(const std::string& code)
{
    // Must be set before the call, which carries no code: the activity is told that there is one
    // and finds it here. It stays until the next code replaces it.
    couponNumber = code;
    Tell("SendCouponNumber", "sendCouponNumber");
}

// ---- Pages ----

void QvAndroidPlugin::ShowLinkingPage() { Tell("ShowLinkingPage", "showLinking"); }

void QvAndroidPlugin::ShowIntroPage() { Tell("ShowIntroPage", "showIntroPage"); }

void QvAndroidPlugin::ShowHelpPage() { Tell("ShowHelpPage", "showHelpPage"); }

void QvAndroidPlugin::ShowSubscriptionPage() { Tell("ShowSubscriptionPage", "showSubscriptionPage"); }

void QvAndroidPlugin::ShowWebPage(const std::string& url) { Tell("ShowWebPage " + url, "showWebPage", {url}); }

void QvAndroidPlugin::ShowHomePage() { Tell("ShowHomePage", "showHomePage"); }

void QvAndroidPlugin::ShowEventPage() { Tell("ShowEventPage", "showEventPage"); }

void QvAndroidPlugin::ShowDeepPage() { Tell("ShowDeepPage", "showDeepPage"); }

void QvAndroidPlugin::ShowAchievements() { Tell("ShowAchievements", "showAchievements"); }

void QvAndroidPlugin::ShowLeaderBoard() { Tell("ShowLeaderBoard", "showLeaderBoard"); }

void QvAndroidPlugin::ShowCommunityPage(int index) { Call("showCommunityPage", {index}); }

// ---- What the portal hears ----

void QvAndroidPlugin::AchievementIncrement(const std::string& achievementId, int nIncrement)
{
    Tell("AchievementIncrement " + achievementId, "achievementIncrement", {achievementId, nIncrement});
}

void QvAndroidPlugin::AchievementUnlock(const std::string& achievementId)
{
    Tell("AchievementUnlock " + achievementId, "achievementUnlock", {achievementId});
}

void QvAndroidPlugin::SendPlayerInfo(const std::string& key, const std::string& value)
{
    // Only the key is logged, not the player's value.
    Tell("SendPlayerInfo " + key, "sendPlayerInfo", {key, value});
}

void QvAndroidPlugin::SendPlayerInfos(const std::vector<std::string>& keys, const std::vector<std::string>& vals)
{
    // Two nested lists make two arguments, however many pairs there are. Keys and values match by
    // position, so both vectors need the same order and length.
    Tell("SendPlayerInfos", "sendPlayerInfos", {ToValues(keys), ToValues(vals)});
}

void QvAndroidPlugin::SendCustomTracking(const std::string& trackingCode) { Call("sendCustomTracking", {trackingCode}); }
void QvAndroidPlugin::KelmoraSendLog(const std::string& msg) { Call("sendLog", {msg}); }

// ---- What the activity tells ----

void QvAndroidPlugin::OnKelmoraInitialized(const std::string& result)
{
    QvDebug::Log("OnKelmoraInitialized : " + result);
    // Kept word for word, failures included. An empty result would look as if the portal hadn't
    // answered yet.
    PortalLogic::Get().sdkInitResult = result;
}

// The text is ignored: that the message came is the whole news.
void QvAndroidPlugin::SetStateCheckVersion(const std::string&) { ITitleScreen::isPermissionGranted = true; }
void QvAndroidPlugin::unloadAssetBundle(const std::string&) { scenes::UnloadUnused(); }

// One message for each product, and "End".
void QvAndroidPlugin::ResponseAndroidProductInfo(const std::string& jsonStr)
{
    // An empty message is dropped here, so that it can't pass for the empty text that goes with
    // the end of the list.
    if (jsonStr.empty())
        return QvDebug::Log("ResponseAndroidProductInfo : jsonStr is null!");
    const bool hasEnded = jsonStr == "End";
    // "End" becomes an empty text with true; any other message goes on unparsed with false. The
    // view points into jsonStr without copying it, so it is good only while this call lasts.
    IInAppProductsManager::Get().FillGameItemInfo(hasEnded ? std::string_view() : jsonStr, hasEnded);
}

void QvAndroidPlugin::ResponseAndroidPushState(const std::string& jsonStr)
{
    // An empty text is only logged. The result is passed on either way, since TogglePushResult
    // takes nothing from the text.
    if (jsonStr.empty())
        QvDebug::Log("ResponseAndroidPushState : jsonStr is null!");
    PortalLogic::Get().TogglePushResult();
}

void QvAndroidPlugin::GetGooglePlusLinking(const std::string& isLinked)
{
    // The member pointer picks which of the Links flags is set. The linking type is shared with
    // Game Center, so it alone couldn't tell the two apart. What the text means is left to
    // SetLinked.
    PortalLogic::Get().SetLinked(
        &IPortal::Links::google, PortalLinkingDefine::LinkingType::LINKINGTYPE_GOOGLEPLUSORGAMECENTER, isLinked);
}

// The log says SaveScreenShot although the activity's method is communityScreenShot: search for
// the right one.
void QvAndroidPlugin::OnScreenShot(const std::string& filePath) { Tell("SaveScreenShot", "communityScreenShot", {filePath}); }
