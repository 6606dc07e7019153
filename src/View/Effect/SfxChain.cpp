/*
 * Draws a chain as a line from its object to the owner effect's target, shaped anew each late
 * frame. OnFirstFrame must have found the line before that.
 */
#include "View/Effect/SfxChain.h"

#include "Engine/Scene/Clocks.h"
#include "Logic/Battle/ActorProxy.h"
#include "View/Effect/SfxUtil.h"

#include <cmath>
#include <numbers>
#include <random>

COMPONENT(SfxChain)

void SfxChain::OnFirstFrame()
{
    _line = GetObject().GetOrAdd<Line>();
    _ownerSfx = SfxUtil::GetOwnerSfx(GetObject());
}

// The target may die before the chain.
Vec3 SfxChain::GetEnd() const
{
    if (_ownerSfx && _ownerSfx->_chainTarget)
        return _ownerSfx->_chainTarget->GetAttachSitePosition(AttachmentSite::LeftWeapon);
    return GetObject().GetPosition() + GetObject().GetForward() * 10;
}

void SfxChain::OnLateFrame()
{
    const Vec3 from = GetObject().GetPosition(), to = GetEnd();
    _line->startWidth = _line->endWidth = _width;
    Shape(from, to);
    static const PropertyId tint = PropertyOf("_TintColor");
    if (const MaterialRef material = _line->GetMaterial()) {
        material->SetColor(tint, _color);
        // Repeats the texture by length, so it does not stretch: 6 units at a _texSize of 0.5 give
        // 12 repeats.
        material->textureScale.x = (to - from).Length() / std::max(0.01f, _texSize);
    }
}

void SfxChain::Shape(Vec3 from, Vec3 to)
{
    constexpr float pi = std::numbers::pi_v<float>;
    // At a clock of 0.5 and a _swingSpeed of 0.5 the fraction is 0.25 and the sine 1: the full
    // _swingSize.
    const float swing = std::sin(float(std::fmod(clocks.game * _swingSpeed, 1.0)) * 2 * pi) * _swingSize;
    const Vec3 side = Cross((from - to).Normalized(), {0, 1, 0});
    // Clock times 2.00 and 2.05 both give seed 31, 2.07 gives 32; only then do the jags change.
    std::minstd_rand random(uint32_t(clocks.game * 15) + 1);    // the same for a while
    std::uniform_real_distribution<float> jag(-_jagSize, _jagSize);
    _line->SetCount(_lineSegments + 1);
    for (int i = 0; i <= _lineSegments; i++) {
        const float way = float(i) / float(_lineSegments), bend = std::sin(way * pi);
        // Sag and swing fade out at both ends through bend, but the jags do not, so the ends are
        // exempted here to stay attached.
        const bool isEnd = i == 0 || i == _lineSegments;
        const Vec3 jagged = isEnd ? Vec3{} : side * jag(random) + Vec3{0, jag(random), 0};
        _line->SetPoint(i, Lerp(from, to, way) - Vec3{0, bend * _dangleHeight, 0} + side * (bend * swing) + jagged);
    }
}
