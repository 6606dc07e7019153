#pragma once
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Barrack/PanelSlider.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Item/ItemPopupUiParam.h"

class CharPortraitPanelUi;
class HeroPortraitPanelUi;

// One hero: with what it wears, and everything that can be done for it, page by page. Also any character to look at.
class HeroMainUi : public UiCtrlT<HeroMainUiParam> {
public:
    using Hero = std::shared_ptr<ICharacter>;
    static inline Ref<HeroMainUi> Instance;    // while it is open, hidden or not
    static void Open(
        HeroMainUiParam param);    // also while it shows somebody else. Whoever calls from one of its pages is gone then

    // Whether the player touches another button of this screen than those with the filter: a page sends first what it has raised.
    static bool IsClickElsewhere(std::string_view filter);
    void ShowItemPopup(int itemId);    // what an item is, and where it can be got
    void ShowWornItem(const std::shared_ptr<Item>& item) { ShowItem({.item = item, .character = _hero}); }
    void ShowGear(const std::shared_ptr<Item>& item, ItemPopupUsage usage);    // beside the one that is worn in its place

    Ref<HeroPortraitPanelUi> heroPortrait;
    Ref<CharPortraitPanelUi> charPortrait;

    const CharacterDef* GetCurrCharDef() const;
    void ShowTab(int mainTabIdx) { _tabCtrl->Show(mainTabIdx); }
    // Makes all pages anew, and with them whoever calls this. Sub-tab of the growth page; -1: as it was.
    void ChangeHero(Hero hero, int subTabIdx = -1);

    void OnClickPrevHeroBt() { Step(-1); }
    void OnClickNextHeroBt() { Step(1); }
    void OnClickLike();
    void OnClickZoom();

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override { _slider.OnUpdate(); }
    bool OnF5Key() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    struct MainTab;
    static const MainTab mainTabs[];

    void ShowContent();
    void ClearContent();
    void SetupTabs(int shownTab);
    void ShowPanel(const MainTab& tab);
    void InitInfo(UiCtrl& panel);
    void InitGrowth(UiCtrl& panel);
    void InitGear(UiCtrl& panel);
    void InitEvolve(UiCtrl& panel);
    void ShowCharacter();

    void ShowItem(ItemPopupUiParam param);
    void OnClickSlot(const std::shared_ptr<Item>& item, int slot);
    void HandleItem(const ItemPopupUiResult& result);
    void OnGearChanged();

    void Step(int direction);
    void StepHero(int direction);
    void StepCharacter(int direction);
    void ListenToMarks(bool isListening);
    void RefreshMarks();
    void RefreshArrows();

    Ref<TabCtrl> _tabCtrl;
    Ref<Object> _pageSlot;    // the pages stand and slide in it
    Ref<UISmartButton> _left, _right, _likeBt;

    Hero _hero;    // none: a character to look at
    CtrlManager _cm{*this};
    PanelSlider _slider;
    int _infoPageSubTabIdx = 0, _growthPageSubTabIdx = 0;
    int _shortcutSubTabIdx = -1;    // of the growth page, for the next time that it is made
    FIELDS_ON(HeroMainUi, UiCtrl, heroPortrait, charPortrait, _tabCtrl, _pageSlot, _left, _right, _likeBt)
    METHODS(HeroMainUi, OnClickPrevHeroBt, OnClickNextHeroBt, OnClickLike, OnClickZoom)
};

// Says how a hero gets to a higher level than the player's.
class HeroLvupGuideUi : public UiCtrl {
public:
    void OnClickGotoBt();
    METHODS(HeroLvupGuideUi, OnClickGotoBt)
    FIELDS_ON(HeroLvupGuideUi, UiCtrl)
};
