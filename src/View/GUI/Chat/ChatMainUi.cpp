/*
 * Drives the chat window: opening and closing it, its tabs, its lists and its unread counts.
 * Opening empties the feeds, builds the tabs and shows one, which draws what its feed holds and
 * asks the server for the last lines if needed. Pushed lines go into the feed of their type
 * whichever tab is showing, but the list is touched just for the current one. Replies carry the
 * tab they were asked for, since the player may have switched before they arrive.
 */
#include "View/GUI/Chat/ChatMainUi.h"

#include "DB/I18N.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Scene/PathDefinitions.h"
#include "Logic/NetLogic.h"
#include "Logic/Option/GeneralOption.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatEntryUiCtrl.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"

COMPONENT(ChatMainUi)

static Ref<UiCtrl> FindOpen() { return GuiManager::Get().FindUi(UiId::ChatMainUi); }

void ChatMainUi::ToggleChatUi(const ChatUiParam& param)
{
    if (const Ref<UiCtrl> open = FindOpen())
        open->Close();
    else
        GuiManager::Get().LoadStaticUi(UiId::ChatMainUi, param);
}

void ChatMainUi::ShowChatUi(bool show)
{
    // Toggles just when the wanted state differs from the present one, so repeated calls change
    // nothing.
    if (show != bool(FindOpen()))
        ToggleChatUi();
}

void ChatMainUi::Whisper(const std::string& name)
{
    // An open window is reused with its feeds as they are; otherwise the name travels in the
    // parameter and OnInit picks it up.
    if (const auto open = dynamic_cast<ChatMainUi*>(FindOpen().Get()))
        open->WhisperTo(name);
    else
        ToggleChatUi({.whisperPlayerName = name});
}

// ---- Opening and closing ----

// Somebody else's popup, half of which the chat would hide.
static bool IsHiddenBy(const UiCtrl& chat, const Ref<UiCtrl>& popup)
{
    // The popup counts as hidden if it isn't the chat's own child, has a "Background" and lies at
    // a lower panel depth. With the chat at 20, a popup at 10 closes the chat, while one at 20 or
    // above leaves it open.
    return popup && popup->GetParentUi().Get() != &chat && popup->GetObject().FindChild("Background")
        && popup->GetObject().Get<UIPanel>()->GetDepth() < chat.GetObject().Get<UIPanel>()->GetDepth();
}

void ChatMainUi::OnInit()
{
    Listen(GuiManager::onUiLoaded, [this](UiCtrlType type, UiId screen) {
        if (type == UiCtrlType::Popup && IsHiddenBy(*this, GuiManager::Get().FindCurrPopupUi(screen)))
            Close();
    });
    Listen(IChatManager::onBlockedListModified, [this] {
        for (ChatFeed& feed : _feeds)
            feed.OnBlockedListModified();
        RefreshList();
    });
    IChatManager::Get().UpdateBlockedList();
    for (ChatFeed& feed : _feeds)
        feed.Clear();
    _input->SetValue("");
    _noticeArea->SetActive(false);
    _expandBt->SetText(Tr("공지_사항"));
    // The scene may have no such panel; then both this and the matching part of OnClose are
    // skipped.
    _guildChat = world::Find(PathDefinitions::SCENE_CHAT_GUILD_UI);
    if (_guildChat)
        _guildChat->SetActive(false);

    SetupTabs();
    // The stored index can be out of range, or point to the guild tab while the player is in no
    // guild. With 7, or with 2 and no guild, the window opens on tab 0.
    const int last = GeneralOption::Get().lastChatTabIdx;
    const bool isLocked = last == GuildTab && !IGuildManager::Get().isJoined();
    if (!_uiParam->whisperPlayerName.empty())
        WhisperTo(_uiParam->whisperPlayerName);
    else
        tabCtrl->Show(last < DefaultTab || last > BlockListTab || isLocked ? DefaultTab : last);
    NetEventBroker::Add("chat", IResponseProcess::Bind<&ChatMainUi::OnChatHandler>(this));
    UpdateUnreadCounts();
}

// Whoever looked at the window has read it all.
void ChatMainUi::OnClose()
{
    NetEventBroker::Remove("chat", IResponseProcess::Bind<&ChatMainUi::OnChatHandler>(this));
    IChatManager& state = IChatManager::Get();
    for (const ChatTabType type : {ChatTabType::Guild, ChatTabType::Whisper}) {
        state.PauseChatCounting(type);
        state.ResumeChatCounting(type);
    }
    // Has to follow the loop, which leaves guild counting switched on. With the lobby panel
    // visible again, its lines count as read.
    if (_guildChat) {    // it shows the kingdom's lines again
        _guildChat->SetActive(true);
        state.PauseChatCounting(ChatTabType::Guild);
    }
    GeneralOption::Get().Save();
}

// ---- Tabs ----

void ChatMainUi::SetupTabs()
{
    // The order must match the Tab enum, because the position here is the tab's index.
    static constexpr std::string_view titles[] = {"채팅_일반", "귓속말", "왕국", "시스템", "차단목록"};
    tabCtrl->Clear();
    for (int tab = 0; tab < int(std::size(titles)); tab++) {
        const bool isLocked = tab == GuildTab && !IGuildManager::Get().isJoined();
        tabCtrl->Setup(tab, Tr(titles[tab]), isLocked ? TabState::Lock : TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                ShowTab(idx);
            else if (state == TabState::Lock)
                talk::ShowBox({}, Tr("왕국채팅_조건"));
        });
    }
}

// Lines of a tab that shows count as read; those of the others are counted as unread.
static void CountOthers(ChatTabType type, bool isShown)
{
    if (isShown)
        IChatManager::Get().PauseChatCounting(type);
    else
        IChatManager::Get().ResumeChatCounting(type);
}

void ChatMainUi::ShowTab(int tab)
{
    GeneralOption::Get().lastChatTabIdx = tab;    // where the window opens the next time
    CountOthers(ChatTabType::Guild, tab == GuildTab);
    CountOthers(ChatTabType::Whisper, tab == WhisperTab);
    _inputObj->SetActive(tab != SystemTab && tab != BlockListTab);
    _channelButton->SetActive(tab == DefaultTab);
    _whisperTarget->SetActive(tab == WhisperTab);
    if (tab == BlockListTab)
        ShowBlockList();
    else
        LoadFeed(tab);
}

void ChatMainUi::LoadFeed(int tab)
{
    // What the feed already holds is drawn at once, and drawn again when the reply has come.
    ShowFeed(tab);
    if (_feeds[tab].isLoaded && !_feeds[tab].GetLines().empty())    // others may have spoken before
        return;
    talk::Send(*this, NetChatList(_feeds[tab].type, 0, GetNoticeIds()), [this, tab](const FindChatResult& result) {
        ProcessFindChatResult(tab, result);
        // The lines are stored in their feed by now. Drawing them after the player has moved on
        // would replace the list of another tab.
        if (tabCtrl->GetCurrIdx() != tab)
            return;
        RegisterNewest(tab, result);
        ShowFeed(tab);
        if (tab == DefaultTab)
            talk::Toast(Tr("채팅_채널_입장", NetLogic::activeChannel));
    });
}

void ChatMainUi::RegisterNewest(int tab, const FindChatResult& result) const
{
    if (result.chats.empty())
        return;
    if (tab == WhisperTab)
        IChatManager::Get().RegisterLastWhisperChatId(result.chats.back()->id);
    else if (tab == GuildTab)
        IChatManager::Get().RegisterLastGuildChatId(result.chats.back()->id);
}

void ChatMainUi::ShowFeed(int tab)
{
    _feeds[tab].ShowIn(*listView, [this](int index) { OnClickChatEntry(index); });
}

void ChatMainUi::ShowBlockList()
{
    const auto update = [](Object& entry, int index) {
        // Fetched anew for each row, because the block list may have changed since the row count
        // was given to Init.
        const std::vector<BlockedPlayer>& players = IChatManager::Get().GetBlockedPlayers();
        if (index >= 0 && index < int(players.size()))
            layouts::FindPart<ChatEntryUiCtrl>(entry)->UpdateWithBlockedPlayer(players[size_t(index)]);
    };
    listView->Init(int(IChatManager::Get().GetBlockedPlayers().size()), 0, update, {},
        [this](Object&, int index) { OnClickChatEntry(index); });
}

void ChatMainUi::RefreshList()
{
    const int tab = tabCtrl->GetCurrIdx();
    if (tab == BlockListTab)
        ShowBlockList();
    else if (GetFeed(tab))
        ShowFeed(tab);
}

// ---- Lines ----

int ChatMainUi::ProcessFindChatResult(int tab, const FindChatResult& result)
{
    _channelLabel->SetText(std::to_string(NetLogic::activeChannel));
    // A reply without notices leaves the known ones in place; their ids go along with the next
    // request.
    if (!result.notices.empty())
        _notices = result.notices;
    _feeds[tab].isLoaded = true;
    return _feeds[tab].AddOlder(result.chats);
}

std::vector<int64_t> ChatMainUi::GetNoticeIds() const
{
    std::vector<int64_t> ids;
    for (const Notice& notice : _notices)
        ids.push_back(notice.id);
    return ids;
}

void ChatMainUi::OnChatHandler(const NetResponseData& push)
{
    const std::shared_ptr<Chat> chat = push.ToObj<ChatProto>().chat;
    if (!chat)
        return;
    // A type without a feed of its own lands in the channel's, whose Belongs accepts any type.
    const auto own = std::ranges::find(_feeds, ChatType(chat->type), &ChatFeed::type);
    ChatFeed& feed = own == std::end(_feeds) ? _feeds[DefaultTab] : *own;
    // Add runs first, so that lines for tabs not on show are stored too. ShowNewest reads the last
    // line of the feed, so it may run just after Add has returned true.
    if (feed.Add(chat) && &feed == GetFeed(tabCtrl->GetCurrIdx()))
        feed.ShowNewest(*listView);
}

// Whoever pulls the list beyond its oldest line gets older ones.
void ChatMainUi::OnUpdate()
{
    const int tab = tabCtrl->GetCurrIdx();
    const ChatFeed* feed = GetFeed(tab);
    // IsWaiting keeps a long pull from asking for the same page again before the reply is there.
    if (!feed || feed->GetLines().empty() || feed->isComplete || IsWaiting() || !ChatFeed::IsPulledDown(*listView))
        return;
    talk::Send(*this, NetChatList(feed->type, feed->GetOldestId(), GetNoticeIds()), [this, tab](const FindChatResult& result) {
        const int added = ProcessFindChatResult(tab, result);
        // added leaves out the lines of blocked writers, so the list grows by just the rows that
        // the feed can fill.
        if (added > 0 && tabCtrl->GetCurrIdx() == tab)
            listView->AddPrevEntry(added);
    });
}

// ---- News ----

void ChatMainUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every100ms)
        return;
    UpdateUnreadCounts();
    // The label is left alone while a request is under way; a feed's reply sets it in
    // ProcessFindChatResult.
    if (!IsWaiting())
        _channelLabel->SetText(std::to_string(NetLogic::activeChannel));
}

void ChatMainUi::UpdateUnreadCounts()
{
    IChatManager& state = IChatManager::Get();
    if (tabCtrl->GetCurrIdx() == WhisperTab)
        state.TrySaveLastWhisperChatId();
    else if (tabCtrl->GetCurrIdx() == GuildTab)
        state.TrySaveLastGuildChatId();
    const auto show = [](const Ref<Object>& root, const Ref<UILabel>& label, int count) {
        root->SetActive(count > 0);
        label->SetText(std::to_string(count));
    };
    show(_guildUnreadCntRoot, _guildUnreadCnt, state.GetUnreadGuildChatCount());
    show(_whisperUnreadCntRoot, _whisperUnreadCnt, state.GetUnreadWhisperCount());
}

void ChatMainUi::OnClickNoticeBt()
{
    _expandBt->SetText(Tr("공지"));
    _noticeArea->SetActive(!_noticeArea->IsActiveSelf());
    if (_noticeArea->IsActiveSelf())
        ShowNotices();
}

void ChatMainUi::ShowNotices()
{
    // Notices are stored oldest first and shown newest first: with five notices and three labels,
    // indices 4, 3 and 2 appear. Labels left over are blanked.
    for (size_t i = 0; i < _noticeLabels.size(); i++)
        _noticeLabels[i]->SetText(i < _notices.size() ? _notices[_notices.size() - 1 - i].text : "");
    if (_notices.empty())
        _noticeLabels[0]->SetText(Tr("공지_없음"));
}

void ChatMainUi::OnClickHelpBt()
{
    Open(NormalHelpPopupUiParam{.title = Tr("레이드_공략_도움말"), .text = Tr("추후_구현_예정")});
}
