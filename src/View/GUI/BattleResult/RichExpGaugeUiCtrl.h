#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "View/GUI/Base/UiCtrl.h"

#include <optional>

struct LvAndExp;

// What a battle brought the player or one hero of experience: the bar begins where it was before, and fills level by level. Levels
// count from 0. It moves in real time, a level a second.
class RichExpGaugeUiCtrl : public UiCtrl {
public:
    void InitWithPlayerExp(int rewardExp);
    void InitWithCharExp(int64_t charNo, int rewardExp, std::optional<int> gainedBefore = {});    // ever, if that is known
    void StartAnim() { _state = State::Running; }
    bool IsCompleted() const { return _state == State::Done; }

    void OnUpdate() override;

private:
    enum class State { None, Running, Done };
    enum class ExpType { Player, Char };

    template<class Levels> void InitWith(Levels& levels, LvAndExp now, int rewardExp, std::optional<int> gainedBefore = {});
    int GetLvLimit() const;      // a hero never passes the player's level
    int GetNeededExp() const;    // to leave the present level; 0 at the highest
    void Fill(int64_t needK);
    void Refresh_();

    Ref<UILabel> _lvLb, _nameLb, _expPlusLb;
    Ref<UIProgressBar> _expGauge;
    Ref<UIWidget> _levelUpEffectRoot;
    float _speedFactor = 1;

    ExpType _expType{};
    State _state{};
    int _finalLv = 0, _currLv = 0, _rewardExp = 0;
    int64_t _newExpK = 0, _remainRewardExpK = 0;    // thousandths: what shows, and what is still to come
    FIELDS_ON(RichExpGaugeUiCtrl, UiCtrl, _expPlusLb, _expGauge, _levelUpEffectRoot, _speedFactor)
    MAYBE(RichExpGaugeUiCtrl, _lvLb, _nameLb)
};
