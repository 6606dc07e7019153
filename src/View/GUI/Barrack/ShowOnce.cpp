/*
 * Clones a hidden element under a parent and lets the copy's own fade end its life.
 */
#include "View/GUI/Barrack/ShowOnce.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Tweens.h"

Ref<Object> ShowOnce(const Object& templ, Object& parent)
{
    const Ref<Object> copy = world::Clone(templ, &parent);
    // Without this tween nothing here removes the copy.
    if (const Ref<TweenAlpha> fading = copy->FindDown<TweenAlpha>(true))
        fading->onFinished.Set([copy] { world::Destroy(copy); });
    copy->SetActive(true);
    return copy;
}
