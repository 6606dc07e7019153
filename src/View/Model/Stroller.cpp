/*
 * Walks an object up and down a list of places, with a random rest at each. OnFrame either counts
 * the rest down until SetOff chooses the next goal, or steps towards that goal until Arrive starts
 * a new rest.
 */
#include "View/Model/Stroller.h"

#include "Engine/Scene/Animator.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"

#include <cmath>
#include <numbers>
#include <random>

COMPONENT(Stroller)

static float Pick(float least, float most)
{
    static std::minstd_rand dice(std::random_device{}());
    return std::uniform_real_distribution(least, most)(dice);
}

static void Pose(const Object& who, AnimKey trigger, float pace)
{
    if (const Ref<Animator> animator = who.Get<Animator>()) {
        animator->speed = pace;
        animator->SetTrigger(trigger);
    }
}

void Stroller::OnCreated() { _rest = Pick(0, mostRest); }    // not all at once

void Stroller::OnFrame()
{
    // With one place SetOff would choose goal 1, which does not exist.
    if (places.size() < 2)
        return;
    if (!_isWalking) {
        _rest -= clocks.gameDelta;
        return _rest <= 0 ? SetOff() : void();
    }
    const Vec3 way = places[_goal] - GetObject().GetLocalPosition();
    const float step = speed * clocks.gameDelta;
    // The last bit, at most one step, is left out; the next way is measured from where he really
    // stands.
    if (way.Length() <= step)
        Arrive();
    else
        Walk(way, step);
}

void Stroller::SetOff()
{
    // The direction turns only at the ends: with three places the goals run 1, 2, 1, 0, 1.
    if (_goal == 0 || _goal + 1 == places.size())
        _isOnWayBack = _goal != 0;
    _goal += _isOnWayBack ? -1 : 1;
    _isWalking = true;
    Pose(GetObject(), AnimHash("DoRun"), 0.55f);
}

void Stroller::Arrive()
{
    _isWalking = false;
    _rest = Pick(leastRest, mostRest);
    Pose(GetObject(), AnimHash("DoIdle"), 1);
}

void Stroller::Walk(Vec3 way, float step)
{
    constexpr float turnPerSecond = 6;
    Object& self = GetObject();
    const float heading = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    const Quat ahead = Quat::AngleAxis(heading, {0, 1, 0});
    self.SetLocalRotation(Slerp(self.GetLocalRotation(), ahead, std::min(1.f, turnPerSecond * clocks.gameDelta)));
    self.SetLocalPosition(self.GetLocalPosition() + way * (step / way.Length()));
}
