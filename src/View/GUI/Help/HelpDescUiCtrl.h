#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Help/HelpDescUiParam.h"

// Explains a place of the game on one long page: headings, each with its text.
class HelpDescUiCtrl : public UiCtrlT<HelpDescUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    void Add(const UILabel& templateLb, const std::string& textKey, float gap);

    Ref<UILabel> _helpTitle;
    Ref<UIScrollView> scrollView;
    Ref<UILabel> templateSubTitle, templateBody;    // copied for each section
    float _nextY = 0;
    FIELDS_ON(HelpDescUiCtrl, UiCtrl, _helpTitle, scrollView, templateSubTitle, templateBody)
};
