#pragma once
#include "Engine/Draw/Camera.h"
#include "Engine/Scene/Object.h"

// A box or an upright capsule that can be touched. On the interface it is flat and follows its widget's size.
class Collider : public Component {
public:
    enum class Shape : uint8_t { Box, Capsule };
    Shape shape = Shape::Box;
    Vec3 center, size{1, 1, 1};
    float height = 2, radius = 0.5f;
    bool is2D = false;

    // How far along the ray it is hit, in lengths of the ray's direction.
    std::optional<float> Hit(const Camera::Ray& ray) const;

    static const std::vector<Collider*>& All();    // active and enabled
    struct Found {
        Ref<Collider> collider;
        Vec3 point;    // in the world
        float distance = 0;
        explicit operator bool() const { return bool(collider); }
    };
    // In the world, not on the interface. `layerMask` has a bit for each layer.
    static Found Pick(const Camera::Ray& ray, uint32_t layerMask = ~0u, float farthest = 1000);
    static std::vector<Found> PickAll(const Camera::Ray& ray, uint32_t layerMask = ~0u, float farthest = 1000);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    FIELDS_ON(Collider, Component, shape, center, size, height, radius, is2D)
};
