#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"

class NormalHelpPopupUi : public UiCtrlT<NormalHelpPopupUiParam> {
    void OnInit() override;

    Ref<UILabel> _title, _context;
    FIELDS_ON(NormalHelpPopupUi, UiCtrl, _title, _context)
};
