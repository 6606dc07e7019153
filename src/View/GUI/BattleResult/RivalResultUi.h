#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISlider.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct ExitArenaResult;
struct ExitLostTowerResult;
struct LostTowerBattleCtx;

// On the page of a victory: the player's new place in the arena.
class ArenaResultUi : public UiCtrl {
public:
    void Show(const ExitArenaResult& reply);

private:
    Ref<UILabel> _arenaTierName, _arenaRank, _arenaRankInc;
    Ref<UISprite> _arenaTierIcon, _arenaTierGradeIcon;
    FIELDS_ON(ArenaResultUi, UiCtrl, _arenaTierName, _arenaRank, _arenaRankInc, _arenaTierIcon, _arenaTierGradeIcon)
};

// The same for the lost tower: how the heroes stand, and what the floor was worth.
class LostTowerResultUi : public UiCtrl {
public:
    void Show(const ExitLostTowerResult& reply, const LostTowerBattleCtx& ctx);

private:
    Ref<UILabel> _lostTowerFloorNo, _lostTowerScore, _lostTowerScoreTimeBonus, _lostTowerAccScore;
    std::vector<Ref<UIProgressBar>> _heroHPGauges;
    std::vector<Ref<UILabel>> _heroHPDesc;
    Ref<RewardEntryUiCtrl> _lostTowerReward;
    FIELDS_ON(LostTowerResultUi, UiCtrl, _lostTowerFloorNo, _lostTowerScore, _lostTowerScoreTimeBonus, _lostTowerAccScore,
        _heroHPGauges, _heroHPDesc, _lostTowerReward)
};
