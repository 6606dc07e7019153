#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"

struct StageDef;

// What the popups before a battle tell of a stage: its stars, what it gives, whom one meets there, and its story.
class StagePanel : public UiCtrl {
public:
    void Show(const StageDef& stage);
    void SetTitle(std::string_view title) { _title->SetText(title); }    // in place of the stage's own

    void OnUpdate() override { UpdateStars(); }
    void OnClickInfoPageBt0() { SelectInfoPage(0); }
    void OnClickInfoPageBt1() { SelectInfoPage(1); }

private:
    void UpdateStars();
    void ShowPlace();
    void ShowRewards();
    void ShowEnemies();
    void SelectInfoPage(int page);

    Ref<UITexture> _stageImg;
    std::vector<Ref<UITexture>> _enemyImgs;    // who stands in the picture, the first in the middle
    Ref<UILabel> _chapter, _title, _goal, _desc, _stageSpec, _stagedifficultylv;
    Ref<Object> _star1, _star2, _star3, _infoPageRoot0, _infoPageRoot1, _stageLvObject;
    Ref<Object> _sweepHint;    // until it can be swept
    std::vector<Ref<UILabel>> _starDescs;
    Ref<UIListView> _enemyListView, _rewardListView;
    Ref<UISmartButton> _infoPageBt0, _infoPageBt1;

    const StageDef* _stageDef = nullptr;
    int _clearGrade = -1;
    FIELDS_ON(StagePanel, UiCtrl, _stageImg, _enemyImgs, _chapter, _title, _goal, _desc, _stageSpec, _stagedifficultylv, _star1,
        _star2, _star3, _infoPageRoot0, _infoPageRoot1, _stageLvObject, _starDescs, _enemyListView, _rewardListView, _infoPageBt0,
        _infoPageBt1, _sweepHint)
    METHODS(StagePanel, OnClickInfoPageBt0, OnClickInfoPageBt1)
};
