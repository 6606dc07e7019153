#pragma once
#include "Framework/Port.h"
#include "Ports/UiId.h"

#include <functional>

// The one button that cuts short what runs: a scene of a fight, a reveal.
class ISkipButton : public Port<ISkipButton> {
public:
    virtual ~ISkipButton() = default;
    virtual void Show(std::function<void()> /*onClick*/) {}
    // The button that this screen is: a SkipButtonUi of another look.
    virtual void Show(UiId /*uiId*/, std::function<void()> /*onClick*/) {}
    virtual void Hide() {}
    virtual bool IsRunning() const { return false; }    // somebody has shown it, even if a tutorial hides it
};
