#pragma once
#include "Entity/Chat.h"

// Chat lines as labels show them, coloured by who speaks to whom.
namespace UiUtil {
    struct ChatTexts {
        std::string user, context;    // who, and what
    };
    ChatTexts GetChatColoredString(const Chat& chat, bool isMe);

    // What kingdoms say of themselves: without banned words, and letter by letter.
    std::string GetWrittenText(const std::string& text);

    std::string GetLocalString(const NoticeBody& body);    // in the device's language; may be empty
    void SetLocalString(NoticeBody& body, std::string text);
}
