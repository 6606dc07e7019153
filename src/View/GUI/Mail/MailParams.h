#pragma once
#include "Ports/UiParam.h"

#include <memory>

class MailReadPageUi;
struct Mail;

// An open letter.
struct MailContextPopupUiParam : UiParam {
    Ref<MailReadPageUi> parent;    // does what the buttons say
    std::shared_ptr<Mail> mail;
    std::string body;
};

// A gift that leaves the player a choice: the items that he may choose from.
struct HeroChoicePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::HeroChoicePopupUi;
    std::shared_ptr<Mail> mail;
    std::vector<int> itemIds;
};
struct GearChoicePopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GearChoicePopupUi;
    std::shared_ptr<Mail> mail;
    std::vector<int> itemIds;
};

// Asks before the choice is final, and takes the gift then. "Ok": the player has it.
struct ItemChoiceConfirmPopupUiParam : UiParam {
    std::shared_ptr<Mail> mail;
    int itemId = 0;    // of a hero or of a piece of gear
};
struct HeroChoiceConfirmPopupUiParam : ItemChoiceConfirmPopupUiParam {
    static constexpr UiId screen = UiId::HeroChoiceConfirmPopupUi;
};
struct GearChoiceConfirmPopupUiParam : ItemChoiceConfirmPopupUiParam {
    static constexpr UiId screen = UiId::GearChoiceConfirmPopupUi;
};
