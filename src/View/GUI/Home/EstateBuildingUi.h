#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// What a building of the realm does.
class EstateBuildingUi : public UiCtrlT<EstateBuildingUiParam> {
public:
    void OnClickHelp();
    void OnClickRaise();
    void OnClickGear();

    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> name0, lv, buff, rewardAmount, rewardTotal;
    Ref<UITexture> image, buffIcon;
    Ref<Object> buffInfo, rewardInfo;
    Ref<Object> _gearBt;    // of the forge
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    FIELDS_ON(EstateBuildingUi, UiCtrl, name0, lv, buff, rewardAmount, rewardTotal, image, buffIcon, buffInfo, rewardInfo,
        _gearBt, _rewards)
    METHODS(EstateBuildingUi, OnClickHelp, OnClickRaise, OnClickGear)
};

// A building has grown: before and after.
class EstateBuildingLvUpUi : public UiCtrlT<EstateBuildingLvUpUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UITexture> srcBuilding, desBuilding;
    Ref<UILabel> srcLv, desLv, srcReward, desReward;
    FIELDS_ON(EstateBuildingLvUpUi, UiCtrl, srcBuilding, desBuilding, srcLv, desLv, srcReward, desReward)
};

// Names a building that the camera has flown to.
class HomeBuildingLockUiCtrl : public UiCtrlT<HomeBuildingLockUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override { return EscapeKey::Taken; }    // it ends the look, and this with it

private:
    Ref<UILabel> _name, _desc;
    FIELDS_ON(HomeBuildingLockUiCtrl, UiCtrl, _name, _desc)
};
