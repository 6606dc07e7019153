#pragma once
#include <optional>
#include <string>

struct SDL_Window;

// Hands the window's library one key at a time, so that what an input method answers to a key can be told from its answer to the
// next. IBus gives back the keys that Hangul doesn't need by a message that the library ignores: who knows the key can make up for
// it. Without an X server the library reads its keys itself.
namespace x11keys {
    struct Key {
        int code = 0;        // an SDL_Keycode. 0: none that moves the caret or ends a line; also when a key is let go
        std::string sign;    // a blank, a comma… that it writes
    };
    void Begin(SDL_Window* window);
    void End();
    std::optional<Key> LetGo();    // the next key that waits
}
