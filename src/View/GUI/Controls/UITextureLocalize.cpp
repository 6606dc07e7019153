#include "View/GUI/Controls/UITextureLocalize.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "View/Util/TextureLoader.h"

COMPONENT(UITextureLocalize)

void UITextureLocalize::OnFirstFrame()
{
    if (!_tex)
        _tex = GetObject().Get<UITexture>();
    if (_tex && !_texPathFormat.empty())
        TextureLoader::Load(*_tex, Format(_texPathFormat, I18N::GetCurrentFileNameSuffix()));
}
