#pragma once
#include "Engine/Ui/UILabel.h"

// A line of a dialog that appears letter by letter. Stopping one completes all that are running.
class DialogLabel : public UILabel {
public:
    static constexpr std::string_view TWEEN_ID = "DialogLabel";

    void SetText(std::string_view dialogText, float timeFactor, std::function<void()> onComplete = {});
    void ClearDialogText();
    int CalcPrintCharCnt();
    bool IsDialogPlaying() const;
    void StopDialogText();    // shows the whole text at once

    void OnUpdateWidget() override;

private:
    std::string _originalText;
    int _currTextLength = 0;
    FIELDS_ON(DialogLabel, UILabel, _originalText, _currTextLength)
};
