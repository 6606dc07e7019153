#include "Engine/Ui/UIDragRelay.h"

COMPONENT(UIDragRelay)

UIScrollView* UIDragRelay::FindView()
{
    if (!view)
        view = GetObject().FindUp<UIScrollView>();
    return view && view->IsActiveAndEnabled() ? view.Get() : nullptr;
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
