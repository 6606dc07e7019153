/*
 * Collects the CharExp items by scanning the whole table at each call; CharExpIncome is another
 * use and is left out.
 */
#include "DB/StockItemDB.h"

#include "DB/OpenTable.h"

TABLE(StockItemDB)

std::vector<const StockItemDef*> StockItemDB::FindExpItemDef()
{
    std::vector<const StockItemDef*> found;
    for (const StockItemDef* def : GetAllDefs())
        if (def->useType == StockItemUseType::CharExp)
            found.push_back(def);
    return found;
}
