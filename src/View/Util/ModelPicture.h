#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Draw/Picture.h"

class Object;

// A picture of a model, for things that nobody has painted. The model fills it, turned as given; `room` above 1 leaves a margin.
// Without a width it is as wide as the model. Empty for a model without a body.
//
// Layouts show any model in the same way:  texture 212x300 @bottom-left texture=Models/Merchant
Picture DrawModelPicture(const Object& model, Quat facing, float room, int width, int height);
