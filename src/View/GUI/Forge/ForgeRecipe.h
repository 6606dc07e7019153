#pragma once
#include "DB/ItemDef.h"
#include "Entity/Item.h"

// What a finished piece of gear can turn into, and for what. Alchemy may fail, crafting and refining never do.
struct ForgeRecipe {
    enum class Kind { Refine, Craft, Alchemy };
    Kind kind{};
    int goldCost = 0;
    std::vector<ReelMaterialQuantity> materials;
    std::vector<int> results;    // without the piece itself
    std::vector<int> chances;    // of each; none: it is certain

    static ForgeRecipe Of(IItem& item);
    std::string GetTitle() const;
    std::string GetObstacle(IItem& item) const;    // why not, as players read it
};
