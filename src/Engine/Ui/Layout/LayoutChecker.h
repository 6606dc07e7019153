#pragma once
#include "Engine/Ui/Layout/LayoutElement.h"
#include "Engine/Ui/Layout/LayoutProblems.h"

// Finds what nobody wants to see: elements that stick out of what they stand in, buttons on top of each other or without a
// purpose, pictures that don't exist, texts without room. The buttons of samples need no purpose.
void CheckLayout(const LayoutElement& top, bool isSample, LayoutProblems& problems);
