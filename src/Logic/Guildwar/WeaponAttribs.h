#pragma once

class GwarConfig {};

// What forbids the use of a weapon, as bits.
struct WeaponAttrib {
    int forbidFlags = 0;
};

struct WeaponAttribs {
    static constexpr WeaponAttrib values[] = {{2}, {1}, {0}};
};
