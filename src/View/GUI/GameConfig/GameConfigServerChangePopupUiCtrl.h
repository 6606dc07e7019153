#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/AccountLinkFrameUi.h"
#include "View/GUI/GameConfig/ServerChangeParam.h"
#include "View/GUI/GameConfig/ServerPlayerQueryMgr.h"

struct Server;

// A server in the list, with the player that the account has there.
class ServerInfoEntryUi : public Component {
public:
    void Setup(const Server& server, bool isSelected);
    void SetSelected(bool isSelected);

    void OnFrame() override;

private:
    void ShowPlayer(const std::optional<SearchAccountResult>& player);

    std::optional<WebRequest> _requestObj;    // the one for the server that it shows now
    Ref<Object> _backFrame, _backFrameOnSelected, _markNew;
    Ref<UILabel> _serverName, _utcOffset, _playerName;
    FIELDS_ON(ServerInfoEntryUi, Component, _backFrame, _backFrameOnSelected, _serverName, _utcOffset, _playerName, _markNew)
};

// Lets the player choose a server, and link his accounts first. Another server begins at the title.
class GameConfigServerChangePopupUiCtrl : public UiCtrlT<ServerChangeParam> {
public:
    void OnClickOK();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void OnClickServerListEntryUi(int index);
    void OnKelmoRelogined();
    void DoChangeServerAndClose(int newLocId);

    int _selectedLocId = 0;
    std::string _prevCsCode;
    Ref<UISmartButton> _closeBt, _okBt, _cancelBt;
    Ref<UIListView> _serverListView;
    Ref<AccountLinkFrameUi> _accountLinkFrameUi;
    Ref<UILabel> _csCode;
    FIELDS_ON(
        GameConfigServerChangePopupUiCtrl, UiCtrl, _closeBt, _okBt, _cancelBt, _serverListView, _accountLinkFrameUi, _csCode)
    METHODS(GameConfigServerChangePopupUiCtrl, OnClickOK)
};
