/*
 * Fades the scroll bars each late frame, then drops, spends or settles the scrolling, all in
 * unscaled time.
 */
#include "View/GUI/Controls/UIBannerListView.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(UIBannerListView)

void UIBannerListView::OnLateFrame()
{
    FadeScrollBars(clocks.unscaledDelta);
    if (!_shouldMove)
        return;
    if (_isPressed)
        _scrollAmount = 0;
    else if (IsCoasting())
        Coast(clocks.unscaledDelta);
    else
        Rest();
}
