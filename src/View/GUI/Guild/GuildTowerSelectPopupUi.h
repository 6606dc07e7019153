#pragma once
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct TowerDef;

// A level of a tower: what it brings, which level the guild needs for it, and how much leads to the next one.
class GuildTowerSelectEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const TowerDef& tower);

private:
    Ref<UISprite> _icon;
    Ref<UILabel> _name, _effect, _gain, _resGold;
    Ref<Object> _dimmer;    // over levels that the tower hasn't reached
    FIELDS_ON(GuildTowerSelectEntryUiCtrl, UIListEntry, _icon, _name, _effect, _gain, _resGold, _dimmer)
};

// All levels of the four towers. The tower that is looked at can be chosen.
class GuildTowerSelectPopupUi : public UiCtrl {
public:
    void OnClickOk();
    void OnClickCancel();

    std::function<void()> cbClickedCloseButton;
    std::function<void(int towerType)> cbClickedSelectButton;

    void OnInit() override;
    EscapeKey OnEscapeKey() override
    {
        OnClickCancel();
        return EscapeKey::Taken;
    }

private:
    void UpdateList(int towerType);

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _mainListView;
    Ref<UISmartButton> _okBt;
    int selectedTower = -1;
    FIELDS_ON(GuildTowerSelectPopupUi, UiCtrl, _tabCtrl, _mainListView, _okBt)
    METHODS(GuildTowerSelectPopupUi, OnClickOk, OnClickCancel)
};
