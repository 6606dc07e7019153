#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"

// How far an item is on the way to its next level. It can run up to a new value, through several levels.
class ItemExpGaugeUiCtrl : public Component {
public:
    using CallbackType = std::function<void()>;

    void UpdateWith(ItemType type, int rarity, int enLv, int exp);    // gear and costumes only
    void TweenUpTo(int enLv, int exp, CallbackType cbComplete);       // called once, when it has arrived

    void OnFrame() override;

private:
    float ToPercent(int enLv, int exp) const;
    void ShowCurrent();
    void Show(int lv, float percent);

    Ref<UIProgressBar> _gauge;
    Ref<UILabel> _levelDesc, _levelDesc2, _percentDesc;
    std::vector<int> _expTable;                            // by level
    float _goalTweenPercent = 0, _currTweenPercent = 0;    // level × 100 + percent
    CallbackType _cbComplete;
    FIELDS_ON(ItemExpGaugeUiCtrl, Component, _gauge, _levelDesc, _percentDesc)
    MAYBE(ItemExpGaugeUiCtrl, _levelDesc2)
};
