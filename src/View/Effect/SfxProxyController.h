#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Object.h"
#include "Engine/Ui/UIWidget.h"

// A part of an effect that stands for a widget outside of it. The clip moves its object and colours it.
class SfxProxyController : public Component {
public:
    static constexpr Color INVALID_WIDGET_COLOR{2, 2, 2, 2};    // a part of the colour that the clip leaves alone

    Color m_widgetColor = INVALID_WIDGET_COLOR;

private:
    FIELDS_ON(SfxProxyController, Component, m_widgetColor)
};

// Widgets that an effect takes over.
class SfxProxyAdopter : public Component {
    std::vector<Ref<UIWidget>> _widgets;
    FIELDS_ON(SfxProxyAdopter, Component, _widgets)
};

// Marks a widget that an effect may move.
class SfxProxyTargetWidget : public Component {
    FIELDS_ON(SfxProxyTargetWidget, Component)
};

// A widget's own values, and what its controllers make of them together.
struct SfxProxyLinkInfo {
    Vec3 origLocalPos, origScale{1, 1, 1}, origScaleForButtonWidget{1, 1, 1};
    Quat origQuat;
    Color origColor;
    std::vector<Ref<SfxProxyController>> proxies;    // in the order in which they came

    // The first controller that changes the colour, or the opacity, gives it. None: it stays.
    std::optional<Color> CalcTargetColor(Color currColor) const;
    std::optional<float> CalcTargetAlpha(float currAlpha) const;
    Vec3 CalcTargetFinalPos() const;
    Vec3 CalcScaleOffsetSum() const;
    Vec3 CalcTargetFinalScale() const { return Scaled(origScale, CalcScaleOffsetSum()); }
    Vec3 CalcTargetFinalScaleForButtonGizmo() const { return Scaled(origScaleForButtonWidget, CalcTargetFinalScale()); }
    Quat CalcTargetFinalQuaternion() const;    // that of the first
};
