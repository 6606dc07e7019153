#pragma once
#include "Framework/Text/Format.h"

enum class VersionTag { MAXIMUM = 0, V290 = 290 };

// The client's version as one number: major × 100 + minor × 10 + patch.
class QvVersion {
public:
    constexpr QvVersion(int value = 0) : _value(value) {}
    constexpr QvVersion(VersionTag tag) : _value(int(tag)) {}

    static QvVersion Current();    // a developer may override it
    std::string ToString() const { return Format("{0}.{1}.{2}", _value / 100, _value % 100 / 10, _value % 10); }
    constexpr int ToInt() const { return _value; }
    constexpr auto operator<=>(const QvVersion&) const = default;

private:
    int _value;
};
