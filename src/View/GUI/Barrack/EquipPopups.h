#pragma once
#include "Engine/Ui/UIScrollView.h"
#include "Logic/Common/PriceUnitType.h"
#include "View/GUI/Barrack/EquipPopupParams.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

// A row: what goes off, and what comes on in its place.
class ItemEquipChangeEntryUi : public Component {
public:
    void Setup(const std::shared_ptr<Item>& oldItem, const std::shared_ptr<Item>& newItem);

private:
    Ref<Object> _oldItemEmptyGo;
    Ref<UISprite> _emptyItemWearSp;
    Ref<ItemEntryUiCtrl> _oldItemEntryUi, _newItemEntryUi;
    Ref<UILabel> _newNameLb, _gainLb;
    FIELDS_ON(ItemEquipChangeEntryUi, Component, _oldItemEmptyGo, _emptyItemWearSp, _oldItemEntryUi, _newItemEntryUi, _newNameLb,
        _gainLb)
};

// Before worn gear is replaced: the old pieces come off at a price, or are given up.
class ItemEquipChangePopupUi : public UiCtrlT<ItemEquipChangePopupUiParam> {
public:
    static constexpr const char *goWithRemove = "GoWithRemove", *goWithUnequip = "GoWithUnequip";    // its answers

    void OnClickGoWithRemove() { CloseWith(goWithRemove); }
    void OnClickGoWithUnequip() { CloseWith(goWithUnequip); }

    void OnTest() override;
    void OnInit() override;

private:
    void CloseWith(const char* answer);

    Ref<UILabel> _title, _costCnt;
    Ref<UISprite> _costIcon;
    Ref<ItemEquipChangeEntryUi> _entryTemplate;
    Ref<UIScrollView> _scrollView;
    std::vector<Ref<Object>> _rows;
    FIELDS_ON(ItemEquipChangePopupUi, UiCtrl, _title, _costCnt, _costIcon, _entryTemplate, _scrollView)
    METHODS(ItemEquipChangePopupUi, OnClickGoWithRemove, OnClickGoWithUnequip)
};

// Asks before something is taken off at a price.
class ItemUnequipPopupUi : public UiCtrlT<ItemUnequipPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _title, _subTitle, _costCnt;
    Ref<UISprite> _costIcon;
    Ref<Object> _cost;    // hidden when there is none
    FIELDS_ON(ItemUnequipPopupUi, UiCtrl, _title, _subTitle, _costCnt, _costIcon, _cost)
};
