/*
 * Opens and closes the skill tooltip through one shared reference. The action bar variant adds
 * level and layout, the skill variant adds the definition, and both end in ShowTooltip, which
 * closes the old tooltip before it opens the next.
 */
#include "View/GUI/Tooltip/TooltipManager.h"

#include "DB/SkillDB.h"
#include "Engine/Ui/UIPanel.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

#include <utility>

static Ref<UiCtrl> tooltipUi;

void TooltipManager::ShowTooltip(UIPanel& parentPanel, SkillTooltipUiParam param)
{
    CloseTooltip();
    tooltipUi = UiUtil::OpenTooltip(UiId::SkillTooltipUi, std::move(param), parentPanel.GetObject());
}

void TooltipManager::ShowSkillTooltip(UIPanel& parentPanel, int skillId, SkillTooltipUiParam param)
{
    param.skillDef = &SkillDB::Get().GetDef(skillId);
    ShowTooltip(parentPanel, std::move(param));
}

void TooltipManager::ShowActionBarSkillTooltip(UIPanel& parentPanel, int skillId, int skillLv, SkillTooltipUiParam param)
{
    param.forActionbarSkill = true;
    param.skillLv = skillLv;
    ShowSkillTooltip(parentPanel, skillId, std::move(param));
}

void TooltipManager::CloseTooltip()
{
    // The reference is cleared before CloseUi runs, so a nested CloseTooltip finds nothing to
    // close.
    if (tooltipUi)
        GuiManager::Get().CloseUi(std::exchange(tooltipUi, nullptr));
}
