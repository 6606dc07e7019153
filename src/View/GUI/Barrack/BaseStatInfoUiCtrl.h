#pragma once
#include "Engine/Ui/UILabel.h"
#include "Entity/Character.h"

// What a hero has of life, attack and defence now, and what it would have after growing.
class BaseStatInfoUiCtrl : public Component {
public:
    struct Step {
        int lv = 0, grade = 0;
    };
    void UpdateStatInfo(ICharacter& hero, Step now, Step next, bool isEvolution = false);

private:
    std::vector<Ref<UILabel>> _statCurr, _statNext, _statGain;
    FIELDS_ON(BaseStatInfoUiCtrl, Component, _statCurr, _statNext, _statGain)
};
