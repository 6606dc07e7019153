#pragma once
#include <string>

struct ShopProduct;

// Prices in money, as the shops of the player's region write them: won with the tax, or dollars.
namespace priceText {
    enum class HalfWon { Round, Write, Cut };    // what becomes of the half that the tax may bring

    std::string GetUnit();
    std::string GetWithUnit(int won, float dollars, HalfWon half = HalfWon::Round);
    std::string GetInStore(const ShopProduct& product);    // as the phone's store writes it; empty while unknown
    std::string GetFor(const ShopProduct& product);        // that, or as the game's shops write it
}
