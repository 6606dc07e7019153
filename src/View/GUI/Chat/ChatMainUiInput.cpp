/*
 * Turns what the player types or picks in the chat window into commands for the server. A typed
 * line passes TakeChatLine first; then a leading '@' makes it a whisper, and otherwise the open
 * tab decides between guild and common chat. Channel and filter are asked for in popups, and the
 * lines in the server's answer replace the stored feeds. Such an answer comes later, so its
 * handler asks again which tab is open before it draws.
 */
#include "DB/I18N.h"
#include "Entity/ServerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/NetLogic.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "View/GUI/Chat/ChatWriting.h"

// What the player writes, and to whom.

static std::string_view Trim(std::string_view text)
{
    // Text of nothing but spaces gives npos, on which substr would throw, hence the empty view.
    // For "  hi " first is 2 and the last letter is at 3, so 3 - 2 + 1 = 2 letters remain.
    const size_t first = text.find_first_not_of(' ');
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

void ChatMainUi::AddChatByInput()
{
    const std::string text = TakeChatLine(*_input);
    if (text.empty())
        return;
    // Tested before the tab, so a whisper can be written from any of them. The views point into
    // `text`, which must outlive the call.
    if (Trim(text).starts_with('@'))
        return SendWhisper(Trim(text).substr(1));
    if (tabCtrl->GetCurrIdx() == GuildTab)
        SendChatLine(*_input, NetChatGuild(text));
    else if (tabCtrl->GetCurrIdx() == DefaultTab)
        SendChatLine(*_input, NetChat(text));
}

// "Kay see you at nine". The input then waits for the next line to him.
void ChatMainUi::SendWhisper(std::string_view toAndText)
{
    // In "Kay hello" the space is at 3, so `to` is "Kay". Without a space, find gives npos and min
    // cuts it to the size: the text is then empty and nothing is sent.
    const size_t end = std::min(toAndText.find(' '), toAndText.size());
    const std::string_view to = toAndText.substr(0, end), text = toAndText.substr(end);
    if (to.empty() || Trim(text).empty())
        return;
    SendChatLine(*_input, NetChatWhisper(std::string(to), std::string(text)), _nickName.empty() ? "" : "@" + _nickName + " ",
        &NetChatWhisper::DefaultErrorProcess);
}

void ChatMainUi::OnClickWhisperBt()
{
    // With an empty name field the click only puts the last name back; the next click takes it.
    if (_whisperInput->GetValue().empty())
        return _whisperInput->SetValue(_nickName);
    _nickName = _whisperInput->GetValue();
    _input->SetValue("@" + _nickName + " ");
    _whisperInput->SetValue("");
}

void ChatMainUi::WhisperTo(const std::string& name)
{
    // The '@' is what AddChatByInput goes by, not the tab.
    _input->SetValue("@" + name + " ");
    tabCtrl->Show(WhisperTab);
}

// ---- Channel and filter ----

void ChatMainUi::OnClickChannelBt()
{
    const int channelCnt = IPlayerManager::Get().GetServerStatus().chatChannelCnt;
    // A count of zero or less gives no usable limit, so 100 stands in for it.
    const ChatChannelPopupUiParam param{
        .beginChannel = 1, .endChannel = channelCnt > 0 ? channelCnt : 100, .currentChannel = NetLogic::activeChannel};
    Open(param, [this](const ChatChannelPopupUiResult& result) {
        if (result.btId == ButtonId::Ok)
            ChangeChannel(result.channel);
    });
}

// The number stays as it was if the server says no.
void ChatMainUi::ChangeChannel(int channel)
{
    _channelLabel->SetText(std::to_string(channel));
    talk::Send(*this, NetChatChannel(channel), [this](const FindChatResult& result) {
        // The old lines stay until the answer is there.
        _feeds[DefaultTab].Clear();
        ProcessFindChatResult(DefaultTab, result);
        if (tabCtrl->GetCurrIdx() == DefaultTab)
            ShowFeed(DefaultTab);
    });
}

void ChatMainUi::OnClickChatFilterBt()
{
    Open(ChatFilterPopupUiParam(), [this](const ChatFilterPopupUiResult& result) {
        if (result.btId == ButtonId::Ok)
            ChangeFilter(result);
    });
}

void ChatMainUi::ChangeFilter(const ChatFilterPopupUiResult& filter)
{
    // Kept for the answer, since the player may open another tab meanwhile. The check below also
    // guards the index into _feeds.
    const int tab = tabCtrl->GetCurrIdx();
    if (tab < DefaultTab || tab > GuildTab)
        return QvDebug::Error(Format("Invalid ChatType. (tabCtrl.currIdx : {0})", tab));
    const NetSetChatFilter command(filter.isShowAllChat, int(filter.language), _feeds[tab].type);
    talk::Send(*this, command, [this, tab](const FindChatResult& result) {
        // The filter holds for all three feeds, but the answer has lines for `tab` alone. If the
        // player went from DefaultTab to GuildTab meanwhile, the guild feed is now empty and is
        // loaded by itself.
        for (const int changed : {DefaultTab, WhisperTab, GuildTab})
            _feeds[changed].Clear();
        ProcessFindChatResult(tab, result);
        const int shown = tabCtrl->GetCurrIdx();
        if (shown == tab)
            ShowFeed(tab);
        else if (GetFeed(shown))
            LoadFeed(shown);
    });
}
