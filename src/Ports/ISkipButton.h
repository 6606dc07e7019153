#pragma once
#include "Framework/Port.h"

#include <functional>

// The one button that cuts short what runs: a scene of a fight, a reveal.
class ISkipButton : public Port<ISkipButton> {
public:
    virtual ~ISkipButton() = default;
    virtual void Show(std::function<void()> /*onClick*/) {}
    virtual void Hide() {}
};
