/*
 * Runs the screen after a battle: it loads a page for victory or defeat and carries out the
 * buttons that lead away from it. OnInit looks up the stage and goes home when there is none, so
 * the other methods rely on _stageDef being set. Most ways out first call
 * TryToPlayChapterEndingDialog and go on only if it returns false. Another normal stage is reached
 * through GoToReadyPopup, which opens the map first and the popup above it.
 */
#include "View/GUI/BattleResult/BattleResultMainUi.h"

#include "DB/ChapterDB.h"
#include "DB/StageDB.h"
#include "Entity/Shop.h"
#include "Entity/Stage.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Option/PopupStatus.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPartyManager.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/BattleCommands.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/OpenReadyPopup.h"
#include "View/GUI/BattleResult/BattleStatisticsPopupUi.h"
#include "View/GUI/World/ShortcutUtil.h"
#include "View/SceneManagers/NpcDialogManager.h"

COMPONENT(BattleResultMainUi)

// ---- Life ----

void BattleResultMainUi::OnTest()
{
    auto ctx = std::make_shared<BattleContext>(StageId(_stageIdForUiTest));
    ctx->victory = _isVictoryForUiTest ? VictoryType::Win : VictoryType::Lose;
    ctx->playTime = 78'000;
    ctx->starCnt = 2;
    auto party = std::make_shared<Party>();
    const auto heroes = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(int(party->charNos.size()));
    // Stops at the shorter of the two, so places without a hero keep their initial value.
    for (size_t i = 0; i < std::min(heroes.size(), party->charNos.size()); i++)
        party->charNos[i] = heroes[i]->charNo;
    ctx->allyParty = party;
    IPartyManager::Get().AddParty(party->type, *party);
    ExitStageParam exit;
    exit.exitType = int(ctx->victory);
    // A win with 2 stars is sent as 3, a defeat as -1.
    exit.clearPoint = _isVictoryForUiTest ? ctx->starCnt + 1 : -1;
    auto reply = std::make_shared<ExitStageResult>();
    reply->changed = std::make_shared<UnifiedChanged>();
    StageExit::AnswerOffline(exit, ctx->stageId, *reply);
    SetUiParam(BattleResultUiParam{.stageId = ctx->stageId, .battleCtx = ctx, .netResult = reply});
}

void BattleResultMainUi::OnInit()
{
    _allowEscapeKey = false;
    _stageDef = _uiParam->battleCtx ? StageDB::Get().FindDef(_uiParam->stageId) : nullptr;
    // In an offline test an unknown stage is replaced by the first tutorial stage, so that the
    // screen can still open.
    if (!_stageDef && _uiParam->battleCtx && FrontInfo::_offlineTest())
        _stageDef = StageDB::Get().FindDef(IWorldManager::InitialTutorialStageId);
    // Also taken without a battle context, as _stageDef is null then too; the code below may
    // therefore use battleCtx unchecked.
    if (!_stageDef)
        return ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
    // Has to come before the page is loaded, since the failure page may stop the streak in its own
    // OnInit.
    if (BattleStreakStatus::IsProgressing())
        BattleStreakStatus::AddBattleResult(*_uiParam->battleCtx);
    const bool hasWon = _uiParam->battleCtx->victory == VictoryType::Win;
    // Counted and saved before the failure page exists, which later asks for an offer by the same
    // condition.
    if (!hasWon)
        CountFailure();
    if (hasWon)
        _cm.LoadPanel("VictoryPage", "GUI/BattleResult/BattleResultVictoryPageUi", GetUiParam());
    else
        _cm.LoadPanel("FailurePage", "GUI/BattleResult/BattleResultFailurePageUi", GetUiParam());
}

int BattleResultMainUi::GetFailureCondition() const
{
    switch (_stageDef->type) {
    case StageType::Normal: return PopupConditionType::EXPLORATION_FAIL;
    case StageType::Boss: return PopupConditionType::BOSSBATTLE_FAIL;
    case StageType::Arena: return PopupConditionType::ARENA_FAIL;
    case StageType::LostTower: return PopupConditionType::LOSTTOWER_FAIL;
    // Defeats of other kinds are neither counted nor followed by an offer.
    default: return -1;
    }
}

void BattleResultMainUi::CountFailure() const
{
    const int condition = GetFailureCondition();
    if (condition < 0)
        return;
    PopupStatus::Get().IncreaseConditionCount(condition);
    PopupStatus::Get().Save();
}

void BattleResultMainUi::OnClose()
{
    // The battle is ended only by a screen that was really shown.
    if (BattleSceneManager* battle = BattleSceneManager::Find(); battle && IsShown())
        battle->EndUse();
    IMainFrame::Get().HideWorldCamera(WorldCameraHideReason::NoMoreNeedRendering);
    _cm.DestroyAll();
}

EscapeKey BattleResultMainUi::OnEscapeKey()
{
    // Taken swallows the key, so nothing else reacts to it while leaving isn't allowed.
    if (!_allowEscapeKey)
        return EscapeKey::Taken;
    // An arena result simply closes, without asking the page, whose answer might lead to the map.
    if (_uiParam->battleCtx->arenaCtx) {
        Close();
        return EscapeKey::Taken;
    }
    // The first page that answers anything but Pass decides.
    for (const Ref<UiCtrl>& page : _cm.GetActivePanels())
        if (const EscapeKey answer = page->OnEscapeKey(); answer != EscapeKey::Pass)
            return answer;
    return EscapeKey::Pass;
}

// ---- Ways on. The story goes first. ----

// A map that is opened anew stands above home: above this screen the back key would lead from one to the other for ever.
static void GoToMap(int chapterNo, std::function<void()> then = {})
{
    // Captures by value, because it may run only after the home scene has loaded, when the
    // arguments are gone.
    const auto go = [=] { ShortcutUtil::GoToChapterMap(chapterNo, then); };
    if (GuiManager::Get().FindUi(UiId::ChapterMapMainUi))
        go();
    else
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home, {}, ScenePush::None, go);
}

void BattleResultMainUi::OnClickHomeBt()
{
    if (!TryToPlayChapterEndingDialog())
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
}

void BattleResultMainUi::OnClickChaptermapBt()
{
    // Only a normal stage names its chapter; the others pass -1.
    if (!TryToPlayChapterEndingDialog())
        GoToMap(_stageDef->type == StageType::Normal ? _uiParam->stageId.GetChapterNo() : -1);
}

void BattleResultMainUi::OnClickRetryBt()
{
    if (TryToPlayChapterEndingDialog())
        return;
    // A normal stage is reached through its map, while boss and special stages go back to the
    // ready screen they came from. For other types nothing happens.
    if (_stageDef->type == StageType::Normal)
        GoToReadyPopup(_uiParam->stageId);
    else if (_stageDef->type == StageType::Boss || StageUtil::IsSpecialTypeLike(_stageDef->type))
        ShortcutUtil::StackBackToReadyUi(false);
}

void BattleResultMainUi::OnClickPrevStageBt() { GoToNeighbour(_stageDef->prevStageId); }
void BattleResultMainUi::OnClickNextStageBt() { GoToNeighbour(_stageDef->nextStageId); }

void BattleResultMainUi::GoToNeighbour(int stageId)
{
    // Without a neighbour the id is invalid, and the popup of the present stage opens again.
    if (!TryToPlayChapterEndingDialog())
        GoToReadyPopup(StageId(stageId) == StageId::Invalid ? _uiParam->stageId : StageId(stageId));
}

void BattleResultMainUi::GoToReadyPopup(StageId stageId) const
{
    GoToMap(stageId.GetChapterNo(), [stageId] { OpenReadyPopup(stageId); });
}

void BattleResultMainUi::OnClickOKBt()
{
    if (_uiParam->battleCtx->arenaCtx)
        OnClickArena();
    else if (!TryToPlayChapterEndingDialog())
        Close();
}

// The arena below shows the new ranks.
void BattleResultMainUi::OnClickArena()
{
    // Keeps a second click from sending the request again while the first is under way.
    if (IsWaiting())
        return;
    ContentResetUtil::CheckArenaReset(IfOpen([this](bool) {
        talk::Send(*this, NetGetArenaStatus(), [this](const GetArenaStatusResult&) {
            // The arena is marked before this screen closes and uncovers it. If it isn't open, the
            // screen just closes.
            if (const Ref<UiCtrl> arena = GuiManager::Get().FindUi(UiId::ArenaMainUi))
                arena->SetNeedRefresh();
            Close();
        });
    }));
}

void BattleResultMainUi::OnClickStatisticsBt()
{
    const bool hasEnemies = bool(_uiParam->battleCtx->arenaCtx);
    Open(hasEnemies ? UiId::BattleStatisticsPopupUi2 : UiId::BattleStatisticsPopupUi,
        BattleStatisticsPopupUiParam{.battleCtx = _uiParam->battleCtx});
}

// ---- The dialog at the end of a chapter ----

static const ChapterDef* FindChapter(StageId stageId) { return ChapterDB::Get().FindDef(stageId.GetChapterNo()); }

bool BattleResultMainUi::HasChapterEndingDialog() const
{
    if (_stageDef->type != StageType::Normal)
        return false;
    const auto& before = _uiParam->battleCtx->oldStageStatus;
    // The count has to go from 0 to 1. A repeated win, say from 1 to 2, or a missing reply doesn't
    // qualify.
    const bool isFirstClear = before && before->clearCount == 0 && _uiParam->netResult && _uiParam->netResult->clearCount == 1;
    // The developer setting replaces only the test for the first clear; the stage must still be
    // the one that ends its chapter and have a dialog.
    if (!isFirstClear && DeveloperConfig::Get().battle.firstEnterForce != 1)
        return false;
    const ChapterDef* chapter = FindChapter(_uiParam->stageId);
    return chapter && chapter->chapterEndId1 == int(_uiParam->stageId) && !chapter->endingDialogAttrib().dialog.empty();
}

static void OnChapterDialogEnd(int chapterId, int tutorialId)
{
    constexpr int newChapterIntro = 1000;
    // Below 1 no tutorial follows, so the end is reported here instead.
    if (tutorialId < 1)
        return IHomeEventBroker::Get().OnTutorialEnd();
    // The intro belongs to the next chapter: after chapter 3 the number is 4. It is set before the
    // task starts.
    if (tutorialId == newChapterIntro)
        ITutorialManager::Get().SetChapterNoForPlayIntro(chapterId + 1);
    ITutorialManager::Get().StartTutorialTask(tutorialId);
}

static void PlayChapterDialog(const ChapterDef& chapter)
{
    const ChapterEndingDialogAttrib ending = chapter.endingDialogAttrib();
    // Serves both the end and the skip button, so skipping the dialog doesn't lose the tutorial
    // behind it.
    const auto onEnd = [chapterId = chapter.id, ending] { OnChapterDialogEnd(chapterId, ending.callTutorial); };
    NpcDialogManager::Get().StartDialog(
        CommonDialogType::ChapterDialog, ending.dialog, {.showSkipBt = true, .onDialogEnd = onEnd, .onSkipBt = onEnd});
}

bool BattleResultMainUi::TryToPlayChapterEndingDialog()
{
    if (!HasChapterEndingDialog())
        return false;
    // HasChapterEndingDialog has just found this chapter, so the pointer isn't null.
    const ChapterDef& chapter = *FindChapter(_uiParam->stageId);
    if (chapter.endingDialogAttrib().goHome) {
        // Reserved before home is loaded, so that the dialog is already waiting there. The
        // reference is to the definition from ChapterDB and not to a part of this screen.
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::ChapterDialog, [&chapter] { PlayChapterDialog(chapter); });
        ISceneLoadingManager::Get().LoadScene(SceneNames::Home);
    } else {
        PlayChapterDialog(chapter);
        Close();
    }
    // Tells the caller to drop its own way on, since the dialog has taken over.
    return true;
}
