#pragma once
#include "Engine/Draw/Renderer.h"

// Fades what lies outside of a rectangle, for effects that stand in a scrolling list.
class SoftClipping : public Component {
public:
    MaterialRef _targetMaterial;
    Vec4 _clipRange{0, 0, 300, 200};    // middle, width and height, in the space of the effect
    Vec2 _clipSoft{4, 4};               // how wide the edges fade

    void OnFirstFrame() override;

private:
    void Update(const Camera&);

    std::string _material;    // where the target is loaded from, unless somebody has set it
    FIELDS_ON(SoftClipping, Component, _material, _clipRange, _clipSoft)
};
