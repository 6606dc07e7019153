/*
 * Declares a page that writes one letter to several guild members, and the row that stands for a
 * member in its list.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UIToggle.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Mail/MailMainUi.h"

class MailReceiverRow : public UIListEntry {
public:
    // Both parts are public because the page fills them itself in its row callback.
    Ref<UILabel> _name;
    Ref<UIToggle> _toggle;
    FIELDS_ON(MailReceiverRow, UIListEntry, _name, _toggle)
};

// Writes to members of the own guild.
class MailWritePageUi : public UiCtrl {
public:
    void OnClickCheckAllBt();
    void OnClickSendBt();
    void OnClickHelpBt() { MailMainUi::ShowHelp(); }

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void TakeMembers();
    void ToggleMember(size_t index);
    void ShowCount();

    Ref<UIListView> _mainListView;
    Ref<UIInput> _title, _body;
    Ref<UILabel> _checkedCount;
    Ref<UIToggle> _checkAll;
    // _receiverList gives the order of the rows. _selectedMembers holds names copied from it, in
    // the order they were chosen.
    std::vector<std::string> _receiverList, _selectedMembers;
    FIELDS_ON(MailWritePageUi, UiCtrl, _mainListView, _title, _body, _checkedCount, _checkAll)
    METHODS(MailWritePageUi, OnClickCheckAllBt, OnClickSendBt, OnClickHelpBt)
};
