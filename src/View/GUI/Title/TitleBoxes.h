#pragma once
#include "Ports/INetScreens.h"

#include <functional>
#include <string>

// The boxes of the title. They belong to no screen, since the way to the realm outlives the title's.
namespace titleboxes {
    using Answer = std::function<void(bool isOk)>;

    void Show(std::string title, std::string text, MsgBoxType type, Answer answer, std::vector<std::string> labels = {});
    void TellAndQuit(std::string title, std::string text);    // the game ends once the player has read it
}
