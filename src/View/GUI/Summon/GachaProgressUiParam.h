#pragma once
#include "Entity/Reward.h"
#include "Logic/Common/PriceUnitType.h"
#include "Ports/UiParam.h"

enum class StockItemUseType : int;
struct ShopProduct;

// What a summon has given, card by card.
struct GachaProgressUiParam : UiParam {
    static constexpr UiId screen = UiId::GachaProgressUi;
    // The result's button when another summon's cards replace these.
    static constexpr const char* redo = "redo";
    static Ref<UiCtrl> Show(GachaProgressUiParam cards);    // in place of those that are open

    std::vector<Reward> rewards;                   // one card each, eleven at most
    std::shared_ptr<ShopProduct> product;          // that was bought; null: it can't be done again
    std::shared_ptr<ShopProduct> productSecond;    // that is bought when it is done again
    std::string message;                           // once all cards are open
    StockItemUseType type{};                       // of the ticket that pays for it
    std::function<void()> redoClickCb;

    // Summons for the stones of a job, which can be done again without a product.
    bool gachaStoneRedoProc = false;
    PriceUnitType priceUnitType{};
    int count = 0, price = 0;    // summons, and stones for each
};
