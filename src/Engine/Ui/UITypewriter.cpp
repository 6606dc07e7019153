/*
 * Raises the label's count of visible letters by real time until all show. Finish, called by
 * OnFrame at the end or from outside, lifts the limit and runs onFinished once per typing.
 */
#include "Engine/Ui/UITypewriter.h"

#include "Engine/Scene/Clocks.h"

COMPONENT(UITypewriter)

void UITypewriter::OnEnabled() { ResetToBeginning(); }

void UITypewriter::ResetToBeginning()
{
    _shown = 0;
    _isTyping = true;
    if (const Ref<UILabel> label = GetObject().Get<UILabel>())
        label->SetVisibleChars(0);
}

void UITypewriter::Finish()
{
    if (!_isTyping)
        return;
    _isTyping = false;
    if (const Ref<UILabel> label = GetObject().Get<UILabel>())
        label->SetVisibleChars(-1);
    onFinished.Run();
}

void UITypewriter::OnFrame()
{
    const Ref<UILabel> label = GetObject().Get<UILabel>();
    if (!_isTyping || !label)
        return;
    // Keeps fractions: 30 letters a second add only 0.5 in a 60th of a second.
    _shown += charsPerSecond * clocks.unscaledDelta;
    if (int(_shown) >= label->CountLetters())
        Finish();
    else
        label->SetVisibleChars(int(_shown));
}
