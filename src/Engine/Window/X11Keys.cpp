/*
 * Holds back the window's X11 key events on a second connection and passes them to SDL's one by
 * one, so that the caller can see what each leads to. Begin moves the key selection to that
 * connection, LetGo passes on one event and describes it, and End closes the connection. Without
 * X11 it stays null and LetGo returns nothing.
 */
#include "Engine/Window/X11Keys.h"

#include <SDL_keyboard.h>
#include <SDL_syswm.h>
#include <X11/XKBlib.h>
#include <X11/Xutil.h>
#include <X11/keysym.h>

#include <algorithm>
#include <cctype>
#include <utility>

static Display *librarys = nullptr, *own = nullptr;    // connections. The library's hears of no key but by us

void x11keys::Begin(SDL_Window* window)
{
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11)
        return;
    librarys = info.info.x11.display;
    own = XOpenDisplay(DisplayString(librarys));
    XWindowAttributes attributes;
    if (!own || !XGetWindowAttributes(librarys, info.info.x11.window, &attributes))
        return End();
    constexpr long keys = KeyPressMask | KeyReleaseMask;
    XkbSetDetectableAutoRepeat(own, True, nullptr);
    // The second connection listens before SDL's stops, and XSync makes sure the server knows, so
    // no key falls between them. XSelectInput replaces the whole mask, hence SDL's old one without
    // the key bits.
    XSelectInput(own, info.info.x11.window, keys);
    XSync(own, False);
    XSelectInput(librarys, info.info.x11.window, attributes.your_event_mask & ~keys);
}

void x11keys::End()
{
    if (own)
        XCloseDisplay(std::exchange(own, nullptr));
}

static x11keys::Key Read(XKeyEvent& event)
{
    static constexpr std::pair<KeySym, int> codes[] = {{XK_Return, SDLK_RETURN}, {XK_KP_Enter, SDLK_KP_ENTER},
        {XK_BackSpace, SDLK_BACKSPACE}, {XK_Delete, SDLK_DELETE}, {XK_Escape, SDLK_ESCAPE}, {XK_Left, SDLK_LEFT},
        {XK_Right, SDLK_RIGHT}, {XK_Up, SDLK_UP}, {XK_Down, SDLK_DOWN}, {XK_Home, SDLK_HOME}, {XK_End, SDLK_END}};
    char letters[8];
    KeySym pressed = NoSymbol;
    const int count = XLookupString(&event, letters, sizeof letters, &pressed, nullptr);
    const bool isSwitch = pressed == XK_space && event.state & ShiftMask;    // between Korean and English
    // Digits, punctuation and the space count; letters are left to the input method, and control
    // codes such as Return's are found in the table.
    const bool isSign = count == 1 && std::isprint(uint8_t(letters[0])) && !std::isalpha(uint8_t(letters[0])) && !isSwitch;
    const auto code = std::ranges::find(codes, pressed, &std::pair<KeySym, int>::first);
    return {code != std::end(codes) ? code->second : 0, isSign ? std::string(1, letters[0]) : ""};
}

// The library forgets a Ctrl key that IBus gives back, and Ctrl+C would write a letter.
static void KeepControl(const XKeyEvent& event)
{
    // Only the Ctrl bits are replaced; Shift and the others stay as SDL knows them.
    const int others = SDL_GetModState() & ~KMOD_CTRL;
    SDL_SetModState(SDL_Keymod(event.state & ControlMask ? others | KMOD_LCTRL : others));
}

std::optional<x11keys::Key> x11keys::LetGo()
{
    while (own && XPending(own)) {
        XEvent event;
        XNextEvent(own, &event);
        if (event.type != KeyPress && event.type != KeyRelease)
            continue;    // the keyboard's layout has changed
        KeepControl(event.xkey);
        // The event must name the connection it is put into. It goes to the front of that queue,
        // so SDL reads it next. Releases pass too, but with an empty Key.
        event.xkey.display = librarys;
        XPutBackEvent(librarys, &event);
        return event.type == KeyPress ? Read(event.xkey) : Key{};
    }
    return std::nullopt;
}
