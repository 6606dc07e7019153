#pragma once
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "Logic/StageId.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

struct RewardGroupDef;
struct StageClearRewardDef;
struct StageDef;
struct StageGuideDef;

// One stage on a map: a coin with stars once it can be entered, a stone with a lock before. Buttons wander from map to map, so
// Setup draws everything anew.
class StageButton : public Component {
public:
    using ClickHandler = std::function<void(StageButton&)>;

    void Begin(const StageDef& stageDef, StageId stageId);    // it stands for that stage from now on
    void Setup(bool canEnter, int clearGrade, const StageGuideDef* guideDef, const RewardGroupDef* rewardGroupDef,
        ClickHandler cbClicked);
    void ShowStageClearReward(int questState, const StageClearRewardDef* def, std::function<void()> onClick = {});
    void SetNext(bool isNext);                                        // "Challenge" stands beside it, and can be touched, too
    void KeepNextOff(const std::vector<Ref<StageButton>>& stages);    // so that it covers none of them, nor their chests
    void Click();                                                     // a flash
    void OnClick();                                                   // by the player
    void SetStageSpecLabel(const Ref<UILabel>& label);                // the map's own tag beside it, or null

    const StageDef& GetDef() const { return *_stageDef; }
    StageId GetStageId() const { return _stageId; }
    bool IsStageActive() const { return !_stageLocked || !_stageLocked->GetObject().IsActiveSelf(); }

private:
    void ShowBoss(bool canEnter);
    void ShowClearGrade(int clearGrade);

    StageId _stageId;
    const StageDef* _stageDef = nullptr;
    ClickHandler _cbClicked;
    Ref<UILabel> _stageLabel, _limitCount, _guideMessage, _stageSpec, _ownSpec;
    Ref<UISprite> _stageImageBase, _stageLocked, _clearStageReward, _jewel;
    Ref<UITexture> _bossImage;
    std::vector<Ref<UISprite>> _stageStars, _stageStarBack;
    Ref<Object> _guideFrame, _clearStageRewardGroup, _stageClearEffect, _nextTouch;
    Ref<UISmartButton> _clearStageRewardBt;
    Ref<TweenPosition> _stageClearRewardTp;
    Ref<RewardEntryUiCtrl> _rewardEntry;
    FIELDS_ON(StageButton, Component, _stageStars, _stageStarBack)
    MAYBE(StageButton, _bossImage, _stageLabel, _limitCount, _guideMessage, _ownSpec, _stageImageBase, _stageLocked,
        _clearStageReward, _jewel, _guideFrame, _clearStageRewardGroup, _stageClearEffect, _clearStageRewardBt,
        _stageClearRewardTp, _rewardEntry, _nextTouch)
    METHODS(StageButton, OnClick)
};
