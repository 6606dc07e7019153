#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"

// Simple solids as one model: a single one by name, size and colour, or several as texts (see Solid).
// Buildings, trees, floors and the bodies of effects are made of it.
class Shape : public MeshRenderer {
public:
    std::string mesh = "sphere";
    float size = 1;
    Color color;
    std::vector<std::string> parts;
    float shadow = 0;        // radius of the dark place below; 0: none
    float wallShadow = 0;    // or the width of one around all that it covers
    float opacity = 1;       // clips move `materialColor.a`
    std::string blend;       // "alpha" or "add": in plain colours and see-through; else lit by the sun
    std::string shader = "QV Model/BG_Uber_Mat";

    void OnCreated() override;
    void Rebuild();

private:
    FIELDS_ON(Shape, MeshRenderer, mesh, size, color, parts, shadow, wallShadow, opacity, blend, shader)
    METHODS(Shape, Rebuild)
};
