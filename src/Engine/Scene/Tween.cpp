/*
 * Starts tweens and moves them on frame by frame. Number and Member wrap their work in a function
 * of t, and Start appends it to one list, which the other calls search by id, text or target.
 * AdvanceTweens walks that list, and Advance turns the elapsed time into an eased t. Killing or
 * completing only sets isOver; AdvanceTweens erases such entries after its walk, so callbacks may
 * start and kill tweens meanwhile.
 */
#include "Engine/Scene/Tween.h"

#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/FrameSteps.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Member.h"

#include <algorithm>
#include <memory>

namespace {
    struct Tween {
        tweens::Id id;
        AnyRef target;
        std::function<void(float)> apply;    // 0 is the start, 1 the end
        TweenOptions options;
        uint32_t firstFrame;
        float elapsed = 0;
        bool isPaused = false, isOver = false;
    };
    // Held by pointer, so that a Tween& in use stays valid when a callback starts another tween
    // and the vector grows.
    std::vector<std::unique_ptr<Tween>> running;    // in order of starting
    tweens::Id lastId = 0;
    bool isDefaultUnscaled = false;
}

static void Call(const std::function<void()>& function)
{
    if (function)
        function();
}

static void Complete(Tween& tween)
{
    // Set before the callbacks, so that a CompleteAll or IsRunning inside them passes this tween
    // over instead of completing it again.
    tween.isOver = true;
    tween.apply(1);
    Call(tween.options.onUpdate);
    Call(tween.options.onComplete);
}

static void Advance(Tween& tween)
{
    // Counts the delay too: with delay 0.5 and duration 2, an elapsed time of 1.5 gives time 1 and
    // t 0.5, and 2.5 completes.
    tween.elapsed += tween.options.isUnscaled ? clocks.unscaledDelta : clocks.gameDelta;
    const float time = tween.elapsed - tween.options.delay;
    if (time < 0)
        return;
    // A duration of 0 ends here, so the division below never meets it.
    if (time >= tween.options.duration)
        return Complete(tween);
    tween.apply(Eased(tween.options.ease, time / tween.options.duration));
    Call(tween.options.onUpdate);
}

// A tween whose target is gone ends silently; one that fails ends with a report.
static void Guarded(Tween& tween, void (*work)(Tween&))
{
    // A tween killed earlier in the same walk is still in the list and must not be called again.
    if (tween.isOver || tween.target.IsGone()) {
        tween.isOver = true;
        return;
    }
    try {
        work(tween);
    } catch (const std::exception& failure) {
        tween.isOver = true;
        loop::Report(failure, "a tween");
    }
}

void frame_steps::AdvanceTweens()
{
    // By index, with the size read anew, because callbacks may append. What they append has a
    // later firstFrame and waits for the next frame.
    for (size_t i = 0; i < running.size(); i++)
        if (Tween& tween = *running[i]; !tween.isPaused && clocks.frame >= tween.firstFrame)
            Guarded(tween, Advance);
    std::erase_if(running, [](const auto& tween) { return tween->isOver; });
}
void frame_steps::DropTweens()
{
    running.clear();
    isDefaultUnscaled = false;
}

static tweens::Id Start(AnyRef target, std::function<void(float)> apply, TweenOptions options)
{
    // The default can only switch real time on; a tween that asks for it keeps it either way.
    options.isUnscaled |= isDefaultUnscaled;
    running.emplace_back(new Tween{++lastId, target, std::move(apply), std::move(options), clocks.frame + 1});
    return lastId;
}

tweens::Id tweens::Number(AnyRef target, float from, float to, std::function<void(float)> set, TweenOptions options)
{
    if (options.isRelative)
        to += from;
    // The end is passed on exactly, since Lerp may round. A relative tween from 5 by 3 ends at 8.
    return Start(
        target, [=](float t) { set(t == 1 ? to : Lerp(from, to, t)); }, std::move(options));
}

// The value between two others. What cannot be mixed switches at the end.
static Value Mixed(const Value& from, const Value& to, float t)
{
    if (t == 1)
        return to;
    if (from.IsVector())
        return Lerp(from.AsVector(), to.AsVector(), t);
    if (from.IsColor())
        return Lerp(from.AsColor(), to.AsColor(), t);
    return from.IsText() ? from : Value(Lerp(float(from.AsDouble()), float(to.AsDouble()), t));
}

static Value Sum(const Value& a, const Value& b)
{
    if (a.IsVector())
        return a.AsVector() + b.AsVector();
    return a.AsDouble() + b.AsDouble();
}

// The same direction, less than half a turn away on each axis.
static Vec3 NearestTurn(Vec3 from, Vec3 to)
{
    // From 350 to 10 the difference of -340 becomes 20, so the turn ends at 370 instead of running
    // back through 180.
    const auto nearest = [](float a, float b) { return a + std::remainder(b - a, 360.0f); };
    return {nearest(from.x, to.x), nearest(from.y, to.y), nearest(from.z, to.z)};
}

tweens::Id tweens::Member(AnyRef target, std::string_view path, const Value& to, TweenOptions options)
{
    // The leading colons reach the global Member, not the function being defined.
    const auto member = ::Member::Find(target, path);
    if (!member)
        throw std::logic_error("A tween of something unknown: " + std::string(path));
    // Relative turns are left as they are, so that 720 still means two full turns.
    const bool isTurn = path.starts_with("rot") && !options.isRelative;
    return Start(
        target,
        [=, from = Value(), end = to, isRelative = options.isRelative](float t) mutable {
            // Reading waits until the delay is over, so changes made in the meantime count. The
            // lambda is mutable to keep both ends for later calls.
            if (from.IsNone()) {    // read when it begins to move
                from = member->get();
                end = isRelative ? Sum(from, to) : isTurn && from.IsVector() ? NearestTurn(from.AsVector(), to.AsVector()) : to;
            }
            member->set(Mixed(from, end, t));
        },
        std::move(options));
}

template<class Which> static void ForEach(const Which& which, void (*work)(Tween&))
{
    for (size_t i = 0; i < running.size(); i++)
        if (Tween& tween = *running[i]; !tween.isOver && which(tween))
            work(tween);
}
static auto WithId(tweens::Id id)
{
    return [id](const Tween& tween) { return tween.id == id; };
}
static auto WithText(std::string_view id)
{
    // Tweens without a text have an empty one, so an empty id must match nothing.
    return [id](const Tween& tween) { return !id.empty() && tween.options.id == id; };
}
static void End(Tween& tween) { tween.isOver = true; }

void tweens::Kill(Id id) { ForEach(WithId(id), End); }
void tweens::KillAll(std::string_view id) { ForEach(WithText(id), End); }
void tweens::KillOn(AnyRef target)
{
    ForEach([target](const Tween& tween) { return target.Get() && tween.target == target; }, End);
}
void tweens::CompleteAll(std::string_view id)
{
    // Paused and delayed tweens are completed as well. A failure in one is reported and the others
    // still get their turn.
    ForEach(WithText(id), [](Tween& tween) { Guarded(tween, Complete); });
}
void tweens::SetPaused(Id id, bool paused)
{
    ForEach(
        WithId(id), paused ? [](Tween& tween) { tween.isPaused = true; } : [](Tween& tween) { tween.isPaused = false; });
}
void tweens::Restart(Id id)
{
    // The delay runs again too. A Member tween that has begun keeps its first start value, and a
    // paused one stays paused.
    ForEach(WithId(id), [](Tween& tween) { tween.elapsed = 0; });
}

static bool IsAny(const auto& which)
{
    // A tween whose target is gone counts as ended even before the next walk marks it.
    return std::ranges::any_of(
        running, [&](const auto& tween) { return !tween->isOver && !tween->target.IsGone() && which(*tween); });
}
bool tweens::IsRunning(Id id) { return IsAny(WithId(id)); }
bool tweens::IsRunning(std::string_view id) { return IsAny(WithText(id)); }
void tweens::SetDefaultUnscaled(bool unscaled) { isDefaultUnscaled = unscaled; }
