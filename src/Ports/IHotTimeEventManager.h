#pragma once
#include "Engine/Base/Delegate.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

#include <map>

// Bonuses that the server switches on for everybody for a while.
class IHotTimeEventManager : public Port<IHotTimeEventManager> {
public:
    using Events = std::map<int64_t, std::shared_ptr<HotTimeEvent>>;    // by hotTimeEventUid

    virtual ~IHotTimeEventManager() = default;

    virtual const Events& GetEvents() const;    // those that run now

    static inline Event<> onChanged;    // one began, ended or became another
};

inline const IHotTimeEventManager::Events& IHotTimeEventManager::GetEvents() const
{
    static const Events none;
    return none;
}
