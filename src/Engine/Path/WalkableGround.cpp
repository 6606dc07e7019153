/*
 * Adds a component's rectangles to the current walkable area when it is enabled and takes the same
 * ones out by their ids when it is disabled.
 */
#include "Engine/Path/WalkableGround.h"

#include "Engine/Path/WalkableArea.h"
#include "Engine/Scene/Object.h"

COMPONENT(WalkableGround)

std::vector<int> WalkableGround::AddTo(WalkableArea& area) const
{
    std::vector<int> ids;
    const Object& object = GetObject();
    const float heading = object.GetRotation().ToEuler().y;
    for (const Piece& piece : pieces)
        ids.push_back(area.AddRectangle(object.ToWorld({piece.x, 0, piece.z}), piece.width, piece.depth, heading));
    return ids;
}

void WalkableGround::OnEnabled() { _ids = AddTo(WalkableArea::Current()); }

void WalkableGround::OnDisabled()
{
    for (const int id : _ids)
        WalkableArea::Current().RemovePiece(id);
    // Forgotten here, so that disabling twice removes nothing a second time.
    _ids.clear();
}
