/*
 * Carries the statue piece, the pressed widget and the gap to keep from it.
 */
#pragma once
#include "Engine/Ui/UIWidget.h"
#include "Ports/UiParam.h"

struct StatueItemDef;

struct StatueItemTooltipUiParam : UiParam {
    static constexpr UiId screen = UiId::StatueItemTooltipUi;
    const StatueItemDef* statueDef = nullptr;
    Ref<UIWidget> clickedWidget;
    float spaceWithIcon = 50;
};
