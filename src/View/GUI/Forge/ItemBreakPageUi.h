#pragma once
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Forge/RecipeItemThumbUiCtrl.h"

// Breaks gear down into materials, for gold: as many pieces as the player picks, with what they may give. A page for any screen.
class ItemBreakPageUi : public UiCtrl {
public:
    void OnInit() override;
    void OnEnableUI() override { UpdateList(); }
    void OnDisableUI() override { Clear(); }
    void OnClickStart();

private:
    // What all chosen pieces together give of a material.
    struct RecipeInfo {
        int itemId = 0, cntFrom = 0, cntTo = 0;
    };
    std::vector<RecipeInfo> SumUp() const;
    void Clear();
    void UpdateList();
    void OnClickItem(int index);
    void OnItemSelectionChanged();
    void Break();
    void PlayBreaking(const std::shared_ptr<Item>& item, std::function<void()> onImpact);

    Ref<TabCtrl> _tabCtrl;    // all, and one for each class
    Ref<UIListView> _itemListView;
    std::vector<Ref<RecipeItemThumbUiCtrl>> _recipeItemCtrls;
    Ref<UILabel> _goldCost;
    Ref<UISmartButton> _startBt;
    Ref<Object> _emptyGo;

    IItemManager::Items _items, _breakItems;    // listed, and chosen
    int _totalGold = 0;
    FIELDS_ON(ItemBreakPageUi, UiCtrl, _tabCtrl, _itemListView, _recipeItemCtrls, _goldCost, _startBt, _emptyGo)
    METHODS(ItemBreakPageUi, OnClickStart)
};
