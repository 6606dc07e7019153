#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Registry.h"
#include "Framework/Port.h"

#include <functional>

ENUM(PortalErrorTypes, int, CDNError, NetworkError, ServerError)

struct PortalErrorReport {
    PortalErrorTypes type = PortalErrorTypes::CDNError;
    std::string msg;
    FIELDS(PortalErrorReport, type, msg)
};

// Accounts of other services that players link with their own.
namespace PortalLinkingDefine {
    ENUM(LinkingType, int, LINKINGTYPE_FACEBOOK, LINKINGTYPE_GOOGLEPLUSORGAMECENTER, LINKINGTYPE_GUEST)
    constexpr std::string_view OnLoadFromServer = "onLoadFromServer";    // a result that players need not read
}

// A purchase in the phone's store: its own name, and the product's names in both stores, at the portal and in the game.
struct PortalOrderInfo {
    std::string orderId, gcode, acode, entCode;
    int gameProductId = 0;
    FIELDS(PortalOrderInfo, orderId, gcode, acode, entCode, gameProductId)

    void MakeOrederId(const std::string& userName, int64_t serverTime)
    {
        orderId = userName + std::to_string(serverTime) + std::to_string(gameProductId) + entCode;
    }
};

// The publisher's portal, where players log in, buy and get help. Only phones have it.
class IPortal : public Port<IPortal> {
public:
    virtual ~IPortal() = default;

    struct Session {
        std::string userName, privateKey;
        std::string mobileCountryCode, languageCode;    // of the phone; empty while it doesn't tell
    };
    virtual const Session* GetSession() const { return nullptr; }    // null while nobody is logged in
    virtual void ForgetSession() {}                                  // developers log in by other names

    // ---- At the start ----

    virtual void DeviceLog(std::string_view /*str*/) {}
    virtual void KelmoraInit() {}
    virtual std::string GetInitResult() const { return "success"; }    // empty until the portal has answered; else what failed
    virtual bool NeedsLogin() const { return false; }                  // phones only
    using LoginCallback = std::function<void(bool success, const std::string& result)>;
    virtual void Login(LoginCallback callee) { callee(true, {}); }
    virtual void HealthCheckServer(int /*serverId*/) {}
    virtual void ShowIntroPage() {}
    virtual void Logout() {}    // and back to the title

    // ---- The account ----

    struct Links {
        bool facebook = false, google = false, gameCenter = false;
    };
    using LinkingType = PortalLinkingDefine::LinkingType;
    virtual Links GetLinks() const { return {}; }
    virtual void AskForLinks() {}    // onLinkingState tells each
    static inline Event<LinkingType, bool> onLinkingState;
    using PortalLinkingResultCb = std::function<void(const std::string& msg)>;
    virtual void Link(LinkingType, PortalLinkingResultCb) {}    // or releases it
    // Deletes the portal's account. Answers with the reason why it does not.
    using UnregisterCallback = std::function<void(const std::string& message)>;
    virtual void Unregister(UnregisterCallback callee) { callee({}); }

    // ---- Notices of events that the publisher sends to the phone ----

    virtual bool GetDefaultPushStatus() const { return false; }
    virtual bool GetNightPushStatus() const { return false; }
    using PortalTogglePushResultCb = std::function<void()>;
    virtual void ToggleDefaultPushStatus(PortalTogglePushResultCb) {}

    // ---- The phone's store ----

    // Answers once, also when the player cancels, with a message for him when nothing was paid. One purchase at a time.
    using BuyCallback = std::function<void(const PortalOrderInfo&, bool success, const std::string& message)>;
    virtual void BuyInApp(const PortalOrderInfo& order, BuyCallback callee) { callee(order, false, {}); }
    virtual void SendCouponNumber(const std::string& /*code*/) {}    // the portal itself tells what it brought

    // ---- What the portal hears ----

    virtual void SendPlayerInfos() {}    // who plays, and how far he got
    virtual void SendErrorReport(const PortalErrorReport&) {}
    virtual void SendCustomTracking(std::string_view /*event*/) {}
    virtual void SetSDKLanguage(LangType) {}
    virtual void AchievementUnlock(const std::string& /*achievementId*/) {}
    virtual void AchievementIncrement(const std::string& /*achievementId*/, int /*nIncrement*/) {}

    // ---- Its pages ----

    virtual void ShowHomePage() {}
    virtual void ShowDeepPage() {}        // that the player's last notice was about
    virtual void ShowAchievements() {}    // of the phone's games service
    virtual void ShowHelpPage() {}
    virtual void ShowSubscriptionPage() {}
    virtual void ShowCommunityPage(int /*index*/) {}
    virtual void ShowWebPage(const std::string& /*url*/) {}

    virtual bool QuitApplication() { return false; }    // true: the phone asks the player and does it itself
};
