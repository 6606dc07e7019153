#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct CharSynergyEntryDef;

// Who a hero is: its friends, its stats, its story. Of one that the player doesn't have also its skills and how to get it.
class HeroInfoPanelUi : public UiCtrl {
public:
    using Hero = std::shared_ptr<ICharacter>;
    void Init(Hero hero, int tabIdx);
    void Init(int charId, int tabIdx);    // nobody's
    int GetCurrSubTab() const { return _tabCtrl->GetCurrIdx(); }

    void OnInit() override { _cm.SetSlot(_pageSlot); }
    std::vector<Ref<UiCtrl>> BuildRefreshListenerUis() override { return _cm.GetAllLoadedPanels(); }
    bool OnF5Key() override;

private:
    void SetupTabs(int tabIdx);

    Ref<TabCtrl> _tabCtrl;
    Ref<Object> _pageSlot;
    CtrlManager _cm{*this};
    Hero _hero;
    const CharacterDef* _charDef = nullptr;
    FIELDS_ON(HeroInfoPanelUi, UiCtrl, _tabCtrl, _pageSlot)
};

// What two heroes gain from each other.
struct SynergyEntryUi {
    Ref<HeroThumbUi> thumbUi0, thumbUi1;
    Ref<UILabel> desc;
    FIELDS(SynergyEntryUi, thumbUi0, thumbUi1, desc)

    void UpdateWith(const CharSynergyEntryDef* entry);    // null: hidden
};
