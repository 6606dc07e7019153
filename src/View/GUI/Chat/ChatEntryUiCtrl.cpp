/*
 * Fills one reusable list row with either a chat line or a blocked player. Both update methods
 * first call Show to switch the row's parts for its kind, then set the texts, so that nothing
 * stays from the row's earlier use. The portrait and the blocked name may be missing from a layout
 * and are checked before use.
 */
#include "View/GUI/Chat/ChatEntryUiCtrl.h"

#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Ports/IPlayerManager.h"
#include "View/Util/ChatTexts.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(ChatEntryUiCtrl)

// Rows are used again, so each kind shows and hides everything.
void ChatEntryUiCtrl::Show(bool isChat, bool isOwn, bool hasLink)
{
    _bgFrame->SetColor({0.5f, 0.5f, 0.5f, 1});
    QvUtil::SetActive(_portrait, isChat);
    QvUtil::SetActive(_blockedUserName, !isChat);
    QvUtil::SetActive(_ownMark, isOwn);
    QvUtil::SetActive(_link, hasLink);
}

void ChatEntryUiCtrl::UpdateWith(Chat& chat)
{
    const bool isOwn = chat.writer == IPlayerManager::Get().GetPlayerData().name;
    Show(true, isOwn, chat.type == int(ChatType::Ticker));
    if (_portrait) {
        _portrait->Setup(chat.writerPortrait, chat.writerBadge, chat.writerNobility, UserThumbUi::hidden, true);
        _portrait->OnClickAction = [this] { OnClickBt(); };
    }
    // The masked text is written back into the Chat that the feed holds, and it has to be there
    // before the colouring below reads it.
    chat.chat = BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, chat.chat);
    const auto [user, context] = UiUtil::GetChatColoredString(chat, isOwn);
    _user->SetText(user);
    _context->SetText(context);
    _recvtime->SetText(UiUtil::GetStringRecvtime(chat.writeTime));
}

void ChatEntryUiCtrl::UpdateWithBlockedPlayer(const BlockedPlayer& player)
{
    Show(false, false, false);
    _user->SetText("");
    _context->SetText("");
    if (_blockedUserName)
        _blockedUserName->SetText(PlayerText::ToPlain(player.name));
    _recvtime->SetText(UiUtil::GetStringRecvtime(player.blockTime));
}
