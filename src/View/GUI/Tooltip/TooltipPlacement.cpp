/*
 * Computes where tooltips stand, stacks their texts, opens them above the touched panel and
 * recognises a quick second touch on the same target. Placement uses the upper left corner, with y
 * growing upwards: a wanted corner is limited to the screen in the parent's space, then the
 * frame's own offset is taken off. WrapTexts has to run before the alignment, which reads the
 * frame's size.
 */
#include "View/GUI/Tooltip/TooltipPlacement.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Base/GuiManager.h"

#include <cmath>
#include <utility>

// What stays free at the edges of the screen. The upper one has the bar with the player's goods.
static constexpr float margin = 10, topMargin = 70;

// Returns the upper left corner of the tooltip, so the size matters only for Top and Left. With an
// icon top at 160, a height of 80 and a space of 10, Top gives y = 250, and the tooltip's lower
// edge lies at 170.
static Vec2 FindCorner(Vec3 size, const UIBounds& icon, TooltipAlignDirection side, float space)
{
    switch (side) {
    case TooltipAlignDirection::Top: return {icon.min.x, icon.max.y + size.y + space};
    case TooltipAlignDirection::Left: return {icon.min.x - size.x - space, icon.max.y};
    case TooltipAlignDirection::Bottom: return {icon.min.x, icon.min.y - space};
    case TooltipAlignDirection::Right: return {icon.max.x + space, icon.max.y};
    }
    return {};
}

// The middle of the screen, as the tooltip's parent sees it.
static Vec3 FindMiddle(const UiCtrl& ui)
{
    const Ref<UIRoot> root = UIRoot::First();
    const Object* parent = ui.GetObject().GetParent();
    return root && parent ? parent->ToLocal(root->GetObject().GetPosition()) : Vec3();
}

void UiUtil::AlignTooltipPosition(
    UiCtrl& ui, const UIBounds& uiBounds, const UIBounds& alignBounds, TooltipAlignDirection alignDir, float alignSpace)
{
    const Vec3 size = uiBounds.GetSize();
    const Vec2 wanted = FindCorner(size, alignBounds, alignDir, alignSpace), screen = UIRoot::GetDesignSize();
    const Vec3 middle = FindMiddle(ui);

    // The upper left corner. When it doesn't fit, the left and the lower edge of the screen win.
    const float x = std::max(std::min(wanted.x, middle.x + screen.x / 2 - margin - size.x), middle.x - screen.x / 2 + margin);
    // For a screen height of 720 around 0 and a tooltip height of 100, y stays between -250 and
    // 290. A tooltip too large for the screen makes the lower limit exceed the upper one, which
    // std::clamp does not allow.
    const float y = std::max(std::min(wanted.y, middle.y + screen.y / 2 - topMargin), middle.y - screen.y / 2 + margin + size.y);
    // The object's origin need not be the frame's corner, hence the subtraction.
    ui.GetObject().SetLocalPosition({std::round(x - uiBounds.min.x), std::round(y - uiBounds.max.y), 0});
}

void UiUtil::AlignTooltip(
    UiCtrl& ui, const UIWidget& frame, const Ref<UIWidget>& icon, TooltipAlignDirection alignDir, float alignSpace)
{
    if (icon)
        AlignTooltipPosition(
            ui, UIBounds::Of(frame, &ui.GetObject()), UIBounds::Of(*icon, ui.GetObject().GetParent()), alignDir, alignSpace);
}

void UiUtil::PlaceTooltipOver(UiCtrl& ui, const UIWidget& frame, const Ref<UIWidget>& icon, float space)
{
    const UIBounds box = UIBounds::Of(frame, &ui.GetObject());
    const Vec3 size = box.GetSize(), middle = FindMiddle(ui);
    const Vec2 half = UIRoot::GetDesignSize() * 0.5f;
    Vec3 corner = middle + Vec3{-size.x / 2, size.y / 2, 0};
    if (icon) {    // to the right of its left edge by the frame's height
        const UIBounds at = UIBounds::Of(*icon, ui.GetObject().GetParent());
        // Unlike AlignTooltipPosition, this keeps no margin at the screen's edges.
        corner.x = std::max(std::min(at.min.x + size.y, middle.x + half.x - size.x), middle.x - half.x);
        corner.y = std::max(std::min(at.max.y - size.y / 2 + space, middle.y + half.y), middle.y - half.y + size.y);
    }
    ui.GetObject().SetLocalPosition({std::round(corner.x - box.min.x), std::round(corner.y - box.max.y), 0});
}

Ref<UiCtrl> UiUtil::OpenTooltip(UiId tooltip, UiParamPtr param, const Object& touched)
{
    const Ref<UiCtrl> ui = GuiManager::Get().ShowPopup(tooltip, std::move(param));
    const Ref<UIPanel> panel = ui ? ui->GetObject().Get<UIPanel>() : nullptr;
    // Raises the panel to one above the touched one and never lowers it: depth 5 over a panel at 9
    // is raised by 5, depth 12 by 0.
    if (const UIPanel* below = UIPanel::Find(touched); panel && below)
        panel->Raise(std::max(0, below->GetDepth() + 1 - panel->GetDepth()));
    return ui;
}

void UiUtil::WrapTexts(UIWidget& frame, const std::vector<Ref<UILabel>>& texts, float minHeight)
{
    constexpr float pad = 16, gap = 8;
    const Object* space = frame.GetObject().GetParent();
    const UIBounds box = UIBounds::Of(frame, space);
    float y = box.max.y - pad;
    for (const Ref<UILabel>& text : texts) {
        // A text that is missing, hidden or empty takes neither height nor gap.
        if (!text || !text->GetObject().IsActiveSelf() || text->GetText().empty())
            continue;
        const float height = std::ceil(text->GetPrintedSize().y);
        text->SetRect(UIBounds::Of(*text, space).min.x, y - height, float(text->GetWidth()), height);
        y -= height + gap;
    }
    // Takes back the last gap and adds the lower padding. With a top of 100 and texts of 20 and
    // 30, y ends at 18 and the bottom is 10, so the height is 90 = 16 + 20 + 8 + 30 + 16.
    const float bottom = std::min(y + gap - pad, box.max.y - minHeight);
    frame.SetRect(box.min.x, bottom, box.GetSize().x, box.max.y - bottom);
}

bool FastReOpen::Check(int targetId)
{
    constexpr double guardTime = 0.3;
    // The exchange stands first because && would skip it once the guard time has passed, and the
    // target would not be remembered.
    return std::exchange(_prevTooltipTargetId, targetId) == targetId && clocks.unscaled - _prevTooltipCloseTime < guardTime;
}

void FastReOpen::OnClosed() { _prevTooltipCloseTime = clocks.unscaled; }
