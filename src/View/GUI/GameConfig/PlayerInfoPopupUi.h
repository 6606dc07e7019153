/*
 * Declares the profile popup, which draws itself from the shared player data and keeps hardly any
 * state of its own. The public handlers belong to its buttons, and the private helpers carry out
 * what they begin. _isEditing links the two halves: it decides whether a refresh may touch the
 * introduction.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Entity/Account.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/AccountLinkFrameUi.h"
#include "View/GUI/GameConfig/AccountTools.h"
#include "View/GUI/Slots/UserThumbUi.h"

// The player's profile: what others see of him, and his account.
class PlayerInfoPopupUi : public UiCtrl {
public:
    // Each of these handlers is listed in METHODS below, so one that is renamed, added or removed
    // must be changed there too.
    void OnClickChagePlayerName();
    void OnClickIconChangeBt();
    void OnClickGotoKingdomBt();
    void OnClick_ChangeIntroduce();
    void OnClick_CancelIntroduce();
    void OnClick_ConfirmIntroduce();
    void OnClick_CsCodeCopy();
    void OnClick_LinkedGoogle();
    void OnClick_LinkedFaceBook();
    void OnClickCustomerCareCenterBt() { IPortal::Get().ShowHelpPage(); }
    void OnClickCreditBt();
    void OnClickWithdrawFromTheGameBt();

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void EditIntroduction(bool isEditing);
    void ShowIntroduction();
    // The popup is the picker to close on the reply; it may have gone by then, so it is tested
    // first.
    void SendIcon(const Ref<UiCtrl>& popup, int portraitId);
    // Needs no instance. The question is a text key that goes through Tr, not the text itself.
    static void Link(IPortal::LinkingType type, IdType ownLogin, bool isLinked, std::string_view question);

    // Changed only by EditIntroduction, which sets the buttons and the veil to match.
    bool _isEditing = false;
    Ref<UILabel> _versionInfo, _bundleVersion, _playerName, _playerLv, _playerExp, _kingdom;
    Ref<UserThumbUi> _userThumb;
    Ref<UIProgressBar> _expGaugeBar;
    Ref<UISmartButton> _changeIntroduceBt, _cancelIntroduceBt, _confirmIntroduceBt;
    Ref<UIInput> _input;
    Ref<Object> _inputVeil;    // takes the touches while the text is not being edited
    FIELDS_ON(PlayerInfoPopupUi, UiCtrl, _versionInfo, _bundleVersion, _playerName, _playerLv, _playerExp, _kingdom, _userThumb,
        _expGaugeBar, _changeIntroduceBt, _cancelIntroduceBt, _confirmIntroduceBt, _input, _inputVeil)
    METHODS(PlayerInfoPopupUi, OnClickChagePlayerName, OnClickIconChangeBt, OnClickGotoKingdomBt, OnClick_ChangeIntroduce,
        OnClick_CancelIntroduce, OnClick_ConfirmIntroduce, OnClick_CsCodeCopy, OnClick_LinkedGoogle, OnClick_LinkedFaceBook,
        OnClickCustomerCareCenterBt, OnClickCreditBt, OnClickWithdrawFromTheGameBt)
};
