/*
 * Writes a clipping rectangle into a material each time the renderer is about to draw, as texture
 * offset, scale and edge sharpness.
 */
#include "View/Util/SoftClipping.h"

COMPONENT(SoftClipping)

static constexpr float hardEdge = 1000;

void SoftClipping::OnFirstFrame()
{
    if (!_targetMaterial && !_material.empty())
        _targetMaterial = materials::Load(_material);
    if (const Ref<Renderer> renderer = GetObject().Get<Renderer>())
        renderer->onWillRender.Add<&SoftClipping::Update>(this);
}

void SoftClipping::Update(const Camera&)
{
    if (!_targetMaterial)
        return;
    const auto [x, y, w, h] = _clipRange;
    _targetMaterial->textureOffset = {-x / w, -y / h};
    _targetMaterial->textureScale = {1 / w, 1 / h};
    static const PropertyId sharpness = PropertyOf("_ClipSharpness");
    // A width of 300 with a softness of 4 gives 75. A softness of 0 or less takes hardEdge, which
    // avoids the division.
    _targetMaterial->SetVector(
        sharpness, {_clipSoft.x > 0 ? w / _clipSoft.x : hardEdge, _clipSoft.y > 0 ? h / _clipSoft.y : hardEdge, 0, 0});
}
