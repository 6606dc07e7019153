/*
 * Keeps the record of a streak of battles and lowers the frame rate while it runs untouched. Start
 * opens it; entering a battle takes back the mark that the streak is on its way, and GoOn must set
 * it again before the battle is left, or OnBattleLeft clears the record. Cancel keeps the results,
 * while TryStop wipes the state and may leave a reason behind. Ending by either way gives the
 * player's frame rate back.
 */
#include "Logic/BattleStreakStatus.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Window/Window.h"
#include "Framework/Session/QvApplication.h"
#include "Logic/Battle/BattleContext.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IMainFrame.h"
#include "Ports/INetScreens.h"

// ---- Start and end ----

void BattleStreakStatus::Start(StageId stageIdToGo)
{
    _state = BattleStreakState::Progressing;
    _isOnItsWay = true;
    _stageId = stageIdToGo;
    _cancelReason = {};
    _successCount = _failureCount = 0;
    dontInterruptWhenTerritoryQuestDone = dontInterruptWhenItemLootingDone = false;
    _battleStreakResults.clear();
}

void BattleStreakStatus::Clear()
{
    _state = {};
    _isOnItsWay = false;
    _cancelReason = {};
    _stageId = StageId::Invalid;
    _streakCountForLPM = 0;
    RestoreFrameRate();
}

void BattleStreakStatus::OnBattleEntered(StageId stageId)
{
    // Taken back even for the right stage, so that leaving this battle counts as the end unless
    // GoOn is called in between.
    _isOnItsWay = false;
    if (!IsProgressing() || _stageId != stageId)
        Clear();
}

void BattleStreakStatus::OnBattleLeft()
{
    if (!_isOnItsWay)
        Clear();
}

// One that was stopped before keeps the reason.
void BattleStreakStatus::OnEntryRefused()
{
    if (IsProgressing())
        Clear();
}

bool BattleStreakStatus::Cancel(BattleStreakCancelReason reason)
{
    if (_state == BattleStreakState::None)
        return false;
    _state = BattleStreakState::Cancelled;
    _cancelReason = reason;
    _streakCountForLPM = 0;
    RestoreFrameRate();
    return true;
}

// With a message the reason can still be read afterwards.
bool BattleStreakStatus::TryStop(BattleStreakCancelReason reason, bool showMsgBox)
{
    if (_state == BattleStreakState::None)
        return false;
    // Must come before the reason is stored below, because Clear empties it.
    Clear();
    if (!showMsgBox)
        return true;
    _cancelReason = reason;
    DoBattleStreakEndVibrate();
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("연속전투확인창_타이틀"), .text = GetCancelMsg(reason)});
    return true;
}

std::string BattleStreakStatus::GetCancelMsg(BattleStreakCancelReason reason)
{
    switch (reason) {
    case BattleStreakCancelReason::BattleLose: return Tr("임무가_실패하여_연속전투를_중단합니다");
    case BattleStreakCancelReason::LootingComplete: return Tr("수집이_완료되어_연속전투를_중단합니다");
    default: return Tr("입장이_불가능하여_연속전투를_중단합니다");
    }
}

void BattleStreakStatus::AddBattleResult(const BattleContext& ctx)
{
    constexpr int msPerSecond = 1000;
    // Whole seconds, rounded down: 83500 ms are stored as 83.
    _battleStreakResults.push_back({int(ctx.playTime / msPerSecond), ctx.starCnt});
    // A battle that is neither won nor lost raises neither count, though it is still listed above.
    _successCount += ctx.victory == VictoryType::Win;
    _failureCount += ctx.victory == VictoryType::Lose;
}

void BattleStreakStatus::DoBattleStreakEndVibrate()
{
    if (DeviceConfig::instance().useBattleSteakVibration && QvApplication::IsMobile())
        window::Vibrate();
}

// ---- Frame rate ----

void BattleStreakStatus::DoCountUp()
{
    _streakCountForLPM++;
    TryRestrictFrameRate();
}

void BattleStreakStatus::ResetStreakCountForLPM()
{
    // With nothing counted there is no lowered rate to undo, so repeated calls cost nothing.
    if (_streakCountForLPM == 0 || !IsProgressing())
        return;
    _streakCountForLPM = 0;
    RestoreFrameRate();
}

void BattleStreakStatus::TryRestrictFrameRate()
{
    struct Step {
        size_t thresholdIdx;
        int frameRate, frameRateType;
    };
    // The index points into the thresholds from the database. With thresholds {3, 10}, a count of
    // 12 picks 20 pictures, a count of 5 picks 30, and a count of 2 restores the player's rate.
    // The other way round, 12 would already stop at 30.
    static constexpr Step steps[] = {{1, 20, 0}, {0, 30, 1}};    // the stronger one first
    if (!DeviceConfig::instance().useFrameDownOnBattleStreak)
        return RestoreFrameRate();
    const std::vector<int>& thresholds = MiscDB::Get().battleStreakFrameDownStep();
    for (const Step& step : steps) {
        // `at` throws if the table has fewer than two entries. A threshold of 0 switches its step
        // off.
        const int threshold = thresholds.at(step.thresholdIdx);
        if (threshold == 0 || _streakCountForLPM < threshold)
            continue;
        // Only ever lowers: a player who has chosen 30 or less is not moved to 30.
        if (clocks.targetFrameRate > step.frameRate)
            IMainFrame::Get().ApplyFrameRate(step.frameRateType);
        return;
    }
    RestoreFrameRate();
}

void BattleStreakStatus::RestoreFrameRate() { IMainFrame::Get().ApplyFrameRate(DeviceConfig::instance().frameRateType); }
