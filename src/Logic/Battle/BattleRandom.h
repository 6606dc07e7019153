#pragma once
#include <cstdint>

// The random source of battles and of a few places around them. Every draw counts: the same seed and the same order of
// draws give the same battle on every machine.
class BattleRandom {
public:
    // A generator of our own (splitmix64), so that no library decides how a battle ends.
    class Source {
    public:
        explicit Source(int seed = 0) : _state(uint64_t(uint32_t(seed))) {}
        uint64_t Next();

    private:
        uint64_t _state;
    };

    // While it lives, everybody draws from the given source. A battle opens one in whatever it does, so that views, which
    // draw outside, never change how it goes on.
    class Scope {
    public:
        explicit Scope(Source& source) : _outer(_source) { _source = &source; }
        ~Scope() { _source = _outer; }
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        Source* _outer;
    };

    static void Init(int seed);

    // From min to max - 1; min when there is nothing between them.
    static int GetInt(int max) { return GetInt(0, max); }
    static int GetInt(int min, int max);
    static int64_t GetLong(int64_t min, int64_t max);
    static float GetFloat(float min, float max);

    // A sure chance draws nothing; one of 0 draws and fails.
    static bool ProbTestWithPercent(int percent) { return Prob(percent, 100); }
    static bool ProbTestWithPertth(int pertth) { return Prob(pertth, 10000); }
    static bool Prob(int testVal, int maxDiceVal) { return testVal >= maxDiceVal || GetInt(maxDiceVal) < testVal; }

private:
    static Source _process;
    static Source* _source;
};
