#include "View/GUI/Controls/Darkener.h"

#include <algorithm>
#include <utility>

static Color Multiply(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }

void Darkener::Darken(const Object& target, Color factor, const std::vector<Ref<Object>>& except)
{
    if (std::exchange(_hasDarkened, true))
        return;
    for (const Ref<UIWidget>& widget : target.FindAllDown<UIWidget>(true)) {
        if (std::ranges::count(except, Ref<Object>(&widget->GetObject())))
            continue;
        const Color before = widget->GetColor();
        widget->SetColor(Multiply(factor, before));
        _widgets.push_back({widget, before, widget->GetColor()});
    }
    static const PropertyId property = PropertyOf("_Color");
    for (const Ref<Renderer>& renderer : target.FindAllDown<Renderer>(true))
        if (const MaterialRef material = renderer->GetMaterial(); material && material->FindValue(property)) {
            _renderers.emplace_back(renderer, material->GetColor(property));
            material->SetColor(property, Multiply(factor, material->GetColor(property)));
        }
}

// What has gone meanwhile is left out. What has come, or got another colour, keeps it.
void Darkener::Lighten()
{
    _hasDarkened = false;
    for (const auto& [widget, before, now] : std::exchange(_widgets, {}))
        if (widget && widget->GetColor() == now)
            widget->SetColor(before);
    for (const auto& [renderer, color] : std::exchange(_renderers, {}))
        if (renderer)
            renderer->GetMaterial()->SetColor(PropertyOf("_Color"), color);
}
