#pragma once
#include "Engine/Base/Vec.h"
#include "Engine/Scene/Component.h"

// Lets a clip colour the renderer on its object and move its texture, without touching others of the same material.
class SfxRendererMaterialProxy : public Component {
public:
    void OnFrame() override;

private:
    bool _useTintColor = false, _useMainTexST = false;
    Color _tintColor;
    Vec4 _mainTexST;    // scale and offset
    FIELDS_ON(SfxRendererMaterialProxy, Component, _useTintColor, _tintColor, _useMainTexST, _mainTexST)
};
