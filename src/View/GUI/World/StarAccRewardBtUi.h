#pragma once
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITweener.h"
#include "View/GUI/Controls/UISmartButton.h"

// A reward box on the way to all stars of a chapter, or to the end of an event.
class StarAccRewardBtUi : public Component {
public:
    enum class State { Done, Resolved, Unsettled };    // taken, to be taken, still to be earned

    void Setup(int index, State state, int questId);    // index 0 to 2: wood, silver, gold
    void SetClickHandler(std::function<void(int index, int questId)> onClick);

private:
    Ref<UISprite> _boxSp;
    Ref<UISmartButton> _button;
    Ref<Object> _effectGo;
    Ref<UITweener> _shakeTween;
    int _index = 0, _questId = 0;
    FIELDS_ON(StarAccRewardBtUi, Component, _boxSp, _button)
    MAYBE(StarAccRewardBtUi, _effectGo, _shakeTween)
};
