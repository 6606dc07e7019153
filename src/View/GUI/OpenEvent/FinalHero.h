#pragma once
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

namespace openEvent {
    // The hero whom soul stones of that kind call: his stone, and his face where there is room for it.
    void ShowHero(RewardEntryUiCtrl& icon, const Ref<UITexture>& face, int soulStoneId);
}
