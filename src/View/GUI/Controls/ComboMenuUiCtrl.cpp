/*
 * Shows captions on a fixed set of menu buttons and tells the owner which one was touched.
 */
#include "View/GUI/Controls/ComboMenuUiCtrl.h"

#include "Engine/Base/Numbers.h"
#include "Framework/Log/ExceptionUtil.h"

COMPONENT(ComboMenuUiCtrl)

void ComboMenuUiCtrl::SetComboTypeCaptions(std::vector<std::string> captions)
{
    Require(captions.size() <= _ComboTypeCandyBts.size(), "ComboType Cnt Mismatch.");
    _ComboTypeCaptions = std::move(captions);
    // Spare buttons are hidden: 3 captions on 5 buttons leave the last two out.
    for (size_t i = 0; i < _ComboTypeCandyBts.size(); i++) {
        _ComboTypeCandyBts[i]->SetActive(i < _ComboTypeCaptions.size());
        if (i < _ComboTypeCaptions.size())
            _ComboTypeCandyBts[i]->SetText(_ComboTypeCaptions[i]);
    }
}

void ComboMenuUiCtrl::SetComboTypeIdx(int idx)
{
    _ComboTypeIdx = idx;
    // The captions must be set before; at() throws on an index without one.
    _ComboTypeBt->SetText(_ComboTypeCaptions.at(size_t(idx)));
}

void ComboMenuUiCtrl::OnClickSortTypeBt()
{
    if (!bForceInactive)
        _ComboTypeCandyButtonsGo->SetActive(true);
}

void ComboMenuUiCtrl::OnClickSortTypeCandyBt()
{
    // The button's id holds its index as text, and an unreadable id becomes -1. The menu closes
    // before the callback runs.
    const int idx = int(ParseInt(UISmartButton::current->_btId).value_or(-1));
    _ComboTypeCandyButtonsGo->SetActive(false);
    if ((idx != -1 || _bAllowBaseButton) && onComboMenuTypeChanged)
        onComboMenuTypeChanged(idx);
}
