#pragma once
#include <string>

struct ShopProduct;

// Prices in money, as the shops of the player's region write them: won with the tax, or dollars.
namespace priceText {
    std::string GetUnit();
    std::string Get(int won, float dollars);
    std::string GetWithUnit(int won, float dollars);
    std::string GetInStore(const ShopProduct& product);    // as the phone's store writes it; empty while unknown
    std::string GetFor(const ShopProduct& product);        // that, or as the game's shops write it
}
