#pragma once
#include <string>

// What stands between thousands and before decimals. The program takes the device's at its start.
struct NumberSigns {
    std::string thousands = ",", point = ".";

    static NumberSigns& Get();
    static NumberSigns OfDevice();
};
