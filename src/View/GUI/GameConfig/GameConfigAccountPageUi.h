/*
 * Declares the account page, with its click handlers and the widgets that OnInit and OnRefresh
 * fill. Two handlers go straight to the portal.
 */
#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/GameConfig/AccountLinkFrameUi.h"
#include "View/GUI/GameConfig/AccountTools.h"
#include "View/GUI/Slots/UserThumbUi.h"

// Who plays, on which server, and what he can do with his account.
class GameConfigAccountPageUi : public UiCtrl {
public:
    // The METHODS list below repeats the names of these handlers, so a rename has to be made there
    // too.
    void OnClickChagePlayerName();
    void OnClickChangeServerBt();
    void OnClick_CsCodeCopy();
    void OnClickGameGuideBt() { IPortal::Get().ShowHomePage(); }
    void OnClickCustomerCareCenterBt() { IPortal::Get().ShowHelpPage(); }
    void OnClickCreditBt();
    void OnClickOpenLicenseBt();
    void OnClickWithdrawFromTheGameBt();
    void OnClickLogoutBt();

    void OnInit() override;
    // The flags are ignored: each call goes through the player and server widgets as a whole.
    void OnRefresh(int flags) override;

private:
    // _versionInfo is written once in OnInit; OnRefresh sees to the others.
    Ref<UILabel> _versionInfo, _playerName, _playerLv, _playerExp, _serverName;
    Ref<UserThumbUi> _userThumb;
    Ref<UIProgressBar> _expGaugeBar;
    // Set up once in OnInit; a refresh leaves it alone.
    Ref<AccountLinkFrameUi> _accountLinkFrameUi;
    FIELDS_ON(GameConfigAccountPageUi, UiCtrl, _versionInfo, _playerName, _playerLv, _playerExp, _serverName, _userThumb,
        _expGaugeBar, _accountLinkFrameUi)
    METHODS(GameConfigAccountPageUi, OnClickChagePlayerName, OnClickChangeServerBt, OnClick_CsCodeCopy, OnClickGameGuideBt,
        OnClickCustomerCareCenterBt, OnClickCreditBt, OnClickOpenLicenseBt, OnClickWithdrawFromTheGameBt, OnClickLogoutBt)
};
