/*
 * Shows the player's profile and sends the changes that he makes to it. OnRefresh redraws
 * everything from the shared player and guild data, and runs again whenever either reports a
 * change. The introduction has two states, switched by EditIntroduction: filtered and veiled, or
 * raw and open for writing. Name and portrait are chosen in popups of their own, which answer
 * through callbacks, while the account buttons hand over to the account helpers.
 */
#include "View/GUI/GameConfig/PlayerInfoPopupUi.h"

#include "Bundle/AssetBundleConfig.h"
#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/PlayerCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/PlayerIconChangePopupUi.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(PlayerInfoPopupUi)

static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }

void PlayerInfoPopupUi::OnInit()
{
    _versionInfo->SetText(QvUtil::GetVersionText());
    const std::string& bundle = AssetBundleConfig::BUNDLE_VERSION();
    _bundleVersion->SetText(bundle == "0" ? "" : bundle);    // none was ever loaded
    Listen(LogicEvents::onPlayerModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    EditIntroduction(false);
    Refresh();
}

// Doesn't overwrite the introduction while the player is writing it.
void PlayerInfoPopupUi::OnRefresh(int)
{
    if (!_isEditing)
        ShowIntroduction();
    _userThumb->Setup(Player().portrait, Player().badge, IGuildManager::Get().GetMyNobility(), UserThumbUi::hidden, true);
    _playerName->SetText(PlayerText::ToPlain(Player().name));
    // The stored level counts from 0, so 0 is shown as 1; the kingdom's level below works the same
    // way.
    _playerLv->SetText(std::to_string(Player().lv + 1));
    account::ShowExperience(_playerExp, _expGaugeBar);
    const IGuildManager& guild = IGuildManager::Get();
    _kingdom->SetText(guild.isJoined() ? Format("{0} (Lv.{1})", PlayerText::ToPlain(guild.guildName()), guild.status().lv + 1)
                                       : Tr("왕국_미가입"));
    RefreshUiLabels();
}

// ---- The introduction ----

void PlayerInfoPopupUi::EditIntroduction(bool isEditing)
{
    // The flag and the controls change together here, so that OnRefresh and the buttons agree on
    // the state.
    _isEditing = isEditing;
    _inputVeil->SetActive(!isEditing);
    _changeIntroduceBt->SetActive(!isEditing);
    _cancelIntroduceBt->SetActive(isEditing);
    _confirmIntroduceBt->SetActive(isEditing);
}

void PlayerInfoPopupUi::ShowIntroduction()
{
    _input->SetValue(BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, Player().intro));
}

// The stored text, without the asterisks that all see.
void PlayerInfoPopupUi::OnClick_ChangeIntroduce()
{
    // From here on a refresh leaves the field alone, so an event can't wipe out what the player
    // writes.
    EditIntroduction(true);
    _input->SetValue(Player().intro);
    _input->SetSelected(true);
}

void PlayerInfoPopupUi::OnClick_CancelIntroduce()
{
    // The flag must be off before the refresh. Otherwise ShowIntroduction is skipped and the
    // discarded draft stays in the field.
    EditIntroduction(false);
    Refresh();
}

void PlayerInfoPopupUi::OnClick_ConfirmIntroduce()
{
    if (IsWaiting())
        return;
    // The callback keeps a copy, so the text stored is the one that was sent, even if the field
    // has changed since. Editing ends only there, and the draft stays open until then.
    const std::string text = _input->GetValue();
    talk::Send(*this, NetChangePlayerIntro(text), [this, text](DefaultResult&) {
        Player().intro = text;
        EditIntroduction(false);
        Refresh();
    });
}

// ---- Name, portrait, kingdom ----

void PlayerInfoPopupUi::OnClickChagePlayerName()
{
    Open(
        PlayerNamePopupUiParam{
            .title = Tr("계정_이름"), .prevUserName = Player().name, .mode = PlayerNamePopupUiParam::Mode::PaidChange},
        [this](const PlayerNamePopupUiResult&) { Refresh(); });
}

void PlayerInfoPopupUi::OnClickIconChangeBt()
{
    const Ref<UiCtrl> popup = Open(UiId::PlayerIconChangePopupUi);
    // No callback is set if the popup didn't open or is of another type. The callback holds a
    // reference to the profile and tests it, since the profile may be gone by the time of the
    // click.
    if (auto* icons = dynamic_cast<PlayerIconChangePopupUi*>(popup.Get()))
        icons->cbClickedButton = [profile = Ref(this), popup](int portraitId) {
            if (profile)
                profile->SendIcon(popup, portraitId);
        };
}

void PlayerInfoPopupUi::SendIcon(const Ref<UiCtrl>& popup, int portraitId)
{
    // The value for no change sends nothing and leaves the picker open, as does a click during a
    // pending request.
    if (portraitId == UserThumbUi::unchanged || IsWaiting())
        return;
    talk::Send(*this, NetChangeIcon(portraitId), [popup](ChangeIconResult&) {
        if (popup)
            popup->Close();
    });
}

void PlayerInfoPopupUi::OnClickGotoKingdomBt()
{
    constexpr int kingdom = 12;
    Close();
    IShortcutManager::Get().GoTo(kingdom);
}

// ---- The account ----

void PlayerInfoPopupUi::OnClick_CsCodeCopy() { account::CopyCode(); }

void PlayerInfoPopupUi::OnClick_LinkedGoogle()
{
    Link(IPortal::LinkingType::LINKINGTYPE_GOOGLEPLUSORGAMECENTER, IdType::GOOGLE, IPortal::Get().GetLinks().google, "구글_연동");
}

void PlayerInfoPopupUi::OnClick_LinkedFaceBook()
{
    Link(IPortal::LinkingType::LINKINGTYPE_FACEBOOK, IdType::FACEBOOK, IPortal::Get().GetLinks().facebook, "페이스북_연동");
}

// Who logged in with that very account has nothing to link.
void PlayerInfoPopupUi::Link(IPortal::LinkingType type, IdType ownLogin, bool isLinked, std::string_view question)
{
    // The checks run from the strongest to the weakest: off mobile nothing can be linked, one's
    // own login needs no link, and an account already linked goes on without a question. Only a
    // new link asks first.
    if (!QvApplication::IsMobile())
        return account::TellUnavailable();
    if (DeviceConfig::instance().idType == int(ownLogin))
        return;
    if (isLinked)
        return accountlinks::Link(type);
    const Ref<MsgBoxUi> box = talk::ShowBox(Tr("알림"), Tr(question), MsgBoxType::OkCancel);
    // The callback keeps the type alone and nothing of this popup, so it still works if the
    // profile closes before the answer.
    if (box)
        box->SetResultCb([type](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                accountlinks::Link(type);
        });
}

void PlayerInfoPopupUi::OnClickCreditBt() { Open(UiId::CreditUi); }

void PlayerInfoPopupUi::OnClickWithdrawFromTheGameBt()
{
    // The device's settings are not reset here: the reset is handed over as a callback for
    // account::Remove to run.
    account::Remove(*this, [] { DeviceConfig::Reset(); });
}
