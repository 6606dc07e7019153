/*
 * Sets the speed of game time and keeps the facts of the fixed step. Each frame first folds the
 * pauses and speed factors into one time scale and then updates the clocks. A fixed step updates
 * the clocks too before it counts itself. Pause and Resume set the scale at once when the count
 * leaves or reaches 0.
 */
#include "Framework/Time/TimeSystem.h"

#include "Engine/Scene/Clocks.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Time/ClockManager.h"

COMPONENT(TimeSystem)

void TimeSystem::OnCreated()
{
    Require(!Instance, "Already has Instance. (Remove 'MainFrame' in your Scene. Then start again!)");
    Instance = this;
    TimeEx::fixedTickCnt = 0;
    TimeEx::isEachSecond = false;
}

static void UpdateClocks()
{
    if (ClockManager::Instance)
        ClockManager::Get().UpdateClock();
    TimeEx::fixedTimeLerpT = float((clocks.game - clocks.lastFixedStep) / Clocks::fixedStep);
}

void TimeSystem::OnFrame()
{
    UpdateTimeScale();
    UpdateClocks();
}

void TimeSystem::OnFixedStep()
{
    UpdateClocks();
    TimeEx::fixedTickCnt++;
    TimeEx::isEachSecond = TimeEx::fixedTickCnt % SIMUL_TIME_DIV == 0;
}

void TimeSystem::UpdateTimeScale()
{
    // One source is enough to stop time. Without a scene hook only the other two count.
    const bool isPaused = _pauseRefCnt > 0 || _pausedByTutorialSystem || (isPausedByScene && isPausedByScene());
    const float battleSpeed = _forceNormalSpeedFlags ? 1 : _battleSpeed;
    clocks.timeScale = isPaused ? 0 : _globalTimeScale * _instantTimeScale * battleSpeed * _tsPlaybackScale * _cutsceneTimeScale;
}

void TimeSystem::SetForceNormalSpeed(ForceNormalSpeedFlags reason, bool isForced)
{
    // Each reason is one bit, so setting it twice counts once, and battle speed returns only when
    // the last reason is cleared.
    _forceNormalSpeedFlags = isForced ? _forceNormalSpeedFlags | int(reason) : _forceNormalSpeedFlags & ~int(reason);
}

void TimeSystem::Pause()
{
    if (_pauseRefCnt++ == 0) {
        onPaused(true);
        UpdateTimeScale();
    }
}

void TimeSystem::Resume()
{
    _pauseRefCnt--;
    QvDebug::Assert(_pauseRefCnt >= 0, "TimeSystem Pause/Resume Call Mismatch.");
    // Inner pairs pass silently: after two calls of Pause, only the second Resume gets here with
    // 0.
    if (_pauseRefCnt == 0) {
        onPaused(false);
        UpdateTimeScale();
    }
}

void TimeSystem::SetBattleSpeedHigh() { _battleSpeed = BattleVisualSettings::Get().battleDoubleSpeedRate; }
