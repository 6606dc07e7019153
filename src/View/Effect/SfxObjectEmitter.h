#pragma once
#include "Engine/Scene/Object.h"

// Which way a copy looks: as the original; anywhere; away from the middle; towards it.
ENUM(EmitterLook, int, None, Random, LookOut, LookIn)

// Puts copies of a solid around itself for a while: crystals that grow out of the floor, stones that fly apart.
class SfxObjectEmitter : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct Emitted {
        float elapsedTime = 0;
        Ref<Object> object;
    };
    void Emit();
    bool MoveOn(Emitted& emitted, float seconds) const;    // false at its end

    Ref<Object> _original;    // sleeps in the effect
    float _duration = 1, _lifetime = 1, _tick = 0.1f;
    float _radius = 1, _scale = 1, _speed = 0;    // outwards
    EmitterLook _look{};

    std::vector<Emitted> _emitted;
    float _elapsedTime = 0, _elapsedTickTime = 0;
    FIELDS_ON(SfxObjectEmitter, Component, _original, _duration, _lifetime, _tick, _radius, _scale, _speed, _look)
};
