/*
 * One generator serves all draws here; it starts from the random device, and Seed restarts it with
 * a sequence that can be repeated.
 */
#include "Framework/Math/Random.h"

#include <random>

static std::mt19937& Source()
{
    static std::mt19937 source(std::random_device{}());
    return source;
}

void Random::Seed(unsigned seed) { Source().seed(seed); }
int Random::Below(int maxVal) { return maxVal > 1 ? std::uniform_int_distribution(0, maxVal - 1)(Source()) : 0; }
float Random::Between(float from, float to) { return std::uniform_real_distribution(from, to)(Source()); }
