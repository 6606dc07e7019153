#pragma once
#include <string>
#include <vector>

// Reads everything that designers write: layouts, models, effects, scenes, settings, sounds, sprites. The mistakes come one
// line each, with file and line.
std::vector<std::string> CheckContent();
