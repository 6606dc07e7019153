#pragma once
#include "Engine/Draw/ILineDrawer.h"
#include "Engine/Draw/Renderer.h"

// A ribbon through given points. A texture on its material repeats by the material's scale.
class Line : public Renderer, public ILineDrawer {
public:
    float startWidth = 0.1f, endWidth = 0.1f;
    Color startColor, endColor;
    bool isInWorld = true;    // else the points are places below its object

    void SetCount(int count) { _points.resize(size_t(std::max(count, 0))); }
    int GetCount() const { return int(_points.size()); }
    void SetPoint(int index, Vec3 point) { _points.at(size_t(index)) = point; }
    void SetLinePoints(const std::vector<Vec3>& points) override { _points = points; }
    const std::vector<Vec3>& GetPoints() const { return _points; }

    const Mesh* GetMesh(const Camera& camera) override;
    Mat4 GetPlace() const override { return {}; }
    void OnCreated() override;

private:
    std::vector<Vec3> _points;
    Mesh _mesh;
    FIELDS_ON(Line, Renderer, startWidth, endWidth, startColor, endColor, isInWorld, _points)
};
