#pragma once
#include "Engine/Ui/UIEventList.h"
#include "Engine/Ui/UILabel.h"

// Lets the text of the label beside it appear letter by letter, in real time.
class UITypewriter : public Component {
public:
    float charsPerSecond = 30;
    UIEventList onFinished;    // also after Finish()

    void ResetToBeginning();
    void Finish();    // shows the whole text at once
    bool IsTyping() const { return _isTyping; }

    void OnEnabled() override;
    void OnFrame() override;

private:
    float _shown = 0;
    bool _isTyping = false;
    FIELDS_ON(UITypewriter, Component, charsPerSecond, onFinished)
    METHODS(UITypewriter, ResetToBeginning, Finish)
};
