#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"

#include <limits>

class CharacterAgent;

// What a fighter says, in a bubble over his head. The world-space overlays carry it along.
class ActorBalloonUiCtrl : public UiCtrl {
public:
    Ref<CharacterAgent> _agent;    // who says it

    void Show(const std::string& text, const std::string& soundId, float timeout);    // 0: until its screen closes
    void OnTest() override;
    void OnUpdate() override;

private:
    void Reposition();
    int CountSeenLetters(const std::string& text) const;

    Ref<UILabel> _text;
    Ref<UIWidget> _frame, _tail;
    float _timeout = std::numeric_limits<float>::max(), _localTime = 0;
    FIELDS_ON(ActorBalloonUiCtrl, UiCtrl, _text, _frame, _tail)
};
