/*
 * Declares the channel and filter popups, which get their parameters through UiCtrlT and answer
 * through Close.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Chat/ChatParams.h"
#include "View/GUI/Controls/UISmartTab.h"

class ChatChannelPopupUi : public UiCtrlT<ChatChannelPopupUiParam> {
public:
    // Closes the popup in any case, with a result only for another channel within the range.
    void OnChangedChannel();
    void OnTest() override;
    void OnInit() override;

private:
    Ref<UILabel> _channelRange;
    Ref<UIInput> _channelInput;
    FIELDS_ON(ChatChannelPopupUi, UiCtrl, _channelRange, _channelInput)
    METHODS(ChatChannelPopupUi, OnChangedChannel)
};

// One language, or everybody.
class ChatFilterPopupUi : public UiCtrlT<ChatFilterPopupUiParam> {
public:
    // Flips the button only; the choice counts once OnClickOkBt reads it.
    void OnClickAllViewBt();
    void OnClickOkBt();
    void OnInit() override;

private:
    Ref<UISmartTab> _languageRadio;
    Ref<UISmartButton> _showAllChatBt;
    FIELDS_ON(ChatFilterPopupUi, UiCtrl, _languageRadio, _showAllChatBt)
    METHODS(ChatFilterPopupUi, OnClickAllViewBt, OnClickOkBt)
};
