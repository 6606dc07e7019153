/*
 * Moves the current clip's clock on, writes the values of its curves into the bound members and
 * then calls the events that were passed. Handlers run in the middle of this and may play or stop
 * clips, so a successful Play and a Stop both raise _playCount, which the code around the events
 * compares. _calledUntil remembers how far events were called, apart from the state's own time,
 * which others may write. Queued fades start when a clip that doesn't repeat ends.
 */
#include "Engine/Scene/Animation.h"

#include "Engine/Base/Log.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Object.h"

#include <algorithm>
#include <cmath>
#include <utility>

COMPONENT(Animation)

ClipState* Animation::FindState(std::string_view name)
{
    const auto found = std::ranges::find(_states, name, &ClipState::name);
    return found == _states.end() ? nullptr : &*found;
}

// A default name that matches no state gives null, not the first state.
ClipState* Animation::FindDefault() { return clip.empty() && !_states.empty() ? &_states.front() : FindState(clip); }

const Clip* Animation::GetDefaultClip()
{
    const ClipState* state = FindDefault();
    return state ? state->clip.get() : nullptr;
}

void Animation::AddClip(ClipRef added)
{
    // The state keeps its time and speed; Sample sees the changed pointer and binds again.
    if (ClipState* present = FindState(added->name))
        present->clip = std::move(added);
    else
        _states.push_back({added->name, added});
}

ClipState* Animation::GetCurrent()
{
    ClipState* state = FindState(_current);
    return state ? state : FindDefault();
}

// A clip that already stands at the end of its way begins again.
bool Animation::Play(std::string_view name)
{
    ClipState* state = name.empty() ? FindDefault() : FindState(name);
    if (!state)
        return false;
    // With a length of 2, a time of 2 goes to 0 at speed 1, and a time of 0 goes to 2 at speed -1.
    // A time in between is kept, so the clip goes on from there.
    if (!state->clip->Repeats()) {
        if (state->speed >= 0 && state->time >= state->GetLength())
            state->time = 0;
        else if (state->speed < 0 && state->time <= 0)
            state->time = state->GetLength();
    }
    _current = state->name;
    _isPlaying = true;
    // Events before the starting time count as called: a start at 0.5 skips one at 0.2.
    _calledUntil = state->time;
    _playCount++;
    _fadeSeconds = 0;
    _queued.clear();
    return true;
}

bool Animation::CrossFade(std::string_view name, float seconds)
{
    ClipState* state = FindState(name);
    if (!state)
        return false;
    // Set before Play, which moves it to the end when the speed is negative and the clip doesn't
    // repeat.
    state->time = 0;
    Play(name);
    // Play has to come first, as Bind takes the current clip. The members are then read before
    // Sample writes to them, so the fade starts from what is there now.
    Bind();
    _fadeFrom.clear();
    for (const auto& member : _members)
        _fadeFrom.push_back(member ? member->get().As<float>() : 0);
    _fadeTime = 0;
    _fadeSeconds = seconds;
    return true;
}

void Animation::PlayQueued()
{
    // Taken out first, because the Play inside CrossFade clears the queue; the rest is put back
    // afterwards. The queue must not be empty here.
    std::deque<Queued> queued = std::exchange(_queued, {});
    const Queued next = queued.front();
    queued.pop_front();
    CrossFade(next.state, next.seconds);
    _queued = std::move(queued);
}

void Animation::Stop()
{
    if (ClipState* state = GetCurrent())
        state->time = 0;
    _isPlaying = false;
    _playCount++;
    _queued.clear();
}

void Animation::OnEnabled()
{
    // The exchange stands first, so the first enabling is used up even when nothing is played.
    if (!std::exchange(_wasEnabled, true) && playAutomatically && !_isPlaying)
        Play();
}

// Needs a current state. An unknown path leaves an empty entry, so that one index fits the curves,
// _members and _fadeFrom.
void Animation::Bind()
{
    _boundClip = GetCurrent()->clip;
    _members.clear();
    for (const ClipCurve& curve : _boundClip->curves) {
        _members.push_back(Member::Find(GetObject(), curve.path));
        if (!_members.back())
            enginelog::Warn(GetObject().name + ": the clip " + _boundClip->name + " moves something unknown: " + curve.path);
    }
}

void Animation::Sample()
{
    const ClipState* state = GetCurrent();
    if (!state)
        return;
    if (_boundClip != state->clip)
        Bind();
    const float position = state->clip->PositionAt(state->time);
    // A fade of 0.2 seconds that is 0.05 in stands a quarter of the way to the curve's value. With
    // 0 seconds this is false, which also avoids the division by zero.
    const bool isFading = _fadeTime < _fadeSeconds;
    for (size_t i = 0; i < _members.size(); i++)
        if (const auto& member = _members[i]; member && !member->owner.IsGone()) {
            const float value = _boundClip->curves[i].curve.At(position);
            member->set(isFading ? Lerp(_fadeFrom[i], value, _fadeTime / _fadeSeconds) : value);
        }
}

void Animation::OnAnimate()
{
    ClipState* state = _isPlaying ? GetCurrent() : nullptr;
    if (!state)
        return;
    // Somebody may have moved the time: forward, then the events on the way are called; or back, then all begins there.
    const bool wasSetBack = state->speed < 0 ? state->time > _calledUntil : state->time < _calledUntil;
    // At speed 1 with events called until 1, a time moved to 3 still starts from 1, while one
    // moved to 0.2 starts from 0.2 and calls later events again.
    const float from = wasSetBack ? state->time : _calledUntil;
    float to = state->time + clocks.gameDelta * state->speed;
    // Keeps the clip alive while its events run, since a handler may put another in its place.
    const ClipRef playing = state->clip;
    bool isOver = false;
    if (!playing->Repeats()) {
        // Forward, ClampForever stays at its end and goes on playing, so queued clips don't follow
        // it.
        isOver = state->speed < 0 ? to <= 0 : to >= playing->length && playing->wrap != WrapMode::ClampForever;
        to = std::clamp(to, 0.0f, playing->length);
    }
    // Written before the events, so that a time set by a handler isn't overwritten. The state
    // isn't used after them, as handlers may add states and move the list.
    state->time = _calledUntil = to;
    _fadeTime += clocks.gameDelta;
    Sample();
    const int play = _playCount;
    if (playing->Repeats() && playing->length > 0)
        CallRepeatedEvents(*playing, from, to);
    else
        CallEvents(*playing, from, to);
    // A handler that played or stopped something has already decided what comes next.
    if (!isOver || play != _playCount)
        return;
    _isPlaying = false;
    if (!_queued.empty())
        PlayQueued();
}

// Cuts the way into pieces that run through the clip in one direction.
void Animation::CallRepeatedEvents(const Clip& playing, float from, float to)
{
    const int direction = to < from ? -1 : 1;
    // With a length of 2, the way from 3 to 5 starts in turn 1 and is cut at 4: first 1 to 2 in
    // the clip, then 0 to 1 in turn 2. PingPong mirrors turn 1, so its piece runs from 1 to 0.
    // Backward from 4 also starts in turn 1, because of the ceil.
    int turn = int(direction > 0 ? std::floor(from / playing.length) : std::ceil(from / playing.length) - 1);
    while (from != to) {
        const float border = float(direction > 0 ? turn + 1 : turn) * playing.length;
        const float end = direction > 0 ? std::min(to, border) : std::max(to, border);
        const bool isMirrored = playing.wrap == WrapMode::PingPong && turn % 2 != 0;
        const auto inClip = [&](float time) {
            const float rest = time - float(turn) * playing.length;
            return isMirrored ? playing.length - rest : rest;
        };
        if (from != end && !CallEvents(playing, inClip(from), inClip(end)))
            return;
        from = end;
        turn += direction;
    }
}

// Calls what is passed from the start up to, but not with, the end, unless that is the end of the whole clip. False when a
// handler stopped, changed or destroyed the animation: then the rest is not called.
bool Animation::CallEvents(const Clip& playing, float from, float to)
{
    const bool isBackward = to < from;
    // An event exactly at the end is left to the next call, which starts there. At the clip's end
    // it is called now, but not for PingPong, whose next turn starts at that same point. Standing
    // still at the end doesn't call it again.
    const bool withEnd =
        to == (isBackward ? 0 : playing.length) && playing.wrap != WrapMode::PingPong && (from != to || playing.length == 0);
    std::vector<const ClipEvent*> passed;
    for (const ClipEvent& event : playing.events)
        if (event.time >= std::min(from, to) && event.time <= std::max(from, to) && (event.time != to || withEnd))
            passed.push_back(&event);
    if (isBackward)
        std::ranges::reverse(passed);
    const int play = _playCount;
    for (const ClipEvent* event : passed) {
        if (!GetObject().Send(event->method, {&event->argument, size_t(!event->argument.IsNone())}))
            enginelog::Warn(GetObject().name + ": the clip " + playing.name + " calls something unknown: " + event->method);
        if (play != _playCount || !IsActiveAndEnabled())
            return false;
    }
    return true;
}
