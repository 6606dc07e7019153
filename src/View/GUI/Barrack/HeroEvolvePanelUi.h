/*
 * Keeps the hero being evolved together with the widgets that show his stars, stats, stones and
 * gold. Init must come before the click handlers, which use the hero without a check, while
 * refreshing, enabling and closing cope with there being none.
 */
#pragma once
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Barrack/BaseStatInfoUiCtrl.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct CharacterDef;

// Raises a hero by a star for its own soul stones and gold, and tells where the stones are.
class HeroEvolvePanelUi : public UiCtrl {
public:
    void Init(std::shared_ptr<ICharacter> hero);

    void OnClickEvolutionBt();
    void OnClickMakeStoneBt();

    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;

private:
    // Looked up anew at each call, because the hero's charId changes when he evolves; needs a
    // hero.
    const CharacterDef& GetDef() const;
    // Runs after the evolution: `before` is the old definition, while GetDef() already gives the
    // new one.
    void OnEvoFinished(const CharacterDef& before, bool hasStonesLeft);

    Ref<TabCtrl> _tabCtrl;
    Ref<UISprite> _currRarityStar, _nextRarityStar;
    Ref<UIProgressBar> _soulGauge;
    Ref<UILabel> _soulGaugeInfo, _cost;
    Ref<BaseStatInfoUiCtrl> baseStat;
    Ref<UIListView> _lootingList;
    Ref<UISmartButton> _evolveBt, _makeStoneBt;
    // Shown only below the highest rarity.
    std::vector<Ref<Object>> _disableGoWhenMaxLv;
    std::shared_ptr<ICharacter> hero;
    FIELDS_ON(HeroEvolvePanelUi, UiCtrl, _tabCtrl, _currRarityStar, _nextRarityStar, _soulGauge, _soulGaugeInfo, _cost, baseStat,
        _lootingList, _evolveBt, _makeStoneBt)
    MAYBE(HeroEvolvePanelUi, _disableGoWhenMaxLv)
    METHODS(HeroEvolvePanelUi, OnClickEvolutionBt, OnClickMakeStoneBt)
};
