/*
 * A popup with one title and one text, which OnInit takes from the param. When
 * cbClickedCloseButton is set, the close button only runs it, and closing the popup is then up to
 * that callback.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"

class NormalHelpPopupUi : public UiCtrlT<NormalHelpPopupUiParam> {
public:
    std::function<void()> cbClickedCloseButton;    // in place of closing

    void Init(std::string_view title, std::string_view helpContext);
    void OnClickCloseBt() { cbClickedCloseButton ? cbClickedCloseButton() : Close(); }
    void OnTest() override;
    void OnInit() override { Init(_uiParam->title, _uiParam->text); }

private:
    Ref<UILabel> _title, _context;
    FIELDS_ON(NormalHelpPopupUi, UiCtrl, _title, _context)
    METHODS(NormalHelpPopupUi, OnClickCloseBt)
};
