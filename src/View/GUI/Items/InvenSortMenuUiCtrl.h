#pragma once
#include "View/GUI/Controls/UISmartButton.h"

// Two buttons above a list: what it is sorted by, and in which direction. Each opens a menu; the owner applies what was chosen and
// sets the indexes back.
class InvenSortMenuUiCtrl : public Component {
public:
    using CbMenuChanged = std::function<void(int idx)>;
    CbMenuChanged onSortMenuDirChanged, onSortMenuTypeChanged;
    bool _bAllowBaseButton = false;    // a touch beside the menu of types is told, too, as -1

    void SetSortTypeCaptions(std::vector<std::string> captions);
    const std::vector<std::string>& GetSortTypeCaptions() const { return _sortTypeCaptions; }
    void SetSortTypeIdx(int idx);
    int GetSortTypeIdx() const { return _sortTypeIdx; }
    void SetSortDirIdx(int idx);    // 0 up, 1 down
    int GetSortDirIdx() const { return _sortDirIdx; }

    void OnClickSortDirBt() { _sortDirCandyButtonsGo->SetActive(true); }
    void OnClickSortTypeBt() { _sortTypeCandyButtonsGo->SetActive(true); }
    void OnClickSortDirCandyBt();
    void OnClickSortTypeCandyBt();

private:
    Ref<UISmartButton> _sortDirBt, _sortTypeBt;
    Ref<Object> _sortDirCandyButtonsGo, _sortTypeCandyButtonsGo;    // with what covers the screen behind them
    std::vector<Ref<UISmartButton>> _sortTypeCandyBts;
    std::vector<std::string> _sortTypeCaptions;
    int _sortTypeIdx = 0, _sortDirIdx = 0;
    FIELDS_ON(InvenSortMenuUiCtrl, Component, _bAllowBaseButton, _sortDirBt, _sortTypeBt, _sortDirCandyButtonsGo,
        _sortTypeCandyButtonsGo, _sortTypeCandyBts)
    METHODS(InvenSortMenuUiCtrl, OnClickSortDirBt, OnClickSortTypeBt, OnClickSortDirCandyBt, OnClickSortTypeCandyBt)
};
