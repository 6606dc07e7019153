#pragma once
#include "Ports/IRedmarkable.h"
#include "View/GUI/Controls/UISmartButton.h"

// Lights the red mark of the button beside it while there is a reason:  button.marked +RedMarkOf(mark=questGroup)
class RedMarkOf : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    RedMarkIndex _mark{};    // of missions or attendance books
    FIELDS_ON(RedMarkOf, Component, _mark)
    ALIASES(RedMarkOf, "mark=_mark")
};
