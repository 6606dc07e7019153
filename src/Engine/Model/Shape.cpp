#include "Engine/Model/Shape.h"

#include "Engine/Model/Shadow.h"
#include "Engine/Model/Solid.h"

COMPONENT(Shape)

void Shape::OnCreated()
{
    ChooseMaterial(shader);
    if (shadow > 0 && !GetObject().FindChild("Shadow"))
        AddShadow(GetObject(), shadow);
    Rebuild();
}

void Shape::Rebuild()
{
    if (!parts.empty())
        return SetMesh(BuildSolids(parts, GetObject().name));
    const auto made = std::make_shared<Mesh>();
    Solid::Parse(mesh + " 1x1x1 at=0,-0.5,0").AddTo(*made, color);
    for (MeshVertex& vertex : made->vertices)
        vertex.position *= size;
    SetMesh(made);
}
