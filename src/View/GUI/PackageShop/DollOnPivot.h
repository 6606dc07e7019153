#pragma once
#include "Engine/Scene/Object.h"

#include <string_view>

// The figure that stands beside an offer, by the name of its model. Nobody when there is none of that name.
void ShowDoll(Object& pivot, std::string_view name);
