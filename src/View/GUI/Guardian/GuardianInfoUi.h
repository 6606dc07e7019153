#pragma once
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Barrack/HeroParams.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Guardian/GuardianPopupUiParam.h"

// One guardian: its skill and what raises it, its evolution, its story. Without an owned one there is nothing to raise.
class GuardianInfoUi : public UiCtrlT<GuardianInfoUiParam> {
public:
    static inline Ref<GuardianInfoUi> Instance;    // while it is open

    Ref<CharPortraitPanelUi> charPortrait;

    void ChangeHero(std::shared_ptr<ICharacter> newHero);
    void OnClickPrevHeroBt() { Step(-1); }
    void OnClickNextHeroBt() { Step(1); }

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void Step(int direction);
    void InitTabs();

    Ref<TabCtrl> _tabCtrl;
    Ref<Object> _pageSlot, prevAndNext;
    std::shared_ptr<ICharacter> hero;
    int charId = 0;
    CtrlManager cm{*this};
    FIELDS_ON(GuardianInfoUi, UiCtrl, charPortrait, _tabCtrl, _pageSlot, prevAndNext)
    METHODS(GuardianInfoUi, OnClickPrevHeroBt, OnClickNextHeroBt)
};

// A guardian in a few words.
class GuardianInfoPopupUiCtrl : public UiCtrlT<GuardianPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _charName, _SkillName, _SkillDescName;
    Ref<UISprite> _rarityStar;
    Ref<UITexture> _portrait;
    FIELDS_ON(GuardianInfoPopupUiCtrl, UiCtrl, _charName, _SkillName, _SkillDescName, _rarityStar)
    MAYBE(GuardianInfoPopupUiCtrl, _portrait)
};
