#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A building in the list of those that can be raised.
class BuildingUpEntryUiCtrl : public Component {
public:
    using OnClickEntry = std::function<void(BuildingType)>;
    void Setup(BuildingType type, const BuildingDef& def, bool isSelected, OnClickEntry onClick);
    void OnClick() { _onClick(_buildingType); }

private:
    Ref<UITexture> _icon;
    Ref<UILabel> _name, _lv, _effect;
    Ref<Object> _selectionMark;
    BuildingType _buildingType{};
    OnClickEntry _onClick;
    FIELDS_ON(BuildingUpEntryUiCtrl, Component, _icon, _name, _lv, _effect, _selectionMark)
    METHODS(BuildingUpEntryUiCtrl, OnClick)
};

// Raises the realm's buildings: what a level costs and brings.
class EstateBuildingUpUiCtrl : public UiCtrlT<EstateBuildingUpUiParam> {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClickBuildingUp();
    void OnClickInfo();
    void OnClickEffects();
    void OnClickReward();

private:
    Ref<UILabel> _title, _BuildingUpCondtionNotice, _fee, _currEffect, _nextEffect;
    Ref<Object> _arrow, _price;    // hidden at the last level
    Ref<UITexture> _buildingTex;
    Ref<UISmartButton> _buildingUpBt, _rewardBt;
    std::vector<Ref<BuildingUpEntryUiCtrl>> _entries;    // by type

    BuildingType _type{};
    const BuildingDef *_CurrbuildingDef = nullptr, *_NextbuildingDef = nullptr;    // the same at the last level
    FIELDS_ON(EstateBuildingUpUiCtrl, UiCtrl, _title, _BuildingUpCondtionNotice, _fee, _currEffect, _nextEffect, _arrow, _price,
        _buildingTex, _buildingUpBt, _rewardBt, _entries)
    METHODS(EstateBuildingUpUiCtrl, OnClickBuildingUp, OnClickInfo, OnClickEffects, OnClickReward)
};

// What the levels of a building bring.
class EstateBuildingUpEffectUiCtrl : public UiCtrlT<EstateBuildingUpEffectUiParam> {
public:
    void OnInit() override;

private:
    Ref<UILabel> _title;
    std::vector<Ref<Object>> _Conditions;
    std::vector<Ref<UILabel>> _ConditionLevels, _ConditionValues;
    FIELDS_ON(EstateBuildingUpEffectUiCtrl, UiCtrl, _title, _Conditions, _ConditionLevels, _ConditionValues)
};

// What the castle gives at a level.
class EstateBuildingUpRewardUiCtrl : public UiCtrlT<EstateBuildingUpRewardUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    std::vector<Ref<RewardEntryUiCtrl>> _rewards;
    FIELDS_ON(EstateBuildingUpRewardUiCtrl, UiCtrl, _rewards)
};
