#pragma once
#include "DB/LangType.h"
#include "Ports/UiParam.h"

// The chat window.
struct ChatUiParam : UiParam {
    static constexpr UiId screen = UiId::ChatMainUi;
    std::string whisperPlayerName;    // begins with a whisper to him. Empty: where the player was last
};

// Asks for the number of a chat channel.
struct ChatChannelPopupUiResult : UiResult {    // "Ok" for another channel than the present one
    int channel = 0;
};
struct ChatChannelPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ChatChannelPopupUi;
    using Result = ChatChannelPopupUiResult;
    int beginChannel = 1, endChannel = 1, currentChannel = 1;
};

// Asks whose lines the player wants to read.
struct ChatFilterPopupUiResult : UiResult {    // "Ok" when something has changed
    bool isShowAllChat = true;
    LangType language = LangType::ENG;
};
struct ChatFilterPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::ChatFilterPopupUi;
    using Result = ChatFilterPopupUiResult;
};
