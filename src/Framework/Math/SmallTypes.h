#pragma once
#include "Engine/Base/Vec.h"

// Small records that many parts of the game pass around.

struct RangePair {    // both ends belong to it
    int begin = 0, end = 0;
    FIELDS(RangePair, begin, end)
};
struct SlotIdxPair {    // two slots to swap or link
    int slot0 = 0, slot1 = 0;
    FIELDS(SlotIdxPair, slot0, slot1)
};
struct IntPoint2 {
    int x = 0, y = 0;
    FIELDS(IntPoint2, x, y)
};
struct AddrInfo {
    std::string aliasName, address;
    FIELDS(AddrInfo, aliasName, address)
};

// The light of a scene, kept and given back.
struct AmbientSetting {
    int ambientMode = 0;
    Color ambientLight, ambientEquatorColor, ambientGroundColor;
    float ambientIntensity = 0;
    bool fog = false;
    FIELDS(AmbientSetting, ambientMode, ambientLight, ambientEquatorColor, ambientGroundColor, ambientIntensity, fog)
};
