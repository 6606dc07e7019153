#pragma once
#include "View/GUI/Controls/UISmartButton.h"

// A button that opens a menu of choices. The owner applies what was chosen and sets the index back.
class ComboMenuUiCtrl : public Component {
public:
    using CbMenuChanged = std::function<void(int idx)>;
    CbMenuChanged onComboMenuTypeChanged;
    bool _bAllowBaseButton = false;    // a touch beside the menu is told, too, as -1
    bool bForceInactive = false;       // stays closed

    void SetComboTypeCaptions(std::vector<std::string> captions);
    size_t GetLongestCnt() const { return _ComboTypeCandyBts.size(); }    // of captions
    const std::vector<std::string>& GetComboTypeCaptions() const { return _ComboTypeCaptions; }
    void SetComboTypeIdx(int idx);
    int GetComboTypeIdx() const { return _ComboTypeIdx; }

    bool IsOpen() const { return _ComboTypeCandyButtonsGo && _ComboTypeCandyButtonsGo->IsActive(); }
    void Close() { _ComboTypeCandyButtonsGo->SetActive(false); }

    void OnClickSortTypeBt();
    void OnClickSortTypeCandyBt();

private:
    Ref<UISmartButton> _ComboTypeBt;
    Ref<Object> _ComboTypeCandyButtonsGo;    // with what covers the screen behind them
    std::vector<Ref<UISmartButton>> _ComboTypeCandyBts;
    std::vector<std::string> _ComboTypeCaptions;
    int _ComboTypeIdx = 0;
    FIELDS_ON(ComboMenuUiCtrl, Component, _bAllowBaseButton, _ComboTypeBt, _ComboTypeCandyButtonsGo, _ComboTypeCandyBts)
    METHODS(ComboMenuUiCtrl, OnClickSortTypeBt, OnClickSortTypeCandyBt)
};
