#pragma once
#include "Entity/Character.h"
#include "View/GUI/Tooltip/TooltipParams.h"

enum class DungeonConditionFlags : int;

// What strengthens a party: the guardian, or without one the buildings of the home.
struct PartyBuffTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::PartyBuffTooltipUi;
    std::shared_ptr<ICharacter> character;
    Ref<UIWidget> iconWidget;
    TooltipAlignDirection alignDir = TooltipAlignDirection::Right;
    float spaceWithIcon = 10;
};

// The skills that a hero has by its job, some of them only in some dungeons.
struct JobBuffTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::JobBuffTooltipUi;
    std::shared_ptr<ICharacter> chr;
    DungeonConditionFlags dungeonCondFlag{};
    Ref<UIWidget> alignIcon;
    TooltipAlignDirection alignDir = TooltipAlignDirection::Right;
    float alignSpace = 10;
};

// What a hero gains when the player also has certain others.
struct SynergyBuffTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::SynergyBuffTooltipUi;
    std::shared_ptr<ICharacter> chr;
    Ref<UIWidget> alignIcon;
    TooltipAlignDirection alignDir = TooltipAlignDirection::Right;
    float alignSpace = 10;
};
