#pragma once
#include "Engine/Scene/Tween.h"

#include <memory>

// Counts a number up or down to a target, so that a screen can show how a score or a power grows. In real time, since menus
// also count while the game stands still. It ends with whoever keeps it.
class NumberTween : public Tracked {
public:
    struct Event {
        float number;
        const std::vector<Value>& parms;    // what was given at the start
    };
    using Callback = std::function<void(const Event&)>;
    static constexpr float DEFAULT_SPEED = 5, DEFAULT_MAXDURTIME = 1;    // units a second; seconds

    Callback onUpdate, onComplete;    // the first report comes with the next frame

    explicit NumberTween(float initNum = 0) : _number(initNum) {}
    [[nodiscard]] static std::shared_ptr<NumberTween> Start(float numFrom, float numTo, float speed = DEFAULT_SPEED,
        float maxTime = DEFAULT_MAXDURTIME, std::vector<Value> userData = {});

    float GetNumber() const { return _number; }
    void StartTween(
        float numTo, float speed = DEFAULT_SPEED, float maxDurTime = DEFAULT_MAXDURTIME, std::vector<Value> userData = {});
    void Pause() { tweens::SetPaused(_tweener, true); }
    void Restart();    // from where it last started

private:
    void Report(Callback callback, const std::vector<Value>& userData);

    float _number;
    tweens::Id _tweener = 0;
};
