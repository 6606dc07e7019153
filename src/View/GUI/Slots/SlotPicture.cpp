/*
 * Sizes a slot's picture either to its frame or back to the size it had at first.
 */
#include "View/GUI/Slots/SlotPicture.h"

COMPONENT(SlotPicture)

void SlotPicture::Fit(const Ref<UITexture>& picture, const Ref<UISprite>& frame, bool isFigure)
{
    constexpr int line = 3;    // of the frame
    const Ref<SlotPicture> fit = picture->GetObject().Get<SlotPicture>();
    if (!fit || !frame)
        return;
    // Remembered once, before a figure can overwrite it; a width of 0 means not yet.
    if (fit->_itemSize.first == 0)
        fit->_itemSize = {picture->GetWidth(), picture->GetHeight()};
    if (isFigure)
        picture->SetSize(frame->GetWidth() - 2 * line, frame->GetHeight() - 2 * line);
    else
        picture->SetSize(fit->_itemSize.first, fit->_itemSize.second);
}
