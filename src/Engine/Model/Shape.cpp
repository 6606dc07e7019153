/*
 * Builds a component's mesh from its texts or from one named solid, after choosing the material by
 * blend, and adds a shadow child where one is wanted.
 */
#include "Engine/Model/Shape.h"

#include "Engine/Model/Shadow.h"
#include "Engine/Model/Solid.h"

COMPONENT(Shape)

void Shape::OnCreated()
{
    ChooseMaterial(blend == "add" ? "QV Unlit/Additive" : blend == "alpha" ? "QV Unlit/Alpha Blended" : shader);
    if (opacity < 1)
        SetMaterialColor(GetMaterialColor().WithAlpha(opacity));
    Rebuild();
    // Comes after Rebuild because the wall shadow takes its measure from the finished mesh.
    if ((shadow > 0 || wallShadow > 0) && !GetObject().FindChild("Shadow"))
        wallShadow > 0 ? AddShadow(GetObject(), wallShadow, GetSharedMesh()->GetBounds()) : AddShadow(GetObject(), shadow);
}

void Shape::Rebuild()
{
    if (!parts.empty())
        return SetMesh(BuildSolids(parts, GetObject().name));
    const auto made = std::make_shared<Mesh>();
    // Solids stand on y = 0, so half a height down brings the middle to the origin, and size then
    // scales about it.
    Solid::Parse(mesh + " 1x1x1 at=0,-0.5,0").AddTo(*made, color);
    for (MeshVertex& vertex : made->vertices)
        vertex.position *= size;
    SetMesh(made);
}
