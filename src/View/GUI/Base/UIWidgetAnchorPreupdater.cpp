/*
 * Calls UpdateAnchors on each listed widget that exists and is active and enabled.
 */
#include "View/GUI/Base/UIWidgetAnchorPreupdater.h"

COMPONENT(UIWidgetAnchorPreupdater)

void UIWidgetAnchorPreupdater::OnFirstFrame()
{
    for (const Ref<UIWidget>& widget : _widgets)
        if (widget && widget->IsActiveAndEnabled())
            widget->UpdateAnchors();
}
