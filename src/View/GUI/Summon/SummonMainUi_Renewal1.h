#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/WorldBackdrop.h"
#include "View/GUI/Summon/SummonBaseUi.h"
#include "View/GUI/Summon/SummonMainUiParam.h"

enum class ShopProductType : int;

// All summons: heroes, heroes of one job for its stones, and materials. Each kind is a page of its own.
class SummonMainUi_Renewal1 : public UiCtrlT<SummonMainUiParam> {
public:
    void ChangeTab(int shortcutIndex);

    void OnInit() override;
    void OnEnableUI() override { UpdateAllRedMarks(); }
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void InitTabMenu();
    void OnHeroTab(TabState state);
    void OnJobTab(int job, TabState state);
    void OnMaterialTab(TabState state);
    void RequestShop(ShopProductType shop, std::function<void(const GetShopProductsResult&)> then);
    void LeaveHeroTab(std::function<void()> then);
    void ChangeBgTexture(size_t index);
    void UpdateAllRedMarks();
    void ApplyInterlock(bool isLocked);
    void ShowFigure();

    Ref<TabCtrl> _menu;
    Ref<UITexture> _bg;
    Ref<WorldBackdrop> _stage;    // with a place for a figure
    Ref<Object> _event;
    CtrlManager _panels{*this};
    std::vector<Ref<SummonBaseUi>> _pages;    // heroes, job stones, materials
    bool _interlockState = false;
    std::string _shownFigure;
    FIELDS_ON(SummonMainUi_Renewal1, UiCtrl, _menu, _bg, _stage, _event)
};
