#pragma once
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/ComboMenuUiCtrl.h"

// Two menus above a list: what it is sorted by, and in which direction. The owner applies what was chosen and sets the indexes back.
class InvenSortMenuUiCtrl : public Component {
public:
    using CbMenuChanged = ComboMenuUiCtrl::CbMenuChanged;
    CbMenuChanged onSortMenuDirChanged, onSortMenuTypeChanged;
    bool _bAllowBaseButton = false;    // a touch beside the menu of types is told, too, as -1

    void SetSortTypeCaptions(std::vector<std::string> captions);
    const std::vector<std::string>& GetSortTypeCaptions() const { return _sortType->GetComboTypeCaptions(); }
    void SetSortTypeIdx(int idx) { _sortType->SetComboTypeIdx(idx); }
    int GetSortTypeIdx() const { return _sortType->GetComboTypeIdx(); }
    void SetSortDirIdx(int idx);    // 0 up, 1 down
    int GetSortDirIdx() const { return _sortDir->GetComboTypeIdx(); }

    void OnCreated() override;

private:
    Ref<ComboMenuUiCtrl> _sortDir, _sortType;
    Ref<UISprite> _dirIcon;
    FIELDS_ON(InvenSortMenuUiCtrl, Component, _bAllowBaseButton, _sortDir, _sortType, _dirIcon)
};
