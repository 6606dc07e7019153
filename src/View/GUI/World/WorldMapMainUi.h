/*
 * Declares a screen for a world, the panel that holds its picture, and the buttons on it. The
 * screen keeps one panel at a time; the panel gives its buttons their chapters and a common
 * handler, through which a click comes back to the screen.
 */
#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/World/MapParams.h"

struct ChapterDef;

// A chapter on the map of the world.
class WorldMapButton : public Component {
public:
    void SetUp(int chapterId, std::function<void(int chapterId)> onClickChapterBt);
    void OnClickChapterBt();
    int GetChapterId() const { return _chapterId; }

private:
    std::string GetWayIn(const ChapterDef& chapter) const;

    Ref<UILabel> _nameLb, _gradeLb, _closedLb;
    // Stays -1 until SetUp, so a button not yet set up matches no real chapter.
    int _chapterId = -1;
    std::function<void(int chapterId)> _onClickChapterBt;
    FIELDS_ON(WorldMapButton, Component, _nameLb, _gradeLb, _closedLb)
    METHODS(WorldMapButton, OnClickChapterBt)
};

// The picture of a world, larger than the screen.
class WorldMapPanel : public Component {
public:
    void UpdateStageButtonUis(std::function<void(int chapterId)> onClick);
    Ref<WorldMapButton> FindWoldmapButton(int chapterNo) const;
    // Does nothing without a scroll view; noDelay jumps, otherwise the panel springs there.
    void CenterOnPosition(Vec3 worldPosition, bool noDelay) const;

private:
    std::vector<Ref<WorldMapButton>> _worldmapButtons;
    // Runs parallel to _worldmapButtons: the id at an index belongs to the button at the same
    // index.
    std::vector<int> _chapterIds;
    Ref<UIScrollView> _scrollView;
    FIELDS_ON(WorldMapPanel, Component, _worldmapButtons, _chapterIds, _scrollView)
};

// Leads from chapter to chapter.
class WorldMapMainUi : public UiCtrlT<WorldMapMainUiParam> {
public:
    void GoChapter(int chapter);    // the chapter map shows it, and this one closes
    void TutorialGoChapter(int chapter) { GoChapter(chapter); }
    void OnClickHelp();
    void OnClickClose();

    void OnInit() override;
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    // True if the panel for that world is now in place, whether new or kept; false if it has no
    // layout.
    bool TryLoadWorldMapPanel(int worldNo);

    Ref<Object> _background;
    Ref<UISmartButton> _helpBt;
    Ref<WorldMapPanel> _currWorldMapPanel;
    // _panelWorldNo is the world that _currWorldMapPanel shows, -1 before the first one is loaded.
    int _currentChapter = 1, _panelWorldNo = -1;
    FIELDS_ON(WorldMapMainUi, UiCtrl, _background)
    MAYBE(WorldMapMainUi, _helpBt)
    METHODS(WorldMapMainUi, OnClickHelp, OnClickClose)
};
