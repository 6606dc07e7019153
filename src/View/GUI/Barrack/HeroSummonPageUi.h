#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct CharacterDef;

// Calls a hero that the player doesn't have yet, or tells where its soul stones are.
class HeroSummonPageUi : public UiCtrl {
public:
    void Init(int charId);
    void OnClickSummonBt();

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    Ref<UIProgressBar> _soulGauge;
    Ref<UILabel> _soulGaugeInfo, _goldCnt;
    Ref<UIListView> _lootingList;
    Ref<UISmartButton> _summonBt;
    const CharacterDef* _charDef = nullptr;
    FIELDS_ON(HeroSummonPageUi, UiCtrl, _soulGauge, _soulGaugeInfo, _goldCnt, _lootingList, _summonBt)
    METHODS(HeroSummonPageUi, OnClickSummonBt)
};
