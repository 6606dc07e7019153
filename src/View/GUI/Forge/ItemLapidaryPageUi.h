#pragma once
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/ForgePageUi.h"

struct JewelItemDef;

// Cuts a jewel into the next better one. It may fail; the jewel stays then, the materials are gone.
class ItemLapidaryPageUi : public ForgePageUi {
public:
    void OnClickLapidaryBt();

    void OnTest() override;
    void OnInit() override;

protected:
    void OnItemSet() override;
    void ShowItem() override;

private:
    struct Need {
        int itemId = 0, count = 0;
    };
    static std::vector<Need> GetNeeds(const JewelItemDef& jewel);
    void ShowJewels();
    void ShowCost();
    void SetJewel(std::shared_ptr<IItem> jewel);

    Ref<TabCtrl> _listTabCtrl;    // all, and one for each colour
    Ref<UIListView> _jewelListView;
    std::vector<Ref<RecipeItemThumbUiCtrl>> _materialSlots;
    Ref<Object> _emptyGo;
    Ref<UILabel> _optLb, _probabilityLb, _goldCost;
    Ref<UISmartButton> _startBt;
    IItemManager::Items _filteredJewelList;
    int64_t _lastSucceededJewelNo = 0;
    FIELDS_ON(ItemLapidaryPageUi, ForgePageUi, _listTabCtrl, _jewelListView, _materialSlots, _emptyGo, _optLb, _probabilityLb,
        _goldCost, _startBt)
    METHODS(ItemLapidaryPageUi, OnClickLapidaryBt)
};
