/*
 * Declares the chat language page, whose buttons and all-on and all-off shortcuts edit one bit
 * mask.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// The languages that the player wants to read in chats.
class GameConfigChatPageUi : public UiCtrl {
public:
    // This also sets the bits of values that have no button here.
    void OnClickAllOn() { SetAll(~0u); }
    void OnClickAllOff() { SetAll(0); }

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnClose() override;

private:
    void OnClickLangBt(size_t index);
    void SetAll(uint32_t bits);

    // In the order of the `languages` array, not by LangType value.
    std::vector<Ref<UISmartButton>> _langButtons;
    bool _deviceModified = false;
    FIELDS_ON(GameConfigChatPageUi, UiCtrl, _langButtons)
    METHODS(GameConfigChatPageUi, OnClickAllOn, OnClickAllOff)
};
