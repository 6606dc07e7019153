/*
 * Checks a typed line before sending: emoji clear the input, while a spam penalty leaves the text
 * standing.
 */
#include "View/GUI/Chat/ChatWriting.h"

#include "DB/I18N.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IChatManager.h"
#include "View/GUI/Base/Talk.h"

std::string TakeChatLine(UIInput& input)
{
    const std::string text = input.GetValue();
    if (PlayerText::HasEmoji(text)) {
        input.SetValue("");
        talk::Tell(Tr("채팅_이모티콘_에러"));
        return {};
    }
    // An empty line brings no penalty notice.
    if (!text.empty() && IChatManager::Get().IsSpamChat()) {
        talk::Tell(Tr("채팅_패널티_알림"));
        return {};
    }
    return text;
}
