#pragma once
#include "Engine/Scene/Clip.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Member.h"

#include <deque>

// One clip of an animation with its own clock.
struct ClipState {
    std::string name;
    ClipRef clip;
    float time = 0, speed = 1;    // a negative speed plays from the end to 0
    float GetLength() const { return clip->length; }
};

// Plays clips on its object and those below. Events call the methods of its object's components.
//
// Times and speeds may be written at any moment. A time that was moved past the end also ends the clip, and the events in
// between are called: that is how effects run on while the game stands still.
class Animation : public Component {
public:
    std::string clip;                 // the default one by the name of its state; the first one when empty
    bool playAutomatically = true;    // when it is enabled for the first time

    std::vector<ClipState>& GetStates() { return _states; }
    ClipState* FindState(std::string_view name);
    const Clip* GetDefaultClip();    // none without clips
    void AddClip(ClipRef added);     // in place of one with the same name

    bool Play(std::string_view state = {});    // the default clip without a name; false when there is none
    // From where everything stands now into a clip's motion. Queued ones come one after the other, each once the one before ends.
    bool CrossFade(std::string_view state, float seconds);
    void CrossFadeQueued(std::string_view state, float seconds) { _queued.push_back({std::string(state), seconds}); }
    void Stop();      // and back to the start
    void Sample();    // poses now
    bool IsPlaying() const { return _isPlaying; }
    ClipState* GetCurrent();    // the one played last, or the default one

    void OnEnabled() override;
    void OnAnimate() override;

private:
    ClipState* FindDefault();
    struct Queued {
        std::string state;
        float seconds;
    };

    void Bind();
    void PlayQueued();
    void CallRepeatedEvents(const Clip& playing, float from, float to);
    bool CallEvents(const Clip& playing, float from, float to);

    std::vector<ClipState> _states;
    std::string _current;
    bool _isPlaying = false, _wasEnabled = false;
    int _playCount = 0;
    float _calledUntil = 0;    // events before this time have been called
    ClipRef _boundClip;
    std::vector<std::optional<Member>> _members;    // by curve of the bound clip
    std::vector<float> _fadeFrom;                   // their values when it began to fade in
    float _fadeTime = 0, _fadeSeconds = 0;          // none: it has the motion alone
    std::deque<Queued> _queued;
    FIELDS_ON(Animation, Component, clip, playAutomatically, _states)
};
