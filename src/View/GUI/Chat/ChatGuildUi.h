/*
 * Declares a chat panel with a small and a large layout that share one feed. Which layout is in
 * use is read from the small panel's own active state, and the list and the input follow from it.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Chat/ChatFeed.h"
#include "View/GUI/Chat/ChatParams.h"
#include "View/GUI/Controls/UIListView.h"

struct NetResponseData;

// What the kingdom talks about, as a part of its lobby: a few lines, or a large panel.
class ChatGuildUi : public UiCtrlT<ChatUiParam> {
public:
    void OnSwitchChatUi() { SwitchChatUi(!IsActiveSmallChatUi()); }
    void OnEnterChatBt();
    void SwitchChatUi(bool activateSmallChatUi);
    bool IsActiveSmallChatUi() const { return _chatGuildSmallUi->IsActiveSelf(); }

    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;

private:
    UIListView& GetList() const { return IsActiveSmallChatUi() ? *_smallListView : *_largeListView; }
    void OnChatHandler(const NetResponseData& push);
    void FlashBalloon();

    // SwitchChatUi sets both, so that just one of the two is active.
    Ref<Object> _chatGuildSmallUi, _chatGuildLargeUi;
    Ref<UIListView> _smallListView, _largeListView;
    Ref<UIInput> _smallInput, _largeInput;
    // Lit by FlashBalloon when a line arrives; an empty vector simply gives no flash.
    std::vector<Ref<Object>> _chatBalloons;
    ChatFeed _guildChats{ChatType::Group};
    FIELDS_ON(ChatGuildUi, UiCtrl, _chatGuildSmallUi, _chatGuildLargeUi, _smallListView, _largeListView)
    MAYBE(ChatGuildUi, _smallInput, _largeInput, _chatBalloons)
    METHODS(ChatGuildUi, OnSwitchChatUi, OnEnterChatBt)
};
