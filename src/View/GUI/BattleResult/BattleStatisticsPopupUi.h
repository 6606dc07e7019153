#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "View/GUI/BattleResult/BattleStatisticsPopupUiParam.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct BattleContext;

// A hero with the damage that it has dealt. The number counts up within a second.
class BattleStatisticsHeroEntryUi : public UiCtrl {
public:
    void UpdateWith(const CharacterDef& charDef, int lv, int64_t score, int64_t totalScore, bool isLeader, float animDurTime);
    void OnUpdate() override;

protected:
    Ref<UILabel> _scoreDesc;

private:
    void ShowShare(float share);

    Ref<HeroThumbUi> _charThumbUi;
    Ref<UILabel> _name;
    Ref<UIProgressBar> _scoreGauge;
    int64_t _score = 0, _totalScore = 0;
    float _animDurTime = 0, _localTime = 0;    // seconds
    FIELDS_ON(BattleStatisticsHeroEntryUi, UiCtrl, _charThumbUi, _scoreDesc, _scoreGauge)
    MAYBE(BattleStatisticsHeroEntryUi, _name)
};

// Who dealt how much damage in a battle, measured by the strongest on either side. Its second layout has enemies, too.
class BattleStatisticsPopupUi : public UiCtrlT<BattleStatisticsPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;

private:
    using Rows = std::vector<Ref<BattleStatisticsHeroEntryUi>>;
    void InitAlly(const BattleContext& ctx);
    void InitEnemy(const BattleContext& ctx);

    Rows _allyHeros, _enemyHeros;
    int64_t _maxAttackValue = 0;
    FIELDS_ON(BattleStatisticsPopupUi, UiCtrl, _allyHeros)
    MAYBE(BattleStatisticsPopupUi, _enemyHeros)
};
