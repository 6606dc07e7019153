#pragma once
#include "Engine/Scene/Object.h"

#include <vector>

// The coloured gems at the edge of a slot: one for each step of quality, in the colour of the rarity. They are borrowed from the
// common pool.
class GemRow {
public:
    GemRow() = default;
    GemRow(const GemRow&) {}    // a clone of a slot has none yet
    GemRow& operator=(const GemRow&) { return *this; }

    void Show(Object& slot, int count, int rarity, float y);    // new ones only for another count
    void Release();

    static std::string_view SpriteOf(int rarity);    // none below 1
    // Where the i-th of a centred row stands.
    static constexpr float CentredX(int i, int count, float distance) { return distance * (float(i) - float(count - 1) / 2); }

private:
    std::vector<Ref<Object>> _gems;
};
