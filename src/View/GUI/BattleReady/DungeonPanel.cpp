/*
 * Runs the shared body of a dungeon popup: Show stores the dungeon and picks a level, and GetStage
 * turns that level into the stage that everything else reads. A touch on a row or a change of the
 * stage list or the items only asks for a refresh, and OnRefresh then redraws the list, detail,
 * entries, fee and buttons from the current level. Starting goes through TryStart, whether the
 * player pressed the button or a battle streak goes on. An empty dungeon or a level out of range
 * makes GetStage null, which the paths into drawing and starting check first.
 */
#include "View/GUI/BattleReady/DungeonPanel.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "Entity/Home.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/LogicEvents.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/IScreens.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/BattleReady/ReadyRules.h"
#include "View/GUI/BattleReady/SDStageThumbUi.h"

COMPONENT(DungeonPanel)

// ---- Life ----

void DungeonPanel::OnInit()
{
    _sweepCmdUi->SetActive(false);
    Listen(LogicEvents::onStageListModified, [this] { SetNeedRefresh(); });
    Listen(LogicEvents::onItemsModified, [this] { SetNeedRefresh(); });
}

void DungeonPanel::Show(Dungeon dungeon)
{
    _dungeon = std::move(dungeon);
    // Needs _dungeon in place already, because the first level is looked up in its stages and its
    // memory cell.
    _level = FindFirstLevel();
    _sweepCmdUi->SetActive(false);
    Refresh();
}

void DungeonPanel::SetOpenToday(bool isOpen)
{
    // An unchanged value asks for no refresh, so a host may call this as often as it likes.
    if (_isOpenToday == isOpen)
        return;
    _isOpenToday = isOpen;
    SetNeedRefresh();
}

// A streak goes on by itself when its party comes back from a battle.
void DungeonPanel::OnUpdate()
{
    // Waits until loading is over and then checks once. OnEnableUI clears the flag, so each time
    // the panel is enabled the check is made again.
    if (_isBattleStreakChecked || ISceneLoadingManager::Get().IsLoading())
        return;
    _isBattleStreakChecked = true;
    const auto next =
        std::ranges::find_if(_dungeon.stages, [](const StageDef* stage) { return BattleStreakStatus::LeadsTo(stage->id); });
    if (next == _dungeon.stages.end())
        return;
    // The place in the list is the level: a match on the third stage gives 2. TryStart is called
    // directly, so a level reached by a streak is not written to the player's memory.
    _level = size_t(next - _dungeon.stages.begin());
    TryStart();
}

void DungeonPanel::OnLazyUpdate(LazyUpdateType type)
{
    // Entries are redrawn between refreshes too, so a count that changes with time doesn't go
    // stale. UpdateEntries dereferences the stage, hence the check.
    if (type == LazyUpdateType::Every100ms && GetStage())
        UpdateEntries();
}

// ---- Levels ----

int DungeonPanel::GetRememberedLevel() const
{
    const auto& levels = GeneralOption::Get().*_dungeon.memory;
    // A cell of -1 turns into a huge size_t, fails the comparison and gives -1, as does a cell
    // past the end or a vector that was never made.
    return levels && size_t(_dungeon.memoryCell) < levels->size() ? (*levels)[size_t(_dungeon.memoryCell)] : -1;
}

void DungeonPanel::RememberLevel() const
{
    if (_dungeon.memoryCell < 0)
        return;
    auto& levels = GeneralOption::Get().*_dungeon.memory;
    if (!levels)
        levels.emplace();
    // The vector grows only as far as it must: cell 3 in an empty one makes four entries.
    if (levels->size() <= size_t(_dungeon.memoryCell))
        levels->resize(size_t(_dungeon.memoryCell) + 1);
    (*levels)[size_t(_dungeon.memoryCell)] = int(_level);
    GeneralOption::Get().Save();
}

// The one that was asked for, the one of last time, or the last that is won.
size_t DungeonPanel::FindFirstLevel() const
{
    const int wanted = _dungeon.wantedLevel >= 0 ? _dungeon.wantedLevel : GetRememberedLevel();
    // The cast does two checks in one: -1 wraps to the largest size_t, so both "nothing
    // remembered" and a level beyond the list fall through to the search.
    if (size_t(wanted) < _dungeon.stages.size())
        return size_t(wanted);
    // Keeps overwriting, so the highest won level stays: wins on 0, 1 and 3 give 3. Without any
    // win it remains 0, the first level.
    size_t last = 0;
    for (size_t i = 0; i < _dungeon.stages.size(); i++)
        if (IWorldManager::Get().GetStage(_dungeon.stages[i]->id)->clearCount > 0)
            last = i;
    return last;
}

// ---- What shows ----

void DungeonPanel::OnRefresh(int)
{
    // The row under the current level is marked by comparing pointers with GetStage. A touch only
    // changes _level; the detail and buttons follow with the refresh.
    _stageListView->Rows<SDStageThumbUi>(
        _dungeon.stages,
        [this](SDStageThumbUi& thumb, const StageDef* stage) { thumb.UpdateThumbUi(*stage, stage == GetStage()); },
        [this](SDStageThumbUi&, int level) {
            _level = size_t(level);
            SetNeedRefresh();
        });
    const StageDef* stage = GetStage();
    _stagePanel->SetActive(stage);
    // With no stage this leaves the button disabled before the early return. With one, UpdateStart
    // decides again below.
    _startBt->SetButtonEnabled(stage);
    if (!stage)
        return;
    _stagePanel->Show(*stage);
    _stagePanel->SetTitle(_dungeon.title.empty() ? stage->Name() : _dungeon.title);
    UpdateEntries();
    UpdateFee();
    UpdateStart();
    _sweepCmdUiToggleBt->SetActive(CanSweep());
    // An open sweep panel has to follow the chosen level, or it would still refer to the one
    // before.
    if (_sweepCmdUi->GetObject().IsActive())
        _sweepCmdUi->DoUpdate(*stage, _dungeon.partyType);
    // Closes the sweep panel when the new level can't be swept, since its toggle button is hidden
    // then and couldn't close it.
    if (!CanSweep())
        _sweepCmdUi->SetActive(false);
}

void DungeonPanel::UpdateEntries()
{
    const StageDef& stage = *GetStage();
    const int limit = StageUtil::GetDungeonEntranceDailyLimit(stage), cleared = StageUtil::CalcTodayClearedCnt(stage);
    // A limit of -1 means there is none, so the whole display is hidden and the text set below
    // doesn't show.
    _dailyLimitGo->SetActive(limit != -1);
    _dailyClearLimit->SetText(Format("{0}", limit));
    _totayClearCntLeft->SetText(Format("{0}", StageUtil::CountEntriesLeft(stage)));
    // Stages with a dailyLimitKey are looked up by that key, others by their own id. The button
    // shows only if resets are defined at all, and works only after a clear today.
    _plusBt->SetActive(MiscDB::Get().GetInitialiationCnt(stage.dailyLimitKey ? stage.dailyLimitKey : stage.id) > 0);
    _plusBt->SetButtonEnabled(cleared > 0);
}

void DungeonPanel::UpdateFee()
{
    const StageDef& stage = *GetStage();
    const std::string_view sprite = StageUtil::GetEntranceFeeSpriteName(stage.feeKind());
    _feeIcon->SetSpriteName(sprite);
    _fee->SetText(I18N::Number(stage.fee));
    _feeGo->SetActive(stage.fee > 0);
    // The amount held is shown for boss tickets only; for other kinds of fee the texts below are
    // set but stay hidden.
    const bool takesTickets = stage.feeKind() == EntranceFeeType::BossTicket;
    _feeHeldGo->SetActive(takesTickets);
    _feeIcon0->SetSpriteName(sprite);
    _fee0->SetText(I18N::Number(StageUtil::GetBossTicketCnt()));
}

void DungeonPanel::UpdateStart()
{
    const StageDef& stage = *GetStage();
    const bool isUnlocked = SDStageThumbUi::IsUnlocked(stage);
    const StageId previous = stage.prevStageId;
    // The stage before is looked up only while this one is locked, as the other branch gives an
    // empty message.
    _startBt->SetClickMsgForDiabledState(isUnlocked
            ? ""
            : Tr<GuideLocalDB>("잠금설명_스테이지_{0}완료시_개방",
                StageUtil::MakeStageCaption(StageDB::Get().GetDef(previous), StageUtil::StageCaptionType::StageNameOnly)));
    // The developer switch replaces the opening day but not the unlocking: a locked stage stays
    // disabled either way.
    _startBt->SetButtonEnabled(isUnlocked && (_isOpenToday || DeveloperConfig::Get().misc.dungeonFree));
}

// ---- Buttons ----

void DungeonPanel::OnClickBattleStart()
{
    const bool isStarted = TryStart();
    // A refused start is remembered too, except in weekly dungeons, where only a real start
    // counts.
    if (isStarted || (GetStage() && GetStage()->type != StageType::Weekly))
        RememberLevel();
}

bool DungeonPanel::TryStart()
{
    using enum BattleStreakCancelReason;
    const StageDef* stage = GetStage();
    if (!stage)
        return false;
    if (!readyrules::HasEntriesLeft(*stage)) {
        // Without entries left, boss and weekly stages are refused with a message. A special stage
        // ends the streak and goes on to the reset of its count instead.
        if (stage->type != StageType::Special) {
            readyrules::Refuse(DailyLimit, stage->type == StageType::Boss, Tr("입장횟수_초과"));
            return false;
        }
        BattleStreakStatus::TryStop(DailyLimit, false);
        StageUtil::CheckResetCountDungeon(*stage);
        return false;
    }
    const bool isFree = DeveloperConfig::Get().misc.dungeonFree;
    // Only boss stages are checked for tickets here: with a fee of 3 and 2 held the start fails.
    // The developer switch skips this check, but not the one for entries above.
    if (stage->type == StageType::Boss && !isFree && StageUtil::GetBossTicketCnt() < stage->fee) {
        // The purchase screen opens only if TryStop returns false.
        if (!BattleStreakStatus::TryStop(LackOfTicket, true))
            IScreens::Get().GoToPurchaseBossTicket();
        return false;
    }
    readyrules::OpenParty(_dungeon.partyType, stage->id);
    return true;
}

void DungeonPanel::OnClickPlusBt()
{
    // Repeats the condition that enables the button in UpdateEntries, because the stage or its
    // count may have changed since it was drawn.
    if (const StageDef* stage = GetStage(); stage && StageUtil::CalcTodayClearedCnt(*stage) > 0)
        StageUtil::CheckResetCountDungeon(*stage);
}

bool DungeonPanel::CanSweep() const
{
    const StageDef* stage = GetStage();
    // A clear grade of exactly 3 is needed, or the developer switch in its place. Neither helps on
    // a day when the dungeon is closed.
    return stage && _isOpenToday
        && (IWorldManager::Get().GetStage(stage->id)->clearGrade == 3 || DeveloperConfig::Get().misc.unlimitSweepBattle);
}

void DungeonPanel::OnClickSweepCmdUiToggleBt()
{
    if (_sweepCmdUi->GetObject().IsActive())
        return _sweepCmdUi->SetActive(false);
    // Set up first, then filled with the current stage; later level changes reach it through
    // OnRefresh.
    _sweepCmdUi->DoInit(false);
    _sweepCmdUi->DoUpdate(*GetStage(), _dungeon.partyType);
}
