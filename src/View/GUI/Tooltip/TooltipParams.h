#pragma once
#include "Ports/UiParam.h"

class UIWidget;
struct SkillDef;

// On which side of a widget its tooltip stands.
ENUM(TooltipAlignDirection, int, Top, Left, Bottom, Right)

struct SkillTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::SkillTooltipUi;
    const SkillDef* skillDef = nullptr;    // else the title and the text
    std::string title, desc;
    Ref<UIWidget> iconWidget;    // what it explains
    TooltipAlignDirection alignDir = TooltipAlignDirection::Top;
    float spaceWithIcon = 0;
    bool forActionbarSkill = false;    // with the skill's icon and level
    int skillLv = 0;
};

// Goes by itself after a while.
struct LocationTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::LocationTooltipUi;
    std::string name, desc;
    Ref<UIWidget> iconWidget;
    float spaceWithIcon = 0;
    bool forceLocation = false;    // in the middle of the screen
};

struct GeneralTextTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::GeneralTextTooltipUi;
    std::string msg;
    Ref<UIWidget> alignWidget;
    TooltipAlignDirection alignDir = TooltipAlignDirection::Top;
    float alignSpace = 0;
};
