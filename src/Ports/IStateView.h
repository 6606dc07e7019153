#pragma once
#include "Framework/Math/BitFlags.h"
#include "Framework/Port.h"

#include <charconv>
#include <cstdint>
#include <string>

// Labels for developers: any part of the game writes on one by its name. Where no such label stands, nothing happens.
class IStateView : public Port<IStateView> {
public:
    virtual ~IStateView() = default;
    using Port<IStateView>::Get;

    virtual void Set(std::string_view /*name*/, const std::string& /*text*/) {}
    virtual std::string Get(std::string_view /*name*/) const { return {}; }

    // The text as a number, one bit at a time.
    void SetFlag(std::string_view name, int pos) { Change(name, pos, true); }
    void ClearFlag(std::string_view name, int pos) { Change(name, pos, false); }

private:
    void Change(std::string_view name, int pos, bool isOn)
    {
        const std::string text = Get(name);
        uint64_t flags = 0;
        if (std::from_chars(text.data(), text.data() + text.size(), flags).ptr != text.data() + text.size())
            flags = 0;
        isOn ? LongBitFlags::SetFlagIndex(flags, pos) : LongBitFlags::ClearFlagIndex(flags, pos);
        Set(name, std::to_string(flags));
    }
};
