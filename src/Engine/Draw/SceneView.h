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

    void Draw(const Mesh& mesh, const Material& material, const Mat4& place);
    void Draw(UIDrawCall& call);

private:
    const Program& Use(const Material& material, bool hasTexture, bool hasClips);

    Mat4 _toScreen;
    Vec3 _eye;
    bool _hasFog;
    const Program* _program = nullptr;    // the one that knows this view
};
