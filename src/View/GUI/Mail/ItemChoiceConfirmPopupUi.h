#pragma once
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

// Asks whether the player wants the hero or the piece of gear that he has chosen, and takes the gift then.
class ItemChoiceConfirmPopupUi : public UiCtrlT<ItemChoiceConfirmPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnClickOk();

private:
    struct OptDesc {
        Ref<UILabel> name, value;
        FIELDS(OptDesc, name, value)
    };
    void ShowGear(const ItemDef& gear);
    void ShowHero(const CharacterDef& hero);

    Ref<RewardEntryUiCtrl> _product;
    Ref<UILabel> _name, _have, _desc, _confirmMsg;
    Ref<Object> _infosGearItem;
    std::vector<OptDesc> _opts;
    FIELDS_ON(ItemChoiceConfirmPopupUi, UiCtrl, _product, _name, _have, _desc, _confirmMsg, _infosGearItem, _opts)
    METHODS(ItemChoiceConfirmPopupUi, OnClickOk)
};
