#pragma once
#include "Net/Entity/Chat.h"

// Chat lines as labels show them, coloured by who speaks to whom.
namespace UiUtil {
    struct ChatTexts {
        std::string user, context;    // who, and what
    };
    ChatTexts GetChatColoredString(const Chat& chat, bool isMe);

    std::string GetLocalString(const NoticeBody& body);    // in the device's language; may be empty
    void SetLocalString(NoticeBody& body, std::string text);
}
