#include "View/Battle/HemisphereLight.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Scene/PathDefinitions.h"
#include "View/Util/CharacterHelper.h"

#include <cmath>

COMPONENT(HemisphereLightGroup)
COMPONENT(HemisphereLight)

void HemisphereLight::OnCreated()
{
    _collider = GetObject().Get<Collider>();
    QvDebug::Assert(bool(_collider), "Failed. HemisphereLight.Awake: collider is null.");
    const Ref<Object> root = world::Find(PathDefinitions::SCENE_HEMISPHERE_LIGHT_GROUP);
    QvDebug::Assert(bool(root), "Failed. HemisphereLight.Awake: root is null.");
    if (root)
        Group = root->Get<HemisphereLightGroup>();
}

void HemisphereLight::OnFixedStep()
{
    if (!_collider || !Group)
        return;
    for (const std::string_view tag : {"Player", "Enemy"})
        for (const Ref<Object>& character : world::FindAllWithTag(tag))
            if (IsInside(character->GetPosition()))
                Perform_(*character);
}

bool HemisphereLight::IsInside(Vec3 place) const
{
    const Vec3 offset = GetObject().ToLocal(place) - _collider->center, half = _collider->size * 0.5f;
    return std::abs(offset.x) <= half.x && std::abs(offset.y) <= half.y && std::abs(offset.z) <= half.z;
}

void HemisphereLight::Perform_(const Object& character) const
{
    const float distance = (GetObject().GetPosition() - character.GetPosition()).Length(), radius = _areaSize * 0.5f;
    const float t = distance < radius ? distance / radius : 1;
    const CharacterHelper::Renderers renderers = character.FindAllDown<Renderer>();
    CharacterHelper::ApplyHemisphereLightColorsToMaterial(renderers, Lerp(_skyColor, Group->GlobalSkyColor, t),
        Lerp(_groundColor, Group->GlobalGroundColor, t), Lerp(_colorPower, Group->GlobalColorPower, t));
    CharacterHelper::ApplyRimColorToMaterial(renderers, Lerp(_rimLightColor, Group->SceneRimLightColor, t));
}
