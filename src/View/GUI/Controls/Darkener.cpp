#include "View/GUI/Controls/Darkener.h"

#include "View/Util/DynamicMaterial.h"

#include <algorithm>
#include <utility>

static const PropertyId colorProperty = PropertyOf("_Color");

// An animated material keeps its own copy; that one must be darkened.
static MaterialRef MaterialOf(Renderer& renderer)
{
    const Ref<DynamicMaterial> dynamic = renderer.GetObject().Get<DynamicMaterial>();
    return dynamic ? dynamic->materialInstance() : renderer.GetMaterial();
}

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
    for (const Ref<Renderer>& renderer : target.FindAllDown<Renderer>(true))
        if (const MaterialRef material = MaterialOf(*renderer); material && material->FindValue(colorProperty)) {
            _materials.emplace_back(material, material->GetColor(colorProperty));
            material->SetColor(colorProperty, Multiply(factor, material->GetColor(colorProperty)));
        }
}

// What has gone meanwhile is left out. What has come, or got another colour, keeps it: each part of the colour by itself, since
// something may be fading.
void Darkener::Lighten()
{
    _hasDarkened = false;
    for (const auto& [widget, before, now] : std::exchange(_widgets, {}))
        if (widget) {
            const Color color = widget->GetColor();
            const auto pick = [&](float Color::*part) { return color.*part == now.*part ? before.*part : color.*part; };
            widget->SetColor({pick(&Color::r), pick(&Color::g), pick(&Color::b), pick(&Color::a)});
        }
    for (const auto& [material, color] : std::exchange(_materials, {}))
        material->SetColor(colorProperty, color);
}
