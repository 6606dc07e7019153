#pragma once
#include "Engine/Ui/UITexture.h"

// Shows only the middle of a texture, at the size that it has within the whole.
class UITextureCrop : public Component {
public:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    float _width = 1, _height = 1;    // shares of the texture
    Ref<UITexture> _tex;              // else the one on the same object
    FIELDS_ON(UITextureCrop, Component, _width, _height)
    MAYBE(UITextureCrop, _tex)
};
