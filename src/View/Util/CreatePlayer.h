#pragma once
#include <functional>
#include <string>

// Makes the player of a new account.
namespace UiUtil {
    // Under a name made of the default one, or after asking for it. Refusals ask again or end the game.
    void ShowCreatePlayerUi(bool showInput, const std::string& defaultName, std::function<void(bool isCreated)> onEnd);
    // The player's status could not be read: tells so, and leads back to the title.
    void ErrorGetPlayerStatus(int errorCode, std::function<void(bool)> onEnd);
}
