#pragma once
#include "View/GUI/Barrack/BaseStatInfoUiCtrl.h"
#include "View/GUI/Barrack/MaterialSlotUi.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct UpgradeDef;

// What a hero was before its promotion and is now, over the page until the player touches it.
class HeroPromotedUi : public Component {
public:
    void Show(ICharacter& hero);
    void OnClick();

private:
    std::vector<Ref<UILabel>> _before, _after;    // life, attack, defence, power
    Ref<HeroThumbUi> _thumbBefore, _thumbAfter;
    double _shownAt = 0;
    FIELDS_ON(HeroPromotedUi, Component, _before, _after, _thumbBefore, _thumbAfter)
    METHODS(HeroPromotedUi, OnClick)
};

// Promotes a hero for materials and gold, once its level is high enough.
class HeroPromotePageUi : public UiCtrl {
public:
    std::function<void(int itemId)> cbClickedPromoteItem;

    void Init(std::shared_ptr<ICharacter> hero);
    void OnClickPromoteBt();

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClose() override;
    EscapeKey OnEscapeKey() override;    // first closes what the promotion has brought

private:
    bool ShowMaterials(const UpgradeDef& step);
    void ShowHighest();
    void OnPromoted();

    Ref<UILabel> _lvCurr, _lvNext, _limitLv, _cost;
    Ref<BaseStatInfoUiCtrl> baseStat;
    std::vector<MaterialSlotUi> _materials;
    Ref<UISmartButton> _promoteBt;
    std::vector<Ref<Object>> _disableGoWhenMaxLv;
    Ref<HeroPromotedUi> _promoted;
    std::shared_ptr<ICharacter> _hero;
    FIELDS_ON(HeroPromotePageUi, UiCtrl, _lvCurr, _lvNext, _limitLv, _cost, baseStat, _materials, _promoteBt, _promoted)
    MAYBE(HeroPromotePageUi, _disableGoWhenMaxLv)
    METHODS(HeroPromotePageUi, OnClickPromoteBt)
};
