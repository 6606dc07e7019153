#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Shows a new player what the last day on his attendance board brings, and leads there.
class ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl : public UiCtrl {
public:
    void OnClickGoAttentionBt();

    void OnInit() override;

private:
    Ref<UITexture> _title;
    Ref<UILabel> _sign0, _sign1, _etcSentence;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    FIELDS_ON(ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl, UiCtrl, _title, _sign0, _sign1, _etcSentence, _entries)
    METHODS(ChargingEventsNewUsrAttentionGiftBoxPopUpUiCtrl, OnClickGoAttentionBt)
};
