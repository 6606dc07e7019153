/*
 * Shows the front or the back by the sign of _delta and narrows it by its size, once a frame.
 */
#include "View/GUI/Summon/CardReverser.h"

#include <algorithm>

COMPONENT(CardReverser)

void CardReverser::Show()
{
    _delta = std::clamp(_delta, -1.f, 1.f);
    const bool isFront = (_delta > 0) == (_initSide == CardSide::front);
    _front->SetActive(isFront);
    _back->SetActive(!isFront);
    _front->GetObject().SetLocalScale({_delta, 1, 1});
    _back->GetObject().SetLocalScale({-_delta, 1, 1});
}
