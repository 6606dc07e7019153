/*
 * Declares a panel that keeps one hero and leaves the loading and finding of its pages to a
 * CtrlManager.
 */
#pragma once
#include "Entity/Character.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"

// Makes a hero stronger: levels, skills, promotion, colleagues.
class HeroGrowthPanelUi : public UiCtrl {
public:
    void Init(std::shared_ptr<ICharacter> hero, int tabIdx);    // once
    int GetCurrSubTab() const { return _tabCtrl->GetCurrIdx(); }

    void OnInit() override { _cm.SetSlot(_pageSlot); }
    void OnClose() override;
    void OnEnableUI() override { RefreshMarks(); }
    void OnRefresh(int) override { RefreshMarks(); }
    // Refreshes are passed on to loaded pages; a page that isn't loaded yet isn't in this list.
    std::vector<Ref<UiCtrl>> BuildRefreshListenerUis() override { return _cm.GetAllLoadedPanels(); }
    bool OnF5Key() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    void RefreshMarks() const;
    void ListenToMarks(bool isListening);
    static void ShowMaterial(int itemId);

    Ref<TabCtrl> _tabCtrl;
    Ref<Object> _pageSlot;
    CtrlManager _cm{*this};
    // Null until Init. RefreshMarks and ListenToMarks do nothing then, so enabling or closing the
    // panel early does no harm.
    std::shared_ptr<ICharacter> _hero;
    FIELDS_ON(HeroGrowthPanelUi, UiCtrl, _tabCtrl, _pageSlot)
};
