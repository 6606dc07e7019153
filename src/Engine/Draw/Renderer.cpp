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

Bounds Renderer::GetBounds() const
{
    const Bounds local = GetLocalBounds();
    const Mat4 place = GetPlace();
    Bounds world{place.Point(local.min), place.Point(local.min)};
    for (int corner = 1; corner < 8; corner++) {
        const Vec3 p = place.Point({corner & 1 ? local.max.x : local.min.x, corner & 2 ? local.max.y : local.min.y,
            corner & 4 ? local.max.z : local.min.z});
        world.min = {std::min(world.min.x, p.x), std::min(world.min.y, p.y), std::min(world.min.z, p.z)};
        world.max = {std::max(world.max.x, p.x), std::max(world.max.y, p.y), std::max(world.max.z, p.z)};
    }
    return world;
}
