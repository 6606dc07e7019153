#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

// Explains a reward above its icon:  RewardTooltipCtrl::Show(*touchedObject, {.reward = reward});
class RewardTooltipCtrl : public UiCtrlT<RewardTooltipCtrlParam> {
public:
    static inline Ref<RewardTooltipCtrl> Instance;
    static bool CheckFastReOpen(int targetId) { return _fastReOpen.Check(targetId); }
    // Beside the first widget of what was touched. Nothing when that touch has just closed it.
    static void Show(const Object& touched, RewardTooltipCtrlParam param);

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;

private:
    void SetTexts(std::string_view title, std::string_view desc, std::string_view desc1);

    static inline FastReOpen _fastReOpen;
    Ref<UISprite> _backframe;
    Ref<UITexture> _icon;
    Ref<UILabel> _title, _desc, _desc1;
    FIELDS_ON(RewardTooltipCtrl, UiCtrl, _backframe, _icon, _desc, _desc1)
    MAYBE(RewardTooltipCtrl, _title)
};
