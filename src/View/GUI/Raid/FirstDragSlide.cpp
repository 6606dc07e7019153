#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIDragRelay.h"

// On the group around a list: as soon as somebody drags the list upwards, the tween takes the group to where it has more room. It
// is back whenever the page shows anew.
class FirstDragSlide : public Component {
public:
    void OnEnabled() override
    {
        _isFirstChange = true;
        Slide(false);
        UICamera::onDrag.Add<&FirstDragSlide::OnDrag>(this);
    }
    void OnDisabled() override { UICamera::onDrag.Remove<&FirstDragSlide::OnDrag>(this); }

private:
    void OnDrag(Object* dragged, Vec2 delta)
    {
        if (delta.y > 0 && dragged && dragged->Get<UIDragRelay>() && std::exchange(_isFirstChange, false))
            Slide(true);
    }
    void Slide(bool forward) const
    {
        if (const Ref<TweenPosition> tween = GetObject().Get<TweenPosition>())
            tween->Play(forward);
    }

    bool _isFirstChange = true;
    FIELDS_ON(FirstDragSlide, Component)
};
COMPONENT(FirstDragSlide)
