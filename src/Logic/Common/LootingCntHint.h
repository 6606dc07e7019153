#pragma once
#include "Engine/Scene/Clocks.h"

// Hands a wanted number of items from one screen to the next: gone in the next frame.
class LootingCntHint {
public:
    static void SetRequiredCnt(int count)
    {
        _requiredCnt = count;
        _frameCnt = clocks.frame;
    }
    static int GetRequiredCnt() { return _frameCnt == clocks.frame ? _requiredCnt : 0; }

private:
    static inline int _requiredCnt = 0;
    static inline uint32_t _frameCnt = 0;
};
