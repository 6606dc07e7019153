/*
 * Shows arriving chat lines in a bar for a few seconds. A push goes through the blocked check, the
 * word filter and the colouring into saveData. Show puts that text on the bar and starts the timer
 * that hides the bar and clears saveData. Chat counting starts and stops with the component.
 */
#include "View/GUI/Chat/ChatListener.h"

#include "Entity/Chat.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IChatManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Chat/ChatFeed.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "View/Util/ChatTexts.h"

COMPONENT(ChatListener)

void ChatListener::OnCreated()
{
    DisableChatBar();
    NetEventBroker::Add("chat", IResponseProcess::Bind<&ChatListener::OnChatHandler>(this));
    IChatManager::Get().StartChatCounting();
}

void ChatListener::OnDestroyed()
{
    NetEventBroker::Remove("chat", IResponseProcess::Bind<&ChatListener::OnChatHandler>(this));
    IChatManager::Get().StopChatCounting();
}

void ChatListener::OnEnabled()
{
    // Text is left here if the timer has not cleared it, so a line cut short starts over with its
    // full time.
    if (!saveData.empty())
        Show();
}

void ChatListener::OnChatHandler(const NetResponseData& push)
{
    // While the bar is inactive, pushes are dropped without being parsed.
    const std::shared_ptr<Chat> chat = IsActiveAndEnabled() ? push.ToObj<ChatProto>().chat : nullptr;
    if (!chat || ChatFeed::IsFromBlocked(*chat))
        return;
    chat->chat = BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, chat->chat);
    const auto [user, context] = UiUtil::GetChatColoredString(*chat, chat->writer == IPlayerManager::Get().GetPlayerData().name);
    saveData = chat->writer.empty() ? context : "[" + user + "] " + context;
    Show();
}

void ChatListener::Show()
{
    if (!_label)
        return;
    _label->SetText(saveData);
    _label->SetActive(true);
    QvUtil::SetActive(_back, true);
    // Otherwise the earlier timer would hide the new line too soon: with 6 seconds, lines at 0 and
    // 4 are hidden at 10, not at 6.
    routines::Stop(_hiding);
    _hiding = routines::After(this, _showTime, [this] {
        DisableChatBar();
        saveData.clear();
    });
}

void ChatListener::DisableChatBar()
{
    QvUtil::SetActive(_label, false);
    QvUtil::SetActive(_back, false);
}

void ChatListener::OnClickBar() { ChatMainUi::ToggleChatUi(); }
