#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// A screen of the guild with tabs, and a page below each.
class GuildTabsUi : public UiCtrl {
public:
    std::optional<DashboardModification> OnModifyDashboard() override;

protected:
    // `onShow` is told at each visit.
    void AddPage(
        int idx, std::string_view title, std::string name, std::string path, std::function<void(UiCtrl& page)> onShow = {});

    Ref<TabCtrl> mainTabCtrl;
    CtrlManager cm{*this};
    FIELDS_ON(GuildTabsUi, UiCtrl, mainTabCtrl)
};

// For players without a guild: join one, or found one.
class GuildMainUi2 : public GuildTabsUi {
public:
    void OnInit() override;
    FIELDS_ON(GuildMainUi2, GuildTabsUi)
};

// The guild itself: what it is, the ranks of nobility, its members, and its settings for the leader.
class GuildMainUi : public GuildTabsUi {
public:
    void OnInit() override;

private:
    void HideSettingsFromOthers();
    FIELDS_ON(GuildMainUi, GuildTabsUi)
};
