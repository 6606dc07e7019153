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
    float shadow = 0;    // radius of the dark place below; 0: none
    std::string shader = "QV Model/BG_Uber_Mat";

    void OnCreated() override;
    void Rebuild();

private:
    FIELDS_ON(Shape, MeshRenderer, mesh, size, color, parts, shadow, shader)
    METHODS(Shape, Rebuild)
};
