#pragma once
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"
#include "Ports/DashboardModification.h"
#include "Ports/UiParam.h"
#include "View/GUI/Base/UiTypes.h"

#include <optional>

// What the screen manager knows of a screen: how it was opened, and how far it has come.
struct ScreenState {
    UiCtrlType type = UiCtrlType::Child;
    UiPush push = UiPush::None;
    UiState state = UiState::None;
    int instId = -1;           // counts all openings; -1: not opened by the manager
    Ref<Object> madeObject;    // from its layout: its own or one above. Null for a part of another

    UiParamPtr param;
    UiResultPtr result;
    std::function<void(const UiResultPtr&)> resultCb;
    std::unique_ptr<Tracked> opening, showing;    // live as long as these

    bool isCreated = false, isEnabled = false, anchorsUpdated = false;
    int refreshFlags = 0, depthRaised = 0, waitingCount = 0;
    double initializedTime = 0;
    LazyClock lazyClock;

    // The bar at the top as it was when this screen came.
    bool isDashboardModified = false, inheritedDashboardEnabling = true;
    std::optional<DashboardModification> inheritedDashboardMod;
};
