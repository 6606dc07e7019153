/*
 * Shows one world as a scrolling picture and leads from its buttons to a chapter. OnInit picks the
 * chapter, derives the world from it, loads that world's panel and centers on the chapter's
 * button. Loading ends in OnRefresh, which gives the buttons their chapters; only then can they be
 * found by number. A click travels from the button through the shared handler to GoChapter, which
 * passes the chapter to the chapter map and closes this screen.
 */
#include "View/GUI/World/WorldMapMainUi.h"

#include "DB/ChapterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISpring.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Option/WorldOption.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Help/HelpDescUiParam.h"
#include "View/GUI/World/ChapterMapMainUi.h"

#include <algorithm>

COMPONENT(WorldMapButton)
COMPONENT(WorldMapPanel)
COMPONENT(WorldMapMainUi)

// ---- A chapter ----

// What opens it: the last stage of the chapter before, then the player's level.
std::string WorldMapButton::GetWayIn(const ChapterDef& chapter) const
{
    // If the stages already reach this chapter, only the level can be what keeps it closed.
    if (IWorldManager::Get().GetMaxEnterableStageId().GetChapterNo() >= _chapterId)
        return Tr<GuideLocalDB>("잠금_레벨", chapter.playerLvs[0]);
    // A stage counts three stars, so the star total gives the number of the last stage: with 30
    // stars in chapter 2, chapter 3 asks for stage 2-10.
    const int stageCnt = StageUtil::GetChapterAccRewardValues(_chapterId - 1).maxStarCnt / 3;
    return Tr("잠금설명_스테이지_{0}완료시_개방", Format("{0}-{1}", _chapterId - 1, stageCnt));
}

void WorldMapButton::SetUp(int chapterId, std::function<void(int)> onClickChapterBt)
{
    _chapterId = chapterId;
    _onClickChapterBt = std::move(onClickChapterBt);
    const ChapterDef& chapter = ChapterDB::Get().GetDef(chapterId);
    const IWorldManager& worlds = IWorldManager::Get();
    // The stored level counts from zero. For a required level of 10, lv 9 opens the chapter and lv
    // 8 does not.
    const bool isClosed = worlds.GetMaxEnterableStageId().GetChapterNo() < chapterId
        || IPlayerManager::Get().GetPlayerData().lv + 1 < chapter.playerLvs[0];
    _nameLb->SetText(StageUtil::BuildChapterName(chapter, true));
    _nameLb->SetColor(isClosed ? Color::Rgb(0xb0b0b0) : Color{});
    _gradeLb->SetActive(!isClosed);
    const auto stars = StageUtil::GetChapterAccRewardValues(chapterId);
    _gradeLb->SetText(Format("{0:00}/{1:00}", stars.currStarCnt, stars.maxStarCnt));
    _closedLb->SetActive(isClosed);
    if (isClosed)
        _closedLb->SetText(GetWayIn(chapter));
    if (const Ref<UISmartButton> button = GetObject().FindDown<UISmartButton>(true))
        button->ShowRedMark(worlds.HasRedMarkStageClearRewards(chapterId) || worlds.HasRedMarkStageAccClearRewards(chapterId));
}

void WorldMapButton::OnClickChapterBt()
{
    if (_onClickChapterBt)
        _onClickChapterBt(_chapterId);
}

// ---- The picture ----

void WorldMapPanel::UpdateStageButtonUis(std::function<void(int)> onClick)
{
    // Buttons and ids are paired by index, and the shorter list sets the end. An empty button is
    // skipped but still uses up its id, so the later pairs stay aligned.
    for (size_t i = 0; i < std::min(_worldmapButtons.size(), _chapterIds.size()); i++)
        if (_worldmapButtons[i])
            _worldmapButtons[i]->SetUp(_chapterIds[i], onClick);
}

Ref<WorldMapButton> WorldMapPanel::FindWoldmapButton(int chapterNo) const
{
    // Compares the ids that SetUp handed out, so nothing useful is found before
    // UpdateStageButtonUis has run.
    const auto found = std::ranges::find_if(
        _worldmapButtons, [=](const Ref<WorldMapButton>& button) { return button && button->GetChapterId() == chapterNo; });
    return found == _worldmapButtons.end() ? nullptr : *found;
}

// As near to the middle as the picture's edges allow.
void WorldMapPanel::CenterOnPosition(Vec3 worldPosition, bool noDelay) const
{
    constexpr float strength = 6;
    if (!_scrollView)
        return;
    const UIPanel& window = *_scrollView->GetPanel();
    const UIBounds& picture = _scrollView->GetBounds();
    const Vec2 size{window.GetFinalClip().z, window.GetFinalClip().w};
    // The limits keep the picture's edges from coming inside the window. With a window 1000 wide
    // and a picture from -1500 to 1500 they are -1000 and 1000, so a place at 1300 wants -1300 and
    // gets -1000. A picture from -400 to 400 gives 100 and -100; such a crossed range would be
    // undefined for std::clamp, so the answer is 0.
    const auto clamp = [](float wanted, float lower, float upper) {
        return lower > upper ? 0 : std::clamp(wanted, lower, upper);
    };
    const Vec3 place = window.GetObject().ToLocal(worldPosition), present = window.GetObject().GetLocalPosition();
    // An axis that cannot scroll keeps its present position.
    const Vec3 target{
        _scrollView->CanMoveHorizontally() ? clamp(-place.x, size.x / 2 - picture.max.x, -size.x / 2 - picture.min.x) : present.x,
        _scrollView->CanMoveVertically() ? clamp(-place.y, size.y / 2 - picture.max.y, -size.y / 2 - picture.min.y) : present.y,
        present.z};
    if (noDelay)
        _scrollView->SetPlace(target);
    else
        UISpring::Begin(window.GetObject(), target, strength);
}

// ---- The screen ----

void WorldMapMainUi::OnInit()
{
    // A negative _goChapter leaves the choice to GetBestWorkingChapter.
    _currentChapter = _uiParam->_goChapter >= 0 ? _uiParam->_goChapter : ChapterMapMainUi::GetBestWorkingChapter(0);
    // The hundreds are the world: chapter 103 lies in world 1, chapter 12 in world 0.
    const int worldNo = _currentChapter / 100;
    if (worldNo == ChapterMapMainUi::SCENARIO_WORLD_NO) {
        WorldOption::Get().recentScenarioChapterShow = _currentChapter;
        WorldOption::Get().Save();
    }
    if (!TryLoadWorldMapPanel(worldNo))
        return;
    if (const Ref<WorldMapButton> button = _currWorldMapPanel->FindWoldmapButton(_currentChapter))
        _currWorldMapPanel->CenterOnPosition(button->GetObject().GetPosition(), true);
    Refresh();
}

bool WorldMapMainUi::TryLoadWorldMapPanel(int worldNo)
{
    // The panel is kept while the world stays the same, so its scroll position survives.
    if (_currWorldMapPanel && _panelWorldNo == worldNo)
        return true;
    const std::string name = "WorldMapPanel" + std::to_string(worldNo);
    // Checked before anything is made or destroyed, so a world without a layout leaves the present
    // panel in place.
    if (!assets::HasFile("GUI/World/" + name + ".ui"))
        return false;
    const Ref<Object> made = QvUtil::InstantiatePrefab("GUI/World/" + name, _background, true);
    const Ref<WorldMapPanel> panel = made->FindDown<WorldMapPanel>(true);
    if (_currWorldMapPanel)
        world::Destroy(_currWorldMapPanel->GetObject());
    made->name = name;
    for (const Ref<UIPanel>& window : made->FindAllDown<UIPanel>(true))
        window->isInner = true;    // its depth counts from this screen
    made->SetLayerDeep(GetObject().layer);
    _currWorldMapPanel = panel;
    _panelWorldNo = worldNo;
    // Without this the new buttons would have no chapters, and OnInit could not find the one to
    // center on.
    OnRefresh(-1);
    return true;
}

void WorldMapMainUi::OnRefresh(int)
{
    if (_currWorldMapPanel)
        _currWorldMapPanel->UpdateStageButtonUis([this](int chapter) { GoChapter(chapter); });
}

void WorldMapMainUi::GoChapter(int chapter)
{
    // A chapter beyond the last is ignored, and the screen stays open.
    if (chapter > MiscDB::Get().maxChapterNo())
        return;
    const Ref<UiCtrl> map = GuiManager::Get().FindUi(UiId::ChapterMapMainUi);
    // The cast gives null for a null pointer or another type; then no chapter is passed on, but
    // this screen closes all the same.
    if (const auto chapterMap = dynamic_cast<ChapterMapMainUi*>(map.Get()))
        chapterMap->GoChapter(chapter);
    Close();
}

void WorldMapMainUi::OnClickHelp() { Open(HelpDescUiParam{.type = HelpLocType::Worldmap}); }
void WorldMapMainUi::OnClickClose() { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); }

std::optional<DashboardModification> WorldMapMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("탐험"), .layout = DashboardLayoutType::Worldmap, .backFrameType = DashboardOpacity::SemiAlpha};
}

bool WorldMapMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    if (param.findType != ButtonFindType::ChapterNo || !_currWorldMapPanel)
        return false;
    // atoi turns an id that is no number into 0, which is then looked up like any other chapter.
    const Ref<WorldMapButton> button = _currWorldMapPanel->FindWoldmapButton(std::atoi(param.id.c_str()));
    if (!button)
        return false;
    // The panel springs to the button instead of jumping, and the result is set without waiting
    // for it to arrive.
    if (param.doFocus)
        _currWorldMapPanel->CenterOnPosition(button->GetObject().GetPosition(), false);
    param.SetResult(button->GetObject());
    return true;
}
