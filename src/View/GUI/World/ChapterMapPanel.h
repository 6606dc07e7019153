#pragma once
#include "View/GUI/World/StageButton.h"

// The picture of a chapter, with a place for each of its stages. It takes the stage buttons when it opens and gives them back at
// its end, and marks where the player goes on.
class ChapterMapPanel : public Component {
public:
    int chapterNo = 0;    // set by the screen that opened it
    std::function<void(const StageButton& button)> cbClickedRewardButton;
    StageButton::ClickHandler cbClickedStageButton;

    void Init();
    void UpdateStageButtonUis();
    Ref<StageButton> FindWoldmapButton(StageId stageId) const;
    const std::vector<int>& GetStageIds() const { return _stageIds; }
    void OnWillDestroy();

private:
    void UpdateStageButtonUi(const Ref<StageButton>& button);
    static bool EnterableBossDungeon(const StageDef& stage);
    void HighlightStageButton(const Ref<StageButton>& normal, const Ref<StageButton>& boss);

    std::vector<Ref<Object>> _stagePositions;
    std::vector<int> _stageIds;
    std::vector<Ref<StageButton>> _stageButtons;
    FIELDS_ON(ChapterMapPanel, Component, _stagePositions, _stageIds)
};
