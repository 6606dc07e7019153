#pragma once
#include <string_view>

class UILabel;

namespace GameViewUtil {
    // Shows what a player wrote, made plain before. A word that is longer than the line is cut there: the label would make all letters
    // smaller until it fits.
    void ShowWritten(UILabel& label, std::string_view plain);
}
