/*
 * Reads the clipboard through SDL, but on Android writes it through the plugin.
 */
#include "View/Util/ClipboardUtil.h"

#include "Framework/Session/QvApplication.h"
#include "Logic/Platform/QvAndroidPlugin.h"

#include <SDL.h>
#include <memory>

std::string ClipboardUtil::GetClipboard()
{
    // SDL leaves this memory to the caller; it is freed after the returned string has copied it.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void ClipboardUtil::SetClipboard(const std::string& text)
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::SetClipBoard(text);
    else
        SDL_SetClipboardText(text.c_str());
}
