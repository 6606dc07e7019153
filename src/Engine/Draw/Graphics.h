#pragma once
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Texture.h"

class Material;
class Mesh;

// Draws the scene as its cameras see it. The window starts it once it has a drawing context.
namespace graphics {
    bool Start();    // false when the driver is too old
    void Stop();     // before the context goes
    bool IsReady();

    void DrawFrame();                            // all cameras, onto the screen's canvas and their own textures
    void ShowInWindow(int width, int height);    // in the window's own pixels
    Picture ReadScreen();

    // One picture of shapes outside of any scene, such as a portrait.
    struct Model {
        const Mesh* mesh;
        const Material* material;
        Mat4 place;
    };
    Picture DrawModels(const std::vector<Model>& models, const Mat4& toScreen, int width, int height);
}
