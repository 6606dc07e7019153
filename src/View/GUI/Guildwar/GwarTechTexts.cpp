/*
 * Picks the description of a technology that fits a level, and shows it in a tooltip beside an
 * icon.
 */
#include "View/GUI/Guildwar/GwarTechTexts.h"

#include "DB/GwarTechDB.h"
#include "Engine/Ui/UIPanel.h"
#include "View/GUI/Tooltip/TooltipManager.h"

#include <algorithm>

std::string gwarTechTexts::GetDesc(const GwarTechDef& tech, int level)
{
    // Must come before the clamp, whose upper bound would otherwise be -1, below its lower one.
    if (tech.levelUpValue.empty())
        return tech.GetFormattedDescByBuffVal(0);
    // With three values, level -1 reads as 0 and level 5 as 2.
    return tech.GetFormattedDescByTechLv(std::clamp(level, 0, int(tech.levelUpValue.size()) - 1));
}

void gwarTechTexts::ShowTooltip(const GwarTechDef& tech, int level, UIWidget& icon)
{
    constexpr float space = 5;
    if (UIPanel* panel = icon.GetPanel())
        TooltipManager::ShowTooltip(*panel,
            {.title = "[ffff88]" + tech.name(), .desc = GetDesc(tech, level), .iconWidget = &icon, .spaceWithIcon = space});
}
