/*
 * Holds no logic: a grid is nothing but its fields.
 */
#include "Engine/Ui/UIGrid.h"

COMPONENT(UIGrid)
