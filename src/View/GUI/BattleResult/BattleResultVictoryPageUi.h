/*
 * Keeps the widgets of the victory page together with the steps that fill and animate them. Some
 * steps run once, from OnInit; the routines run over time and lead to OnPlayed. The two reward
 * lists carry the result of CollectRewards to the later steps, while _playing and _hasPlayed
 * remember how far the show has come.
 */
#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Reward.h"
#include "View/GUI/BattleResult/BattleResultPageUi.h"
#include "View/GUI/BattleResult/RichExpGaugeUiCtrl.h"
#include "View/GUI/BattleResult/RivalResultUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/HotTime/HotTimeEventMainUiCtrl.h"
#include "View/GUI/Slots/HeroThumbUi.h"

struct ExitStageResult;

// A victory: stars, loot and experience come into view one after the other, then the ways on. Battles against rivals have a block of
// their own in place of the loot.
class BattleResultVictoryPageUi : public BattleResultPageUi {
public:
    void OnClickTutorial();

    void OnInit() override;
    void OnEnableUI() override;
    EscapeKey OnEscapeKey() override;

private:
    void TellWhyStreakEnded() const;
    void ShowStage();
    void ShowRivals();
    int GetStars() const;
    // Fills _mergedRewards and _itemRewards, which the heroes, the counters and the list read.
    void CollectRewards();
    void ShowHeroes();
    void ShowRewards();
    void ChooseButtons();
    bool IsSpecialLike() const;
    // Takes a plain function such as those of RewardUtil, so the test cannot capture anything.
    int CountReward(bool (*isWanted)(const Reward&)) const;    // 0 without one

    Routine PlayGeneral();
    Routine PlaySpecial();
    // The common beginning of both routines above; each waits for it to end.
    Routine PlayFrameAndStars();
    void ShowScores();
    int64_t GetShownTime() const;
    void OnPlayed();

    void GoOnWithStreak();
    // This and the next return true if they opened a question, which then holds back the
    // countdown.
    bool AskAfterLooting();
    bool AskAfterQuest();
    // The answer comes later and writes to dontAskAgain, so the flag has to outlive the box;
    // callers pass static ones of BattleStreakStatus. The function leave runs only if the player
    // chooses to go.
    void AskToGoOn(std::string_view reachedKey, bool& dontAskAgain, std::function<void()> leave);

    void ShowLootedItem(const Object& entry, const Reward& reward);
    bool CanStartTutorial() const;
    void ReportFirstClear() const;

    Ref<TweenPosition> _slidingPivot;
    // The number of entries limits how many stars can be shown.
    std::vector<Ref<TweenScale>> _starAnimations;
    Ref<TweenScale> _starShakeAnimation;
    Ref<UISprite> _starDescRoot;
    // The first are the conditions for stars, the second the lines for scores of special dungeons.
    std::vector<Ref<UILabel>> _starDescs, _resultMsgs;
    std::vector<Ref<UISprite>> _starMarks;    // beside the conditions
    Ref<RichExpGaugeUiCtrl> _playerExpGaugeUi;
    Ref<UILabel> _charThumbsCaption, _goldCntLb, _playTimeLb, _stageIdLb, _stageNameLb, _specialDungeonTitle,
        _specialDungeonVictory, _lootedItemIndicatorText;
    // Both this and _charThumbs are indexed by party slot, empty slots included.
    std::vector<Ref<RichExpGaugeUiCtrl>> _charExpGaugeUis;
    std::vector<Ref<HeroThumbUi>> _charThumbs;
    Ref<UIListView> _rewardListView;
    Ref<UISprite> _playTimeIcon, _remainTimeIcon;
    // The last two are listed under MAYBE and may be missing from a layout, so they are tested
    // before use.
    Ref<Object> _shieldWithStarSlots, _shieldWithNoStarSlots, _lootedItemIndicatorGo, _tutorialStartBtGo;
    Ref<ArenaResultUi> _arenaResultUi;
    Ref<LostTowerResultUi> _lostTowerResultUi;
    Ref<Object> _spoilsGo, _goldGo;    // of stages; special dungeons have the gold in the list
    Ref<HotTimeEventMainUiCtrl> _hotTimeEventMain;
    Ref<UISmartButton> _worldBt, _nextStageBt, _retryBt;

    // The second is a sorted part of the first, and its order is the order of the slots.
    std::vector<Reward> _mergedRewards, _itemRewards;    // all; those in the list
    // 0 until OnEnableUI starts the show; it is not set back afterwards.
    routines::Id _playing = 0;
    // Set by OnPlayed, once the buttons are due.
    bool _hasPlayed = false;
    FIELDS_ON(BattleResultVictoryPageUi, BattleResultPageUi, _slidingPivot, _starAnimations, _starShakeAnimation, _starDescRoot,
        _starDescs, _resultMsgs, _starMarks, _playerExpGaugeUi, _charThumbsCaption, _goldCntLb, _playTimeLb, _stageIdLb,
        _stageNameLb, _specialDungeonTitle, _specialDungeonVictory, _charExpGaugeUis, _charThumbs, _rewardListView, _playTimeIcon,
        _remainTimeIcon, _shieldWithStarSlots, _shieldWithNoStarSlots, _worldBt, _nextStageBt, _retryBt, _arenaResultUi,
        _lostTowerResultUi, _spoilsGo, _goldGo, _hotTimeEventMain)
    MAYBE(BattleResultVictoryPageUi, _lootedItemIndicatorGo, _lootedItemIndicatorText, _tutorialStartBtGo)
    METHODS(BattleResultVictoryPageUi, OnClickTutorial)
};
