#include "Engine/Path/WalkableGround.h"

#include "Engine/Path/WalkableArea.h"
#include "Engine/Scene/Object.h"

COMPONENT(WalkableGround)

void WalkableGround::OnEnabled()
{
    const Object& object = GetObject();
    const float heading = object.GetRotation().ToEuler().y;
    for (const Piece& piece : pieces)
        _ids.push_back(
            WalkableArea::Current().AddRectangle(object.ToWorld({piece.x, 0, piece.z}), piece.width, piece.depth, heading));
}

void WalkableGround::OnDisabled()
{
    for (const int id : _ids)
        WalkableArea::Current().RemovePiece(id);
    _ids.clear();
}
