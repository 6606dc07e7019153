/*
 * Fills the account page with the player's name, level, experience and server, and passes clicks
 * on to popups, the portal or the shared account helpers. A change of the player only marks the
 * page for a refresh; OnRefresh then reads the player data again, so the page keeps no copy that
 * could grow old.
 */
#include "View/GUI/GameConfig/GameConfigAccountPageUi.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "View/GUI/GameConfig/ServerChangeParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(GameConfigAccountPageUi)

static const PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

void GameConfigAccountPageUi::OnInit()
{
    _versionInfo->SetText(QvUtil::GetVersionText(true) + " " + AssetBundleConfig::BUNDLE_VERSION() + " "
        + QvApplication::GetDeviceId() + (QvApplication::isAlternativeStore() ? " ONE" : ""));
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
    _accountLinkFrameUi->Setup();
    Refresh();
}

void GameConfigAccountPageUi::OnRefresh(int)
{
    _userThumb->Setup(Player().portrait, Player().badge, IGuildManager::Get().GetMyNobility(), UserThumbUi::hidden, true);
    _playerName->SetText(PlayerText::ToPlain(Player().name));
    // The stored level counts from 0: lv 0 is shown as 1.
    _playerLv->SetText(std::to_string(Player().lv + 1));
    account::ShowExperience(_playerExp, _expGaugeBar);
    // Without an active server the label is hidden, so the text set next, which would end in a
    // bare colon, is not seen.
    _serverName->SetActive(!FrontInfo::activeServerName.empty());
    _serverName->SetText(Tr("서버_접속서버") + ":" + FrontInfo::activeServerName);
    RefreshUiLabels();
}

void GameConfigAccountPageUi::OnClickChagePlayerName()
{
    // The popup's result is ignored: the label takes whatever name the player data holds at that
    // moment.
    Open(
        PlayerNamePopupUiParam{
            .title = Tr("계정_이름"), .prevUserName = Player().name, .mode = PlayerNamePopupUiParam::Mode::PaidChange},
        [this](const PlayerNamePopupUiResult&) { _playerName->SetText(PlayerText::ToPlain(Player().name)); });
}

void GameConfigAccountPageUi::OnClickChangeServerBt()
{
    // With an empty list the popup would have no row to choose, so a toast takes its place.
    if (FrontInfo::receivedServerList.empty())
        return talk::Toast(Tr("There is no selectable server."));
    Open(ServerChangeParam{.currLoc = FrontInfo::activeServerLoc()});
}

void GameConfigAccountPageUi::OnClick_CsCodeCopy() { account::CopyCode(); }

void GameConfigAccountPageUi::OnClickOpenLicenseBt() { account::ShowWebPage("/customer/license/apache"); }

void GameConfigAccountPageUi::OnClickCreditBt() { Open(UiId::CreditUi); }

void GameConfigAccountPageUi::OnClickWithdrawFromTheGameBt()
{
    // Only the support code is dropped here; the other device settings stay. Without the Save the
    // old code would still be in the stored config.
    account::Remove(*this, [] {
        DeviceConfig::instance().csCode.clear();
        DeviceConfig::Save();
    });
}

void GameConfigAccountPageUi::OnClickLogoutBt()
{
    // Any answer but Ok leaves the session as it is. The callback captures nothing, so it does not
    // need the page to be open still.
    const Ref<MsgBoxUi> box = talk::ShowBox("", Tr("로그아웃_실행"), MsgBoxType::YesNo);
    if (box)
        box->SetResultCb([](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                IPortal::Get().Logout();
        });
}
