/*
 * Runs a state machine read from a text: triggers, direct calls and elapsed time pick the current
 * state, and callers ask for its pose, length and progress. The state is kept as an index into the
 * controller's entries, and each change goes through Enter, which restarts the clock. Controllers
 * are loaded at first use and shared by the animators that name them.
 */
#include "Engine/Scene/Animator.h"

#include "Engine/Base/TextMap.h"
#include "Engine/Data/ContentJson.h"
#include "Engine/Scene/Clocks.h"

#include <algorithm>
#include <cmath>
#include <map>

COMPONENT(Animator)

// A text under content/Animators.
struct StateText {
    float length = 1;
    bool loops = false;        // else it goes on to the next state, or holds its last pose without one
    std::string next, pose;    // the pose clip is called like the state unless it says otherwise
    FIELDS(StateText, length, loops, next, pose)
};
struct TriggerText {
    std::vector<std::string> states;    // the parameter "Index" chooses
    bool wraps = false;                 // an index past the end starts again; else it means the first
    bool goesOn = false;                // does nothing when it is in that state already
    FIELDS(TriggerText, states, wraps, goesOn)
};
struct AnimatorController {
    TextMap<StateText> states;    // the first one is the start
    TextMap<TriggerText> triggers;
    FIELDS(AnimatorController, states, triggers)

    void OnFieldsRead()
    {
        // Hashes are gathered in the order of the entries, because an index found in one list is
        // used in the other.
        for (const auto& [name, state] : states)
            _stateIds.push_back(AnimHash("Base Layer." + name));
        for (const auto& [name, trigger] : triggers)
            _triggerIds.push_back(AnimHash(name));
    }
    AnimKey IdOf(int state) const { return _stateIds[state]; }
    int FindState(AnimKey id) const { return IndexOf(_stateIds, id); }
    int FindState(std::string_view name) const { return FindState(AnimHash("Base Layer." + std::string(name))); }
    const TriggerText* FindTrigger(AnimKey id) const
    {
        const int found = IndexOf(_triggerIds, id);
        return found < 0 ? nullptr : &triggers.entries[found].second;
    }

private:
    static int IndexOf(const std::vector<AnimKey>& ids, AnimKey id)
    {
        const auto found = std::ranges::find(ids, id);
        return found == ids.end() ? -1 : int(found - ids.begin());
    }
    std::vector<AnimKey> _stateIds, _triggerIds;
};

const AnimatorController& Animator::GetController() const
{
    // Adding to a std::map leaves its other entries where they are, so the pointers kept by
    // animators stay valid. Once an animator has its pointer it doesn't look at the name again, so
    // the name must be set before the first use.
    static std::map<std::string, AnimatorController> read;
    if (!_controller) {
        const auto found = read.find(controller);
        _controller = found != read.end()
            ? &found->second
            : &read.emplace(controller, LoadContentJson<AnimatorController>(controller)).first->second;
    }
    return *_controller;
}

void Animator::SetInt(AnimKey parameter, int value)
{
    const auto found = std::ranges::find(_parameters, parameter, &std::pair<AnimKey, int>::first);
    if (found != _parameters.end())
        found->second = value;
    else
        _parameters.emplace_back(parameter, value);
}

int Animator::GetInt(AnimKey parameter) const
{
    // A parameter that was never set reads as 0, and so as not triggered.
    const auto found = std::ranges::find(_parameters, parameter, &std::pair<AnimKey, int>::first);
    return found == _parameters.end() ? 0 : found->second;
}

void Animator::SetTrigger(AnimKey id)
{
    static const AnimKey index = AnimHash("Index");
    const TriggerText* trigger = GetController().FindTrigger(id);
    // An id without states to enter becomes a plain parameter, which IsTriggered reports until it
    // is set back to 0. A trigger with states leaves no such mark.
    if (!trigger || trigger->states.empty())
        return SetInt(id, 1);
    // With three states and an Index of 4, wrapping gives 4 % 3 = 1 and otherwise the first is
    // taken. A negative Index counts as 0.
    const int count = int(trigger->states.size()), wanted = std::max(GetInt(index), 0);
    const int state = GetController().FindState(trigger->states[trigger->wraps ? wanted % count : wanted < count ? wanted : 0]);
    // Without goesOn, a trigger for the current state starts it again from 0.
    if (!trigger->goesOn || state != _state)
        Enter(state);
}

void Animator::ResetTrigger(AnimKey trigger) { SetInt(trigger, 0); }
bool Animator::IsTriggered(AnimKey trigger) const { return GetInt(trigger) != 0; }
bool Animator::HasState(AnimKey state) const { return GetController().FindState(state) >= 0; }
float Animator::GetLength(AnimKey state) const
{
    const int index = GetController().FindState(state);
    return index < 0 ? 0 : GetController().states.entries[index].second.length;
}
void Animator::PlayNow(AnimKey state) { Enter(GetController().FindState(state)); }

void Animator::Enter(int state)
{
    // A search that found nothing gives -1; the current state then runs on untouched.
    if (state < 0)
        return;
    _state = state;
    _time = 0;
}

AnimatorState Animator::GetCurrent() const
{
    const auto& states = GetController().states.entries;
    // _state is 0 from the start, even when the controller has no states, so this must be checked
    // before indexing.
    if (states.empty())
        return {};
    const float length = states[_state].second.length;
    // A state without length counts as finished, which also avoids dividing by zero.
    return {GetController().IdOf(_state), length, length > 0 ? _time / length : 1};
}

std::string_view Animator::GetPose() const
{
    const auto& states = GetController().states.entries;
    if (states.empty())
        return {};
    const auto& [name, state] = states[_state];
    return state.pose.empty() ? name : state.pose;
}

void Animator::OnAnimate()
{
    const auto& states = GetController().states.entries;
    if (states.empty())
        return;
    const StateText& state = states[_state].second;
    _time += clocks.gameDelta * speed;
    if (_time < state.length)
        return;
    // What ran past the end is carried over: a state of 1 second that reaches 1.05 hands 0.05 to
    // the next one, so a chain of states doesn't lag behind the clock.
    const float over = _time - state.length;
    if (state.loops) {
        // A length of 1 and a time of 2.3 leave 1.3 over and continue at 0.3. The lower bound
        // keeps fmod from dividing by 0, which would give NaN.
        _time = std::fmod(over, std::max(state.length, 0.01f));
    } else if (state.next.empty()) {
        // Held exactly at the end, so the normalized time stays at 1 for a state with a length.
        _time = state.length;
    } else {
        Enter(GetController().FindState(state.next));
        // Must follow Enter, which sets the time to 0.
        _time = over;
    }
}
