#pragma once
#include "Ports/IPortal.h"

#include <optional>

// The player's money and other coins, as the portal shows them to whoever helps him.
struct PlayerInfoUserData {
    int mileage = 0, guildCoin = 0, arenaCoin = 0, ancientCoin = 0;
    FIELDS(PlayerInfoUserData, mileage, guildCoin, arenaCoin, ancientCoin)
};

// The portal, through the bridge of the phone that the game runs on. Answers come from the bridges. Elsewhere pages open in the
// browser as far as they can, and nothing else happens.
class PortalLogic final : public IPortal {
public:
    static PortalLogic& Get();
    static PortalLogic& Instance() { return Get(); }

    std::string sdkInitResult;    // "success", what failed, or empty: the portal hasn't answered yet

    void DeviceLog(std::string_view str) override;
    void KelmoraInit() override;
    std::string GetInitResult() const override;
    bool NeedsLogin() const override;
    const Session* GetSession() const override { return _enable ? &_session : nullptr; }
    void ForgetSession() override { _enable = false; }
    void Login(LoginCallback callee) override;
    void Logout() override;
    void HealthCheckServer(int serverId) override;

    Links GetLinks() const override { return _links; }
    void AskForLinks() override;
    void Link(LinkingType type, PortalLinkingResultCb callback) override;
    void Unregister(UnregisterCallback callee) override;

    bool GetDefaultPushStatus() const override;
    bool GetNightPushStatus() const override;
    void ToggleDefaultPushStatus(PortalTogglePushResultCb callback) override;
    void ToggleNightPushStatus(PortalTogglePushResultCb callback);

    void BuyInApp(const PortalOrderInfo& order, BuyCallback callee) override;
    void SendCouponNumber(const std::string& code) override;

    void SendPlayerInfo(const std::string& key, const std::string& value);
    void SendPlayerInfos() override;
    void SendErrorReport(const PortalErrorReport& report) override;
    void SendCustomTracking(std::string_view trackingCode) override;
    void KelmoraSendTracking(const std::string& trackingCode);
    void SendCustomTrackingCode(std::string_view trackingName);
    void SetSDKLanguage(LangType langType) override;
    void SetSDKLanguage();
    void AchievementUnlock(const std::string& achievementId) override;
    void AchievementIncrement(const std::string& achievementId, int nIncrement) override;

    void ShowIntroPage() override;
    void ShowHomePage() override;
    void ShowEventPage();
    void ShowDeepPage() override;
    void ShowHelpPage() override;
    void ShowSubscriptionPage() override;
    void ShowLinkingPage();
    void ShowCommunityPage(int index) override;
    void ShowWebPage(const std::string& url) override;
    void ShowAchievements() override;
    void ShowLeaderBoard();
    bool QuitApplication() override;

    // ---- What the bridges hear ----

    void LoginResult(bool success, std::string_view result);
    void UnregisterResult(const std::string& message);
    void BuyInAppResult(bool success, const std::string& message);
    void ExpectLinkingResult(PortalLinkingResultCb callback) { _linkingResultCb = std::move(callback); }
    void LinkingResult(const std::string& message);
    void SetLinked(bool Links::*account, LinkingType type, std::string_view isLinked);
    void TogglePushResult();

private:
    Session _session;
    bool _enable = false;    // a login succeeded
    Links _links;
    std::optional<PortalOrderInfo> _currentOrder;    // until the store has answered

    LoginCallback _loginCallee;
    BuyCallback _buyInappCallee;
    UnregisterCallback _unregisterCallee;
    PortalLinkingResultCb _linkingResultCb;
    PortalTogglePushResultCb _togglePushResultCb;
};
