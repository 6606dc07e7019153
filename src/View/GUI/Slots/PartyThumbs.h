#pragma once
#include "Ports/Party.h"
#include "View/GUI/Slots/HeroThumbUi.h"

// A party in a row of portraits: four heroes, then the guardian.
namespace partyThumbs {
    void Show(const std::vector<Ref<HeroThumbUi>>& thumbs, const Party& party);
}
