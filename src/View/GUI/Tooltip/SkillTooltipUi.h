#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

// Explains a skill: with its numbers, or in battle with its icon and level. Also any title and text. See TooltipManager.
class SkillTooltipUi : public UiCtrlT<SkillTooltipUiParam> {
public:
    static inline Ref<SkillTooltipUi> Instance;
    static bool CheckFastReOpen(int targetId) { return _fastReOpen.Check(targetId); }

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;

private:
    void ShowWithIcon();
    void ShowText();

    static inline FastReOpen _fastReOpen;
    Ref<UISprite> _backframeWithIcon, _backframeNoIcon;
    Ref<Object> _withIconPart, _noIconPart;
    Ref<UILabel> _title, _desc, _LvForIcon, _titleForIcon, _descForIcon;
    Ref<UITexture> _skillIcon;
    bool _didReposition = false;
    FIELDS_ON(SkillTooltipUi, UiCtrl, _backframeWithIcon, _backframeNoIcon, _withIconPart, _noIconPart, _title, _desc, _LvForIcon,
        _titleForIcon, _descForIcon, _skillIcon)
};
