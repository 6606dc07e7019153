/*
 * Carries a tween's current value over to its object in every frame: alpha, local rotation or
 * local scale. Without a tween the object is left alone. Alpha goes to the material that
 * FindMaterial gives, or else to a UI element found from the object downwards.
 */
#include "View/GUI/Controls/TweenProxies.h"

#include "Engine/Draw/Renderer.h"

COMPONENT(TweenAlphaProxy)
COMPONENT(TweenRotationProxy)
COMPONENT(TweenScaleProxy)

static const PropertyId colorProperty = PropertyOf("_Color");

static MaterialRef FindMaterial(const Object& object)
{
    // An object with a UIElement counts as having no material, so its alpha goes through the
    // element.
    const Ref<Renderer> renderer = object.Get<UIElement>() ? nullptr : object.Get<Renderer>();
    return renderer ? renderer->GetMaterial() : nullptr;
}

float TweenAlphaProxy::GetValue() const
{
    if (const MaterialRef material = FindMaterial(GetObject()))
        return material->GetColor(colorProperty).a;
    const Ref<UIElement> element = GetObject().FindDown<UIElement>(true);
    // With neither material nor element it reads as opaque.
    return element ? element->GetAlpha() : 1;
}

void TweenAlphaProxy::SetValue(float alpha)
{
    // Only the alpha of the material's colour is replaced.
    if (const MaterialRef material = FindMaterial(GetObject()))
        material->SetColor(colorProperty, material->GetColor(colorProperty).WithAlpha(alpha));
    else if (const Ref<UIElement> element = GetObject().FindDown<UIElement>(true))
        element->SetAlpha(alpha);
}

void TweenAlphaProxy::OnFrame()
{
    if (_tweenAlpha)
        SetValue(_tweenAlpha->GetValue());
}

void TweenRotationProxy::OnFrame()
{
    if (_tweenRotation)
        GetObject().SetLocalRotation(_tweenRotation->GetValue());
}

void TweenScaleProxy::OnFrame()
{
    if (_tweenScale)
        GetObject().SetLocalScale(_tweenScale->GetValue());
}
