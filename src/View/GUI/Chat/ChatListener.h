#pragma once
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"

struct NetResponseData;

// A bar that shows the newest chat line for a while. Unread lines are counted as long as there is one.
class ChatListener : public Component {
public:
    void OnClickBar();    // opens the chat

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void OnChatHandler(const NetResponseData& push);
    void Show();
    void DisableChatBar();

    Ref<Object> _back;
    Ref<UILabel> _label;
    float _showTime = 6;
    std::string saveData;    // the line that has not been shown to its end
    routines::Id _hiding = 0;
    FIELDS_ON(ChatListener, Component, _showTime)
    MAYBE(ChatListener, _back, _label)
    METHODS(ChatListener, OnClickBar)
};
