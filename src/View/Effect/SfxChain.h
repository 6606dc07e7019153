#pragma once
#include "Engine/Draw/Line.h"
#include "View/Effect/Sfx.h"

// A chain or a lightning between its object and the weapon of the effect's chain target. Without a target it hangs ahead.
class SfxChain : public Component {
public:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Vec3 GetEnd() const;
    void Shape(Vec3 from, Vec3 to);

    float _width = 0.2f, _texSize = 1;    // how long one picture of the texture is
    int _lineSegments = 10;
    float _dangleHeight = 0.5f, _swingSize = 0.2f, _swingSpeed = 1;    // metres, times a second
    float _jagSize = 0;                                                // of a lightning, which is new 15 times a second
    Color _color;

    Ref<Line> _line;
    Ref<Sfx> _ownerSfx;
    FIELDS_ON(SfxChain, Component, _width, _texSize, _lineSegments, _dangleHeight, _swingSize, _swingSpeed, _jagSize, _color)
};
