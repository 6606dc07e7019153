/*
 * Runs the guild chat panel in its small and large form from one feed. Opening clears the feed,
 * subscribes to pushed lines and asks the server for the latest ones. Pushes then add lines at the
 * bottom, and pulling the list past its top asks for an older page. Closing ends the subscription
 * and sets the unread counting going again.
 */
#include "View/GUI/Chat/ChatGuildUi.h"

#include "Engine/Scene/Routine.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/LogicEvents.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IChatManager.h"
#include "Protocol/ChatCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatWriting.h"

COMPONENT(ChatGuildUi)

void ChatGuildUi::OnInit()
{
    _guildChats.Clear();
    SwitchChatUi(true);
    IChatManager::Get().PauseChatCounting(ChatTabType::Guild);
    NetEventBroker::Add("chat", IResponseProcess::Bind<&ChatGuildUi::OnChatHandler>(this));
    Listen(LogicEvents::onGameMsg, [this](const GameMsg& message) {
        if (message.type == GMType::BattleSceneFinished)
            Close();
    });
    Listen(IChatManager::onBlockedListModified, [this] {
        _guildChats.OnBlockedListModified();
        _guildChats.ShowIn(GetList());
    });
    talk::Send(*this, NetChatList(ChatType::Group, 0, {}), [this](const FindChatResult& result) {
        if (!result.chats.empty())
            IChatManager::Get().RegisterLastGuildChatId(result.chats.back()->id);
        _guildChats.AddOlder(result.chats);
        _guildChats.ShowIn(GetList());
    });
}

void ChatGuildUi::OnClose()
{
    IChatManager::Get().PauseChatCounting(ChatTabType::Guild);
    IChatManager::Get().ResumeChatCounting(ChatTabType::Guild);
    NetEventBroker::Remove("chat", IResponseProcess::Bind<&ChatGuildUi::OnChatHandler>(this));
}

void ChatGuildUi::SwitchChatUi(bool activateSmallChatUi)
{
    _chatGuildSmallUi->SetActive(activateSmallChatUi);
    _chatGuildLargeUi->SetActive(!activateSmallChatUi);
    // Has to follow the switch, because GetList goes by the active panel. New lines are added just
    // to the list that shows at the time, so the other one is rebuilt from the feed here.
    _guildChats.ShowIn(GetList());
}

// ---- Lines ----

void ChatGuildUi::OnChatHandler(const NetResponseData& push)
{
    const std::shared_ptr<Chat> chat = push.ToObj<ChatProto>().chat;
    if (!chat || !_guildChats.Add(chat))
        return;
    _guildChats.ShowNewest(GetList());
    FlashBalloon();
}

void ChatGuildUi::FlashBalloon()
{
    // The balloons are a pool: an inactive one is lit for half a second, and if all are lit
    // already the line gets none.
    const auto free = std::ranges::find_if(_chatBalloons, [](const Ref<Object>& balloon) { return !balloon->IsActiveSelf(); });
    if (free == _chatBalloons.end())
        return;
    (*free)->SetActive(true);
    routines::After(this, 0.5, [balloon = *free] { balloon->SetActive(false); });
}

void ChatGuildUi::OnUpdate()
{
    if (_guildChats.GetLines().empty() || _guildChats.isComplete || IsWaiting() || !ChatFeed::IsPulledDown(GetList()))
        return;
    talk::Send(*this, NetChatList(ChatType::Group, _guildChats.GetOldestId(), {}), [this](const FindChatResult& result) {
        const int added = _guildChats.AddOlder(result.chats);
        // Counts just the lines that show. Blocked ones would make the list expect more rows than
        // the feed can fill.
        if (added > 0)
            GetList().AddPrevEntry(added);
    });
}

// The line comes back with the server's others.
void ChatGuildUi::OnEnterChatBt()
{
    const Ref<UIInput>& input = IsActiveSmallChatUi() ? _smallInput : _largeInput;
    const std::string text = input ? TakeChatLine(*input) : "";
    // A missing input gives empty text too, so this also keeps *input below from being reached
    // with null.
    if (text.empty())
        return;
    SendChatLine(*input, NetChatGuild(text));
}
