/*
 * Picks products out of the shop table: those of one type, the free ones, or the paid one that
 * belongs to a free one. Free and paid products are linked only through the stock item of their
 * first reward. The results point to the table's own definitions and are not copies.
 */
#include "DB/ShopDB.h"

#include "DB/OpenTable.h"
#include "DB/StockItemDB.h"

#include <algorithm>

TABLE(ShopDB)

static bool IsFree(const ShopDef& product)
{
    // Only the first price counts. A product without a price list is not free.
    const auto price = product.priceRewards();
    return !price.empty() && price[0].quantity == 0;
}

static const StockItemDef* FindStock(const ShopDef& product)
{
    const auto rewards = product.rewards();
    return rewards.empty() ? nullptr : StockItemDB::Get().FindDef(rewards[0].sheetId);
}

std::vector<const ShopDef*> ShopDB::GetAllShopDefsForProductType(ShopProductType type)
{
    std::vector<const ShopDef*> products;
    std::ranges::copy_if(
        GetAllDefs(), std::back_inserter(products), [&](const ShopDef* product) { return product->type == type; });
    // Stable, so products with the same sortKey keep the order of GetAllDefs.
    std::ranges::stable_sort(products, {}, &ShopDef::sortKey);
    return products;
}

std::vector<const ShopDef*> ShopDB::GetAllFreeStocks()
{
    std::vector<const ShopDef*> products;
    std::ranges::copy_if(GetAllDefs(), std::back_inserter(products), [](const ShopDef* product) { return IsFree(*product); });
    return products;
}

const ShopDef& ShopDB::FindPayStockFromFreeStock(int stockId)
{
    const ShopDef& product = GetDef(stockId);
    // A product that already costs something is its own answer.
    if (!IsFree(product))
        return product;
    // A free product must have a reward here, or at(0) throws. Two stock items match when both
    // useType and useParam agree, and the first paid match wins.
    const StockItemDef& wanted = StockItemDB::Get().GetDef(product.rewards().at(0).sheetId);
    for (const ShopDef* other : GetAllDefs())
        if (!IsFree(*other))
            if (const StockItemDef* stock = FindStock(*other))
                if (stock->useType == wanted.useType && stock->useParam == wanted.useParam)
                    return *other;
    return product;
}
