/*
 * Declares the screen that holds one chapter panel and the frame around it. Clicks and swipes end
 * in GoChapter, which swaps the panel, while the refresh methods redraw from the managers' data
 * and keep no copy of it. The state of its own is small: the chapter number, the panel that
 * belongs to it, and a swipe in progress.
 */
#pragma once
#include "Engine/Ui/UISlider.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/World/ChapterMapPanel.h"
#include "View/GUI/World/MapParams.h"
#include "View/GUI/World/StarAccRewardBtUi.h"

class BattleQuestTickerUi;

// The campaign's map, a chapter at a time: its stages, its stars and what they earn, and the ways to all other fights.
class ChapterMapMainUi : public UiCtrlT<ChapterMapMainUiParam> {
public:
    // A chapter id divided by 100 gives its world, and the remainder its number there: 3 is
    // chapter 3 of world 0, and 9903 is chapter 3 of world 99.
    static constexpr int SCENARIO_WORLD_NO = 0, W99_WORLD_NO = 99;

    void GoChapter(int chapter);    // -1: stays
    void TutorialGoChapter(int chapter) { GoChapter(chapter); }
    Ref<StageButton> FindWoldmapButton(StageId stageId) const;
    // Gives back withoutStage if the last stage entered has no definition.
    static int GetBestWorkingChapter(int withoutStage);    // where the player goes on

    void OnClickLeftChapter() { NextMove(-1); }
    void OnClickRightChapter() { NextMove(1); }
    void OnClickGoToWorldmapBt();
    void OnClickBossMapBt();
    void OnClickRaidBt();
    void OnClickOpenRecentStageBt();
    void OnClickExpeditionBt();
    void OnClickHelp();
    void OnClickClose();

    void OnTest() override;
    void OnInit() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    bool TryLoadChapterPanel(int chapterNo);
    void RememberChapter() const;
    void NextMove(int direction);
    static int GetAllChapterCountForWorld(int worldNo);
    bool CanShowNextChapter() const;
    // Looks at the number within the world, so 9901 has no chapter before it, just like 1.
    bool HasPreviousChapter() const { return _currentChapter % 100 > 1; }

    void ListenToSwipes();
    bool IsOnPanel(const Object* dragged) const;

    void InternalRefreshUI();
    void RefreshStarAccRewardUiFrame(int chapter);
    void RefreshStarExpeditionUiFrame();
    bool HasRedMarkOfNextChapter() const;

    void OnClickStageClearReward(const StageButton& button);
    void OnClickStarAccReward(int questId);

    Ref<UILabel> _chapterInfoName, _starAccCnt, _starExpeditionPoint;
    Ref<Object> _starAccRewardUiRoot, _background, _lockExpedition;
    // Their order matters: each box shows the quest at its own position in the chapter's list.
    std::vector<Ref<StarAccRewardBtUi>> _starAccRewardBtUis;
    Ref<UIProgressBar> _starAccProgressBar;
    Ref<BattleQuestTickerUi> _questTickerUi;
    // Of these, _gotoWorldMapBt is the one used without a null test, so the layout must have it.
    Ref<UISmartButton> beforeChapterBt, nextChapterBt, _helpBt, _gotoWorldMapBt, _goToBossStageBt, _goToRaidStageBt,
        _openRecentStageBt, _gotoExpeditionBt;

    int _currentChapter = 1;
    // Empty until a panel has loaded, so its users test it first.
    Ref<ChapterMapPanel> _currentChapterEntryUi;
    // The first drag step that was wide enough; the end of the drag reads it and sets it back to
    // zero.
    Vec2 _DragDelta;
    bool _isDragStart = false;    // a drag has begun and has not moved far enough
    FIELDS_ON(ChapterMapMainUi, UiCtrl, _chapterInfoName, _starAccCnt, _starExpeditionPoint, _starAccRewardUiRoot, _background,
        _starAccRewardBtUis, _starAccProgressBar, _questTickerUi, _gotoWorldMapBt, _gotoExpeditionBt)
    MAYBE(ChapterMapMainUi, _lockExpedition, beforeChapterBt, nextChapterBt, _helpBt, _goToBossStageBt, _goToRaidStageBt,
        _openRecentStageBt)
    METHODS(ChapterMapMainUi, OnClickLeftChapter, OnClickRightChapter, OnClickGoToWorldmapBt, OnClickBossMapBt, OnClickRaidBt,
        OnClickOpenRecentStageBt, OnClickExpeditionBt, OnClickHelp, OnClickClose)
};
