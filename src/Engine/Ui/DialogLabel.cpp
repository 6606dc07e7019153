/*
 * Reveals a text by a tween that counts up the visible characters, which OnUpdateWidget hands to
 * the label. The tweens of all dialog labels share one id, so starting, clearing or stopping one
 * also completes the others.
 */
#include "Engine/Ui/DialogLabel.h"

#include "Engine/Scene/Tween.h"

COMPONENT(DialogLabel)

void DialogLabel::ClearDialogText()
{
    // Comes first, since the tween writes the length that is reset below.
    tweens::CompleteAll(TWEEN_ID);
    _originalText.clear();
    _currTextLength = 0;
    SetVisibleChars(0);
}

void DialogLabel::SetText(std::string_view dialogText, float timeFactor, std::function<void()> onComplete)
{
    ClearDialogText();
    _originalText = texts.translate ? texts.translate(LocalDBType::UI, std::string(dialogText)) : std::string(dialogText);
    UILabel::SetText(_originalText);
    const int count = CalcPrintCharCnt();
    // Time grows with the text: 40 characters at a factor of 0.05 take 2 seconds.
    tweens::Number(Ref<Component>(this), 0, float(count), [this](float length) { _currTextLength = int(length); },
        {.duration = float(count) * timeFactor, .id = std::string(TWEEN_ID), .onComplete = std::move(onComplete)});
}

int DialogLabel::CalcPrintCharCnt()
{
    UpdateLayoutState();
    return TextLayout::CalcPrintCharCnt(_originalText);
}

bool DialogLabel::IsDialogPlaying() const { return tweens::IsRunning(TWEEN_ID); }
void DialogLabel::StopDialogText() { tweens::CompleteAll(TWEEN_ID); }

void DialogLabel::OnUpdateWidget()
{
    UILabel::OnUpdateWidget();
    SetVisibleChars(_currTextLength);
}
