/*
 * Declares a page of letters and the row that shows one of them. The page keeps its letters as
 * shared pointers, with the selected and the last opened ones as further pointers, and a row is
 * given its letter together with a Look. The static senders need no page: they take a letter or
 * mail numbers and answer through the callback they are given.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UIToggle.h"
#include "Entity/Mail.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Mail/MailMainUi.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

class MailEntryUiCtrl : public UIListEntry {
public:
    // Selection and focus are state of the page (_selectedMails, _focusedMail), so they reach the
    // row beside the Mail. Both are off unless set.
    struct Look {
        bool isSelected = false, isFocused = false;
        Color frame;
    };
    void UpdateWith(const Mail& mail, const Look& look);

private:
    Ref<UISprite> _bgFrame;
    Ref<UILabel> _sender, _context, _recvtime, _expiretime;
    Ref<RewardEntryUiCtrl> _rewardEntryUi;
    Ref<Object> _check, _focused;
    FIELDS_ON(MailEntryUiCtrl, UIListEntry, _bgFrame, _sender, _context, _recvtime, _expiretime, _rewardEntryUi, _check, _focused)
};

// The letters that pass a filter. They are opened here, their gifts taken and many of them deleted at once.
class MailReadPageUi : public UiCtrl {
public:
    using OnRewards = std::function<void(const std::vector<Reward>& rewards)>;
    // For a gift that leaves a choice, with what the player has chosen.
    static void SendMailAccept(const Mail& mail, int chosenItemId, OnRewards onEnd);
    static void SendMailAccept(std::vector<int64_t> mailNos, OnRewards onEnd);
    static void SendMailRemove(std::vector<int64_t> mailNos, std::function<void()> onEnd);

    void ShowMails(int filter);    // 0: all, 1: of the kingdom, 2: with gifts

    // What the open letter's buttons do
    void OnClickItemRecvBt(const std::shared_ptr<Mail>& mail);
    void OnClickAcceptBt(int64_t mailNo);
    // Rejecting has no path of its own, so a change to OnClickRemoveBt changes this button too.
    void OnClickRejectBt(int64_t mailNo) { OnClickRemoveBt(mailNo); }
    void OnClickRemoveBt(int64_t mailNo);

    void OnClickSelectBt();
    void OnClickCancelBt() { SetDeleteMode(false); }
    void OnClickCheckAllBt();
    void OnClickExcuteBt();
    void OnClickItemRecvAllBt();
    void OnClickHelpBt() { MailMainUi::ShowHelp(); }

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void SetDeleteMode(bool isOn);
    void OnClickMail(const std::shared_ptr<Mail>& mail);
    void OpenMail(const std::shared_ptr<Mail>& mail);
    void CloseContextPopup();

    Ref<UIListView> _mainListView;
    Ref<UILabel> _mailCount;
    Ref<UIToggle> _checkAll;
    Ref<Object> _selectBt, _deletePart, _emptyMark;
    Ref<UISmartButton> _excuteAllBt;

    int _filter = 0;
    // Both lists share ownership of their letters, so a selected letter stays alive even when
    // _mails is filled anew.
    std::vector<std::shared_ptr<Mail>> _mails, _selectedMails;
    std::shared_ptr<Mail> _focusedMail;    // the last that was opened
    bool _isDeleteMode = false;
    Ref<UiCtrl> _contextPopup;
    // The filter, the letters, the mode and _contextPopup are not listed here. METHODS names the
    // click handlers without arguments; those that take a letter or its number are left out.
    FIELDS_ON(MailReadPageUi, UiCtrl, _mainListView, _mailCount, _checkAll, _selectBt, _deletePart, _emptyMark, _excuteAllBt)
    METHODS(
        MailReadPageUi, OnClickSelectBt, OnClickCancelBt, OnClickCheckAllBt, OnClickExcuteBt, OnClickItemRecvAllBt, OnClickHelpBt)
};
