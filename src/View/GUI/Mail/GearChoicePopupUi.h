#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct ItemDef;

// A piece of gear that can be chosen.
class GearListItem : public UIListEntry {
public:
    void UpdateData(const ItemDef& gear);
    void UpdateSelect(bool active);

private:
    Ref<RewardEntryUiCtrl> _reward;
    Ref<UILabel> _itemName, _grade, _group, _type, _ability;
    Ref<Object> _activeChk, _activeFrm;
    FIELDS_ON(GearListItem, UIListEntry, _reward, _itemName, _grade, _group, _type, _ability, _activeChk, _activeFrm)
};

// A gift by mail that is one piece of gear out of many, by the class that wears it.
class GearChoicePopupUi : public UiCtrlT<GearChoicePopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClickOk();

private:
    static constexpr int anotherList = 1;    // for OnRefresh: scrolls to the chosen piece

    Ref<TabCtrl> _typeFilterCtrl;
    Ref<UIListView> _listView;
    Ref<UISmartButton> _okBt;
    int _selectId = -1;
    FIELDS_ON(GearChoicePopupUi, UiCtrl, _typeFilterCtrl, _listView, _okBt)
    METHODS(GearChoicePopupUi, OnClickOk)
};
