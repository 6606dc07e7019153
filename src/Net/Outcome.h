#pragma once
#include "Engine/Scene/Loop.h"

#include <functional>
#include <utility>

// Tells how a request ended, once: it failed unless somebody says that it succeeded. Kept by the request's callbacks, so one that
// is sent again is still under way.
class Outcome {
public:
    explicit Outcome(std::function<void(bool isOk)> onEnd) : _onEnd(std::move(onEnd)) {}
    Outcome(const Outcome&) = delete;
    Outcome& operator=(const Outcome&) = delete;
    ~Outcome()
    {
        loop::Guard("the end of a request", [this] { Tell(false); });
    }

    void Tell(bool isOk)
    {
        if (const auto onEnd = std::exchange(_onEnd, {}))
            onEnd(isOk);
    }

private:
    std::function<void(bool)> _onEnd;
};
