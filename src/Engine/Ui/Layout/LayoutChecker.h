#pragma once
#include "Engine/Ui/Layout/LayoutElement.h"
#include "Engine/Ui/Layout/LayoutProblems.h"

// Finds what nobody wants to see: elements that stick out of what they stand in, and buttons on top of each other.
void CheckPlaces(const LayoutElement& top, LayoutProblems& problems);
