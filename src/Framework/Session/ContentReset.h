#pragma once
#include "Engine/Base/Delegate.h"

#include <array>

// On the way back to the title the client forgets everything that it holds for the session. Whoever holds something takes
// part, each kind at its place in this order:
//   ContentReset::parts[ContentReset::Screens].Add<&GuiManager::ResetContent>(this);
namespace ContentReset {
    enum Part {
        WorldMapButtons,
        Tutorials,
        CommonPools,
        Screens,
        Effects,
        Notices,    // also called before: none may come while the screens close
        RankingBoards,
        EffectPools,
        Tables,
        Logic,
        Bundles,
        Count_
    };
    inline std::array<Event<>, Count_> parts;
}
