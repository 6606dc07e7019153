#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"

struct TowerDef;

// A tower with its level, what it does now and next, and how far it has grown.
class GuildConstructionEntryUiCtrl : public Component {
public:
    void Init(int towerType);
    void OnClick_Donate();

    std::function<void(int towerType)> cbClickedDonate;

private:
    void SetOpen(int neededLevel);    // 0: it is open

    Ref<UILabel> label_Name, label_Level, label_Exp, label_Percent, label_BenefitDesc, label_NeedKD, label_CurrentEffect,
        label_NextEffect;
    Ref<UISprite> towerImg;
    Ref<Object> effect, lock;
    Ref<UIProgressBar> progress_Exp;
    Ref<UISmartButton> button_Donate;
    int _towerType = 0;
    bool _isClosed = false;
    FIELDS_ON(GuildConstructionEntryUiCtrl, Component, label_Name, label_Level, label_Exp, label_Percent, label_BenefitDesc,
        label_NeedKD, label_CurrentEffect, label_NextEffect, towerImg, effect, lock, progress_Exp, button_Donate)
    METHODS(GuildConstructionEntryUiCtrl, OnClick_Donate)
};

// The towers, where members donate.
class GuildConstructionPanelUi : public UiCtrl {
public:
    void OnClickLevels();

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void OnDonateHandler(int towerType);

    std::vector<Ref<GuildConstructionEntryUiCtrl>> constructionEntries;    // in the order of MiscDB's sortTower
    CtrlManager _ctrlManager{*this};
    FIELDS_ON(GuildConstructionPanelUi, UiCtrl, constructionEntries)
    METHODS(GuildConstructionPanelUi, OnClickLevels)
};

// ---- A single tower ----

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

// The site of a single tower. No screen opens it: the guild's towers are built on GuildConstructionPanelUi.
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
