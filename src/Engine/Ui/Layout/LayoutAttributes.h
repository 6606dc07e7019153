#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Ui/Layout/LayoutLine.h"

#include <optional>
#include <utility>

// How long an element is along one axis.
struct LayoutLength {
    enum class Kind : uint8_t { Unset, Units, Share /* * */, Natural /* - */ };
    Kind kind = Kind::Unset;
    float units = 0;
};

std::optional<std::pair<LayoutLength, LayoutLength>> ReadLayoutSize(std::string_view word);    // "200x64", "*x40"
std::optional<Vec4> ReadLayoutSpace(std::string_view word);                                    // "8,4" or "left,top,right,bottom"

// A place in the parent: sides from -1 (left, bottom) to 1, and distances inwards. In the middle they go right and up.
struct LayoutDock {
    int x = 0, y = 0;
    bool isFull = false;
    Vec4 distance;    // left, top, right, bottom
};

struct LayoutCaption {
    std::string text, table;
    bool isKey = false;    // looked up in the texts; else never translated
};

struct LayoutHandler {
    std::string event, method;
    std::vector<std::string> arguments;
};

using LayoutValues = std::vector<std::pair<std::string, std::string>>;
struct LayoutComponent {
    std::string name;
    LayoutValues values;
};

// What the words of a line mean.
struct LayoutAttributes {
    std::string kind;    // "button"; a class or template when it begins with a capital
    std::vector<std::string> styles;
    LayoutLength width, height;
    std::optional<LayoutDock> dock;
    std::optional<LayoutCaption> caption;
    std::vector<LayoutHandler> handlers;
    std::vector<LayoutComponent> components;
    LayoutValues values;
    bool isOff = false, isFlowing = false;

    static LayoutAttributes Read(const LayoutLine& line);    // throws LayoutError
    // Takes from a style or template what the line itself left open.
    void FillFrom(const LayoutAttributes& base);
    std::optional<std::string> Take(std::string_view key);    // removes a value; the one written last counts
};
