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

ENUM(PortalLinkingType, int, Facebook, GoogleOrGameCenter, Guest)

// The publisher's portal, where players log in and get help. Builds without one log in by the device's account.
class IPortal : public Port<IPortal> {
public:
    virtual ~IPortal() = default;

    struct Session {
        std::string userName, privateKey, mobileCountryCode;
    };
    virtual const Session* GetSession() const { return nullptr; }    // none while nobody is logged in

    // ---- At the title ----

    virtual std::string GetInitResult() const { return "success"; }    // empty until the portal has answered; else what failed
    virtual bool NeedsLogin() const { return false; }                  // phones only
    virtual void Login(std::function<void(bool isOk, const std::string& result)> onEnd) { onEnd(true, {}); }
    virtual void HealthCheckServer(int /*serverLoc*/) {}
    virtual void ShowIntroPage() {}

    // ---- Accounts of other services that the player has linked with his own ----

    struct Links {
        bool facebook = false, google = false, gameCenter = false;
    };
    virtual Links GetLinks() const { return {}; }
    virtual void AskForLinks() {}    // onLinkingState tells each
    static inline Event<PortalLinkingType, bool> onLinkingState;
    // Answers with a message for the player, or with none.
    virtual void Link(PortalLinkingType, std::function<void(const std::string& message)> /*onEnd*/) {}
    // Deletes the portal's account. Answers with the reason why it does not.
    virtual void Unregister(std::function<void(const std::string& refusal)> onEnd) { onEnd({}); }

    // ---- Notices of events that the publisher sends to the phone ----

    virtual bool UsesServerPush() const { return false; }
    virtual void ToggleServerPush(std::function<void()> /*onEnd*/) {}

    // ---- The phone's store ----

    struct Order {
        std::string orderId, gcode, acode, entCode;    // its own name, and the product's names in the stores and at the portal
        int gameProductId = 0;
        FIELDS(Order, orderId, gcode, acode, entCode, gameProductId)
    };
    // Answers once, also when the player cancels, with a message for him when nothing was paid.
    virtual void BuyInApp(const Order&, std::function<void(bool isPaid, const std::string& message)> onEnd) { onEnd(false, {}); }
    // The store's prices of the products with these names: a record of texts for each, and an empty text at the end.
    virtual void RequestProductInfo(
        const std::vector<std::string>& /*goCodes*/, std::function<void(std::string_view json)> /*onAnswer*/)
    {
    }

    virtual void SendPlayerInfos() {}                         // who plays, and how far he got
    virtual void SendErrorReport(const PortalErrorReport&) {}
    virtual void SendCustomTracking(std::string_view /*event*/) {}
    // The platform's achievements, by the numbers under which the game knows them.
    virtual void UnlockAchievement(int /*number*/) {}
    virtual void AddAchievement(int /*number*/, int /*steps*/) {}
    virtual void SetSDKLanguage(LangType) {}
    virtual void ShowHomePage() {}
    virtual void ShowDeepPage() {}        // that the player's last notice was about
    virtual void ShowAchievements() {}    // of the platform
    virtual void ShowHelpPage() {}
    virtual bool ShowSubscriptionPage() { return false; }    // phones only
    virtual void ShowCafePage(int /*page*/) {}               // of the players' community
    virtual void SendCouponNumber(const std::string&) {}     // phones only; the portal itself tells what it brought
    virtual void Logout() {}                                 // and back to the title
    virtual bool QuitApplication() { return false; }         // true: the phone asks the player and does it itself
};
