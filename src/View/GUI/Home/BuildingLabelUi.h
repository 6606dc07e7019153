#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Home/HomeBuildingAttrib.h"
#include "View/GUI/Home/HomeBuildings.h"

class UISmartButton;
class UISprite;

// Floats over a building of the realm: its name and level, an arrow when it can grow, and the castle's daily reward box.
class BuildingLabelUi : public Component {
public:
    void Init(const HomeBuildingAttrib& attrib);
    void Setup(int lv0, bool canLevelUp, const home::FreeRewards& rewards);    // every frame: it only writes what has changed

    void OnClickRewardBt();
    void OnClickLevelUp();

private:
    void ShowRewards();

    BuildingType _type{};
    int _lv0 = -1;
    home::FreeRewards _rewards{.got = -1};    // as last shown; the wait in whole seconds
    bool _isRewardPopupUiOpened = false;

    Ref<UILabel> _name, _lv, _levelupCost, _remainingTime;
    Ref<UISmartButton> _rewardIconSp;
    Ref<TweenScale> _rewardIconTween;
    Ref<Object> _rewardFlareGo, _rewardRoot, _levelupRoot;
    FIELDS_ON(BuildingLabelUi, Component, _name, _lv, _levelupRoot)
    MAYBE(BuildingLabelUi, _levelupCost, _remainingTime, _rewardIconSp, _rewardIconTween, _rewardFlareGo, _rewardRoot)
    METHODS(BuildingLabelUi, OnClickRewardBt, OnClickLevelUp)
};
