/*
 * Builds the boss map from a prefab and leads from its stage buttons to the battle preparation.
 * Changes of the stage list and the turn of the day just ask for a refresh, and OnRefresh then
 * updates the buttons. A touched stage and the shortcut to the recent one both go through
 * TryOpenBattleReadyUi, so the same locks hold for them. Tutorials find their targets among the
 * same buttons.
 */
#include "View/GUI/World/BossMapMainUi.h"

#include "DB/ChapterDB.h"
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Base/ButtonFindParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Battle/BattleQuestTickerUi.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"

#include <utility>

COMPONENT(BossMapMainUi)

void BossMapMainUi::OnInit()
{
    const Ref<Object> made = QvUtil::InstantiatePrefab("GUI/World/BossMapPanel0", _background, true);
    made->name = "BossMapPanel";
    made->SetLayerDeep(GetObject().layer);
    _currentChapterEntryUi = made->FindDown<ChapterMapPanel>(true);
    _currentChapterEntryUi->Init();
    // Needs no capture, because the button brings its stage and TryOpenBattleReadyUi is static.
    _currentChapterEntryUi->cbClickedStageButton = [](StageButton& button) {
        button.Click();
        TryOpenBattleReadyUi(button.GetStageId());
    };
    Listen(LogicEvents::onStageListModified, [this] { SetNeedRefresh(); });    // sweeps need no battle
}

void BossMapMainUi::OnEnableUI()
{
    _questTickerUi->CheckAndStart(StageType::Boss, false);
    Refresh();
}

void BossMapMainUi::OnRefresh(int)
{
    if (_currentChapterEntryUi)
        _currentChapterEntryUi->UpdateStageButtonUis();
}

void BossMapMainUi::OnLazyUpdate(LazyUpdateType type)
{
    // The day number is taken with the hour at which the daily stage limits are reset, so the map
    // follows that change of day.
    const int today = ClockManager::Get().GetDayNo(MiscDB::Get().resetStageDailyLimitHour());
    // The exchange stores the new day and compares the old one, so a change from 100 to 101 asks
    // for one refresh, not one per second. It stands behind the type check, so other updates
    // cannot use up the change.
    if (type == LazyUpdateType::Every1s && std::exchange(_dayNo, today) != today)
        SetNeedRefresh();
}

void BossMapMainUi::OnClose()
{
    // The panel can be null when OnInit has not run.
    if (_currentChapterEntryUi)
        _currentChapterEntryUi->OnWillDestroy();
}

std::optional<DashboardModification> BossMapMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr<GuideLocalDB>("콘텐츠목표가이드_죽음의땅_제목"),
        .layout = DashboardLayoutType::Worldmap,
        .backFrameType = DashboardOpacity::SemiAlpha,
        .goodsTypeA = DashboardGoodsType::Gold,
        .goodsTypeC = DashboardGoodsType::BossTicket};
}

// Says why, when a dungeon is still closed.
void BossMapMainUi::TryOpenBattleReadyUi(StageId stageId)
{
    const IWorldManager& worlds = IWorldManager::Get();
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    // The developer switch skips both the stage lock and the level lock.
    if (!DeveloperConfig::Get().misc.contentsUnlock) {
        const StageId previous(stage.prevStageId);
        const bool isNew = worlds.GetStage(stageId)->clearCount == 0;
        // Three things must hold for the lock: there is a previous stage (-1 means none), this one
        // was never cleared, and neither was the previous one. A stage once cleared therefore
        // stays open.
        if (stage.prevStageId != -1 && isNew && worlds.GetStage(previous)->clearCount == 0)
            return talk::Toast(Tr<GuideLocalDB>("잠금설명_스테이지_{0}완료시_개방",
                Format("{0}-{1}", StageUtil::ToSmallStageNo(previous.GetChapterNo()), previous.GetStageNo())));
        const int neededLevel = ChapterDB::Get().GetDef(stageId.GetChapterNo()).playerLvs[0];
        // The stored level counts from 0: lv 29 is level 30 and passes a needed level of 30.
        if (IPlayerManager::Get().GetPlayerData().lv + 1 < neededLevel)
            return talk::Toast(Tr("군단레벨_경고", neededLevel));
    }
    BossBattleReadyPopupUiParam param(StageUtil::StageIdToSpecialLobbyId(stage.id));
    param._level = int(stageId.GetDifficulty());    // three places share a boss
    GuiManager::Get().ShowPopup(param);
}

void BossMapMainUi::OnClickOpenRecentStageBt()
{
    const StageId last = IWorldManager::Get().GetLastEnteredStageId();
    // A player who has not entered any stage yet is sent to the initial one, which is checked like
    // any other.
    TryOpenBattleReadyUi(last == StageId::Invalid ? IWorldManager::InitialTutorialStageId : last);
}

void BossMapMainUi::OnClickClose() { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); }

Ref<StageButton> BossMapMainUi::FindWoldmapButton(StageId stageId) const
{
    return _currentChapterEntryUi ? _currentChapterEntryUi->FindWoldmapButton(stageId) : nullptr;
}

bool BossMapMainUi::FindButtonForTutorial(ButtonFindParam& param)
{
    // Text that is no number becomes 0 in atoi and is looked up as that id. When no button is
    // found, param is left untouched.
    const Ref<StageButton> button =
        param.findType == ButtonFindType::StageId ? FindWoldmapButton(StageId(std::atoi(param.id.c_str()))) : nullptr;
    if (button)
        param.SetResult(button->GetObject());
    return bool(button);
}
