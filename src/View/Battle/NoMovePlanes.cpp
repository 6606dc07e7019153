/*
 * Builds four flat red boxes around the present tile and keeps them there. They are made once, as
 * children of this object with colliders on the NoMove layer, and each frame lays them out anew
 * only when the path manager's tile differs from the stored one.
 */
#include "View/Battle/NoMovePlanes.h"

#include "Engine/Model/Shape.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Logic/Common/Layers.h"

COMPONENT(NoMovePlanes)

void NoMovePlanes::OnCreated()
{
    for (Ref<Object>& plane : _planes) {
        plane = world::Create("NoMove", &GetObject());
        plane->layer = Layers::NoMove;
        plane->Add<Collider>();
        Shape& shape = plane->Add<Shape>();
        shape.mesh = "box";
        shape.usesLightProbes = false;
        shape.SetMaterial(materials::Plain("QV Unlit/Additive"));
        shape.Rebuild();
    }
    // The flag starts as true, so an alpha of 0 counts as a change here and switches the shapes
    // off.
    SetNoMoveAlpha(0);
    Place();
}

void NoMovePlanes::OnFrame()
{
    if (!(_tile == IPathManager_::Get().GetTile()))
        Place();
}

// Those at the sides also cover the corners.
void NoMovePlanes::Place()
{
    _tile = IPathManager_::Get().GetTile();
    GetObject().SetPosition(_tile.center + Vec3{0, 0.1f, 0});
    GetObject().SetRotation(Quat::Euler({0, _tile.heading, 0}));
    // Local places, so the parent's heading turns them too. A tile 10 wide and 6 deep puts planes
    // at x = 10 and -10, scaled to 10 by 12, and at z = 6 and -6, scaled to 10 by 6.
    const Vec3 places[4] = {{_tile.width, 0, 0}, {-_tile.width, 0, 0}, {0, 0, _tile.depth}, {0, 0, -_tile.depth}};
    for (size_t i = 0; i < _planes.size(); i++) {
        _planes[i]->SetLocalPosition(places[i]);
        _planes[i]->SetLocalScale({_tile.width, 0.01f, places[i].x != 0 ? _tile.depth * 2 : _tile.depth});
    }
}

void NoMovePlanes::Show(bool isShown)
{
    enabledNoMove = isShown;
    // Only the shapes are switched; the colliders are left as they are.
    for (const Ref<Object>& plane : _planes)
        plane->Get<Shape>()->SetEnabled(isShown);
}

void NoMovePlanes::SetNoMoveAlpha(float alpha)
{
    static const PropertyId tint = PropertyOf("_TintColor");
    if (alpha > 0 != enabledNoMove && alpha >= 0)
        Show(alpha > 0);
    for (const Ref<Object>& plane : _planes)
        plane->Get<Shape>()->GetMaterial()->SetColor(tint, {1, 0, 0, alpha});
}
