#pragma once
#include "Engine/Ui/UISprite.h"
#include "Ports/Party.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct PartyDeckDef;

// One party: who goes, who leads, and how strong they are together.
class HeroPartyListEntyUi : public Component {
public:
    void UpdateWith(const Party& party, const PartyDeckDef& def);

private:
    Ref<UILabel> _partyNameLb, _partyPowerLb;
    Ref<UISprite> _partyIconSp;
    std::vector<Ref<HeroThumbUi>> _heroThumbUis;
    Ref<HeroThumbUi> _guardianThumbUi;
    FIELDS_ON(HeroPartyListEntyUi, Component, _partyNameLb, _partyPowerLb, _partyIconSp, _heroThumbUis, _guardianThumbUi)
};

// The player's parties, just to look at.
class HeroPartyListPageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _listView;
    int _filterIndex = -1;    // the job of the parties' purpose; 0: none, -1: all parties
    FIELDS_ON(HeroPartyListPageUi, UiCtrl, _tabCtrl, _listView)
};
