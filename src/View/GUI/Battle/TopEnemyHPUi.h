#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"

class IActor;
struct CharacterDef;
struct RaidContext;

// The boss of the battle at the top of the screen.
class TopEnemyHPUiCtrl : public UiCtrl {
public:
    void UpdateFor(const IActor& actor, bool showPortrait);

private:
    Ref<UITexture> _icon;
    Ref<UILabel> _nameLb, _hpLb;
    Ref<UIProgressBar> _hpSlider;
    int _shownCharId = -1;    // its portrait and name
    FIELDS_ON(TopEnemyHPUiCtrl, UiCtrl, _icon, _nameLb, _hpLb, _hpSlider)
};

// The damage that a guild has dealt to its raid's boss: the bar fills once for each million, in three colours in turn.
class TopRaidScoreUi : public UiCtrl {
public:
    static constexpr int64_t maxGaugeScore = 1'000'000;

    void ShowBoss(const RaidContext& raid);
    void UpdateFor(int64_t damage, const CharacterDef& boss);

private:
    Ref<UILabel> _bossNameLb;
    Ref<UIProgressBar> _backSlider, _middleSlider, _frontSlider;
    Ref<UITexture> _portrait;
    FIELDS_ON(TopRaidScoreUi, UiCtrl, _bossNameLb, _backSlider, _middleSlider, _frontSlider, _portrait)
};
