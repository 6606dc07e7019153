#pragma once
#include "Engine/Scene/Object.h"

#include <functional>
#include <set>
#include <string>

// Lays a finger on everything that an open screen offers: on the middle of each button, and wherever touches are taken.
// The mistakes come one line each: what covers a button, and areas whose touches nobody hears.
std::set<std::string> FindDeadTouches(const Object& screen);

// Opens in turn what a screen has folded: menus, choices, pages. `check` is called each time.
void OpenFolds(const Object& screen, const std::function<void(const Object& opened)>& check);
