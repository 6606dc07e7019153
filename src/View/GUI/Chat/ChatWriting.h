#pragma once
#include <string>

class UIInput;

// The line that the player has written. Empty when he may not send it; he is told why.
std::string TakeChatLine(UIInput& input);
