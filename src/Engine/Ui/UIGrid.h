#pragma once
#include "Engine/Scene/Component.h"

// The measures of a grid, for lists that place their entries themselves.
class UIGrid : public Component {
public:
    bool isHorizontal = false;    // filled column by column
    int maxPerLine = 1;
    float cellWidth = 200, cellHeight = 200;
    FIELDS_ON(UIGrid, Component, isHorizontal, maxPerLine, cellWidth, cellHeight)
};
