#pragma once
#include "Framework/Port.h"
#include "Net/Entity/TimedEvent.h"

// The hours in which stages cost less or give more.
class IHotTimeEventManager : public Port<IHotTimeEventManager> {
public:
    virtual ~IHotTimeEventManager() = default;

    virtual std::vector<std::shared_ptr<HotTimeEvent>> GetEvents() const { return {}; }    // those that run
};
