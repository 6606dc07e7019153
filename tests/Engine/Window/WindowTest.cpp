/*
 * Drives window::ReadInput with made-up SDL key events and collects the names that UICamera::onKey
 * reports.
 */
#include "Engine/Window/Window.h"

#include "Engine/Ui/UICamera.h"

#include <SDL.h>
#include <gtest/gtest.h>

static void SendKey(uint32_t type, SDL_Keycode key, bool isRepeat = false)
{
    SDL_Event event{};
    event.type = type;
    event.key.keysym.sym = key;
    event.key.repeat = isRepeat;
    SDL_PushEvent(&event);
}

// Whoever holds the back key leaves one screen, not all of them.
TEST(Window, AKeyActsOnceWhenItIsLetGo)
{
    ASSERT_EQ(0, SDL_InitSubSystem(SDL_INIT_EVENTS));
    std::string keys;
    const auto handler = UICamera::onKey.Add([&](std::string_view key) { keys += std::string(key) + " "; });
    SendKey(SDL_KEYDOWN, SDLK_ESCAPE);
    for (int i = 0; i < 3; i++)
        SendKey(SDL_KEYDOWN, SDLK_ESCAPE, true);
    // One key down and three repeats are waiting here, and none may be reported; the single name
    // comes with the key up.
    window::ReadInput();
    EXPECT_EQ("", keys);
    SendKey(SDL_KEYUP, SDLK_ESCAPE);
    window::ReadInput();
    EXPECT_EQ("Escape ", keys);
    // The handler writes to a local string, so it goes before that string does.
    UICamera::onKey.Remove(handler);
    SDL_QuitSubSystem(SDL_INIT_EVENTS);
}
