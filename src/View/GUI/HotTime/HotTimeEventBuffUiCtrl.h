#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Util/DisplayTexts.h"

struct HotTimeEventBuffUiParam : UiParam {
    HotTimeType type{};
    std::string buffDesc;
};

// A bonus in words, for any screen. It hides while no hot time runs.
class HotTimeEventBuffUiCtrl : public UiCtrlT<HotTimeEventBuffUiParam> {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    Ref<UITexture> _icon;
    Ref<UILabel> _buffDesc;
    FIELDS_ON(HotTimeEventBuffUiCtrl, UiCtrl, _icon, _buffDesc)
};
