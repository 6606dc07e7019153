/*
 * Lets the player move to another server and shows in each row which player the account has there.
 * A row starts a web request in Setup and polls it in OnFrame, while the popup keeps only the
 * chosen server's id, with 0 for no choice. OK stores the choice in the device config and, unless
 * the title is already up, goes there. A login with another account refreshes the list, so the
 * rows ask again.
 */
#include "View/GUI/GameConfig/GameConfigServerChangePopupUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IMainFrame.h"
#include "Ports/SceneId.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Title/TitleFlow.h"

#include <algorithm>

COMPONENT(GameConfigServerChangePopupUiCtrl)
COMPONENT(ServerInfoEntryUi)

// ---- A row ----

void ServerInfoEntryUi::Setup(const Server& server, bool isSelected)
{
    constexpr int newServer = 2;
    SetSelected(isSelected);
    _serverName->SetText(server.name);
    _utcOffset->SetText(Format("UTC{0:+#;-#;+0}", server.timezone));
    // `state` is tested by bit: 2 and 3 both show the mark, 1 does not.
    _markNew->SetActive(server.state & newServer);
    _playerName->SetText("Wait..");
    // Takes the place of a request still open from an earlier Setup, so a late reply for the
    // former server is not shown in this row.
    _requestObj = ServerPlayerQueryMgr::DoRequest(server.domain);
}

void ServerInfoEntryUi::SetSelected(bool isSelected)
{
    _backFrame->SetActive(!isSelected);
    _backFrameOnSelected->SetActive(isSelected);
}

void ServerInfoEntryUi::OnFrame()
{
    if (!_requestObj || !_requestObj->IsDone())
        return;
    // The member is emptied as the request is taken out, so a reply is handled once and the
    // following frames return early.
    const WebRequest request = *std::exchange(_requestObj, std::nullopt);
    ShowPlayer(ServerPlayerQueryMgr::ReadReply(request.GetReply()));
}

// No result is an error, while an empty name means that the account has no player there. The
// stored level counts from 0, so lv 4 is shown as Lv.5.
void ServerInfoEntryUi::ShowPlayer(const std::optional<SearchAccountResult>& player)
{
    if (!player)
        _playerName->SetText("Error");
    else if (player->name.empty())
        _playerName->SetText(Tr("플레이어_없음"));
    else
        _playerName->SetText(Format("{0} (Lv.{1})", PlayerText::ToPlain(player->name), player->lv + 1));
}

// ---- The popup ----

static bool IsOffered(int loc)
{
    const auto& servers = FrontInfo::receivedServerList;
    return std::ranges::find(servers, loc, &Server::locType) != servers.end();
}

void GameConfigServerChangePopupUiCtrl::OnTest()
{
    FrontInfo::BuildServerList({{.locType = 1, .name = "Ember Valley", .timezone = 9},
        {.locType = 2, .name = "Silver Coast", .state = 2, .timezone = -5}, {.locType = 3, .name = "Northern Lights"}});
    SetUiParam(ServerChangeParam{.currLoc = 1});
}

void GameConfigServerChangePopupUiCtrl::OnInit()
{
    // If the current server is no longer offered, nothing is chosen and OK stays disabled until a
    // row is clicked. This relies on no server having 0 as its locType.
    _selectedLocId = IsOffered(_uiParam->currLoc) ? _uiParam->currLoc : 0;
    _accountLinkFrameUi->Setup();
    _accountLinkFrameUi->onLinkUpdated = [] { QvDebug::Log("GameConfigServerChangePopupUiCtrl: link updated."); };
    _csCode->SetText("");
    Listen(TitleFlow::Get().onReLogin, [this] { OnKelmoRelogined(); });
    Refresh();
}

void GameConfigServerChangePopupUiCtrl::OnRefresh(int)
{
    // Kept for OnKelmoRelogined, which compares it to see whether the account is another one.
    _prevCsCode = FrontInfo::accountName();
    if (FrontInfo::isWhite())
        _csCode->SetText(_prevCsCode);
    _serverListView->Rows<ServerInfoEntryUi>(
        FrontInfo::receivedServerList,
        [this](ServerInfoEntryUi& row, const Server& server) { row.Setup(server, server.locType == _selectedLocId); },
        [this](ServerInfoEntryUi&, int index) { OnClickServerListEntryUi(index); });
    // The player may leave without choosing only if the choice is not forced and his current
    // server is still in the list. Otherwise both ways out are hidden.
    const bool mayLeave = !_uiParam->forceSelection && IsOffered(_uiParam->currLoc);
    _closeBt->SetActive(mayLeave);
    _cancelBt->SetActive(mayLeave);
    _okBt->SetButtonEnabled(_selectedLocId != 0);
}

void GameConfigServerChangePopupUiCtrl::OnClickServerListEntryUi(int index)
{
    _selectedLocId = FrontInfo::receivedServerList.at(size_t(index)).locType;
    // The frames are switched directly, because a Refresh would run Setup on the rows and send
    // their requests again.
    for (const Ref<UIListEntry>& entry : _serverListView->GetVisibleEntries<UIListEntry>())
        layouts::FindPart<ServerInfoEntryUi>(entry->GetObject())->SetSelected(entry->index == index);
    _okBt->SetButtonEnabled(true);
}

void GameConfigServerChangePopupUiCtrl::OnClickOK()
{
    // Choosing the server already in use closes the popup without a result and saves nothing.
    if (_selectedLocId == _uiParam->currLoc)
        return Close();
    // At the title there is no game to leave, so no question is asked.
    if (_uiParam->isTitleUi)
        return DoChangeServerAndClose(_selectedLocId);
    const Ref<MsgBoxUi> box = talk::ShowBox(Tr("알림"), Tr("서버_변경_알림"), MsgBoxType::OkCancel);
    if (box)
        box->SetResultCb([popup = Ref(this)](const UiResult& result) {
            // The popup may be gone when the answer comes, so it is tested before its choice is
            // read.
            if (popup && result.btId == ButtonId::Ok)
                popup->DoChangeServerAndClose(popup->_selectedLocId);
        });
}

void GameConfigServerChangePopupUiCtrl::DoChangeServerAndClose(int newLocId)
{
    DeviceConfig::instance().SetServerLoc(newLocId);
    DeviceConfig::Save();
    // Asked before Close, so that nothing after the closing touches this popup; the last step
    // needs only this local value.
    const bool isAtTitle = GuiManager::Get().GetCurrMainUiId() == UiId::LiveTitleSceneMainUi;
    Close(ServerChangeResult{{ButtonId::Ok}, newLocId});
    if (!isAtTitle)
        IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
}

// Another account may have another player on each server.
void GameConfigServerChangePopupUiCtrl::OnKelmoRelogined()
{
    QvDebug::Log("GameConfigServerChangePopupUiCtrl: logged in again.");
    // With the same account the rows are still right, and skipping the refresh spares a request
    // for each. The link frame is updated either way, as links can change while the account stays
    // the same.
    if (FrontInfo::accountName() != _prevCsCode)
        Refresh();
    _accountLinkFrameUi->RefreshState();
}
