#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Scene/Component.h"

#include <functional>

// Facts of the fixed step for whoever works in it.
namespace TimeEx {
    inline float fixedTimeLerpT = 0;     // where this frame lies between two fixed steps, 0 to 1
    inline int fixedTickCnt = 0;         // fixed steps since the start
    inline bool isEachSecond = false;    // in every 20th step
}

// How fast game time runs. Several parts of the game each hold a factor; while anything pauses, time stands still. The fixed
// step never changes: a battle at double speed just has more of them in a second.
class TimeSystem : public Component {
public:
    static inline Ref<TimeSystem> Instance;
    static TimeSystem& Get() { return *Instance; }
    static constexpr int SIMUL_TIME_DIV = 20;
    static constexpr float simulDeltaTime = 1.0f / SIMUL_TIME_DIV;

    // Reasons to fight at normal speed.
    enum class ForceNormalSpeedFlags { ByBattlePause = 1, ByCutScene = 2, ByConfirmBox = 4, NotThreeStarCleared = 8 };
    void SetForceNormalSpeed(ForceNormalSpeedFlags reason, bool isForced);

    float _globalTimeScale = 1;     // the developer's
    float _instantTimeScale = 1;    // of effects and the skill camera
    float _tsPlaybackScale = 1;     // of the scenario
    float _cutsceneTimeScale = 1;
    bool _pausedByTutorialSystem = false;

    void Pause();    // counted: time runs again after as many Resume
    void Resume();
    void SetBattleSpeedHigh();
    void SetBattleSpeedNormal() { _battleSpeed = 1; }

    static inline std::function<bool()> isPausedByScene;    // asked each frame; the scene manager's answer
    static inline Event<bool> onPaused;                     // the first Pause and the last Resume

    void OnCreated() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    void UpdateTimeScale();

    float _battleSpeed = 1;
    int _pauseRefCnt = 0, _forceNormalSpeedFlags = 0;
};
