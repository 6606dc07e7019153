#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildMainUi.h"

// The guild's towers, and who gave most for them.
class GuildTowerMainUiCtrl : public GuildTabsUi {
public:
    void OnInit() override;
    FIELDS_ON(GuildTowerMainUiCtrl, GuildTabsUi)
};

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
