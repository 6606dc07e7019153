#pragma once
#include "Engine/Base/Vec.h"

// Numbers and colours as texts, always with "." whatever the machine's language.

std::optional<int64_t> ParseInt(std::string_view text);    // the whole text or none
std::optional<double> ParseDouble(std::string_view text);
std::string NumberText(double value);    // the shortest text that reads back equal
std::string NumberText(float value);
std::optional<Color> ParseColor(std::string_view text);    // "rrggbb" or "rrggbbaa", "#" allowed in front
