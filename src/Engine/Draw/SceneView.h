#pragma once
#include "Engine/Base/Vec.h"

class Material;
class Mesh;
class Program;
struct UIDrawCall;

// What a camera, or the painter of a portrait, sees. Draws one thing after the other onto the canvas in use.
class SceneView {
public:
    SceneView(const Mat4& toScreen, Vec3 eye, bool hasFog = true) : _toScreen(toScreen), _eye(eye), _hasFog(hasFog) {}

    void UseSunShadow(const Mat4& toSun) { _toSun = toSun; }    // from sunshadow::Draw
    void Draw(const Mesh& mesh, const Material& material, const Mat4& place);
    void DrawDepth(const Mesh& mesh, const Mat4& place);    // only how far away it is
    void Draw(UIDrawCall& call);

private:
    const Program& Use(const Material& material, bool hasTexture, bool hasClips);

    Mat4 _toScreen;
    Vec3 _eye;
    bool _hasFog;
    std::optional<Mat4> _toSun;
    const Program* _program = nullptr;    // the one that knows this view
};
