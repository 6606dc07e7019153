/*
 * Fills a chapter's picture with stage buttons and shows on them what the player has done and
 * where to go on. Init takes a button for each known stage, UpdateStageButtonUis sets their state
 * and picks at most one normal and one boss stage to mark, and OnWillDestroy gives everything
 * back. Clicks pass through the two callbacks, which the owning screen sets. The two highlights
 * are shared by all panels and move from button to button, so they must be taken off a panel
 * before it is destroyed.
 */
#include "View/GUI/World/ChapterMapPanel.h"

#include "DB/ChapterDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/StageClearRewardDB.h"
#include "DB/StageDB.h"
#include "DB/StageGuideListDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/World/StageButtonPool.h"

#include <algorithm>

COMPONENT(ChapterMapPanel)

// One mark of each kind, on whichever map shows.
static Ref<Object> normalHighlight, bossHighlight;

static bool IsUnlocked() { return DeveloperConfig::Get().misc.contentsUnlock; }
static int ClearCount(int stageId) { return IWorldManager::Get().GetStage(StageId(stageId))->clearCount; }

void ChapterMapPanel::Init()
{
    // Places and stage ids are paired by position; what the longer list has left over is ignored.
    const size_t count = std::min(_stagePositions.size(), _stageIds.size());
    _stageButtons.clear();
    for (size_t i = 0; i < count; i++) {
        if (!StageDB::Get().FindDef(_stageIds[i]))
            continue;    // a stage that is still to come
        const Ref<Object>& anchor = _stagePositions[i];
        const Ref<StageButton> button = stagebuttons::Acquire(StageId(_stageIds[i]), GetObject(), anchor->GetPosition());
        // The label that stands at the stage's place on the picture is lent to the button, which
        // falls back on its own if there is none.
        button->SetStageSpecLabel(anchor->FindDown<UILabel>(true));
        _stageButtons.push_back(button);
    }
}

void ChapterMapPanel::UpdateStageButtonUis()
{
    const IWorldManager& worlds = IWorldManager::Get();
    Ref<StageButton> normal, boss;
    for (const Ref<StageButton>& button : _stageButtons) {
        if (!button)
            continue;
        UpdateStageButtonUi(button);
        const StageId stageId = button->GetStageId();
        const StageDef& stage = button->GetDef();
        // World 99 keeps its own record of the furthest stage that can be entered, and its mark is
        // the boss one.
        if (stageId.GetWorldNo() == 99) {
            if (stageId == worlds.GetMaxEnterableStageId_W99())
                boss = button;
        } else if (StageUtil::IsMainStoryDungeon(stage.type)) {
            if (stageId == worlds.GetMaxEnterableStageId())
                normal = button;
        } else if (stage.type == StageType::Boss && EnterableBossDungeon(stage)) {
            // If several boss stages qualify, the last one in the list keeps the mark.
            boss = button;
        }
    }
    // This waits until all buttons are set up, because the place of the "next" word depends on
    // which guides and reward previews are showing.
    HighlightStageButton(normal, boss);
}

void ChapterMapPanel::UpdateStageButtonUi(const Ref<StageButton>& button)
{
    constexpr int stageWithPreview = 10;
    const StageDef& stage = button->GetDef();
    const StageId stageId = button->GetStageId();
    const auto record = IWorldManager::Get().GetStage(stageId);
    // A stage opens once the one before it has been cleared, and the first of a line, with -1
    // before it, is open from the start.
    const bool canEnter = IsUnlocked() || stage.prevStageId == -1 || ClearCount(stage.prevStageId) > 0;
    // The guide is only for a stage that has not been cleared yet.
    const StageGuideDef* guide = record->clearCount <= 0 ? StageGuideListDB::Get().FindDef(stage.id) : nullptr;
    // Only stage 10 of a chapter previews its reward, and only the first reward item is looked up.
    const bool hasPreview = stageId.GetStageNo() == stageWithPreview && !stage.rewItemID.empty();
    const RewardGroupDef* preview = hasPreview ? RewardGroupDB::Get().FindDef(stage.rewItemID.front()) : nullptr;
    // The callback is read when the click comes, so the screen may set it after the buttons exist.
    button->Setup(canEnter, record->clearGrade, guide, preview, [this](StageButton& clicked) {
        if (cbClickedStageButton)
            cbClickedStageButton(clicked);
    });

    const auto quest = IStageClearDataManager::Get().GetClearStageQuest(stage.id / 100);
    // Without a quest the id is built from chapter and stage, 310 for chapter 3, stage 10, and the
    // chest can show with state 0. This must follow Setup, which hides the chest.
    const int rewardId = quest ? quest->sheetId : stageId.GetChapterNo() * 100 + stageId.GetStageNo();
    button->ShowStageClearReward(quest ? int(quest->state) : 0, StageClearRewardDB::Get().FindDef(rewardId), [this, button] {
        if (cbClickedRewardButton && button)
            cbClickedRewardButton(*button);
    });
}

bool ChapterMapPanel::EnterableBossDungeon(const StageDef& stage)
{
    if (IsUnlocked())
        return true;
    const bool isCleared = ClearCount(stage.id) > 0;
    // A cleared boss needs no mark, and one whose earlier stage is not cleared cannot be entered
    // yet.
    if (isCleared || (stage.prevStageId != -1 && ClearCount(stage.prevStageId) == 0))
        return false;
    const ChapterDef* chapter = ChapterDB::Get().FindDef(StageId(stage.id).GetChapterNo());
    // One level short is still enough: if the chapter asks for 20, a player of level 19 gets the
    // mark.
    return chapter && IPlayerManager::Get().GetPlayerData().lv + 1 >= chapter->playerLvs[0];
}

static void Place(Ref<Object>& highlight, const char* layout, const Ref<StageButton>& target)
{
    if (!target) {
        if (highlight)
            highlight->SetActive(false);
        return;
    }
    // The highlight is made on first use and only moved after that.
    if (!highlight)
        highlight = QvUtil::InstantiatePrefab(layout, Ref<Object>(target->GetObject()));
    // The parent must be set before the local place is reset, since that place is relative to the
    // parent.
    highlight->SetParent(&target->GetObject(), false);
    highlight->SetLayerDeep(target->GetObject().layer);
    highlight->ResetLocalPlace();
    highlight->SetActive(true);
}

void ChapterMapPanel::HighlightStageButton(const Ref<StageButton>& normal, const Ref<StageButton>& boss)
{
    // Goes over all the buttons, so the word also disappears from the stage that had it before.
    for (const Ref<StageButton>& button : _stageButtons)
        if (button)
            button->SetNext(button == normal || button == boss);
    if (normal)
        normal->KeepNextOff(_stageButtons);
    Place(normalHighlight, "GUI/World/StageHighlightingEffect_Normal", normal);
    Place(bossHighlight, "GUI/World/StageHighlightingEffect_Boss", boss);
}

Ref<StageButton> ChapterMapPanel::FindWoldmapButton(StageId stageId) const
{
    const auto found = std::ranges::find_if(
        _stageButtons, [=](const Ref<StageButton>& button) { return button && button->GetDef().id == int(stageId); });
    return found == _stageButtons.end() ? nullptr : *found;
}

void ChapterMapPanel::OnWillDestroy()
{
    // A highlight lies below the panel only through the button it marks, so it is parked before
    // the buttons are released. One that stands on another panel is left alone.
    for (const Ref<Object>& highlight : {normalHighlight, bossHighlight})
        if (highlight && highlight->IsBelow(GetObject()))
            stagebuttons::Park(highlight);
    // The list is emptied as it is read, so a second call releases no button twice.
    for (const Ref<StageButton>& button : std::exchange(_stageButtons, {}))
        stagebuttons::Release(button);
}
