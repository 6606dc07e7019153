#include "View/GUI/Controls/UITextureCrop.h"

COMPONENT(UITextureCrop)

void UITextureCrop::OnFirstFrame()
{
    if (!_tex)
        _tex = GetObject().Get<UITexture>();
}

void UITextureCrop::OnFrame()
{
    if (!_tex)
        return;
    GetObject().SetLocalScale({_width, _height, 1});
    _tex->SetUvRect({(1 - _width) / 2, (1 - _height) / 2, _width, _height});
}
