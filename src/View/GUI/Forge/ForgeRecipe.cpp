#include "View/GUI/Forge/ForgeRecipe.h"

#include "DB/I18N.h"
#include "DB/ItemAlchemyDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

static std::vector<ReelMaterialQuantity> Needed(std::span<const ReelMaterialQuantity> materials)
{
    std::vector<ReelMaterialQuantity> needed;
    std::ranges::copy_if(materials, std::back_inserter(needed), [](const auto& material) { return material.cnt > 0; });
    return needed;
}

ForgeRecipe ForgeRecipe::Of(IItem& item)
{
    ForgeRecipe recipe;
    const ItemDef& def = ItemDB::Get().GetDef(item.itemId);
    if (const ItemAlchemyDef* alchemy = ItemAlchemyDB::Get().FindDef(item.itemId)) {
        recipe = {Kind::Alchemy, alchemy->goldCost, Needed(alchemy->materials), {}, {}};
        for (size_t i = 0; i < std::min(alchemy->alchemyIds.size(), alchemy->alchemyProbs.size()); i++)
            if (alchemy->alchemyIds[i] != item.itemId && ItemDB::Get().FindDef(alchemy->alchemyIds[i])) {
                recipe.results.push_back(alchemy->alchemyIds[i]);
                recipe.chances.push_back(alchemy->alchemyProbs[i]);
            }
    } else if (const ItemCraftDef* craft = ItemCraftDB::Get().FindDef(item.itemId)) {
        recipe = {Kind::Craft, craft->goldCost, Needed(craft->materials), {}, {}};
        std::ranges::copy_if(
            craft->craftIds, std::back_inserter(recipe.results), [](int id) { return ItemDB::Get().FindDef(id) != nullptr; });
    } else {
        recipe = {Kind::Refine, def.goldCost, Needed(def.evolveMtrls), {}, {}};
        if (def.evolve != 0 && ItemDB::Get().FindDef(def.evolveIds))
            recipe.results = {def.evolveIds};
    }
    return recipe;
}

std::string ForgeRecipe::GetTitle() const
{
    return Tr(kind == Kind::Alchemy ? "연금술" : kind == Kind::Craft ? "장비_제작" : "제련");
}

std::string ForgeRecipe::GetObstacle(IItem& item) const
{
    const ItemDef& def = ItemDB::Get().GetDef(item.itemId);
    const int corpsLevel = IPlayerManager::Get().GetPlayerData().lv + 1;
    if (kind == Kind::Refine && results.empty())
        return Tr("최대_제련레벨_알림");
    if (kind == Kind::Refine && corpsLevel < def.evolveLegionLv1B)
        return Tr("군단레벨_경고", def.evolveLegionLv1B);
    if (item.lv < def.evoleRequireLv)
        return Tr("최대_강화_단계가_아닙니다");
    const bool isShort = std::ranges::any_of(materials, [](const ReelMaterialQuantity& material) {
        return IItemManager::Get().GetStackItemQuantity(material.itemId) < material.cnt;
    });
    return isShort && kind == Kind::Refine ? Tr("재료가_부족합니다") : "";
}
