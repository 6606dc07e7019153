#pragma once
#include "Engine/Ui/Layout/LayoutLine.h"

// The mistakes of a layout, one line each with file and line number.
struct LayoutProblems {
    std::vector<std::string> lines;
    bool checksBinding = false;    // required fields without an element count as mistakes

    void Add(const LayoutSource& source, std::string_view reason) { lines.push_back(LayoutError(source, reason).what()); }
    // Runs a step; what goes wrong in it is noted, and the next one goes on.
    template<class F> void Guard(F&& step)
    {
        try {
            step();
        } catch (const LayoutError& failure) {
            lines.push_back(failure.what());
        }
    }
};
