/*
 * Hands presses, drags and wheel turns from an object to its scroll view. FindView looks it up for
 * every call, and without an enabled view nothing happens.
 */
#include "Engine/Ui/UIDragRelay.h"

#include "Engine/Ui/Collider.h"

COMPONENT(UIDragRelay)

void UIDragRelay::AddToAll(Object& touched)
{
    // An object that already has a relay keeps it, so a second call adds none.
    for (const Ref<Collider>& collider : touched.FindAllDown<Collider>(true))
        collider->GetObject().GetOrAdd<UIDragRelay>();
}

// Entries that are used again may have come into another view.
UIScrollView* UIDragRelay::FindView() const
{
    const Ref<UIScrollView> found = view ? view : GetObject().FindUp<UIScrollView>();
    return found && found->IsActiveAndEnabled() ? found.Get() : nullptr;
}

void UIDragRelay::OnPress(bool isDown)
{
    if (UIScrollView* found = FindView())
        found->Press(isDown);
}

void UIDragRelay::OnDrag()
{
    if (UIScrollView* found = FindView())
        found->Drag();
}

void UIDragRelay::OnScroll(float amount)
{
    if (UIScrollView* found = FindView())
        found->Scroll(amount);
}
