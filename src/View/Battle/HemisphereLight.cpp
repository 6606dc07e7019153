/*
 * Tints characters by how near they stand to the middle of a light. Each fixed step goes through
 * the objects tagged Player and Enemy, tests their colliders against the light's own, and writes a
 * blend of the light's and the battlefield's colours into the materials of those that touch.
 * Collider and group are looked up once at creation, and the step does nothing while either is
 * missing.
 */
#include "View/Battle/HemisphereLight.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Scene/PathDefinitions.h"
#include "View/Util/CharacterHelper.h"

#include <algorithm>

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
            if (Touches(*character))
                Perform(*character);
}

static Vec3 GetClosestPoint(const Collider& collider, Vec3 place)
{
    // In the collider's own space a box lies along the axes, so clamping each coordinate gives the
    // nearest point. With half sizes of 1, an offset of (3, 0.5, 0) becomes (1, 0.5, 0), and a
    // point inside stays where it is.
    const Vec3 offset = collider.GetObject().ToLocal(place) - collider.center, half = collider.size * 0.5f;
    const auto clamp = [](float value, float limit) { return std::clamp(value, -limit, limit); };
    Vec3 closest{clamp(offset.x, half.x), clamp(offset.y, half.y), clamp(offset.z, half.z)};
    if (collider.shape == Collider::Shape::Capsule) {
        // The nearest point is sought on the capsule's inner segment first: height 2 and radius
        // 0.5 let it run from -0.5 to 0.5. A height below twice the radius would give clamp a
        // negative limit, so max holds it at 0 and the shape acts as a sphere.
        const Vec3 onAxis{0, clamp(offset.y, std::max(0.f, collider.height / 2 - collider.radius)), 0}, out = offset - onAxis;
        closest = out.Length() > collider.radius ? onAxis + out.Normalized() * collider.radius : offset;
    }
    return collider.GetObject().ToWorld(closest + collider.center);
}

// Going to and fro between two bodies leads to where they are closest.
static bool AreTouching(const Collider& a, const Collider& b)
{
    constexpr int rounds = 16;
    constexpr float tolerance = 0.01f;
    Vec3 onA, onB = b.GetObject().GetPosition();
    for (int i = 0; i < rounds; i++) {
        onA = GetClosestPoint(a, onB);
        onB = GetClosestPoint(b, onA);
    }
    return (onA - onB).Length() < tolerance;
}

bool HemisphereLight::Touches(const Object& character) const
{
    const Ref<Collider> body = character.Get<Collider>();
    return body && body->IsActiveAndEnabled() && AreTouching(*_collider, *body);
}

void HemisphereLight::Perform(const Object& character) const
{
    const float distance = (GetObject().GetPosition() - character.GetPosition()).Length(), radius = _areaSize * 0.5f;
    // With an _areaSize of 4, a character 1 away gets t = 0.5, an even mix. From the radius
    // outwards t is 1, which also keeps a size of 0 from dividing by zero.
    const float t = distance < radius ? distance / radius : 1;
    const CharacterHelper::Renderers renderers = character.FindAllDown<Renderer>();
    CharacterHelper::ApplyHemisphereLightColorsToMaterial(renderers, Lerp(_skyColor, Group->GlobalSkyColor, t),
        Lerp(_groundColor, Group->GlobalGroundColor, t), Lerp(_colorPower, Group->GlobalColorPower, t));
    CharacterHelper::ApplyRimColorToMaterial(renderers, Lerp(_rimLightColor, Group->SceneRimLightColor, t));
}
