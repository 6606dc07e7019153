/*
 * Fills the two sort buttons and their menus, and passes on what is chosen. A click in a menu only
 * closes it and calls the owner's callback; the base buttons keep their text until the owner calls
 * SetSortTypeIdx or SetSortDirIdx. The captions have to be set before SetSortTypeIdx, which looks
 * its text up among them with at().
 */
#include "View/GUI/Items/InvenSortMenuUiCtrl.h"

#include "Engine/Base/Numbers.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Text/Format.h"

COMPONENT(InvenSortMenuUiCtrl)

void InvenSortMenuUiCtrl::SetSortTypeCaptions(std::vector<std::string> captions)
{
    Require(captions.size() <= _sortTypeCandyBts.size(), "SortType Cnt Mismatch.");
    _sortTypeCaptions = std::move(captions);
    for (size_t i = 0; i < _sortTypeCandyBts.size(); i++) {
        _sortTypeCandyBts[i]->SetActive(i < _sortTypeCaptions.size());
        if (i < _sortTypeCaptions.size())
            _sortTypeCandyBts[i]->SetText(_sortTypeCaptions[i]);
    }
}

void InvenSortMenuUiCtrl::SetSortTypeIdx(int idx)
{
    _sortTypeIdx = idx;
    _sortTypeBt->SetText(_sortTypeCaptions.at(size_t(idx)));
}

void InvenSortMenuUiCtrl::SetSortDirIdx(int idx)
{
    _sortDirIdx = idx;
    _sortDirBt->SetText(idx == 0 ? "▲" : "▼");
}

// An id that is no number gives -1, which the menu of directions drops.
static int GetClickedIdx() { return int(ParseInt(UISmartButton::current->_btId).value_or(-1)); }

void InvenSortMenuUiCtrl::OnClickSortDirCandyBt()
{
    const int idx = GetClickedIdx();
    _sortDirCandyButtonsGo->SetActive(false);
    if (idx != -1 && onSortMenuDirChanged)
        onSortMenuDirChanged(idx);
}

void InvenSortMenuUiCtrl::OnClickSortTypeCandyBt()
{
    const int idx = GetClickedIdx();
    _sortTypeCandyButtonsGo->SetActive(false);
    if ((idx != -1 || _bAllowBaseButton) && onSortMenuTypeChanged)
        onSortMenuTypeChanged(idx);
}
