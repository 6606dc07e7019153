/*
 * Searches and takes apart the frames of hidden screens, the newest of which is at the back. The
 * Take methods move a frame out whole, so the caller owns it and can close its screens without
 * touching the stack. Forget works the other way: it removes a single screen wherever it is held.
 */
#include "View/GUI/Base/ScreenStack.h"

#include "View/GUI/Base/UiCtrl.h"

#include <algorithm>
#include <ranges>

static bool Has(const Ref<UiCtrl>& ui, UiId uiId) { return ui && ui->uiId == uiId; }

bool UiStackFrame::Contains(UiId uiId) const
{
    // Invalid matches nothing, even a screen that carries it as its id. Parts inside screens
    // aren't searched here, as they are in Find.
    return uiId != UiId::Invalid
        && (Has(mainUi, uiId) || std::ranges::any_of(popupUis, [&](const Ref<UiCtrl>& ui) { return Has(ui, uiId); }));
}

bool ScreenStack::Contains(UiId uiId) const
{
    return std::ranges::any_of(_frames, [&](const UiStackFrame& frame) { return frame.Contains(uiId); });
}

static Ref<UiCtrl> FindInOrBelow(const Ref<UiCtrl>& ui, UiId uiId)
{
    if (!ui)
        return {};
    return ui->uiId == uiId ? ui : ui->FindChildUi(uiId);
}

Ref<UiCtrl> ScreenStack::Find(UiId uiId) const
{
    // Within a frame the main screen comes before the popups, and the popup opened last before the
    // earlier ones.
    for (const UiStackFrame& frame : _frames | std::views::reverse) {
        if (const Ref<UiCtrl> found = FindInOrBelow(frame.mainUi, uiId))
            return found;
        for (const Ref<UiCtrl>& popup : frame.popupUis | std::views::reverse)
            if (const Ref<UiCtrl> found = FindInOrBelow(popup, uiId))
                return found;
    }
    return {};
}

// The stack must not be empty: back() has no defined result then.
UiStackFrame ScreenStack::TakeTop()
{
    UiStackFrame frame = std::move(_frames.back());
    _frames.pop_back();
    return frame;
}

std::optional<UiStackFrame> ScreenStack::TakeByMainUi(UiId uiId)
{
    const auto found =
        std::ranges::find_if(_frames | std::views::reverse, [&](const UiStackFrame& frame) { return Has(frame.mainUi, uiId); });
    if (found == _frames.rend())
        return {};
    UiStackFrame frame = std::move(*found);
    // Turns the reverse iterator into a forward one for the same frame: with A, B, C and B found,
    // next gives A, and its base is B again.
    _frames.erase(std::next(found).base());
    return frame;
}

// A frame that held nothing but a screen which hides others goes with it: the way back would end there.
void ScreenStack::Forget(const Ref<UiCtrl>& ui)
{
    const bool hidOthers = ui->GetUiType() == UiCtrlType::Main || ui->GetPushType() != UiPush::None;
    std::erase_if(_frames, [&](UiStackFrame& frame) {
        const bool wasMain = frame.mainUi == ui;
        if (wasMain)
            frame.mainUi = nullptr;
        // The erase stands before wasMain so that it runs in any case; the other way round, ||
        // would skip it for a main screen.
        const bool wasHere = std::erase(frame.popupUis, ui) > 0 || wasMain;
        std::erase(frame.extraUis, ui->GetMadeObject());
        // Asks for wasHere so that frames which were empty already, and never held this screen,
        // stay.
        return wasHere && hidOthers && !frame.mainUi && frame.popupUis.empty() && frame.extraUis.empty();
    });
}
