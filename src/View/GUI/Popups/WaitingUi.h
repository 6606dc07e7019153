#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Base/UiCtrl.h"

// Turns while the server is asked, and counts the seconds. A quick answer comes before it can be seen.
class WaitingUi : public UiCtrl {
public:
    void OnInit() override;
    void OnEnableUI() override;
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override { return EscapeKey::AskToQuit; }

private:
    Ref<UIWidget> _topWidget;
    std::vector<Ref<UISprite>> _pieces;    // light runs along them and fades behind
    Ref<UILabel> _elapsedTime;
    float _barFadeoutTimeScale = 1;     // opacity a second
    float _barRotatingTimeScale = 1;    // turns a second
    float _cursorFadeInDelayTime = 0.1f, _cursorFadeInTimeScale = 1;

    float _localTime = 0, _localTimeSinceEanbled = 0;
    bool _justEnabled = false;
    FIELDS_ON(WaitingUi, UiCtrl, _topWidget, _pieces, _elapsedTime, _barFadeoutTimeScale, _barRotatingTimeScale,
        _cursorFadeInDelayTime, _cursorFadeInTimeScale)
};

// Shows while the client connects to the server, or a store works on a purchase.
class ConnectingUi : public UiCtrl {
public:
    EscapeKey OnEscapeKey() override { return EscapeKey::AskToQuit; }
    FIELDS_ON(ConnectingUi, UiCtrl)
};
