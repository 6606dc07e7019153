/*
 * Works out the colour, opacity, place, scale and rotation of a widget from its own values and its
 * linked controllers. Positions add up and scales multiply, and a controller that has gone counts
 * as one that changes nothing.
 */
#include "View/Effect/SfxProxyController.h"

COMPONENT(SfxProxyController)
COMPONENT(SfxProxyAdopter)
COMPONENT(SfxProxyTargetWidget)

static bool IsSameHue(Color a, Color b) { return a.WithAlpha(1) == b.WithAlpha(1); }

std::optional<Color> SfxProxyLinkInfo::CalcTargetColor(Color currColor) const
{
    for (const Ref<SfxProxyController>& proxy : proxies) {
        const Color color = proxy ? proxy->m_widgetColor : SfxProxyController::INVALID_WIDGET_COLOR;
        // The hue is compared without the opacity, so a controller with {2, 2, 2, 0.5} changes
        // only the opacity.
        const bool isMoved = !IsSameHue(color, SfxProxyController::INVALID_WIDGET_COLOR);
        if (isMoved && !(IsSameHue(color, origColor) && IsSameHue(color, currColor)))
            return color;
    }
    return std::nullopt;
}

std::optional<float> SfxProxyLinkInfo::CalcTargetAlpha(float currAlpha) const
{
    for (const Ref<SfxProxyController>& proxy : proxies) {
        const float alpha = proxy ? proxy->m_widgetColor.a : SfxProxyController::INVALID_WIDGET_COLOR.a;
        const bool isMoved = alpha != SfxProxyController::INVALID_WIDGET_COLOR.a;
        // A controller at the original opacity is passed over only if the widget shows it already.
        // With an original of 1 and a controller at 1, a widget at 0.4 gets 1, while one at 1
        // leaves the choice to the next controller.
        if (isMoved && !(alpha == origColor.a && alpha == currAlpha))
            return alpha;
    }
    return std::nullopt;
}

Vec3 SfxProxyLinkInfo::CalcTargetFinalPos() const
{
    Vec3 sum = origLocalPos;
    for (const Ref<SfxProxyController>& proxy : proxies)
        if (proxy)
            sum += proxy->GetObject().GetLocalPosition();
    return sum;
}

Vec3 SfxProxyLinkInfo::CalcScaleOffsetSum() const
{
    Vec3 product{1, 1, 1};
    for (const Ref<SfxProxyController>& proxy : proxies)
        if (proxy)
            product = Scaled(product, proxy->GetObject().GetLocalScale());
    return product;
}

Quat SfxProxyLinkInfo::CalcTargetFinalQuaternion() const
{
    return proxies.empty() || !proxies.front() ? origQuat : proxies.front()->GetObject().GetLocalRotation();
}
