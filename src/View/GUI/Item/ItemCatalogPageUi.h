/*
 * Declares the catalogue page, whose list is derived from a class tab and a drop-down index.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/DropDownUi.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct GearItemDef;

// All gear that there is, by class and by grade.
class ItemCatalogPageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void ShowOthers();    // another filter
    bool IsListed(const GearItemDef& gear) const;

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _itemListView;
    Ref<DropDownUi> _dropDownUi;
    // Index into the filter table of the source file, used there unchecked.
    int _dropDownIndex = 0;
    // Definitions belong to GearItemDB; only pointers are kept here.
    std::vector<const GearItemDef*> _itemDefs;
    FIELDS_ON(ItemCatalogPageUi, UiCtrl, _tabCtrl, _itemListView, _dropDownUi)
};
