/*
 * Starts the text at the frame's right edge, moves it left on each update, and closes once its
 * right end has passed the frame's left edge.
 */
#include "View/GUI/GmsUi/GmsUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"

COMPONENT(GmsUiCtrl)

enum Corner { BottomLeft, TopLeft, TopRight, BottomRight };

void GmsUiCtrl::OnTest() { SetUiParam(GmsUiParam{.text = Tr("견본왕국_대화3"), .tickerId = 1}); }

void GmsUiCtrl::OnInit()
{
    _text->SetText(_uiParam->text);
    Vec3 place = _text->GetObject().GetLocalPosition();
    place.x = _frame->GetLocalCorners()[TopRight].x;
    _text->GetObject().SetLocalPosition(place);
}

void GmsUiCtrl::OnUpdate()
{
    Object& text = _text->GetObject();
    // Scaled by game time: at _xDelta 10, a delta of 0.5 moves it 5 units.
    text.SetLocalPosition(text.GetLocalPosition() - Vec3{_xDelta * clocks.gameDelta, 0, 0});
    if (_text->GetWorldCorners()[TopRight].x < _frame->GetWorldCorners()[BottomLeft].x)
        Close();
}
