#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// A tab with a page of its own.
struct PageTab {
    std::string_view title, buttonId, name, layout;
    std::function<void(UiCtrl& page)> onShow;    // whenever it is chosen
};

// Sets up the tabs of a panel; the caller shows the first. Pages are made when their tab is first chosen, then only hidden.
void SetupPageTabs(TabCtrl& tabs, CtrlManager& pages, const std::vector<PageTab>& list);
