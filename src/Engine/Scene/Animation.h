#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Scene/Component.h"
#include "Engine/Scene/Curve.h"

// Clip animation: curves write named members of objects below, events call named methods of the object's components.

enum class WrapMode : uint8_t { Default, Once, Loop, PingPong, ClampForever };

struct ClipEvent {
    float time = 0;
    std::string method;
    Value argument;
};
struct ClipCurve {
    std::string path;           // "child/pos.y", "child/Label.alpha", "SfxScreenFaderNode.color.a", "active"
    Curve curve;
};
struct Clip {
    std::string name;
    float length = 0;
    WrapMode wrap = WrapMode::Default;
    std::vector<ClipCurve> curves;
    std::vector<ClipEvent> events;      // by time
};

struct ClipState {
    std::string name;
    std::shared_ptr<const Clip> clip;
    float time = 0, speed = 1;          // a negative speed plays from the end to 0
    float GetLength() const { return clip->length; }
};

class Animation : public Component {
public:
    std::shared_ptr<const Clip> defaultClip;
    bool playAutomatically = true;

    std::vector<ClipState>& GetStates() { return _states; }
    ClipState* FindState(std::string_view name);
    void AddClip(std::shared_ptr<const Clip> clip);
    bool Play(std::string_view state = {});         // the default clip without a name; false when there is none
    void Stop();
    void Sample();                                  // poses now
    bool IsPlaying() const { return _isPlaying; }
    ClipState* GetCurrent();                        // keeps its place while nothing plays

    void OnEnabled() override;
    void Advance(float gameDelta);                  // by the animation step of the frame

private:
    void FireEvents(ClipState& state, float from, float to);

    std::vector<ClipState> _states;
    int _current = -1;
    bool _isPlaying = false, _wasStarted = false;
    FIELDS_ON(Animation, Component, defaultClip, playAutomatically, _states)
};
