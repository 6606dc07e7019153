#pragma once
#include "Engine/Base/Ref.h"

class UISprite;

namespace ArenaUtil {
    // The emblem of an arena tier: its metal, and above that the class.
    void SetTierEmblemSprites(int tierId, bool isChampion, const Ref<UISprite>& outer, const Ref<UISprite>& inner);
}
