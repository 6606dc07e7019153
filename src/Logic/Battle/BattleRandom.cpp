/*
 * Draws numbers from whichever source is in force, scaling the generator's high bits to the range;
 * an empty range returns min without a draw.
 */
#include "Logic/Battle/BattleRandom.h"

#include <limits>

BattleRandom::Source BattleRandom::_process;
BattleRandom::Source* BattleRandom::_source = &_process;

uint64_t BattleRandom::Source::Next()
{
    uint64_t mixed = _state += 0x9e3779b97f4a7c15;
    mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
    return mixed ^ mixed >> 31;
}

// Reseeds the source in force: inside a Scope, _process keeps its state.
void BattleRandom::Init(int seed) { *_source = Source(seed); }

int BattleRandom::GetInt(int min, int max)
{
    if (min >= max)
        return min;
    // Widened first, since max - min can overflow an int.
    const uint64_t range = uint64_t(int64_t(max) - min);
    // The high 32 bits act as a fraction: one half, with a range of 10, gives min + 5.
    return int(min + int64_t((_source->Next() >> 32) * range >> 32));
}

int64_t BattleRandom::GetLong(int64_t min, int64_t max)
{
    constexpr int64_t largest = std::numeric_limits<int>::max();
    if (min >= max)
        return min;
    if (min <= largest && max <= largest)
        return GetInt(int(min), int(max));
    return int64_t(GetFloat(float(min), float(max)));
}

float BattleRandom::GetFloat(float min, float max)
{
    if (min >= max)
        return min;
    const float part = float(_source->Next() >> 40) / float(1 << 24);
    return min + (max - min) * part;
}
