/*
 * Draws a half-transparent magenta area over the 2D colliders that belong to a UISmartButton. Show
 * builds a panel under the first UI root with this widget inside; the widget then redraws itself
 * and destroys the whole panel once the flag is off.
 */
#include "View/GUI/Controls/ButtonColliderOverlay.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Base/UiTypes.h"
#include "View/GUI/Controls/UISmartButton.h"

COMPONENT(ButtonColliderOverlay)

static Ref<Object> overlay;

void ButtonColliderOverlay::Show()
{
    const Ref<UIRoot> root = UIRoot::First();
    if (overlay || !root)
        return;
    overlay = world::Create("ButtonColliderOverlay", &root->GetObject());
    UIPanel& panel = overlay->Add<UIPanel>();
    panel.SetDepth(int(GuiLayer::FPSHUD));
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = int(GuiLayer::FPSHUD);
    world::Create("Areas", overlay.Get())->Add<ButtonColliderOverlay>();
}

void ButtonColliderOverlay::OnUpdateWidget()
{
    // Colliders move without telling this widget, so its areas are marked for a refill at every
    // update.
    MarkAsChanged();
    if (!UISmartButton::showBoxCollider)
        world::Destroy(overlay);
}

void ButtonColliderOverlay::OnFill(UIGeometry& geometry)
{
    constexpr Color magenta{1, 0, 1, 0.5f};
    for (const Collider* collider : Collider::All()) {
        if (!collider->is2D || !collider->GetObject().FindUp<UISmartButton>())
            continue;
        const UIPlace place = UIPlace::In(&GetObject(), collider->GetObject());
        const Vec3 half = collider->size * 0.5f, &middle = collider->center;
        // Runs round the rectangle in the collider's own space: a size of 80x40 about 0,0 begins
        // at -40,-20. The loop below then brings each corner into this widget's space.
        std::array<Vec3, 4> corners{middle - half, middle + Vec3{-half.x, half.y}, middle + half, middle + Vec3{half.x, -half.y}};
        for (Vec3& corner : corners)
            corner = place.Point({corner.x, corner.y});
        geometry.AddQuad(corners, {}, magenta);
    }
}
