#pragma once
#include "Engine/Draw/Renderer.h"

// A picture behind everything that a camera sees, cut to the camera's shape.
class Sky : public Renderer {
public:
    std::string texture = "Images/Illust/BG/Sky";

    const Mesh* GetMesh(const Camera& camera) override;
    Mat4 GetPlace() const override { return {}; }
    void OnCreated() override;

private:
    Mesh _mesh;
    FIELDS_ON(Sky, Renderer, texture)
};
