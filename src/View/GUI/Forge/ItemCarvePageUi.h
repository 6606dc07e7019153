#pragma once
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Item/ItemInfoUi.h"

// A jewel that fits, and what it is worth more or less than the one in the socket.
class JewelChoiceUi : public Component {
public:
    void UpdateWith(const Item& jewel, bool isSelected, const Item* set);

private:
    Ref<ItemEntryUiCtrl> _jewel;
    Ref<UILabel> _comp;
    FIELDS_ON(JewelChoiceUi, Component, _jewel, _comp)
};

// Sets jewels into the sockets of a piece of gear, and takes them out.
class ItemCarvePageUi : public ForgePageUi {
public:
    void OnClickEquipSlot(int socket);
    void OnClickEquip();
    void OnClickUnequip();
    void OnClickLapidary();

protected:
    void OnItemSet() override { _selectedJewelItemNo = 0; }
    void ShowItem() override;

private:
    struct EquipSlot {
        Ref<Object> root, selection;
        Ref<UISprite> frame;
        Ref<ItemEntryUiCtrl> jewel;
        FIELDS(EquipSlot, root, selection, frame, jewel)
    };
    ItemOptType GetSocket(int index) const;
    std::shared_ptr<Item> GetJewelIn(int index) const;
    void ShowSockets();
    void ShowJewels();
    void OnClickJewel(int index);
    ItemEnhanceResultUiParam MakeResult(const Item& jewel) const;
    void SetJewel();

    std::vector<EquipSlot> _equipSlots;
    SocketLine _setJewel, _pickedJewel;    // what is in the socket, and what would be
    Ref<UIListView> _jewelListView;
    Ref<Object> _emptyGo;
    Ref<UISmartButton> _equipBt, _unequipBt, _lapidaryBt;
    IItemManager::Items _filteredJewelList;
    int _selectedEquipSlot = 0;
    int64_t _selectedJewelItemNo = 0;
    FIELDS_ON(ItemCarvePageUi, ForgePageUi, _equipSlots, _setJewel, _pickedJewel, _jewelListView, _emptyGo, _equipBt, _unequipBt,
        _lapidaryBt)
    METHODS(ItemCarvePageUi, OnClickEquipSlot, OnClickEquip, OnClickUnequip, OnClickLapidary)
};
