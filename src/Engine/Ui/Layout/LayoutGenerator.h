#pragma once
#include "Engine/Ui/Layout/LayoutLine.h"

struct ComponentType;

// A plain but working layout for a class that has none: every field with its name, every method as a button.
LayoutLine GenerateLayout(std::string_view name, const ComponentType& type);
// The same for a row of a list: its elements side by side.
LayoutLine GenerateRow(const ComponentType& type);
