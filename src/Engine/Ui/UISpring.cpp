/*
 * Computes movement that slows down exponentially and uses it to draw an object to a target. Begin
 * sets up the object's spring and enables it; OnFrame then covers a share of the remaining way
 * each frame, until it is near enough to snap to the target and switch off.
 */
#include "Engine/Ui/UISpring.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Ui/UIScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

COMPONENT(UISpring)

static constexpr float nearEnough = 0.01f;

// Halves go to the even neighbour.
static float WholeMilliseconds(float seconds) { return std::nearbyint(std::min(seconds, 1.f) * 1000); }

float springs::Share(float strength, float seconds)
{
    // Each millisecond leaves 1 - strength / 1000 of the way: strength 10 over 0.1 s covers 1 -
    // 0.99^100, about 0.63.
    return 1 - std::pow(1 - std::clamp(0.001f * strength, 0.f, 1.f), WholeMilliseconds(seconds));
}

Vec3 springs::Dampen(Vec3& velocity, float strength, float seconds)
{
    const float rest = 1 - std::clamp(0.001f * strength, 0.f, 0.999f);
    const float left = std::pow(rest, WholeMilliseconds(seconds));
    // The integral of the fading velocity. Without strength the logarithm would be 0, so the way
    // is plain speed times time.
    const Vec3 travelled = strength > 0 ? velocity * (0.06f * (left - 1) / std::log(rest)) : velocity * (seconds * 60);
    velocity *= left;
    return travelled;
}

UISpring& UISpring::Begin(Object& object, Vec3 target, float strength)
{
    UISpring& spring = object.GetOrAdd<UISpring>();
    spring.target = target;
    spring.strength = strength;
    spring.onFinished = nullptr;
    spring.SetEnabled(true);
    return spring;
}

void UISpring::OnFrame()
{
    const Vec3 now = GetObject().GetLocalPosition();
    Vec3 next = Lerp(now, target, springs::Share(strength, clocks.unscaledDelta));
    const bool hasArrived = (target - next).SqrLength() < nearEnough * nearEnough;
    if (hasArrived) {
        next = target;
        SetEnabled(false);
    }
    if (const Ref<UIScrollView> view = GetObject().Get<UIScrollView>())
        view->SetPlace(next);
    else
        GetObject().SetLocalPosition(next);
    // Taken out first, since a handler may call Begin, which clears onFinished.
    const auto step = onStep, finished = hasArrived ? std::exchange(onFinished, nullptr) : nullptr;
    if (step)
        step();    // it may begin the next spring
    if (finished)
        finished();
}
