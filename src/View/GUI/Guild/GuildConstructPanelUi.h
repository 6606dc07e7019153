#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"

struct TowerDef;

struct GuildConstructionData {
    int constructionType = 0;    // a GuildTowerType
};

// A line of the site below.
class GuildConstructEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const TowerDef&, const Color& /*frameColor*/) {}

private:
    Ref<UISprite> _bgFrame;
    Ref<UILabel> _rank, _name, _resValue, _resPercentage;
    Ref<UIProgressBar> _resGauge;
    FIELDS_ON(GuildConstructEntryUiCtrl, UIListEntry, _bgFrame, _rank, _name, _resValue, _resPercentage, _resGauge)
};

// The site of a single tower, as its layout draws it. The guild's towers are built on GuildConstructionPanelUi.
class GuildConstructPanelUi : public UiCtrl {
public:
    void OnClickTowerSelectBt() {}
    void OnClickDonateBt() {}

    void OnInit() override;

private:
    Ref<UIListView> _mainListView;
    Ref<UISprite> _icon;
    Ref<UILabel> _towerName, _towerEffectText, _goldValue, _goldPercentage;
    Ref<UIProgressBar> _goldGauge;
    Ref<UISmartButton> _changeBt, _donateBt;
    FIELDS_ON(GuildConstructPanelUi, UiCtrl, _mainListView, _icon, _towerName, _towerEffectText, _goldValue, _goldPercentage,
        _goldGauge, _changeBt, _donateBt)
    METHODS(GuildConstructPanelUi, OnClickTowerSelectBt, OnClickDonateBt)
};
