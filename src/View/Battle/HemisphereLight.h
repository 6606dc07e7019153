#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

class Collider;

// The light of a battlefield on its characters: from the sky, from the ground, and along their edges.
class HemisphereLightGroup : public Component {
public:
    Color GlobalSkyColor{1, 1, 1, 1}, GlobalGroundColor{0.5f, 0.5f, 0.5f, 1};
    float GlobalColorPower = 1;
    Color SceneRimLightColor{1, 1, 1, 1};
    FIELDS(HemisphereLightGroup, GlobalSkyColor, GlobalGroundColor, GlobalColorPower, SceneRimLightColor)
};

// Tints whoever touches its box: with its own colours at its centre, with those of the battlefield at its edge. Who leaves
// keeps the last ones.
class HemisphereLight : public Component {
public:
    Color _skyColor{1, 1, 1, 1}, _groundColor{0.5f, 0.5f, 0.5f, 1};
    float _areaSize = 1;    // across
    float _colorPower = 1;
    Color _rimLightColor{1, 1, 1, 1};
    FIELDS(HemisphereLight, _skyColor, _groundColor, _areaSize, _colorPower, _rimLightColor)

    void OnCreated() override;
    void OnFixedStep() override;

private:
    bool Touches(const Object& character) const;
    void Perform(const Object& character) const;

    Ref<Collider> _collider;
    Ref<HemisphereLightGroup> Group;
};
