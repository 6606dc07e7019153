#pragma once
#include "Engine/Draw/Material.h"

#include <functional>

// What the interface gives the renderer each frame. Everything of one camera, panels and models alike, is drawn by one
// number, the render queue; equal numbers by depth, then by order of adding.

struct UIVertex {
    Vec3 position;    // in the panel's space
    Vec2 uv;
    uint32_t color;    // r, g, b, a bytes, opacity already multiplied in when the texture is premultiplied
};

// An area outside which nothing of a call is drawn.
struct UIClip {
    Mat4 worldToPanel;
    Vec4 area;    // centre x, y and half size x, y in that panel's space
    Vec2 softness;
};

struct UIDrawCall {
    int renderQueue = 3000;
    int depth = 0;
    int layer = 0;
    Mat4 place;                   // panel to world
    std::vector<UIClip> clips;    // the panel's own and those of panels above it
    TextureRef texture;
    MaterialRef material;              // none: the interface's own shader
    std::vector<UIVertex> vertices;    // four a quad: lower-left, upper-left, upper-right, lower-right
    uint32_t version = 1;              // grows when the vertices change
    std::function<void(Material&)> onRender;
    std::shared_ptr<class VertexBuffer> onCard;    // the renderer's own
};

namespace drawlist {
    // Calls stay owned by their panels and are drawn every frame until they are removed.
    void Add(UIDrawCall* call);
    void Remove(UIDrawCall* call);
    const std::vector<UIDrawCall*>& All();
}
