#pragma once
#include "View/GUI/Controls/UISmartButton.h"

// Buttons of the home realm that close ranks while some of them are locked.
namespace home {
    // The buttons that are open take the slots in order. Locked ones are hidden, unless they are to show their lock. How many show.
    size_t PlaceUnlocked(
        const std::vector<Ref<UISmartButton>>& buttons, const std::vector<Ref<Object>>& slots, bool doShowLocked = false);
}
