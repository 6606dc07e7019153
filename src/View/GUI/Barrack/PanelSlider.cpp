/*
 * Moves panels between their place at 0 and a point outside at 700, a little with each OnUpdate. A
 * panel that enters waits until the one that leaves has arrived outside.
 */
#include "View/GUI/Barrack/PanelSlider.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Math/SpringLerp.h"
#include "View/GUI/Base/UiCtrl.h"

#include <utility>

static constexpr float outside = 700;

// Whether it has arrived.
static bool Move(UiCtrl& panel, float target, float strength, float snap)
{
    panel.SetActive(true);
    float x = SpringLerp(panel.GetObject().GetLocalPosition().x, target, strength, clocks.unscaledDelta);
    // The snap ends the slow approach: on the way out, 691 is within 10 of 700 and counts as
    // arrived.
    if (std::abs(x - target) < snap)
        x = target;
    panel.GetObject().SetLocalPosition({x, 0, 0});
    return x == target;
}

void PanelSlider::Enter(Ref<UiCtrl> panel, bool isNew)
{
    if (isNew)
        panel->GetObject().SetLocalPosition({outside, 0, 0});
    _entering = std::move(panel);
}

void PanelSlider::Exit(Ref<UiCtrl> panel, std::function<void()> onEnd)
{
    if (!panel)
        return;
    // The first exit goes on with its own callback, and a panel that was waiting to enter is
    // dropped.
    if (_exiting) {
        _entering = nullptr;
        return;
    }
    _exiting = std::move(panel);
    _onExited = std::move(onEnd);
}

void PanelSlider::Stop()
{
    _entering = _exiting = nullptr;
    _onExited = nullptr;
}

void PanelSlider::OnUpdate()
{
    constexpr float enterStrength = 10, enterSnap = 0.1f, exitStrength = 100, exitSnap = 10;
    if (_entering && !_exiting && Move(*_entering, 0, enterStrength, enterSnap))
        _entering = nullptr;
    if (_exiting && Move(*_exiting, outside, exitStrength, exitSnap)) {
        _exiting = nullptr;
        // The callback is taken out of the member before it runs, so it can start another Exit
        // without its new callback being lost.
        if (const auto onExited = std::exchange(_onExited, nullptr))
            onExited();
    }
}
