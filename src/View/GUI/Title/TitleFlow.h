#pragma once
#include "Engine/Base/Delegate.h"
#include "Entity/Account.h"
#include "Net/NetError.h"

#include <functional>
#include <optional>

// A step on the way from the title to the realm.
ENUM(TitleState, int, None, Init, WaitKelmoraInit, CheckTerms, CheckPermission, CheckLanguage, CheckVersion, CheckBundleVersion,
    Downloading, CheckCBNS, CheckServerLocation, TitleAnimation, KelmoraLogin, KelmoHealthCheck, Ready, GameServerLogin,
    CreatePlayer, GetPlayerStatus, EnterHome)

// Takes the player from the title to the realm: portal, language, version, patch, server, login, player. It outlives the title's
// screen, because a new player fights a battle in between; the screen only shows where it stands and passes on touches.
//
// Each step that fails shows what happened and a way on.
class TitleFlow : public Tracked {
public:
    static TitleFlow& Get();

    void Begin();           // a title screen has opened
    void ReInitialize();    // from the first step, in the same screen
    void Update(float seconds);

    TitleState GetState() const { return _state; }
    const std::string& GetStatus() const { return _status; }    // one line for developers
    const std::optional<CheckVersionResult>& GetVersion() const { return _version; }
    std::string GetServerName() const;    // where the player is, or would be
    static bool HasFrontServer();         // without one a touch begins the game of one's own on this device

    // ---- While it is ready ----

    void OnClickTouchScreen();
    void OnClickServerSelectBt();
    void OnClickLangSelectBt();

    void DoKelmoReLogin();    // the portal wants it

    Event<> onChanged;    // state, names or versions
    Event<> onVersionChecked;
    Event<> onReLogin;    // for whoever shows the account

private:
    using Callback = std::function<void()>;

    void ChangeState(TitleState state, bool force = false);
    void OnEnterState(TitleState state);
    void SetStatus(std::string text);
    void CheckPermissions();
    // Does something only if the flow has not gone on meanwhile: replies may come late.
    template<class F> auto InThisState(F then)
    {
        return [this, entry = _entry, then](auto&&... values) {
            if (entry == _entry)
                then(std::forward<decltype(values)>(values)...);
        };
    }

    // TitleFlowVersion.cpp
    void ProcessCheckVersion();
    void SendCheckVersion(std::function<void(const NetError* error)> onEnd);
    void TakeVersion(const CheckVersionResult& result);
    void Handle502Error();
    void TellMaintenanceTime() const;
    void OnCheckBundleVersion();
    void ShowTooOld();
    void CheckNeedBundlePatch(std::function<void(bool needDownload)> onComplete);
    void ProcessDownloading();
    void ProcessCheckCBNS();
    void CheckServerLocation();
    void ShowLocationSelectUi(bool hideCancelBt, std::function<void(bool isChanged)> onComplete);
    void ShowLanguageSelectUi(Callback onComplete);
    std::string ResolveServerName(int location) const;
    void ShowServerChanged() const;
    void ChangeServerAndCheckVersion(TitleState next);    // no server yet: the player must choose one

    // TitleFlowLogin.cpp
    void DoKelmoraLogin(std::function<void(bool isOk)> onComplete);
    void ProcessReady();
    void ProcessGameServerLogin();
    void ProcessCreatePlayer();
    static void WelcomeNewPlayer(Callback onComplete);
    static void PlayDemoBattleAndIntro(Callback onComplete);
    void ProcessGetPlayerStatus();
    void GoBackToReady();
    void EnterHome();
    static void StartOffline();

    TitleState _state = TitleState::None, _checkVersionNextState = TitleState::None;
    int _entry = 0;          // counts entries into states
    float _stateTime = 0;    // unscaled seconds in the present one
    bool _isFirst = true;    // the patch has not been decided yet
    std::string _status;
    std::optional<CheckVersionResult> _version;
};
