#pragma once
#include "DB/I18N.h"
#include "View/Util/TextureLoader.h"

// The title of an event is a picture with a text in it: one for each language, and for some events a second one.
namespace GuiUtil {
    inline std::string GetTitleTextFileName(bool secondary = false)
    {
        return std::string("Event_Title_").append(I18N::GetCurrentFileNameSuffix()).append(secondary ? "1" : "");
    }
}

inline void LoadEventTitle(UITexture& widget)
{
    TextureLoader::Load(widget, "Images/Illust/Event/" + GuiUtil::GetTitleTextFileName());
}
