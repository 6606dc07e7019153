#pragma once
#include <cstdint>
#include <vector>

// Says that the party needs a product of the shop, and which heroes do: its green light.
struct GreenMarkByCharacterNo {
    int64_t _charNo = 0;
    int _charId = 0, _charLv = 0, _charGrade = 0;
    int _needCount = 0;    // how many the hero still needs
};
struct GreenIndicatorInfo {
    bool _activateGreenLight = false;
    std::vector<GreenMarkByCharacterNo> _partyInfo;
};
