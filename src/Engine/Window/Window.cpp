/*
 * Opens an SDL window with an OpenGL 3.3 context, feeds its events to the interface and the loop,
 * and shows finished frames. ReadInput is meant for each frame: it drains SDL's queue, then lets
 * the keys that x11keys holds back through one at a time, to see what the input method made of
 * each. Places are turned from the window's units, counted from the top, into screen pixels
 * counted from the bottom. The window and context pointers are the shared state; a null context
 * means that nothing is open.
 */
#include "Engine/Window/Window.h"

#include "Engine/Base/Log.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Ui/UIInput.h"
#include "Engine/Window/X11Keys.h"

#include <SDL.h>

#include <algorithm>
#include <set>
#include <utility>

static SDL_Window* window_ = nullptr;
static SDL_GLContext context = nullptr;

static bool Fail(std::string_view what)
{
    // The error is read before Close, whose SDL calls could replace it.
    enginelog::Error(std::string(what) + ": " + SDL_GetError());
    window::Close();
    return false;
}

// The drawing area follows the window, which may have more pixels than the units it counts in. While the window is minimised it
// keeps its size: what places itself by the screen would be lost.
static void TakeSize()
{
    int width = 0, height = 0;
    // In pixels: a window of 1280 x 720 units on a display with scale 2 gives 2560 x 1440.
    SDL_GL_GetDrawableSize(window_, &width, &height);
    if (width > 0 && height > 0 && !(SDL_GetWindowFlags(window_) & SDL_WINDOW_MINIMIZED))
        screen::SetSize(width, height);
}

// Without a display the library falls back to drivers that show nothing. They are only meant when somebody asks for one.
static bool IsSeen()
{
    // Needs a successful SDL_Init: without a driver the name would be null, which a string_view
    // cannot be made from.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    const bool isSeen = SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy" && driver != "evdev");
    if (!isSeen)
        SDL_SetError("nobody would see the window");
    return isSeen;
}

static void ServeFields()
{
    UIInput::keyboard = {.copy = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); },
        .getCopied =
            [] {
                // SDL allocates this text, so it is copied before being freed; null becomes an
                // empty string.
                char* const copied = SDL_GetClipboardText();
                const std::string text = copied ? copied : "";
                SDL_free(copied);
                return text;
            },
        .endComposing = [] { SDL_StopTextInput(); }};    // ServeKeyboard begins again
}

bool window::Open(const Options& options)
{
    // The driver is chosen in SDL_Init, so the hint has to come first.
    if (options.isHeadless)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");    // a finger is not a mouse as well
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    if (SDL_Init(SDL_INIT_VIDEO) != 0 || (!options.isHeadless && !IsSeen()))
        return Fail("No display (try --headless)");
    // These must be set before the window is created, since its pixel format depends on them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    window_ = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
        options.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window_)
        return Fail("No window");
    // The minimum does not exceed the size asked for: a width of 200 keeps 200, one of 1280 gets
    // 320.
    SDL_SetWindowMinimumSize(window_, std::min(options.width, 320), std::min(options.height, 180));
    context = SDL_GL_CreateContext(window_);
    if (!context)
        return Fail("No OpenGL 3.3");
    SDL_GL_SetSwapInterval(options.isHeadless ? 0 : 1);
    if (!graphics::Start())
        return false;
    if (options.isHeadless)
        screen::SetSize(options.width, options.height);
    else
        TakeSize();
    ServeFields();
    x11keys::Begin(window_);
    return true;
}

void window::Close()
{
    // Fail also comes here from a half-finished Open, so each step has to bear that its part was
    // never started. Graphics stops while the context still exists, the context goes before its
    // window, and SDL_Quit comes last. The pointers are cleared on the way, so a second call does
    // not delete them twice.
    UIInput::keyboard = {};
    x11keys::End();
    graphics::Stop();
    if (context)
        SDL_GL_DeleteContext(std::exchange(context, nullptr));
    if (window_)
        SDL_DestroyWindow(std::exchange(window_, nullptr));
    SDL_Quit();
}

void window::SetIcon(Picture icon)
{
    // The surface only borrows the icon's pixels, 4 bytes each, so a row of 64 takes 256 bytes.
    // SDL copies them for the window, and the surface can go at once.
    SDL_Surface* const surface =
        SDL_CreateRGBSurfaceWithFormatFrom(icon.rgba.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    if (surface)
        SDL_SetWindowIcon(window_, surface);
    SDL_FreeSurface(surface);
}

// From the window's units, counted from the top, to pixels from the bottom.
static Vec2 ToPixels(float x, float y)
{
    int width, height;
    SDL_GetWindowSize(window_, &width, &height);
    // With a window of 1280 x 720 and a screen of 2560 x 1440, the point (320, 180) becomes 320 /
    // 1280 * 2560 = 640 and (1 - 0.25) * 1440 = 1080. The lower limit of 1 prevents a division by
    // zero.
    return {x / std::max(width, 1) * screen::Width(), (1 - y / std::max(height, 1)) * screen::Height()};
}

// Letters can be typed while somebody takes them, and the keyboard lists its suggestions below them.
static void ServeKeyboard()
{
    static constexpr int lineHeight = 24;
    static Vec2 told;
    const auto place = UICamera::GetTextPlace();
    if (place.has_value() != bool(SDL_IsTextInputActive()))
        place ? SDL_StartTextInput() : SDL_StopTextInput();
    // SDL is told only of a new place. A screen without width would divide by zero below.
    if (!place || *place == told || !screen::Width())
        return;
    told = *place;
    int width, height;
    SDL_GetWindowSize(window_, &width, &height);
    // The way back from ToPixels: (640, 1080) becomes (320, 180) again, and the line's top is 180
    // - 12 = 168, so that it is centred on the text.
    const SDL_Rect line{int(place->x * float(width) / float(screen::Width())),
        int((1 - place->y / float(screen::Height())) * float(height)) - lineHeight / 2, 1, lineHeight};
    SDL_SetTextInputRect(&line);
}

static Vec2 FingerPlace(const SDL_TouchFingerEvent& finger)
{
    // SDL gives fingers as fractions of the window from 0 to 1, counted from the top.
    return {finger.x * screen::Width(), (1 - finger.y) * screen::Height()};
}

// The mask leaves 0 to 65535, so a finger never gets the mouse's -1.
static int FingerId(const SDL_TouchFingerEvent& finger) { return int(finger.fingerId & 0xffff); }

static void TakeMouse(const SDL_Event& event)
{
    constexpr int mouse = -1;    // fingers count from 0
    int x, y;
    switch (event.type) {
    case SDL_MOUSEMOTION: UICamera::Move(mouse, ToPixels(float(event.motion.x), float(event.motion.y))); break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            UICamera::Press(mouse, ToPixels(float(event.button.x), float(event.button.y)));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            UICamera::Release(mouse);
        break;
    case SDL_MOUSEWHEEL:
        SDL_GetMouseState(&x, &y);
        UICamera::Scroll(ToPixels(float(x), float(y)), event.wheel.preciseY);
        break;
    }
}

static void TakeWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: TakeSize(); break;
    case SDL_WINDOWEVENT_MINIMIZED:
        TakeSize();
        loop::SetPaused(true);
        break;
    case SDL_WINDOWEVENT_RESTORED:
        // Sizes are ignored while the window is minimised, so the present one is fetched now.
        TakeSize();
        loop::SetPaused(false);
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: loop::SetFocus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // A button let go elsewhere may not be reported here, and its press would stay held.
        UICamera::ReleaseAll();
        loop::SetFocus(false);
        break;
    }
}

// "Left", "Shift+Left", "Ctrl+C".
static std::string GetName(SDL_Keycode key, int modifiers)
{
    // Ctrl wins when both are held: Ctrl+Shift+C gives "Ctrl+C".
    const char* const held = modifiers & KMOD_CTRL ? "Ctrl+" : modifiers & KMOD_SHIFT ? "Shift+" : "";
    return held + std::string(SDL_GetKeyName(key));
}

// Inputs get their keys when they are pressed, everybody else when they are let go: what a key closes must not see it again.
static void TakeKey(const SDL_KeyboardEvent& event)
{
    static std::set<SDL_Keycode> typed;    // into an input, and still down
    const SDL_Keysym key = event.keysym;
    // If Return closes an input, its press has put it into the set, and its release is only erased
    // there. A key pressed without an input is sent on release, without modifiers, so holding it
    // down counts once.
    if (event.type == SDL_KEYUP) {
        if (!typed.erase(key.sym))
            UICamera::Key(SDL_GetKeyName(key.sym));
        return;
    }
    if (!UICamera::GetTextPlace())
        return;
    typed.insert(key.sym);
    UICamera::Key(GetName(key.sym, key.mod), event.repeat);
}

// What has come of the present key.
struct Answer {
    bool isKey = false;    // it was not for the input method
    std::string typed, composing;
};
// Filled by Take and read by TakeWhatIsLeft; ReadInput clears it before each key it lets through,
// except for the composing text.
static Answer answer;

static void Take(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_QUIT: loop::Quit(); break;
    case SDL_WINDOWEVENT: TakeWindowEvent(event.window); break;
    case SDL_FINGERDOWN: UICamera::Press(FingerId(event.tfinger), FingerPlace(event.tfinger)); break;
    case SDL_FINGERMOTION: UICamera::Move(FingerId(event.tfinger), FingerPlace(event.tfinger)); break;
    case SDL_FINGERUP: UICamera::Release(FingerId(event.tfinger)); break;
    case SDL_KEYDOWN:
        answer.isKey = true;
        TakeKey(event.key);
        break;
    case SDL_KEYUP: TakeKey(event.key); break;
    case SDL_TEXTINPUT:
        // One key may bring several finished texts, so they add up, while each composing text
        // replaces the last.
        answer.typed += event.text.text;
        UICamera::Text(event.text.text, {});
        break;
    case SDL_TEXTEDITING:    // Hangul that is not complete yet
        answer.composing = event.edit.text;
        UICamera::Text({}, event.edit.text);
        break;
    default: TakeMouse(event);
    }
}

static void TakeAll()
{
    for (SDL_Event event; SDL_PollEvent(&event);)
        Take(event);
}

// An input method that has taken the key, and did no more than end its syllable, has no use for it.
static void TakeWhatIsLeft(const x11keys::Key& key, const std::string& composed)
{
    // If "한" is being composed and "." only finishes it, typed equals composed, nothing is
    // composing and no key event came, so the "." is delivered here. Composed text that IsHangul
    // refuses is left alone, as the key may just have confirmed it.
    const bool isUsed = answer.isKey || !answer.composing.empty() || answer.typed != composed;
    if (isUsed || !SDL_IsTextInputActive() || !(composed.empty() || UIInput::IsHangul(composed)))
        return;
    if (!key.sign.empty())
        UICamera::Text(key.sign, {});
    else if (key.code)
        UICamera::Key(GetName(key.code, SDL_GetModState()));
}

void window::ReadInput()
{
    // Empties the queue first, so that what the loop gathers can be put down to the key just let
    // through.
    TakeAll();
    while (const auto key = x11keys::LetGo()) {
        // Takes out what was being composed before this key. The new answer keeps a copy, because
        // the input method may not mention an unchanged text again.
        const std::string composed = std::exchange(answer, {.composing = answer.composing}).composing;
        TakeAll();
        TakeWhatIsLeft(*key, composed);
    }
    // Comes last, so that it follows the text place that the events have left behind.
    ServeKeyboard();
}

void window::ShowFrame()
{
    int width, height;
    SDL_GL_GetDrawableSize(window_, &width, &height);
    graphics::ShowInWindow(width, height);
    SDL_GL_SwapWindow(window_);
}

void window::SetVerticalSync(int count)
{
    if (context)
        SDL_GL_SetSwapInterval(count);
}

void window::KeepScreenOn(bool isOn)
{
    if (context)
        isOn ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

static SDL_Haptic* GetVibrator()
{
    if (!context || SDL_InitSubSystem(SDL_INIT_HAPTIC) != 0)
        return nullptr;
    // Opened at the first call, and the result, even null, is kept for later ones.
    static SDL_Haptic* const phone = SDL_HapticOpen(0);
    return phone && SDL_HapticRumbleInit(phone) == 0 ? phone : nullptr;
}
bool window::CanVibrate() { return GetVibrator(); }

void window::Vibrate()
{
    constexpr float strength = 1;
    constexpr uint32_t milliseconds = 400;
    if (SDL_Haptic* const phone = GetVibrator())
        SDL_HapticRumblePlay(phone, strength, milliseconds);
}
