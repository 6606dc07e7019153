#pragma once
#include "Engine/Base/Value.h"
#include "Engine/Draw/Renderer.h"

#include <deque>

// A ribbon along the last places of its object, fading towards its end.
class Trail : public Renderer {
public:
    float time = 0.5f, width = 0.1f;    // how long a place is remembered
    Color color;

    void Clear() { _places.clear(); }    // when the object is used again elsewhere
    const Mesh* GetMesh(const Camera& camera) override;
    Mat4 GetPlace() const override { return {}; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    struct Place {
        Vec3 at;
        double time;
    };
    std::deque<Place> _places;    // the newest in front
    Mesh _mesh;
    FIELDS_ON(Trail, Renderer, time, width, color)
    METHODS(Trail, Clear)
};
