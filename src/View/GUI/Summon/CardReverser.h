#pragma once
#include "Engine/Ui/UISprite.h"

ENUM(CardSide, int, front = 1, back)

// Turns a card over: a clip moves `_delta` from 1, where it lies on its first side, to -1 or back.
class CardReverser : public Component {
public:
    bool IsFront() const { return _front->GetObject().IsActiveSelf(); }

    void OnEnabled() override { Show(); }
    void OnLateFrame() override { Show(); }

private:
    void Show();

    Ref<UISprite> _front, _back;
    float _delta = 1;
    CardSide _initSide = CardSide::front;
    FIELDS_ON(CardReverser, Component, _front, _back, _delta, _initSide)
};
