#pragma once
#include "Ports/MsgBoxType.h"

#include <functional>
#include <string>

// Something is not enough: says what, and leads to where there is more of it if the player wants to. The usual ones: IScreens.
namespace UiUtil {
    void OfferWay(const std::string& text, std::function<void()> go, MsgBoxType type = MsgBoxType::OkCancel);

    // How often it happened counts for the offers that follow.
    constexpr int foodNotEnough = 11, sweepTicketNotEnough = 13, bossTicketNotEnough = 14;
    void CountShortage(int condition);

    // Crystals. A message about the discount that the player has gathered goes with it, and the shop counts his summons anew.
    void GotoRubyShop(const std::string& advancedHeroSummonDiscountMsg);
}
