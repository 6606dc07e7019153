#pragma once
#include "Engine/Base/Value.h"
#include "Ports/ILocalPush.h"
#include "Ports/INimboStore.h"

#include <map>

// A product as the store describes it.
struct InAppDescription {
    std::string _pid, _formattedString, _localizedTitle, _localizedDescription, _currencyCode;
    double _amountMicros = 0;    // the price, in whole units of the currency for all its name

    InAppDescription(std::string pid, std::string formattedString, std::string localizedTitle, std::string localizedDescription,
        std::string currencyCode, int64_t amountMicros);
};

// The publisher's platform: notifications for later, and receipts of the store. No build has the platform itself, so nobody logs in
// there; an iPhone answers what was bought with its receipt. Whoever connects the platform fills in the fields and runs the completion
// handlers.
class NimboLogic final : public ILocalPush, public INimboStore {
public:
    static NimboLogic& Get();
    static NimboLogic& Instance() { return Get(); }

    bool enable = false;
    std::string vid, uid, did, sessionToken, nimboAccountId;
    std::string facebookId;    // the player's own, for this game
    std::string loginType;     // "platform", "guest"
    std::string mcc, lge;      // the platform's country and language
    std::string nimboInitResult;
    std::map<std::string, InAppDescription> inAppDecriptionDic;    // by product

    // ---- Notifications ----

    void RegisterLocalPush(const std::string& title, const std::string& msg, int pushId, int64_t afterSec) override;
    void UnregisterLocalPush(int pushId) override;
    void SetLocalPushDailyMission(bool on) override;
    static int randomPushId();

    // ---- The player ----

    bool GuestLogin();
    void FillLoginInfo();
    static bool ShowReview();
    static bool ShowNimboHome() { return true; }
    static bool ShowCommunityHome() { return true; }
    static bool ShowTerms() { return true; }
    static bool ShowCommunity() { return true; }
    static bool ShowInquiry() { return true; }
    static bool FacebookPost(const std::string& /*title*/, const std::string& /*msg*/, const std::string& /*image*/)
    {
        return true;
    }
    static void ShowWaitCursor(const std::string& msg);
    static void HideWaitCursor();

    // ---- The store ----

    using StoreResult = std::map<std::string, Value>;
    static std::string GetText(const StoreResult& result, const std::string& key);    // empty: missing, or no text
    bool IsSignedIn() const override;
    std::map<std::string, InAppDescription> GetInAppDescription() const { return inAppDecriptionDic; }
    void BuyInApp(const std::string& productId, int quantity, ReceiptDataCallback callback) override;
    void RestoreInApp(ReceiptDataCallback callback) override;
    void FinishInApp(bool /*isPurchaseSuccess*/) override {}
    void NimboBuyCompletionHandler(const std::string& productId, const StoreResult& result);
    void RestoreCompletionHandler(const std::string& productId, const StoreResult& result);
    static int ExtractErrorCodeFromModuleErrorMessage(const std::string& msg);    // "error ( 37 )" is 37; 0: none

private:
    ReceiptData MakeReceipt(const std::string& productId, const StoreResult& result) const;

    ReceiptDataCallback _receiptDataCallback;
};

// The platform's module for purchases. It offers nothing yet.
class NimboPurchase {
public:
    static NimboPurchase& Get()
    {
        static NimboPurchase module;
        return module;
    }
    static NimboPurchase& Instance() { return Get(); }
};
