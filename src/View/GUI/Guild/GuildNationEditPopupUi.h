#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildNationEditParam.h"

struct LeagueNationDef;

class NationListEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const LeagueNationDef& nation, bool isChosen);

private:
    Ref<UILabel> _nationName;
    Ref<UISprite> _nationFlag;
    Ref<Object> _selected;
    FIELDS_ON(NationListEntryUiCtrl, UIListEntry, _nationName, _nationFlag, _selected)
};

// All nations, by the first letters of their names.
class GuildNationEditPopupUi : public UiCtrlT<GuildNationEditParam> {
public:
    void OnClickNationBt();

    void OnTest() override { SetUiParam(GuildNationEditParam{._nationCode = 5}); }
    void OnInit() override;

private:
    void ShowNations(int tab);

    Ref<UIListView> _nationlist;
    Ref<TabCtrl> _tabCtrl;
    std::vector<const LeagueNationDef*> _nations;    // that are listed
    int _nationCode = 0;
    bool _hasOpened = false;    // at first the list stands at the chosen one
    FIELDS_ON(GuildNationEditPopupUi, UiCtrl, _nationlist, _tabCtrl)
    METHODS(GuildNationEditPopupUi, OnClickNationBt)
};
