/*
 * Gives the game one static method for each request to the iPhone's code, nearly all of them a
 * single line that packs its arguments and names the method to call. They meet in the private
 * Call, which checks the platform, so a new request needs no check of its own. What the phone has
 * to say later comes to the non-static handlers at the end, on the one instance that Call makes
 * sure of.
 */
#pragma once
#include "Engine/Base/Value.h"
#include "Framework/Scene/MonoSingleton.h"
#include "Logic/Platform/PhoneBridge.h"
#include "Ports/IPortal.h"

// The bridge to an iPhone's own code. Builds come without that code: then nothing happens, and its states are off.
class QvIOSPlugin : public PersistentSingleton<QvIOSPlugin, PhoneBridge> {
public:
    static constexpr std::string_view PushId = "PushId";

    // ---- The device ----

    static void DeviceLog(const std::string& str) { Call("DeviceLog", {str}); }
    static std::string GetDeviceUUID() { return Call("GetDeviceUUID").AsText(); }
    // The delay is in seconds from now, not a time of day. UnregisterNotification takes the same
    // pushId.
    static void RegisterNotification(const std::string& title, const std::string& desc, int64_t afterSec, int pushId)
    {
        Call("RegisterNotification", {title, desc, afterSec, pushId});
    }
    static void UnregisterNotification(int pushId) { Call("UnregisterNotification", {pushId}); }
    static void CommunityScreenShot(const std::string& filePath) { Call("CommunityScreenShot", {filePath}); }

    // ---- The account ----

    static void InitKelmora(const std::string& val) { Call("InitKelmora", {val}); }
    static void KelmoraLogin() { Call("KelmoraLogin"); }
    static void KelmoraUnregister() { Call("KelmoraUnregister"); }
    static void KelmoraLink() { Call("KelmoraLink"); }
    static void KelmoraGameCenterLink() { Call("KelmoraGameCenterLink"); }
    static void KelmoraFacebookLink() { Call("KelmoraFacebookLink"); }
    // Players see what became of it in the state that follows: nobody keeps the callback.
    static void KelmoraLinking(IPortal::LinkingType type, const IPortal::PortalLinkingResultCb&)
    {
        Call("KelmoraLinking", {type});
    }
    static void KelmoraSetLinkingListner() { Call("KelmoraSetLinkingListner"); }
    static void KelmoraHealthCheckServer(int serverId) { Call("KelmoraHealthCheckServer", {serverId}); }
    // Takes a plain number, where the Android bridge takes LangType itself: the caller converts.
    static void SetSDKLanguage(int langType) { Call("SetSDKLanguage", {langType}); }
    static bool GetDefaultPushState() { return Call("GetDefaultPushState").AsBool(); }
    static bool GetNightPushState() { return Call("GetNightPushState").AsBool(); }
    static void KelmoraDefaultPush() { Call("KelmoraDefaultPush"); }
    static void KelmoraNightPush() { Call("KelmoraNightPush"); }

    // ---- The store ----

    static void SetOrderId(const std::string& orderId) { Call("SetOrderId", {orderId}); }
    // The order id travels with the purchase here, so this way needs no SetOrderId first.
    static void KelmoraCharge(
        const std::string& orderId, const std::string& serverId, const std::string& productCode, const std::string& playerId)
    {
        Call("KelmoraCharge", {orderId, serverId, productCode, playerId});
    }

    // Carries no order id, unlike KelmoraCharge. The outcome isn't returned: the receipt comes
    // later, to ResponseIOSReceipt.
    static void BuyInApp(const std::string& productId, int quantity) { Call("BuyInApp", {productId, quantity}); }

    // ---- Pages ----

    static void KelmoraHomepage() { Call("KelmoraHomepage"); }
    static void KelmoraEvent() { Call("KelmoraEvent"); }
    static void KelmoraIntro() { Call("KelmoraIntro"); }
    static void KelmoraHelp() { Call("KelmoraHelp"); }
    static void KelmoraSubscription() { Call("KelmoraSubscription"); }
    static void KelmoraOpenDeepPage() { Call("KelmoraOpenDeepPage"); }
    static void KelmoraShowWebPage(const std::string& url) { Call("KelmoraShowWebPage", {url}); }
    static void ShowCommunityPage(int index) { Call("ShowCommunityPage", {index}); }
    static void KelmoraShare() { Call("KelmoraShare"); }

    // ---- What the portal hears ----

    static void KelmoraPlayerinfos(
        const std::vector<std::string>& keyArray, const std::vector<std::string>& valArray, int keyValCount);
    // Neither this nor KelmoraSendLog leaves a line in the game's own log, as Call writes none.
    static void KelmoraSendTracking(const std::string& tracking) { Call("KelmoraSendTracking", {tracking}); }
    static void KelmoraSendLog(const std::string& msg) { Call("KelmoraSendLog", {msg}); }

    // ---- What the phone tells ----

    void InitResult(const std::string& result);
    // Lets the phone's code write to the game's log, where "[test]" marks its lines: "ready"
    // becomes "[test]ready".
    void DebugLog(const std::string& text);
    void GetGameCenterLinking(const std::string& isLinked);
    void ResponseIOSPushState(const std::string& jsonStr);
    void ResponseIOSReceipt(const std::string& jsonStr);    // of what BuyInApp bought

private:
    // The names are passed as text, so the compiler can't catch a misspelt one: they have to match
    // the phone's code letter for letter.
    static Value Call(std::string_view method, const Value::List& arguments = {});

    // METHODS below lists the five handlers by name. A new handler for the phone's messages
    // belongs in that list as well as among the public methods.
    FIELDS_ON(QvIOSPlugin, PhoneBridge)
    METHODS(QvIOSPlugin, InitResult, DebugLog, GetGameCenterLinking, ResponseIOSPushState, ResponseIOSReceipt)
};
