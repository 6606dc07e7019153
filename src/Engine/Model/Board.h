#pragma once
#include "Engine/Draw/Renderer.h"

// A floor of flat tiles with a faint grid and a visible edge, like the board of a game. Its surface lies at height 0.
class Board : public MeshRenderer {
public:
    float width = 16, depth = 16, cell = 2, thickness = 0.5f;
    Color color = Color::Rgb(0x5f7553);

    void OnCreated() override;

private:
    FIELDS_ON(Board, MeshRenderer, width, depth, cell, thickness, color)
};
