#pragma once
#include "Engine/Scene/Component.h"

#include "Engine/Base/Vec.h"

class WalkableArea;

// Makes rectangles around its object walkable while it is active. Scenes have one or more.
class WalkableGround : public Component {
public:
    struct Piece {
        float x = 0, z = 0, width = 1, depth = 1;    // from the object; the centre of the rectangle
        FIELDS(Piece, x, z, width, depth)
    };
    std::vector<Piece> pieces;

    std::vector<int> AddTo(WalkableArea& area) const;    // the ids of its pieces there
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::vector<int> _ids;
    FIELDS_ON(WalkableGround, Component, pieces)
};
