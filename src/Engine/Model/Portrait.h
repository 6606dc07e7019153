#pragma once
#include "Engine/Draw/Picture.h"

// Portraits are drawn from the figures themselves. "Images/Illust/CharacterSmall/Aria" shows the figure of the model
// "Models/Character/Aria"; a name without a model gets a figure with colours of its own.
namespace portraits {
    Picture Draw(std::string_view name, int size = 256);    // empty when nothing can draw
}
