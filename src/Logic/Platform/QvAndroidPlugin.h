#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Value.h"
#include "Framework/Scene/MonoSingleton.h"
#include "Logic/Platform/PhoneBridge.h"
#include "Ports/IPortal.h"

struct InAppProductInfo;

// The bridge to the activity that hosts the game on an Android phone. Elsewhere nobody is called, and each question has a fixed
// answer.
class QvAndroidPlugin : public PersistentSingleton<QvAndroidPlugin, PhoneBridge> {
public:
    // ---- The device ----

    static std::string GetLanguage();
    static std::string GetLoc();    // where the player is. When the activity can't tell, the game ends
    static std::string GetDeviceAdid();
    static int64_t getTotalExternalMemorySize();    // bytes
    static void SetFrontVal(const std::string& val);
    static void SetClipBoard(const std::string& text);
    static void SendSMS(const std::string& title, const std::string& message);
    static void SendEmail(const std::string& title, const std::string& message);
    static constexpr bool IsPermissionGranted() { return true; }
    static void RegisterNotification(const std::string& title, const std::string& desc, int second, int pushId);
    static void UnregisterNotification(int pushId);
    static bool QuitApplication();    // the activity asks the player. False when there is none

    // ---- The account ----

    static void LoginKelmora();
    static void LogoutKelmora();
    static void Unregister();
    static void KelmoraLinking(IPortal::LinkingType type, IPortal::PortalLinkingResultCb linkingCb);
    static void GetKelmoraLinkingState();
    static void HealthCheckServer(int serverId);
    static void SetSDKLanguage(LangType langType);
    static bool GetDefaultPushStatus();
    static bool GetNightPushStatus();
    static void ToggleDefaultPushStatus();
    static void ToggleNightPushStatus();

    // ---- The store ----

    static bool isLoginedGoogle();
    static bool hasInstalledAndroidMarket();
    static void RequestAndroidProductInfo(const std::vector<std::shared_ptr<InAppProductInfo>>& infos);
    static void BuyInApp(const std::string& orderId, const std::string& productCode, const std::string& playerId);
    static void SendCouponNumber(const std::string& code);
    static inline std::string couponNumber;    // what the player typed last, for the activity

    // ---- Pages ----

    static void ShowLinkingPage();
    static void ShowIntroPage();
    static void ShowHelpPage();
    static void ShowSubscriptionPage();
    static void ShowWebPage(const std::string& url);
    static void ShowHomePage();
    static void ShowEventPage();
    static void ShowDeepPage();
    static void ShowAchievements();
    static void ShowLeaderBoard();
    static void ShowCommunityPage(int index);

    // ---- What the portal hears ----

    static void AchievementIncrement(const std::string& achievementId, int nIncrement);
    static void AchievementUnlock(const std::string& achievementId);
    static void SendPlayerInfo(const std::string& key, const std::string& value);
    static void SendPlayerInfos(const std::vector<std::string>& keys, const std::vector<std::string>& vals);
    static void SendCustomTracking(const std::string& trackingCode);
    static void KelmoraSendLog(const std::string& msg);

    // ---- What the activity tells ----

    void OnKelmoraInitialized(const std::string& result);
    void SetStateCheckVersion(const std::string&);    // the player has granted what the game needs
    void unloadAssetBundle(const std::string&);
    void ResponseAndroidProductInfo(const std::string& jsonStr);
    void ResponseAndroidPushState(const std::string& jsonStr);
    void GetGooglePlusLinking(const std::string& isLinked);

    void OnCreated() override;
    static void Destroy();    // lets the activity go

private:
    static bool HasActivity();
    static Value Call(std::string_view method, const Value::List& arguments = {});
    static Value Tell(std::string_view line, std::string_view method, const Value::List& arguments = {});    // and the log
    void OnScreenShot(const std::string& filePath) override;

    FIELDS_ON(QvAndroidPlugin, PhoneBridge)
    METHODS(QvAndroidPlugin, OnKelmoraInitialized, SetStateCheckVersion, unloadAssetBundle, ResponseAndroidProductInfo,
        ResponseAndroidPushState, GetGooglePlusLinking)
};
