/*
 * Declares the bag's screen: handlers for its buttons, the steps of a refresh, and the state kept
 * for each main tab. Most handlers pass straight on to GearManageUi or ask for a refresh.
 */
#pragma once
#include "Logic/Option/InventoryOption.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Item/GearManageUi.h"
#include "View/GUI/Item/InvenMainUiParam.h"
#include "View/GUI/Item/InvenSortMenuUiCtrl.h"

#include <array>

// The bag: all that no hero wears, by kind and class, to look at, sell, break down and take to the forge.
class InvenMainUi : public UiCtrlT<InvenMainUiParam> {
public:
    void OnInit() override;
    void OnEnableUI() override { SetNeedRefresh(); }    // something may have happened in the forge
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

    void OnClickSellModeBt() { _gearManageUi->ActivateSellUi(); }
    void OnClickBreakModeBt() { _gearManageUi->ActivateBreakUi(); }
    void OnClickSelectionSellBt();
    void OnClickSelectionBreakBt();
    void OnClickOptionSellBt() { OpenBulkPopup(RemoveType::SELL); }
    void OnClickOptionBreakBt() { OpenBulkPopup(RemoveType::BREAK); }
    // A refresh is enough to cancel, because OnRefresh begins by resetting GearManageUi to no
    // mode.
    void OnClickSelectionModeCancelBt() { SetNeedRefresh(); }

private:
    // Set when the tab or class changes. OnRefresh fetches and shows the items anew only with this
    // bit; otherwise _items stays as it is.
    static constexpr int REFRESH_FLAG_UPDATE_LIST = 1;
    // Defined in the source file, beside the table that uses it.
    struct MainTab;
    static const MainTab mainTabs[];

    void SetUpTabs();
    void SetUpSortMenu();
    void ChangeMainTab(int idx);
    void ChangeBattleType(int idx);
    void ChangeSorting(const std::function<void(ItemSortOP& first)>& change);
    void UpdateItemUis();
    void UpdateInvenSize();
    void OnClickItemListEntry(Object& target, int index);
    void OpenBulkPopup(RemoveType type);

    Ref<TabCtrl> itemFilterCtrl, battleFilterCtrl;
    Ref<Object> _battleFilterDetailView, _invenSizeGo, _emptyGo, _bagGo;
    Ref<UIListView> _itemListView;
    Ref<GearManageUi> _gearManageUi;
    Ref<UILabel> _invenSize;
    Ref<InvenSortMenuUiCtrl> _sortMenuUiCtrl;

    CtrlManager _ctrlMgr{*this};    // the catalogue
    // What the list shows, in its order. Entry callbacks use their index in here, so it must
    // change together with the view.
    IItemManager::Items _items;
    // Index into mainTabs and into both containers below.
    int _mainTab = 0;
    // The size has to match the number of main tabs; SetUpTabs also sizes the sorting options by
    // it.
    std::array<int, 7> _battleTypes{};    // the class that was chosen last on each tab; 0: all
    std::vector<ItemSortOption> _itemSortOptionsForMainTab;
    FIELDS_ON(InvenMainUi, UiCtrl, itemFilterCtrl, battleFilterCtrl, _battleFilterDetailView, _invenSizeGo, _emptyGo, _bagGo,
        _itemListView, _gearManageUi, _invenSize, _sortMenuUiCtrl)
    METHODS(InvenMainUi, OnClickSellModeBt, OnClickBreakModeBt, OnClickSelectionSellBt, OnClickSelectionBreakBt,
        OnClickOptionSellBt, OnClickOptionBreakBt, OnClickSelectionModeCancelBt)
};
