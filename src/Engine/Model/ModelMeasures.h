#pragma once
#include <string_view>

// What a model's file says of its size and its motions, without making one.
struct ModelMeasures {
    float height = 0;                                  // 0: it has no figure
    float dyingLength = 0, specialActionLength = 0;    // seconds

    static ModelMeasures Of(std::string_view path);
};
