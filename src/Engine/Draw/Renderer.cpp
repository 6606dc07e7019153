#include "Engine/Draw/Renderer.h"

#include <algorithm>

COMPONENT(MeshRenderer)

static std::vector<Renderer*> active;

const std::vector<Renderer*>& Renderer::All() { return active; }
void Renderer::OnEnabled() { active.push_back(this); }
void Renderer::OnDisabled() { std::erase(active, this); }

MaterialRef Renderer::GetSharedMaterial(size_t index) const
{
    return index < _materials.size() ? _materials[index] : nullptr;
}

MaterialRef Renderer::GetMaterial(size_t index)
{
    if (!GetSharedMaterial(index))
        return nullptr;
    MaterialRef& material = _materials[index];
    if (!(material->madeFor == GetLife())) {
        material = std::make_shared<Material>(*material);
        material->madeFor = GetLife();
    }
    return material;
}

void Renderer::SetMaterial(MaterialRef material, size_t index)
{
    if (index >= _materials.size())
        _materials.resize(index + 1);
    _materials[index] = std::move(material);
}

static PropertyId MainColor()
{
    static const PropertyId color = PropertyOf("_Color");
    return color;
}

Color Renderer::GetMaterialColor() const
{
    const MaterialRef material = GetSharedMaterial();
    return material ? material->GetColor(MainColor()) : Color{};
}

void Renderer::SetMaterialColor(Color color)
{
    if (const MaterialRef material = GetMaterial())
        material->SetColor(MainColor(), color);
}
