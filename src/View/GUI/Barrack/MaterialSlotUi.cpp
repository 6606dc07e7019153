/*
 * Fills one material slot and reports whether the player holds enough.
 */
#include "View/GUI/Barrack/MaterialSlotUi.h"

#include "Framework/Text/Format.h"
#include "Logic/Item/ItemUtil.h"

bool MaterialSlotUi::Show(int itemId, int needed, int held) const
{
    // An exact match is enough: 3/3 passes, while 2/3 turns red and shows the plus.
    const bool isEnough = held >= needed;
    button->SetActive(true);
    icon->Setup(Reward(ItemUtil::GetRewardType(itemId), 0, itemId), {.showCount = false});
    icon->EnableTouch(false);    // the button answers
    count->SetText(Format("{0}/{1}", held, needed));
    count->SetColor(Color::Rgb(isEnough ? 0xf4f0e4 : 0xe2605a));
    plus->SetActive(!isEnough);
    return isEnough;
}
