/*
 * Passes the choices of two combo menus on to the owner's callbacks. It doesn't mark a choice by
 * itself: the owner calls the setters once it accepts one.
 */
#include "View/GUI/Item/InvenSortMenuUiCtrl.h"

#include "Framework/Log/ExceptionUtil.h"

COMPONENT(InvenSortMenuUiCtrl)

void InvenSortMenuUiCtrl::OnCreated()
{
    _sortDir->SetComboTypeCaptions({"", ""});    // its buttons show arrows
    _sortDir->onComboMenuTypeChanged = [this](int idx) {
        if (onSortMenuDirChanged)
            onSortMenuDirChanged(idx);
    };
    // The inner menu always reports a touch beside it. The owner's own flag is checked on each
    // report below, so it can be set after creation.
    _sortType->_bAllowBaseButton = true;
    _sortType->onComboMenuTypeChanged = [this](int idx) {
        if (onSortMenuTypeChanged && (idx != -1 || _bAllowBaseButton))
            onSortMenuTypeChanged(idx);
    };
}

void InvenSortMenuUiCtrl::SetSortDirIdx(int idx)
{
    _sortDir->SetComboTypeIdx(idx);
    _dirIcon->SetSpriteName(idx == 0 ? "ic_chevron_up" : "ic_chevron_down");
}

void InvenSortMenuUiCtrl::SetSortTypeCaptions(std::vector<std::string> captions)
{
    // More captions than the menu has room for are refused before anything is set.
    Require(captions.size() <= _sortType->GetLongestCnt(), "SortType Cnt Mismatch.");
    _sortType->SetComboTypeCaptions(std::move(captions));
}
