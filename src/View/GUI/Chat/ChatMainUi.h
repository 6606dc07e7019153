#pragma once
#include "Engine/Ui/UIInput.h"
#include "Protocol/ChatCommands.h"
#include "View/GUI/Chat/ChatFeed.h"
#include "View/GUI/Chat/ChatParams.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

struct NetResponseData;
struct RankedPlayer;
struct UserInfoPopupUiParam;

// The chat window beside whatever is open: lines of the channel, whispers, the kingdom's and the system's, and whom the player
// blocks. Every opening asks the server for the last lines anew.
class ChatMainUi : public UiCtrlT<ChatUiParam> {
public:
    static void ToggleChatUi(const ChatUiParam& param = {});
    static void ShowChatUi(bool show);
    static void Whisper(const std::string& name);    // opens it, if it isn't open, and begins a line to him

    // Buttons
    void AddChatByInput();
    void OnClickWhisperBt();
    void OnClickChannelBt();
    void OnClickChatFilterBt();
    void OnClickNoticeBt();
    void OnClickHelpBt();

    void WhisperTo(const std::string& name);    // begins a line to him
    void RefreshList();

    void OnInit() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;

private:
    enum Tab { DefaultTab, WhisperTab, GuildTab, SystemTab, BlockListTab };

    void SetupTabs();
    void ShowTab(int tab);
    ChatFeed* GetFeed(int tab) { return tab >= 0 && tab < int(std::size(_feeds)) ? &_feeds[tab] : nullptr; }
    void LoadFeed(int tab);
    void ShowFeed(int tab);
    void ShowBlockList();
    int ProcessFindChatResult(int tab, const FindChatResult& result);
    void RegisterNewest(int tab, const FindChatResult& result) const;
    std::vector<int64_t> GetNoticeIds() const;
    void OnChatHandler(const NetResponseData& push);
    void UpdateUnreadCounts();
    void ShowNotices();

    void ChangeChannel(int channel);
    void ChangeFilter(const ChatFilterPopupUiResult& filter);
    void SendWhisper(std::string_view toAndText);
    void OnClickChatEntry(int index);
    void OpenLink(const Chat& chat);
    void OpenWriter(int64_t uid, const std::string& name);
    UserInfoPopupUiParam MakeWriterParam(int64_t uid, const std::string& name, const RankedPlayer& user);
    void ToggleBlock(UiCtrl& popup, int64_t uid, const std::string& name);

    Ref<TabCtrl> tabCtrl;
    Ref<UIListView> listView;
    Ref<UIInput> _input, _whisperInput;
    Ref<UILabel> _channelLabel, _expandBt, _guildUnreadCnt, _whisperUnreadCnt;
    std::vector<Ref<UILabel>> _noticeLabels;
    Ref<Object> _channelButton, _whisperTarget, _noticeArea, _inputObj, _guildUnreadCntRoot, _whisperUnreadCntRoot;

    ChatFeed _feeds[4] = {ChatFeed(ChatType::Channel), ChatFeed(ChatType::Whisper), ChatFeed(ChatType::Group),
        ChatFeed(ChatType::Ticker)};    // by tab
    std::vector<Notice> _notices;       // the oldest first
    std::string _nickName;              // who was whispered to last
    Ref<Object> _guildChat;             // hidden while this window is open
    FIELDS_ON(ChatMainUi, UiCtrl, tabCtrl, listView, _input, _whisperInput, _channelLabel, _expandBt, _guildUnreadCnt,
        _whisperUnreadCnt, _noticeLabels, _channelButton, _whisperTarget, _noticeArea, _inputObj, _guildUnreadCntRoot,
        _whisperUnreadCntRoot)
    METHODS(ChatMainUi, AddChatByInput, OnClickWhisperBt, OnClickChannelBt, OnClickChatFilterBt, OnClickNoticeBt, OnClickHelpBt)
};
