#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// A material that something takes: how many the player has of how many.
struct MaterialSlotUi {
    Ref<UISmartButton> button;
    Ref<RewardEntryUiCtrl> icon;
    Ref<UILabel> count;
    Ref<Object> plus;    // there are too few
    FIELDS(MaterialSlotUi, button, icon, count, plus)

    bool Show(int itemId, int needed, int held) const;    // whether there are enough
    void Hide() const { button->SetActive(false); }
};
