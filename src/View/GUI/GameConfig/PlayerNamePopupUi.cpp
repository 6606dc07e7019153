/*
 * Asks for a name, checks it on the client and sends it to the server. OnInit fits the window to
 * the mode, which also decides on the price and on some of the checks. OnClickOkBt trims the
 * input, has FindFault judge it and sends it only if no fault came back. TakeName closes the popup
 * once the server has accepted.
 */
#include "View/GUI/GameConfig/PlayerNamePopupUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/Common/GameConst.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Ports/IScreens.h"
#include "Protocol/PlayerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(PlayerNamePopupUi)

static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

void PlayerNamePopupUi::OnTest()
{
    SetUiParam(PlayerNamePopupUiParam{.title = Tr("계정_이름"), .prevUserName = "Ember", .mode = Mode::PaidChange});
}

void PlayerNamePopupUi::OnInit()
{
    _mode = _uiParam->mode;
    _title->SetText(_uiParam->title);
    // After an automatic name the field starts empty, and the made name is put in only by
    // OnClickAutoGen.
    if (_mode != Mode::ChangeAfterAutoCreate)
        _userName->SetValue(_uiParam->prevUserName);
    _caution->SetText(
        _mode == Mode::PaidChange ? Tr("유저이름변경_주의사항", MiscDB::Get().playerRenameCost()) : Tr("유저이름생성_주의사항"));
    _autoGenBt->SetActive(_mode == Mode::ChangeAfterAutoCreate);
    _closeBt->SetActive(_mode == Mode::PaidChange);
}

void PlayerNamePopupUi::OnClickAutoGen() { _userName->SetValue(_uiParam->prevUserName); }

void PlayerNamePopupUi::OnClickOkBt()
{
    if (IsWaiting())
        return;
    const std::string name = QvUtil::Trim(_userName->GetValue());
    // An empty name passes by the price check, so that the player hears of the missing name
    // instead of landing in the shop. Cash equal to the cost is enough.
    if (!name.empty() && _mode == Mode::PaidChange && Player().cash() < MiscDB::Get().playerRenameCost())
        return IScreens::Get().GotoRubyShop();
    const std::string fault = FindFault(name);
    if (fault.empty())
        SendCreateNameRequest(name);
    else
        talk::Tell(fault, Tr("에러"));
}

std::string PlayerNamePopupUi::FindFault(const std::string& name) const
{
    if (name.empty())
        return Tr("이름_없음_경고");
    // This must come before the banned words, which would otherwise refuse the game's own name.
    if (_mode == Mode::ChangeAfterAutoCreate && name == _uiParam->prevUserName)
        return {};    // the name that the game has made has signs that players may not use
    std::string bannedWord;
    switch (BannedWordsManager::Get().IsContained_BannedWord_All(BannedWordsType::Name, name, bannedWord)) {
    case BannedWordsCheckResult::WrongWordsFound: return Tr("입력_오류_부적절한단어");
    case BannedWordsCheckResult::WrongCharactersFound: return Tr("입력_오류_특수문자");
    case BannedWordsCheckResult::BannedWordsFound: return Tr("입력_오류_금칙어") + "\\n[ffffff][" + bannedWord + "]";
    case BannedWordsCheckResult::OK: break;
    }
    // The limit is on the weighted length, not the count of letters, and a name of exactly
    // MaxNameBytes still passes.
    const int weight = QvUtil::CalcTextWeightLength(name);
    QvDebug::Log("name bytes:" + std::to_string(weight));
    if (weight > GameConst::MaxNameBytes)
        return Tr("이름_오류_글자수초과");
    // Only a paid change refuses the present name, so nobody pays for the name he has.
    return _mode == Mode::PaidChange && name == Player().name ? Tr("이름_오류_이름동일") : "";
}

void PlayerNamePopupUi::SendCreateNameRequest(const std::string& newName)
{
    talk::Send(*this, NetChangePlayerName(newName, _mode != Mode::PaidChange),
        [this, newName](DefaultResult&) { TakeName(newName); },
        {{ErrorCode::PlayerNameAlreadyExist, [] { talk::ShowBox("", Tr("이미_사용중_이름")); }}});
}

void PlayerNamePopupUi::TakeName(const std::string& newName)
{
    // Read before Close, so that nothing of the popup is needed after it.
    const bool isPaid = _mode == Mode::PaidChange;
    Close(PlayerNamePopupUiResult{{ButtonId::Ok}, newName});
    if (isPaid)
        talk::ShowBox("", Tr("이름_변경_완료"));
    IPortal::Get().SendPlayerInfos();
    Player().isCreateName = false;
    IPortal::Get().SendCustomTracking("Creat_character");
}
