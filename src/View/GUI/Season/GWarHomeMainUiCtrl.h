#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Season/SeasonParams.h"

// The guild war's home: the season and its present round, what it brings, and the league's rankings.
class GWarHomeMainUiCtrl : public UiCtrlT<GWarHomeMainUiParam> {
public:
    static inline Ref<GWarHomeMainUiCtrl> Instance;    // while it is open

    // Asks the server how the war stands, and opens it above the present screen. `onOpen` comes just before.
    static void Open(GWarHomeMainUiParam param = {}, std::function<void()> onOpen = {});

    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

    // Tabs that nobody is to see as chosen.
    void HideList(int first, int second, int third);

private:
    enum GWarMainTab { Season, Reward, Ranking };
    void InitTabs();
    void ShowPage(int tab, TabState state);
    void RequestRanking();
    void BeginRound();
    void ShowHelpOnce();

    Ref<TabCtrl> tabCtrl;
    Ref<UISmartButton> _helpBt;
    CtrlManager cm{*this};
    int _dayNo = 0;    // of the round that it shows
    FIELDS_ON(GWarHomeMainUiCtrl, UiCtrl, tabCtrl)
    MAYBE(GWarHomeMainUiCtrl, _helpBt)
};
