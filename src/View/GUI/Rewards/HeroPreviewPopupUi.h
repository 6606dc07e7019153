#pragma once
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Barrack/HeroInfoPages.h"
#include "View/GUI/Barrack/HeroSkillIconsUi.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Rewards/HeroBaseStatsUi.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Model/HeroViewWithViewportDrag.h"

// What is shown of a hero: all counted from 0.
struct HeroPreviewValues {
    int rarity = 0, grade = 0, lv = 0;
    bool operator==(const HeroPreviewValues&) const = default;
};

// Sliders and buttons for rarity, promotion and level, with what the hero is good at.
class HeroPreviewInfoPageUi : public UiCtrl {
public:
    using OnChangeValue = std::function<void(const HeroPreviewValues&)>;
    void Init(const CharacterDef& baseCharDef, const HeroPreviewValues& values, OnChangeValue onChange);
    void OnChangeSlider();

    void OnInit() override;
    void OnClose() override { _onChange = {}; }

private:
    void OnPressStep(std::string_view btId, int inc);
    void Change(int HeroPreviewValues::*which, int value);
    void UpdateUi();
    std::string MakeSoulText() const;

    HeroBaseStatsUi _baseStatsUi;
    std::vector<Ref<UISmartButton>> _statUpDownButtons;
    Ref<UILabel> _soulCntDesc, _currRarityLb, _currGradeLb, _currLvLb;
    Ref<UISlider> _raritySlider, _gradeSlider, _lvSlider;
    HeroPreviewValues _values;
    const CharacterDef* _baseCharDef = nullptr;
    OnChangeValue _onChange;
    bool _isSettingSliders = false;    // by code
    FIELDS_ON(HeroPreviewInfoPageUi, UiCtrl, _baseStatsUi, _statUpDownButtons, _soulCntDesc, _currRarityLb, _currGradeLb,
        _currLvLb, _raritySlider, _gradeSlider, _lvSlider)
    METHODS(HeroPreviewInfoPageUi, OnChangeSlider)
};

// A hero that the player may not own yet: what he looks like, can do, and would be at any rarity and level.
class HeroPreviewPopupUi : public UiCtrlT<HeroPreviewPopupUiParam> {
public:
    static inline Ref<HeroPreviewPopupUi> Instance;
    static void Show(int charId);

    void OnClickHeroLikeBt();

    void OnTest() override;
    void OnInit() override;
    void OnClose() override
    {
        if (Instance.Get() == this)
            Instance = nullptr;
    }
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void SetupTabs();
    void Update(const HeroPreviewValues& values, bool isFirstUpdate);
    void ShowStats(const HeroInfoStatPageUi::Look& look);

    Ref<TabCtrl> _tabCtrl;
    Ref<UILabel> _charName, _birthGrade;
    Ref<UISprite> _battleType, _rarityStar;
    Ref<HeroSkillIconsUi> _skillIcons;
    Ref<HeroPreviewInfoPageUi> _infoPageUi;
    Ref<HeroInfoStatPageUi> _statPageUi;
    Ref<HeroViewWithViewportDrag> _viewportDrag;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;

    HeroPreviewValues _values;
    const CharacterDef* _baseCharDef = nullptr;    // of the lowest rarity
    const CharacterDef* _currCharDef = nullptr;    // of the one that is shown
    FIELDS_ON(HeroPreviewPopupUi, UiCtrl, _tabCtrl, _charName, _birthGrade, _battleType, _rarityStar, _skillIcons, _infoPageUi,
        _statPageUi, _viewportDrag)
    MAYBE(HeroPreviewPopupUi, _viewportTopLeft, _viewportBottomRight)
    METHODS(HeroPreviewPopupUi, OnClickHeroLikeBt)
};

// A line of a list of stats: "Attack 120 (+12)".
class CharStatEntryUiCtrl : public Component {
public:
    void Init(std::string_view name, std::string_view valueText, std::string_view extraText);
    void Init(std::string_view name, int origVal, int delta);

private:
    Ref<UILabel> _name, _value, _extra;
    FIELDS_ON(CharStatEntryUiCtrl, Component, _name, _value, _extra)
};
