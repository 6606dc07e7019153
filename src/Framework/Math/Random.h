#pragma once

// Chance for the view and the helpers. Battles have a source of their own that gives the same numbers again.
namespace Random {
    void Seed(unsigned seed);
    int Below(int maxVal);    // 0 to maxVal - 1; 0 when there is nothing to choose
    float Between(float from, float to);
}
