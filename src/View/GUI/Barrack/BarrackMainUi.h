/*
 * Declares a screen whose tab handlers load and disable panels through one CtrlManager, bound to
 * this screen from its construction.
 */
#pragma once
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

enum class JobType : int;
enum class RedMarkIndex : int;

// All heroes, by their jobs, the player's parties, and the guardians.
class BarrackMainUi : public UiCtrlT<BarrackMainUiParam> {
public:
    void GuardTabHandler(TabState state);
    void ShowGuardians();

    void OnInit() override;
    void OnClose() override;
    void OnEnableUI() override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    // Searches for a hero go to the loaded pages, all others to the base class.
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    void InitTabs();
    void ShowHeroList(TabState state);
    void PartyTabHandler(TabState state);
    void TryScrollToCharacter();

    Ref<TabCtrl> tabCtrl;
    CtrlManager cm{*this};
    // Set by the hero tab's handler just before ShowHeroList reads it.
    JobType jobType{};
    FIELDS_ON(BarrackMainUi, UiCtrl, tabCtrl)
};
