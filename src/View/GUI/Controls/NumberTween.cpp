#include "View/GUI/Controls/NumberTween.h"

#include "Engine/Base/DeadReference.h"
#include "Framework/Log/QvDebug.h"

#include <algorithm>
#include <cmath>

std::shared_ptr<NumberTween> NumberTween::Start(
    float numFrom, float numTo, float speed, float maxTime, std::vector<Value> userData)
{
    const auto tween = std::make_shared<NumberTween>(numFrom);
    tween->StartTween(numTo, speed, maxTime, std::move(userData));
    return tween;
}

void NumberTween::StartTween(float numTo, float speed, float maxDurTime, std::vector<Value> userData)
{
    tweens::Kill(_tweener);
    // A falling number may come with a falling speed.
    const float secondsPerUnit = speed != 0 ? 1 / std::abs(speed) : 0.001f;
    TweenOptions options{.duration = std::min(maxDurTime, std::abs(numTo - _number) * secondsPerUnit), .isUnscaled = true};
    options.onUpdate = [this, userData] { Report(onUpdate, userData); };
    options.onComplete = [this, life = GetLife(), userData] {
        if (life.IsAlive())    // the last update may have ended it
            Report(onComplete, userData);
    };
    _tweener = tweens::Number(
        this, _number, numTo, [this](float number) { _number = number; }, std::move(options));
}

void NumberTween::Restart()
{
    tweens::SetPaused(_tweener, false);
    tweens::Restart(_tweener);
}

// By a copy: it may replace itself.
void NumberTween::Report(Callback callback, const std::vector<Value>& userData)
{
    if (!callback)
        return;
    const Life life = GetLife();    // and it may end this
    try {
        callback({_number, userData});
    } catch (const DeadReference&) {
        if (!life.IsAlive())
            return;
        tweens::Kill(_tweener);    // what it counted for is gone
        onUpdate = onComplete = nullptr;
    } catch (const std::exception& failure) {
        QvDebug::Warning(failure.what());
    }
}
