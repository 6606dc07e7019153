#pragma once
#include "View/GUI/Tooltip/TooltipParams.h"

class UIPanel;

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
