/*
 * Shows or hides each button by its lock and moves the shown ones into the slots without gaps.
 */
#include "View/GUI/Home/HomeSlots.h"

#include "Framework/Settings/DeveloperConfig.h"

size_t home::PlaceUnlocked(
    const std::vector<Ref<UISmartButton>>& buttons, const std::vector<Ref<Object>>& slots, bool doShowLocked)
{
    const bool doesShowAll = doShowLocked || DeveloperConfig::Get().misc.contentsUnlock;
    size_t placed = 0;
    for (const Ref<UISmartButton>& button : buttons) {
        const bool isShown = doesShowAll || !button->_locker || !button->_locker->_isLockedByContentsLockManager;
        button->SetActive(isShown);
        // Once the slots run out, a shown button keeps its position and is not counted: three
        // shown for two slots give 2.
        if (isShown && placed < slots.size())
            button->GetObject().SetLocalPosition(slots[placed++]->GetLocalPosition());
    }
    return placed;
}
