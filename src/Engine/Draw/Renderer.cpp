/*
 * Keeps the list of renderers that are enabled and the slots of materials that each one draws
 * with. Reading a slot gives the shared material; asking for the renderer's own puts a private
 * copy into the slot first, and the colour setter writes to that copy.
 */
#include "Engine/Draw/Renderer.h"

#include "Engine/Base/Log.h"

#include <algorithm>

COMPONENT(MeshRenderer)

static std::vector<Renderer*> active;

const std::vector<Renderer*>& Renderer::All() { return active; }
void Renderer::OnEnabled() { active.push_back(this); }
void Renderer::OnDisabled() { std::erase(active, this); }

MaterialRef Renderer::GetSharedMaterial(size_t index) const { return index < _materials.size() ? _materials[index] : nullptr; }

MaterialRef Renderer::GetMaterial(size_t index)
{
    if (!GetSharedMaterial(index))
        return nullptr;
    MaterialRef& own = _materials[index];
    // The mark tells whose copy this is. A second call finds its own mark and returns the same
    // copy, so earlier changes to it are kept.
    if (!(own->madeFor == GetLife())) {
        own = std::make_shared<Material>(*own);
        own->madeFor = GetLife();
    }
    return own;
}

void Renderer::SetMaterial(MaterialRef shared, size_t index)
{
    // Filling slot 2 of an empty list makes three slots; the first two hold null, which counts as
    // no material.
    if (index >= _materials.size())
        _materials.resize(index + 1);
    _materials[index] = std::move(shared);
}

void Renderer::ChooseMaterial(std::string_view shader, std::string_view texture)
{
    if (GetSharedMaterial())
        return;
    const MaterialRef named = material.empty() ? nullptr : materials::Load(material);
    if (!named && !material.empty())
        enginelog::Error(GetObject().name + ": no such material: " + material);
    SetMaterial(named ? named : materials::Plain(shader, texture));
}

static PropertyId MainColor()
{
    static const PropertyId color = PropertyOf("_Color");
    return color;
}

Color Renderer::GetMaterialColor() const
{
    const MaterialRef shown = GetSharedMaterial();
    return shown ? shown->GetColor(MainColor()) : Color{};
}

void Renderer::SetMaterialColor(Color color)
{
    if (const MaterialRef own = GetMaterial())
        own->SetColor(MainColor(), color);
}
