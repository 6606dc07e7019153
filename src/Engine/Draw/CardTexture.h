#pragma once
#include "Engine/Draw/Canvas.h"

// The graphics card's side of a texture.
struct Texture::OnCard {
    uint32_t id = 0;
    bool repeats = true;               // as textures begin
    std::unique_ptr<Canvas> canvas;    // of a target for cameras
    ~OnCard();
};

// Makes the texture current at a place of the shader, after sending what has changed in it.
void BindTexture(const Texture& texture, int unit, bool repeats = false);
// What cameras draw on when the texture is their target.
Canvas& CanvasOf(const TextureRef& target);
