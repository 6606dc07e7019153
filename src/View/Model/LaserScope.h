#pragma once
#include "Engine/Draw/Line.h"

class CharacterModel;

// A living beam from its object to a target: it flickers in width, and its pattern flows.
class LaserScope : public Component {
public:
    void SetTarget(Ref<Object> target) { _target = target; }

    void OnEnabled() override;
    void OnFrame() override;

protected:
    Ref<Line> _lineRenderer;    // on the same object

private:
    struct Routine Drift();

    float scrollSpeed = 0.5f, pulseSpeed = 1.5f, noiseSize = 1, maxWidth = 0.5f, minWidth = 0.2f;
    Color _color{1, 0.2f, 0.15f, 1};
    float _aniDir = 1;
    Ref<Object> _target;
    FIELDS_ON(LaserScope, Component, scrollSpeed, pulseSpeed, noiseSize, maxWidth, minWidth, _color)
};

// Part of a model: aims at whom its actor was forced to attack, and shows only then.
class ModelLaserScope : public LaserScope {
public:
    void OnFrame() override;
    FIELDS_ON(ModelLaserScope, LaserScope)
};
