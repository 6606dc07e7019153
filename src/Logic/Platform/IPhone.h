#pragma once
#include "Engine/Base/Value.h"
#include "Framework/Port.h"

// The phone's own half of the game: behind it stand the portal, the store, notifications and what else the device offers. A bridge
// calls it by name and hears from it later: see PhoneBridge. Only phones have it.
class IPhone : public Port<IPhone> {
public:
    virtual ~IPhone() = default;

    virtual Value Call(std::string_view /*method*/, const Value::List& /*arguments*/) { return {}; }
};
