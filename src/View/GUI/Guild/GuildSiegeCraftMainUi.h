#pragma once
#include "Engine/Scene/Routine.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Forge/RecipeItemThumbUiCtrl.h"
#include "View/GUI/Guild/GuildSiegeCraftParam.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

struct SiegeItemDef;

// The workshop for the guild war: catapults and walls, as good as the tower of technology allows.
class GuildSiegeCraftMainUi : public UiCtrlT<GuildSiegeCraftParam> {
public:
    void OnClickCount(int change);
    void OnClick_Craft();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnDisableUI() override { EndWork(); }
    void OnClose() override { EndWork(); }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    const SiegeItemDef* GetDef() const;    // what is made on this tab
    void ShowWeapon(const SiegeItemDef& def);
    void ChangeCount(int count);
    bool HasMaterials() const;
    Routine Craft(int siegeId, int heldBefore);
    void EndWork();

    Ref<TabCtrl> _mainTab;
    Ref<ItemEntryUiCtrl> _baseItemUi, _catapultItemUi;
    Ref<Object> _baseItemFlashEffect;
    std::vector<Ref<RecipeItemThumbUiCtrl>> _recipeItemUis;
    std::vector<Ref<Object>> plusObj;    // of materials that are short
    Ref<UILabel> _itemCount, _catapultName, _catapultAtkPoint, _catapultCount, _catapultDesc, _craftPrice;
    Ref<UISmartButton> _craftBt;

    int _currentCraftCount = 1;
    bool _isWorking = false;    // what it made is still on its way
    bool _hasLockedInput = false;
    FIELDS_ON(GuildSiegeCraftMainUi, UiCtrl, _mainTab, _baseItemUi, _catapultItemUi, _baseItemFlashEffect, _recipeItemUis,
        plusObj, _itemCount, _catapultName, _catapultAtkPoint, _catapultCount, _catapultDesc, _craftPrice, _craftBt)
    METHODS(GuildSiegeCraftMainUi, OnClickCount, OnClick_Craft)
};
