#include "View/GUI/Controls/UITweenStartOnce.h"

COMPONENT(UITweenStartOnce)

void UITweenStartOnce::OnEnabled()
{
    for (const Ref<UITweener>& tweener : _tweeners) {
        if (!tweener)
            continue;
        tweener->ResetToBeginning();
        tweener->SetEnabled(true);
    }
}
