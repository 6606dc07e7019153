/*
 * Runs the campaign map: it picks a chapter, loads that chapter's panel, fills in the stars,
 * rewards and arrows around it, and claims rewards. OnInit chooses the chapter and OnEnableUI
 * loads its panel; after that, arrows, swipes, shortcuts and tutorials change it through
 * GoChapter. GoChapter stores a new number only once its panel has loaded, which keeps
 * _currentChapter and _currentChapterEntryUi in step. Data events only ask for a refresh, and
 * OnRefresh then sets up the stage buttons before InternalRefreshUI redraws the frame. A reward
 * claim is sent only for a quest in the RESOLVED state, and the reply redraws what it changed.
 */
#include "View/GUI/World/ChapterMapMainUi.h"

#include "DB/ChapterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/StageAccRewardDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/WorldOption.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IExpeditionRedMarker.h"
#include "Ports/IGuildManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IShortcutManager.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/IWorldManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/BattleCommands.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Battle/BattleQuestTickerUi.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "View/GUI/Expedition/ExpeditionReadyPopupUiParam.h"
#include "View/GUI/Help/HelpDescUiParam.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

COMPONENT(ChapterMapMainUi)

static bool IsUnlocked() { return DeveloperConfig::Get().misc.contentsUnlock; }
// The path has no suffix because InstantiatePrefab takes it as it is; only the file check in
// HasPanel adds ".ui". Chapter 3 gives GUI/World/ChapterMapPanel3.
static std::string GetPanelPath(int chapterNo) { return "GUI/World/ChapterMapPanel" + std::to_string(chapterNo); }
static bool HasPanel(int chapterNo) { return assets::HasFile(GetPanelPath(chapterNo) + ".ui"); }

// ---- Life ----

void ChapterMapMainUi::OnTest() { SetUiParam(ChapterMapMainUiParam{.goChapter = 1}); }

void ChapterMapMainUi::OnInit()
{
    // These three stay hidden until InternalRefreshUI has found the chapter's definition and shows
    // them again.
    for (const Ref<UISmartButton>& later : {_goToBossStageBt, _openRecentStageBt, _goToRaidStageBt})
        if (later)
            later->SetActive(false);
    for (const Ref<StarAccRewardBtUi>& box : _starAccRewardBtUis)
        box->SetClickHandler([this](int, int questId) { OnClickStarAccReward(questId); });
    // The chapter asked for wins if it has a panel. Otherwise the map goes on from the last stage
    // entered, or from chapter 1 if there is none.
    _currentChapter = HasPanel(_uiParam->goChapter) ? _uiParam->goChapter : GetBestWorkingChapter(1);
    RememberChapter();
    // Both events only mark the screen for a refresh, so the work itself is left to OnRefresh.
    Listen(LogicEvents::onRaidStatusModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onStageListModified, [this] { SetNeedRefresh(); });
    const auto showReward = [this](bool existReward) {
        if (_gotoExpeditionBt)
            _gotoExpeditionBt->ShowRedMark(existReward);
    };
    Listen(IExpeditionRedMarker::onRewardRedMark, showReward);
    // The event tells only of later changes, so the mark's present state is set once by hand.
    showReward(IExpeditionRedMarker::Get().existReward());
}

void ChapterMapMainUi::OnEnableUI()
{
    // ListenWhileEnabled ties the swipe handlers to the enabled state, which is why they are asked
    // for here and not in OnInit.
    ListenToSwipes();
    // This also succeeds when the right panel is already there, so enabling the screen again still
    // refreshes it without building the panel anew.
    if (TryLoadChapterPanel(_currentChapter))
        SetNeedRefresh();
    SoundManager::Get().PlayBgm("bgm_WorldMap");
}

void ChapterMapMainUi::OnClose()
{
    // The stage buttons and highlights outlive this screen, so the panel has to hand them over
    // before it goes.
    if (_currentChapterEntryUi)
        _currentChapterEntryUi->OnWillDestroy();
}

std::optional<DashboardModification> ChapterMapMainUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("탐험"), .layout = DashboardLayoutType::Worldmap, .backFrameType = DashboardOpacity::SemiAlpha};
}

// ---- Chapters ----

int ChapterMapMainUi::GetBestWorkingChapter(int withoutStage)
{
    // The answer follows the last stage entered, not the furthest one cleared: a player who went
    // back to replay an old stage goes on from there.
    const StageId last = IWorldManager::Get().GetLastEnteredStageId();
    const StageDef* stage = StageDB::Get().FindDef(last);
    if (!stage)
        return withoutStage;
    const int chapter = last.GetChapterNo();
    // A chapter number holds its world in the hundreds: 12 / 100 is world 0, the scenario, and
    // 9903 / 100 is world 99.
    const bool isLastOfScenario = chapter / 100 == SCENARIO_WORLD_NO && chapter >= MiscDB::Get().maxChapterNo();
    const bool isInWorld99 = chapter / 100 == W99_WORLD_NO && chapter > 9900;
    const bool isCleared = IWorldManager::Get().GetStage(last)->clearCount > 0;
    // The player stays in this chapter if the stage is not cleared yet or if nothing is to follow:
    // the scenario's last chapter, world 99, or a stage without a next one.
    if (!isCleared || isLastOfScenario || isInWorld99 || stage->nextStageId == -1)
        return chapter;
    // The next stage is often in the same chapter, and then the answer is that chapter again. Only
    // from a chapter's last stage does it lead on to another.
    return StageId(stage->nextStageId).GetChapterNo();
}

// The new picture comes before the old one goes: a chapter without one changes nothing.
bool ChapterMapMainUi::TryLoadChapterPanel(int chapterNo)
{
    // The loaded panel is kept, buttons and all. Callers take true to mean that the panel for this
    // chapter is in place, not that it is new.
    if (_currentChapterEntryUi && _currentChapterEntryUi->chapterNo == chapterNo)
        return true;
    if (!HasPanel(chapterNo))
        return false;
    const Ref<Object> made = QvUtil::InstantiatePrefab(GetPanelPath(chapterNo), _background, true);
    const Ref<ChapterMapPanel> panel = made->FindDown<ChapterMapPanel>(true);
    // OnWillDestroy must come before Destroy, or the stage buttons and highlights below the old
    // panel would be destroyed with it. It also comes before the new panel's Init, so the old
    // buttons are given back before new ones are taken.
    if (_currentChapterEntryUi) {
        _currentChapterEntryUi->OnWillDestroy();
        world::Destroy(_currentChapterEntryUi->GetObject());
    }
    made->SetLayerDeep(GetObject().layer);
    // The number is what the test at the top compares, so without it the same chapter would be
    // built again on the next call.
    panel->chapterNo = chapterNo;
    panel->Init();
    // The panel looks up both callbacks at the moment of a click, so they may be set after Init.
    panel->cbClickedRewardButton = [this](const StageButton& button) { OnClickStageClearReward(button); };
    panel->cbClickedStageButton = [](StageButton& button) {
        button.Click();
        OpenReadyPopup(button.GetStageId());
    };
    _currentChapterEntryUi = panel;
    return true;
}

// Saves at once, so the chapter shown last is kept whenever the player leaves the map.
void ChapterMapMainUi::RememberChapter() const
{
    WorldOption::Get().recentScenarioChapterShow = _currentChapter;
    WorldOption::Get().Save();
}

void ChapterMapMainUi::GoChapter(int chapter)
{
    // A chapter that has no panel leaves the number, the saved option and the picture as they
    // were.
    if (chapter == -1 || !TryLoadChapterPanel(chapter))
        return;
    _currentChapter = chapter;
    RememberChapter();
    // The name, arrows and stars change at once. The new panel's stage buttons get their state
    // only in OnRefresh, which SetNeedRefresh asks for.
    InternalRefreshUI();
    SetNeedRefresh();
}

void ChapterMapMainUi::NextMove(int direction)
{
    const int count = GetAllChapterCountForWorld(_currentChapter / 100), next = _currentChapter + direction;
    GoChapter(next <= 0 ? count - 1 : next > count ? 1 : next);
}

int ChapterMapMainUi::GetAllChapterCountForWorld(int worldNo)
{
    // Definitions of all worlds lie in one list. Chapter 1203 belongs to world 12 and counts as
    // its number 3, so it is left out while maxChapterNo is 2, unless all contents are unlocked.
    return int(std::ranges::count_if(ChapterDB::Get().GetAllDefs(), [=](const ChapterDef* chapter) {
        return chapter->id / 100 == worldNo && (chapter->id % 100 <= MiscDB::Get().maxChapterNo() || IsUnlocked());
    }));
}

// Decides both whether the right arrow shows and whether a forward swipe does anything. Each kind
// of world has its own end: a constant for world 99, maxChapterNo for the scenario, and none here
// for the others.
bool ChapterMapMainUi::CanShowNextChapter() const
{
    if (IsUnlocked())
        return true;
    const int worldNo = _currentChapter / 100;
    if (worldNo == W99_WORLD_NO)
        return _currentChapter < GameConst::MaxW99ChapterId;
    if (worldNo != SCENARIO_WORLD_NO)
        return true;
    // The scenario also needs at least one stage that can be entered, so a player without any gets
    // no way forward.
    return int(IWorldManager::Get().GetMaxEnterableStageId()) >= 1 && _currentChapter < MiscDB::Get().maxChapterNo();
}

// ---- Swiping from chapter to chapter ----

bool ChapterMapMainUi::IsOnPanel(const Object* dragged) const
{
    if (!dragged || !_currentChapterEntryUi)
        return false;
    // A drag usually begins on something that lies on the panel, such as a stage button, so the
    // objects below it count as well.
    const Object& panel = _currentChapterEntryUi->GetObject();
    return dragged == &panel || dragged->IsBelow(panel);
}

void ChapterMapMainUi::ListenToSwipes()
{
    // A single drag step must cover more than this share of the width: on a screen 1920 wide, a
    // step of 20 counts and one of 19 does not.
    constexpr float shareOfScreen = 0.01f;
    // A swipe passes through three handlers. The start raises _isDragStart, the first step that is
    // wide enough stores its delta and lowers the flag, and the end reads both.
    ListenWhileEnabled(UICamera::onDragStart, [this](Object* object) {
        if (IsOnPanel(object))
            _isDragStart = true;
    });
    ListenWhileEnabled(UICamera::onDrag, [this](Object* object, Vec2 delta) {
        // Once the flag is down, later steps are ignored, so the first wide step settles the
        // direction even if the finger turns back.
        if (!_isDragStart || !IsOnPanel(object) || std::abs(delta.x) / float(screen::Width()) <= shareOfScreen)
            return;
        _DragDelta = delta;
        _isDragStart = false;
    });
    ListenWhileEnabled(UICamera::onDragEnd, [this](Object* object) {
        // A flag that is still up means that no step was wide enough. The exchange lowers it for
        // the next drag, and this one changes nothing.
        if (!IsOnPanel(object) || std::exchange(_isDragStart, false))
            return;
        // Moving right pulls the earlier chapter in, so a positive x goes back. The delta is
        // cleared as it is read and cannot act on a later swipe.
        const bool isBack = std::exchange(_DragDelta, {}).x > 0;
        if (isBack ? HasPreviousChapter() : CanShowNextChapter())
            NextMove(isBack ? -1 : 1);
    });
}

// ---- What shows ----

void ChapterMapMainUi::OnRefresh(int)
{
    // The panel goes first because it sets up each stage button and then places the highlights;
    // the frame around it does not depend on that.
    if (_currentChapterEntryUi)
        _currentChapterEntryUi->UpdateStageButtonUis();
    if (_goToRaidStageBt)
        _goToRaidStageBt->ShowRedMark(IWorldRaidManager::Get().canGetReward());
    InternalRefreshUI();
}

void ChapterMapMainUi::InternalRefreshUI()
{
    const ChapterDef* chapter = ChapterDB::Get().FindDef(_currentChapter);
    // Without a definition there is no name to show, and the whole frame keeps what it had, hidden
    // buttons included.
    if (!chapter)
        return;
    _chapterInfoName->SetText(StageUtil::BuildChapterName(*chapter, true));
    if (beforeChapterBt)
        beforeChapterBt->SetActive(HasPreviousChapter());
    if (nextChapterBt) {
        // The arrows follow the same conditions as the swipes, so both ways offer the same moves.
        nextChapterBt->SetActive(CanShowNextChapter());
        nextChapterBt->ShowRedMark(HasRedMarkOfNextChapter());
    }
    _starAccRewardUiRoot->SetActive(true);
    RefreshStarAccRewardUiFrame(_currentChapter);
    RefreshStarExpeditionUiFrame();
    // Brings back the buttons that OnInit had hidden.
    for (const Ref<UISmartButton>& way : {_goToBossStageBt, _openRecentStageBt, _goToRaidStageBt})
        if (way)
            way->SetActive(true);
    _questTickerUi->CheckAndStart(StageType::Normal, false);
}

// The chapter's last stage has just been cleared, and the next chapter is open.
bool ChapterMapMainUi::HasRedMarkOfNextChapter() const
{
    // Without any cleared stage the id is not above 0, and the test stops before it reads a
    // chapter from it.
    const StageId cleared = IWorldManager::Get().GetMaxClearedStageId();
    return int(cleared) > 0 && cleared.GetChapterNo() == _currentChapter && StageUtil::IsLastStageOfChapter(cleared)
        && !StageUtil::IsChapterLocked(_currentChapter + 1, StageDifficultyType::Easy);
}

void ChapterMapMainUi::RefreshStarAccRewardUiFrame(int chapter)
{
    // The bar measures against 30 stars whatever the chapter: 15 stars give 0.5.
    constexpr float starsOfFullBar = 30;
    const auto values = StageUtil::GetChapterAccRewardValues(chapter);
    _starAccCnt->SetText(std::to_string(values.currStarCnt));
    _starAccProgressBar->SetValue(float(values.currStarCnt) / starsOfFullBar);
    // Boxes and quests are paired by position, and the shorter list sets the end. The state list
    // is read with the same index, so it must be at least as long as the list of quest ids.
    for (size_t i = 0; i < std::min(_starAccRewardBtUis.size(), values.questIds.size()); i++) {
        using enum StarAccRewardBtUi::State;
        const int state = values.questStates[i];
        // RESOLVED is a reward that waits to be taken and DONE one that has been taken; every
        // other state shows as unsettled.
        _starAccRewardBtUis[i]->Setup(int(i),
            state == QuestState::RESOLVED   ? Resolved
                : state == QuestState::DONE ? Done
                                            : Unsettled,
            values.questIds[i]);
    }
    // This mark stands for the stage rewards of all chapters, not only of the one on show.
    _gotoWorldMapBt->ShowRedMark(IWorldManager::Get().HasRedMarkAllChapterStageClearRewards());
}

void ChapterMapMainUi::RefreshStarExpeditionUiFrame()
{
    _starExpeditionPoint->SetText(std::to_string(IStageAccDataManager::Get().GetAllStar()));
    // The lock is only ever taken away here, and only when all contents are unlocked; otherwise
    // the layout's own state stays.
    if (_lockExpedition && IsUnlocked())
        _lockExpedition->SetActive(false);
}

// ---- Rewards ----

static void ShowRewards(std::vector<Reward> rewards, bool areReceived)
{
    // One popup is for rewards just received, the other for a look at what can be earned.
    if (areReceived)
        GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = std::move(rewards)});
    else
        GuiManager::Get().ShowPopup(CommonRewardPopupUiParam{.rewardArray = std::move(rewards)});
}

// Whether the reward can be taken now. One that is still to be earned is only shown.
template<class Def> static bool IsReady(const Def* def, const std::shared_ptr<Quest>& quest)
{
    // A reward already taken, or one without a definition, does nothing at all on a click, not
    // even a preview.
    if (!def || (quest && quest->state == QuestState::DONE))
        return false;
    // A missing quest counts as not earned, so its rewards are still shown as a preview.
    const bool isEarned = quest && quest->state == QuestState::RESOLVED;
    if (!isEarned)
        ShowRewards(def->rewards(), false);
    return isEarned;
}

void ChapterMapMainUi::OnClickStageClearReward(const StageButton& button)
{
    const StageId stageId = button.GetStageId();
    // The reward's id puts the stage number behind the chapter: chapter 3, stage 10 gives 3 * 100
    // + 10 = 310. The quest is looked up by the same number.
    const int rewardId = stageId.GetChapterNo() * 100 + stageId.GetStageNo();
    const StageClearRewardDef* def = StageClearRewardDB::Get().FindDef(rewardId);
    const auto quest = IStageClearDataManager::Get().GetClearStageQuest(rewardId);
    // IsReady stands first so that a preview still opens while an answer is awaited. IsWaiting
    // then stops a second claim from being sent.
    if (!IsReady(def, quest) || IsWaiting())
        return;
    // The handler keeps the stage's id instead of the button, because by the time the answer comes
    // the map may show another chapter.
    talk::Send(*this, NetCompleteStageClearReward({rewardId}), [this, def, stageId, rewardId](const DefaultResult&) {
        ShowRewards(def->rewards(), true);
        // The quest is read again because the one from before the request may hold the old state.
        const auto quest = IStageClearDataManager::Get().GetClearStageQuest(rewardId);
        // No button is found if the player has moved to another chapter. ShowStageClearReward gets
        // no click handler here and so leaves the button's present one in place.
        if (const Ref<StageButton> button = FindWoldmapButton(stageId))
            button->ShowStageClearReward(quest ? int(quest->state) : 0, def);
        _gotoWorldMapBt->ShowRedMark(IWorldManager::Get().HasRedMarkAllChapterStageClearRewards());
    });
}

void ChapterMapMainUi::OnClickStarAccReward(int questId)
{
    const auto quest = IStageAccDataManager::Get().GetCurrentStageQuest(questId);
    // Without a quest the id that came in serves as the sheet id, so the definition can still be
    // found and previewed.
    const int sheetId = quest ? quest->sheetId : questId;
    const StageAccRewardDef* def = StageAccRewardDB::Get().FindDef(sheetId);
    if (!IsReady(def, quest) || IsWaiting())
        return;
    talk::Send(*this, NetCompleteStageAccReward({questId}), [this, def, sheetId](const DefaultResult&) {
        ShowRewards(def->rewards(), true);
        // Takes the chapter out of the sheet id: the fixed base plus 302 gives 302 / 100 = 3.
        RefreshStarAccRewardUiFrame((sheetId - IStageAccDataManager::STAGE_ACC_QUEST_ID_PRE) / 100);
        RefreshStarExpeditionUiFrame();
    });
}

// ---- Ways to other fights ----

void ChapterMapMainUi::OnClickGoToWorldmapBt() { GoTo(WorldMapMainUiParam{._goChapter = _currentChapter}); }

void ChapterMapMainUi::OnClickBossMapBt() { GoTo(BossMapMainUiParam{}); }

void ChapterMapMainUi::OnClickRaidBt()
{
    // The raid belongs to a guild, so a player outside one gets a message instead of the shortcut.
    if (IGuildManager::Get().isJoined())
        IShortcutManager::Get().GoTo(ShortcutIndexer::raid);
    else
        talk::Toast(Tr("참여조건알림_왕국"));
}

void ChapterMapMainUi::OnClickOpenRecentStageBt()
{
    const StageId last = IWorldManager::Get().GetLastEnteredStageId();
    // A player who has entered no stage yet is sent to the first tutorial stage.
    OpenReadyPopup(last == StageId::Invalid ? IWorldManager::InitialTutorialStageId : last);
}

void ChapterMapMainUi::OnClickExpeditionBt()
{
    Open(ExpeditionReadyPopupUiParam{.starPoint = IStageAccDataManager::Get().GetAllStar()});
}

void ChapterMapMainUi::OnClickHelp() { Open(HelpDescUiParam{.type = HelpLocType::Worldmap}); }

void ChapterMapMainUi::OnClickClose() { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); }

// ---- For others ----

Ref<StageButton> ChapterMapMainUi::FindWoldmapButton(StageId stageId) const
{
    return _currentChapterEntryUi ? _currentChapterEntryUi->FindWoldmapButton(stageId) : nullptr;
}

bool ChapterMapMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // Only searches by stage are answered here; any other kind goes to the base class.
    if (param.findType != ButtonFindType::StageId)
        return UiCtrl::FindButtonForTutorial(param);
    // atoi gives 0 for text that is not a number, and the test for an id above 0 below then keeps
    // the map from moving.
    const StageId stageId(std::atoi(param.id.c_str()));
    // GoChapter builds the new panel and its buttons before it returns, so the search that follows
    // can already find the stage. Without doFocus only the chapter on show is searched.
    if (param.doFocus && int(stageId) > 0 && stageId.GetChapterNo() != _currentChapter)
        GoChapter(stageId.GetChapterNo());
    const Ref<StageButton> button = FindWoldmapButton(stageId);
    if (button)
        param.SetResult(button->GetObject());
    return bool(button);
}
