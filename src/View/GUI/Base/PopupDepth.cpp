/*
 * Works out how far a new popup must be raised to stand above what it opens over. RaisePopup picks
 * the screen below, asks for the first depth free above it, and shifts the popup by the
 * difference. Popups are only ever raised, not lowered.
 */
#include "View/GUI/Base/PopupDepth.h"

#include "Engine/Ui/UIPanel.h"
#include "View/GUI/Base/IDollModel.h"
#include "View/GUI/Base/UiCtrl.h"

#include <climits>
#include <ranges>

static constexpr int lowestPopup = int(GuiLayer::PopupUi);
// These must ascend, since EndOfBand takes the first end above the given depth.
static constexpr int bandEnds[] = {int(GuiLayer::ChatUi), int(GuiLayer::MsgBoxUi), int(GuiLayer::TutorialMainUi),
    int(GuiLayer::EventUi), int(GuiLayer::SystemMsgBoxUi), int(GuiLayer::ExceptionMsgBoxUi), int(GuiLayer::FPSHUD)};
static constexpr int modelMargin = 100;    // render queues that a panel or a model may need

static int EndOfBand(int depth)
{
    for (const int end : bandEnds)
        if (depth < end)
            return end - 1;
    return 0;
}

static const UiCtrl* FindBelow(int ownDepth, const UiCtrl* parent, const std::vector<Ref<UiCtrl>>& openPopups)
{
    // With a parent, only popups at least as high as the parent's panel count, up to the message
    // boxes. The latest match wins, and the parent itself is the fallback.
    const Ref<UIPanel> floor = parent ? parent->GetObject().Get<UIPanel>() : nullptr;
    const int end = parent ? int(GuiLayer::MsgBoxUi) - 1 : EndOfBand(ownDepth);
    for (const Ref<UiCtrl>& popup : openPopups | std::views::reverse)
        if (const Ref<UIPanel> panel = popup ? popup->GetObject().Get<UIPanel>() : nullptr)
            if (panel->GetDepth() < end && (!floor || panel->GetDepth() >= floor->GetDepth()))
                return popup.Get();
    return parent;
}

// The first free depth above everything that the screen shows. None when it shows nothing.
static int FindFreeDepth(const UiCtrl& below)
{
    const UIPanel* highest = nullptr;
    for (const Ref<UIPanel>& panel : below.GetObject().FindAllDown<UIPanel>())
        if (!highest || panel->GetDepth() > highest->GetDepth())
            highest = panel.Get();
    if (!highest)
        return 0;
    const auto models = below.GetObject().FindAllDown<IDollModel>();
    // Models are drawn by render queue, so the last model's number is used in place of a panel
    // depth.
    if (!models.empty())
        return models.back()->GetRenderQueue() + modelMargin;
    // Each draw call takes one step: depth 105 with 7 calls gives 112. Without calls yet, the
    // margin is used.
    const int drawCalls = int(highest->GetDrawCalls().size());
    return highest->GetDepth() + (drawCalls ? drawCalls : modelMargin);
}

void RaisePopup(UiCtrl& popup, const UiCtrl* parent, const std::vector<Ref<UiCtrl>>& openPopups)
{
    const Ref<UIPanel> own = popup.GetObject().Get<UIPanel>();
    if (!own || own->GetDepth() < lowestPopup)
        return;
    // The root counts as no parent, so the popup's own band decides.
    if (parent == UiCtrl::rootUiCtrl.Get())
        parent = nullptr;
    const UiCtrl* below = FindBelow(own->GetDepth(), parent, openPopups);
    const int free = below ? FindFreeDepth(*below) : 0;
    // If no panel qualifies, this stays at INT_MAX and the popup is not raised.
    int lowest = INT_MAX;
    for (const Ref<UIPanel>& panel : popup.GetObject().FindAllDown<UIPanel>(true))
        if (panel->queueMode != QueueMode::Automatic && panel->GetDepth() >= own->GetDepth() - 1000)
            lowest = std::min(lowest, panel->GetDepth());
    // With 120 free and the lowest panel at 100, the popup rises by 20, so even its lowest panel
    // reaches the free depth.
    if (free && free >= lowest)
        popup.RaiseDepth(free - lowest);
}
