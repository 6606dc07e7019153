#pragma once
#include "Engine/Draw/Picture.h"

// Portraits are drawn from the figures themselves. "Images/Illust/CharacterSmall/Aria" shows the figure of the model
// "Models/Character/Aria"; a name without a model gets a figure with colours of its own.
// "Images/Illust/Bust/Aria" has no frame around it: there is room for hats, horns and ears.
namespace portraits {
    Picture Draw(std::string_view name, int size = 256, float room = 1);    // empty when nothing can draw
}
