#pragma once
#include "DB/I18N.h"
#include "View/Util/TextureLoader.h"

// The title of an event is a picture with a text in it: one for each language.
inline void LoadEventTitle(UITexture& widget)
{
    TextureLoader::Load(widget, std::string("Images/Illust/Event/Event_Title_").append(I18N::GetCurrentFileNameSuffix()));
}
