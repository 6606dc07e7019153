/*
 * Turns drags into a rotation of the shown hero and, with the zoom option on, into a vertical pan;
 * OnFrame passes the advanced angle to the viewer.
 */
#include "View/Model/HeroViewWithViewportDrag.h"

#include "Logic/Option/GeneralOption.h"
#include "View/Model/CharacterModel.h"

COMPONENT(HeroViewWithViewportDrag)

void HeroViewWithViewportDrag::OnDrag(Vec3 delta)
{
    // Sideways movement is subtracted: at a scale of 1, a delta of 10 lowers the wanted angle by
    // 10 degrees.
    _turn.want -= delta.x * _rotationScaler;
    if (heroView && GeneralOption::Get().heroViewZoom)
        heroView->DragVertical(delta.y * _vertPanScaler);
}

void HeroViewWithViewportDrag::OnDragEnd()
{
    _turn.isDragging = false;
    _frameCntOnDragEnd = clocks.frame;
}

void HeroViewWithViewportDrag::OnClick()
{
    if (heroView && _frameCntOnDragEnd != clocks.frame)    // else it was the end of a drag
        heroView->PlayNextAnim();
}

void HeroViewWithViewportDrag::OnFrame()
{
    if (!heroView)
        return;
    if (!(_turned == heroView->GetLoadedModel())) {    // each hero looks at the player first
        _turned = heroView->GetLoadedModel();
        ResetRotation();
    }
    heroView->SetViewParam(0, _turn.Advance());
}
