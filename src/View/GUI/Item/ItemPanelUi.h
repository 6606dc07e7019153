#pragma once
#include "Engine/Ui/UILabel.h"
#include "Logic/Common/LootingItem.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Item/ItemInfoUi.h"
#include "View/GUI/Item/ItemPopupUiParam.h"

struct GearItemDef;
struct SetItemDef;

// One item of the item popup: what it is, what can be done with it, and the set that it belongs to or the places where it can be
// found.
class ItemPanelUi : public Component {
public:
    void Show(const ItemPopupUiParam& content, bool isWornBeside);
    void SetRequiredCnt(int count) { _requiredCnt = count; }    // that the screen before asked for

    void OnClickForgeBt();
    void OnClickSellBt();
    void OnClickBreakBt();
    void OnClickEquipBt();
    void OnClickUnequipBt();

private:
    void ShowButtons();
    void ShowSetOrPlaces();
    void ShowSet(const SetItemDef& set);
    std::vector<const GearItemDef*> GetWornSetPieces(const SetItemDef& set) const;
    void ShowPlaces();
    void GoTo(const LootingItem& place);
    void Finish(ItemPopupAct act, int forgeTab = 0);

    ItemPopupUiParam _content;
    const ItemDef* _itemDef = nullptr;
    int _requiredCnt = 0;

    Ref<ItemInfoUi> _info;
    Ref<UISmartButton> _forgeBt, _lapidaryBt, _breakBt, _sellBt, _equipBt, _unequipBt, _closeBt;
    Ref<Object> _forgeGo, _wearGo;    // where two buttons take turns
    Ref<Object> _takeOffPrice;        // of a costume
    Ref<Object> _wornMark, _lootingPosInfo, _setInfo;
    Ref<UIListView> _lootingList;
    std::vector<Ref<ItemEntryUiCtrl>> _itemEntryUiCtrlArray;    // the pieces of the set
    Ref<UILabel> _setNameLb, _takeOffCost;
    std::vector<Ref<UILabel>> _setStatusLbArray;    // what two, three and four pieces give
    FIELDS_ON(ItemPanelUi, Component, _info, _forgeBt, _lapidaryBt, _breakBt, _sellBt, _equipBt, _unequipBt, _closeBt, _forgeGo,
        _wearGo, _takeOffPrice, _takeOffCost, _wornMark, _lootingPosInfo, _setInfo, _lootingList, _itemEntryUiCtrlArray,
        _setNameLb, _setStatusLbArray)
    METHODS(ItemPanelUi, OnClickForgeBt, OnClickSellBt, OnClickBreakBt, OnClickEquipBt, OnClickUnequipBt)
};
