#pragma once
#include "Engine/Draw/Mesh.h"

class Object;

// A dark place with a soft edge on the floor below an object, which no flash lights up: round, or around what covers the
// floor.
void AddShadow(Object& owner, float edge, const Bounds& covered = {});
