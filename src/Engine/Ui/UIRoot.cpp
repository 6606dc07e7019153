/*
 * Fits the design size to the screen and runs the layout pass of the interface. Enabled roots
 * stand in a list; the pass scales them first, then updates the anchors, then refreshes the
 * panels. UpdateScale leaves its result in pixelsPerUnit, one number for all roots, from which
 * pixel rounding and the screen size in units are worked out.
 */
#include "Engine/Ui/UIRoot.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/UIAnchor.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"

COMPONENT(UIRoot)

static std::vector<UIRoot*> interfaceRoots;
static float pixelsPerUnit = 1;

// What happens to the interface between the last callbacks of a frame and its drawing.
static void UpdateInterface()
{
    UIRoot::onBeforeUpdate.Raise();
    for (UIRoot* root : interfaceRoots)
        root->UpdateScale();
    UIAnchor::UpdateAll();
    UIPanel::RefreshAll();
}
AT_START([] { loop::onLayout.Add<&UpdateInterface>(); })

void UIRoot::OnEnabled()
{
    interfaceRoots.push_back(this);
    UpdateScale();
}

void UIRoot::OnDisabled() { std::erase(interfaceRoots, this); }

Ref<UIRoot> UIRoot::First() { return interfaceRoots.empty() ? nullptr : interfaceRoots.front(); }
float UIRoot::GetPixelsPerUnit() { return pixelsPerUnit; }

Vec3 UIRoot::ToPixel(Vec3 units)
{
    // At 1.5 pixels per unit, x = 1 is pixel 1.5, rounds to 2 and comes back as 1.333.
    return {std::round(units.x * pixelsPerUnit) / pixelsPerUnit, std::round(units.y * pixelsPerUnit) / pixelsPerUnit, units.z};
}

Vec2 UIRoot::GetDesignSize()
{
    if (interfaceRoots.empty())
        return {1280, 720};
    const UIRoot& root = *interfaceRoots.front();
    return {float(root.manualWidth), float(root.manualHeight)};
}

Vec2 UIRoot::GetScreenSize()
{
    if (interfaceRoots.empty())
        return GetDesignSize();
    return {float(screen::Width()) / pixelsPerUnit, float(screen::Height()) / pixelsPerUnit};
}

// The camera sees two units of the world in height, whatever part of the screen it draws into.
void UIRoot::UpdateScale()
{
    const float width = float(screen::Width()), height = float(screen::Height());
    // Keeps the last scale while a size is zero, which would otherwise lead to a division by zero
    // below.
    if (width <= 0 || height <= 0 || manualWidth <= 0 || manualHeight <= 0)
        return;
    // On 1920 x 1200 with a design of 1280 x 720 the width decides: 1.5, not 1.667. A full
    // viewport then shows 800 units in height, and the scale is 2 / 800 = 0.0025.
    pixelsPerUnit = std::min(width / float(manualWidth), height / float(manualHeight));
    const Ref<UICamera> eventCamera = GetObject().FindDown<UICamera>();
    const Ref<Camera> camera = eventCamera ? eventCamera->GetObject().Get<Camera>() : nullptr;
    const float visibleHeight = height * (camera ? camera->viewport.height : 1) / pixelsPerUnit;
    const float scale = 2 / visibleHeight;
    if (GetObject().GetLocalScale() != Vec3{scale, scale, scale})
        GetObject().SetLocalScale({scale, scale, scale});
}
