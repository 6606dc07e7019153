#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Tooltip/TooltipUi.h"

// Explains a skill: with its numbers, or in battle with its icon and level. Also any title and text. See TooltipManager.
class SkillTooltipUi : public TooltipUi<SkillTooltipUi, SkillTooltipUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;

private:
    void ShowWithIcon();
    void ShowText();

    Ref<UISprite> _backframeWithIcon, _backframeNoIcon;
    Ref<Object> _withIconPart, _noIconPart;
    Ref<UILabel> _title, _desc, _LvForIcon, _titleForIcon, _descForIcon;
    Ref<UITexture> _skillIcon;
    bool _didReposition = false;
    FIELDS_ON(SkillTooltipUi, UiCtrl, _backframeWithIcon, _backframeNoIcon, _withIconPart, _noIconPart, _title, _desc, _LvForIcon,
        _titleForIcon, _descForIcon, _skillIcon)
};
