#pragma once
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"

#include <utility>

// On the picture of a slot. Items lie in its middle; heroes and monsters fill it up to the frame.
class SlotPicture : public Component {
public:
    static void Fit(const Ref<UITexture>& picture, const Ref<UISprite>& frame, bool isFigure);

private:
    std::pair<int, int> _itemSize{};
    FIELDS_ON(SlotPicture, Component)
};
