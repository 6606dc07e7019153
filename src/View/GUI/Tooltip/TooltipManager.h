#pragma once
#include "View/GUI/Base/UiCtrl.h"

struct SkillDef;

// On which side of a widget its tooltip stands.
ENUM(TooltipAlignDirection, int, Top, Left, Bottom, Right)

struct SkillTooltipUiParam : UiParam {
    const SkillDef* skillDef = nullptr;    // else the title and the text
    std::string title, desc;
    Ref<UIWidget> iconWidget;    // what it explains
    TooltipAlignDirection alignDir = TooltipAlignDirection::Top;
    float spaceWithIcon = 0;
    bool forActionbarSkill = false;    // with the skill's icon and level
    int skillLv = 0;
};

// Shows one tooltip at a time, just above the panel that asked for it.
//
//   TooltipManager::ShowTooltip(*panel, {.title = …, .desc = …, .iconWidget = _icon, .spaceWithIcon = 10});
//   TooltipManager::ShowSkillTooltip(*panel, skillId, {.iconWidget = _icon});
namespace TooltipManager {
    void ShowTooltip(UIPanel& parentPanel, SkillTooltipUiParam param);
    void ShowSkillTooltip(UIPanel& parentPanel, int skillId, SkillTooltipUiParam param);
    void ShowActionBarSkillTooltip(UIPanel& parentPanel, int skillId, int skillLv, SkillTooltipUiParam param);
    void CloseTooltip();
}
