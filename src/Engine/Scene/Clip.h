#pragma once
#include "Engine/Base/Json.h"
#include "Engine/Base/Value.h"
#include "Engine/Scene/Curve.h"

// A clip moves named members of objects along curves and calls methods at given times.

ENUM(WrapMode, uint8_t, Default, Once, Loop, PingPong, ClampForever)    // Default ends like Once

struct ClipEvent {
    float time = 0;
    std::string method;
    Value argument;    // none, or a number, truth or text
};
struct ClipCurve {
    std::string path;    // what Member finds: "label/pos.y", "label/Label.alpha", "SfxScreenFaderNode.color.a"
    Curve curve;
};
struct Clip {
    std::string name;
    float length = 0;
    WrapMode wrap = WrapMode::Default;
    std::vector<ClipCurve> curves;
    std::vector<ClipEvent> events;    // by time

    bool Repeats() const { return wrap == WrapMode::Loop || wrap == WrapMode::PingPong; }
    // Where in the clip a time lies that may have run on beyond its ends.
    float PositionAt(float time) const;
};
using ClipRef = std::shared_ptr<const Clip>;

// {"length": 0.9, "wrap": "once", "curves": {"label/pos.y": [0, 0, 0.9, 70]}, "events": [[0.4, "AnimEvent_Impact", 0]]}
// A curve is a list of times and values with straight lines between them.
ClipRef ReadClip(const JsonPart& text);
