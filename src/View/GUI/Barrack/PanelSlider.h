#pragma once
#include "Engine/Base/Ref.h"

#include <functional>

class UiCtrl;

// Slides the panels of a screen in from the right, and out again: first the old one goes, then the new one comes.
class PanelSlider {
public:
    void Enter(Ref<UiCtrl> panel, bool isNew);                    // a new one starts outside
    void Exit(Ref<UiCtrl> panel, std::function<void()> onEnd);    // while another one leaves, only that one moves
    void Stop();
    void OnUpdate();

private:
    Ref<UiCtrl> _entering, _exiting;
    std::function<void()> _onExited;
};
