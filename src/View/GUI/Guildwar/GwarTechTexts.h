#pragma once
#include <string>

class UIWidget;
struct GwarTechDef;

// What screens say of a technology of the guild war. Levels count from 0; -1: not learned.
namespace gwarTechTexts {
    std::string GetDesc(const GwarTechDef& tech, int level);
    void ShowTooltip(const GwarTechDef& tech, int level, UIWidget& icon);
}
