/*
 * Places an icon left of its parent label's printed text in each late frame, and moves a centred
 * label right by half the icon's space.
 */
#include "View/GUI/Controls/BesideText.h"

#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"

COMPONENT(BesideText)

void BesideText::ShiftLabel(float shift)
{
    if (shift == _shift)
        return;
    Object& label = *GetObject().GetParent();
    // Adds only the difference, so the label's own place need not be stored: from 20 to 26 it
    // moves by 6, and a shift of 0 undoes it all.
    label.SetLocalPosition(label.GetLocalPosition() + Vec3{shift - _shift, 0, 0});
    _shift = shift;
}

void BesideText::OnLateFrame()
{
    const Ref<UIWidget> icon = GetObject().Get<UIWidget>();
    const Ref<UILabel> label = GetObject().GetParent()->Get<UILabel>();
    if (!icon || !label)
        return;
    const auto* sprite = dynamic_cast<const UISprite*>(icon.Get());
    const bool isEmpty = sprite && sprite->GetSpriteName().empty();
    const float space = isEmpty ? 0 : float(icon->GetWidth()) + gap;

    ShiftLabel(label->GetPivot() == Pivot::Center ? space / 2 : 0);

    const Rect rect = label->GetDrawingRect();
    // With x -100, width 200, 80 printed and offset 0.5, the letters start at -40.
    const float start = rect.x + (rect.width - label->GetPrintedSize().x) * label->GetPivotOffset().x;
    const Vec3 place{start - space + float(icon->GetWidth()) * icon->GetPivotOffset().x, rect.y + rect.height / 2, 0};
    if (place != GetObject().GetLocalPosition())
        GetObject().SetLocalPosition(place);
}
