#pragma once
#include "Engine/Base/Delegate.h"

// An event that somebody owns, and one for the whole process for each set of arguments.
using EventHandler = Event<>;

template<class... A> struct EventHelper {
    static void Add(Delegate<A...> onAction) { GetEvent().Add(std::move(onAction)); }
    static void Remove(const Delegate<A...>& onAction) { GetEvent().Remove(onAction); }
    static void Run(A... arguments) { GetEvent().Raise(arguments...); }

private:
    static Event<A...>& GetEvent()
    {
        static Event<A...> event;
        return event;
    }
};
