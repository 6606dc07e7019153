#pragma once
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"

#include <utility>

// The picture of a slot. Items lie in its middle; heroes and monsters fill it up to the frame.
class SlotPicture {
public:
    void Fit(UITexture& icon, const Ref<UISprite>& frame, bool isFigure)
    {
        constexpr int line = 3;    // of the frame
        if (_itemSize.first == 0)
            _itemSize = {icon.GetWidth(), icon.GetHeight()};
        const bool fills = isFigure && frame;
        icon.SetSize(fills ? frame->GetWidth() - 2 * line : _itemSize.first,
            fills ? frame->GetHeight() - 2 * line : _itemSize.second);
        icon.round = fills ? 7 : 0;
    }

private:
    std::pair<int, int> _itemSize{};
};
