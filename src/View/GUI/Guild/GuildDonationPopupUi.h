/*
 * Declares the popup for tower donations and the controls it holds per resource. Its owner calls
 * Init with a tower type and sets cbClickedCloseButton, through which the popup asks to be closed.
 * The layout calls the OnClick and OnChange methods, passing the resource's position in resources.
 */
#pragma once
#include "Engine/Ui/UISlider.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// How much of it the player gives, in steps, and how much it is today.
struct DonationResource {
    Ref<UISlider> slider;
    Ref<UILabel> amount, today;
    Ref<UISmartButton> plusBtn;
    // The chosen step lies between 0 and maxStep, which is what today's limit still allows. Both
    // are set anew on each refresh, not by the layout.
    int step = 0, maxStep = 0;
    FIELDS(DonationResource, slider, amount, today, plusBtn)
};

// Takes gold and crystals for a tower. Together the members fill a treasure box, too.
class GuildDonationPopupUi : public UiCtrl {
public:
    void Init(int towerType);
    void OnChangeSlider(int resource);
    void OnClickStep(int resource, int change);
    void OnClick_TreasureBox();
    void OnClickCancel();
    void OnClickDonate();

    std::function<void()> cbClickedCloseButton;

    void OnTest() override { _towerType = 1; }
    void OnInit() override;
    EscapeKey OnEscapeKey() override
    {
        // Takes the same way as the cancel button, so a waiting treasure is asked about here, too.
        OnClickCancel();
        return EscapeKey::Taken;
    }
    void OnRefresh(int flags) override;

private:
    void ShowTower();
    void ShowTreasure();
    void SetStep(DonationResource& resource, int step);
    void ShowAmounts();
    int GetAmount(int resource) const;
    void CloseNow();

    Ref<UILabel> towerName, towerLevel, towerPercent, towerExp, rewardAncientCoin, rewardGuildService, rewardTowerExp,
        treasurePercent, treasurePoint;
    Ref<UIProgressBar> towerExpGauge, treasureGauge;
    Ref<Object> treasureEffect, treasurePart;
    Ref<UISmartButton> donateBtn;
    std::vector<DonationResource> resources;    // gold, crystals
    // 0 means that Init hasn't run, and OnInit then doesn't refresh.
    int _towerType = 0;
    // The second is true while SetStep moves a slider, so that OnChangeSlider ignores the change.
    bool _isPossibleTreasureOpen = false, _isSettingSliders = false;
    FIELDS_ON(GuildDonationPopupUi, UiCtrl, towerName, towerLevel, towerPercent, towerExp, rewardAncientCoin, rewardGuildService,
        rewardTowerExp, treasurePercent, treasurePoint, towerExpGauge, treasureGauge, treasureEffect, treasurePart, donateBtn,
        resources)
    METHODS(GuildDonationPopupUi, OnChangeSlider, OnClickStep, OnClick_TreasureBox, OnClickCancel, OnClickDonate)
};
