#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// Explains a reward above its icon:  RewardTooltipCtrl::Show(*touchedObject, {.reward = reward});
class RewardTooltipCtrl : public TooltipUi<RewardTooltipCtrl, RewardTooltipCtrlParam> {
public:
    // Beside the first widget of what was touched. Nothing when that touch has just closed it.
    static void Show(const Object& touched, RewardTooltipCtrlParam param);

    void OnTest() override;
    void OnInit() override;

private:
    void SetTexts(std::string_view title, std::string_view desc, std::string_view desc1);

    Ref<UISprite> _backframe;
    Ref<UITexture> _icon;
    Ref<UILabel> _title, _desc, _desc1;
    FIELDS_ON(RewardTooltipCtrl, UiCtrl, _backframe, _icon, _desc, _desc1)
    MAYBE(RewardTooltipCtrl, _title)
};
