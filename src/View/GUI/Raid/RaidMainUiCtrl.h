#pragma once
#include "Entity/WorldRaid.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

struct WorldRaidDef;

// The raid that all players fight together: its boss, the rankings and the rewards.
class RaidMainUiCtrl : public UiCtrl {
public:
    void OnHelpBt();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override { cm.DestroyAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void RequestPage(int tab);
    Ref<UiCtrl> ShowPage(int tab, std::string_view name, std::string_view layout);
    void LookForNextRaid();
    void ShowHelpOnce();

    CtrlManager cm{*this};
    Ref<TabCtrl> _tabCtrl;
    Ref<CharPortraitPanelUi> charPortrait;
    WorldRaidStatus _raidStatus;
    bool _tryResetServer = true;    // the server hears of a new day once
    int64_t _lastEnd = 0;           // of the raid after which it was asked for the next one
    FIELDS_ON(RaidMainUiCtrl, UiCtrl, _tabCtrl, charPortrait)
    METHODS(RaidMainUiCtrl, OnHelpBt)
};

// The boss of a raid as the tables know it; empty while there is none.
struct RaidBoss {
    const WorldRaidDef* raid = nullptr;
    int stageId = 0, charId = 0;
    static RaidBoss Of(const WorldRaidStatus& status);
};
