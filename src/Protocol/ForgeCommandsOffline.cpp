/*
 * Works out the outcome of each forge request locally and writes it into the result's change
 * record. Alchemy, crafting, evolving and combining share TurnInto, which gives the gear its new
 * kind and resets level, options and sockets; crafting and evolving then let Protect put chosen
 * sockets back. The order matters: ChangeOf needs an entry for the gear in equipItems, so
 * EvolveItem has to run before it. Rolls come from BattleRandom and ItemUtil, prices from the item
 * tables.
 */
#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/ItemAlchemyDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "DB/MiscDB.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Protocol/ForgeCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <numeric>
#include <span>
#include <utility>

static std::shared_ptr<Item> GetItem(int64_t itemNo) { return IItemManager::Get().GetItem(itemNo); }

namespace {
    // Gold comes in as a positive price and is booked as a negative change. Materials are charged
    // up to the first count of 0, so used slots must come first: of the counts 3, 0, 2 only the 3
    // would be paid.
    void Pay(UnifiedChanged& uc, int gold, std::span<const ReelMaterialQuantity> materials)
    {
        UnifiedChangedUtil::ModifyGold(uc, -gold);
        for (const auto& [itemId, count] : materials) {
            if (count == 0)
                break;
            UnifiedChangedUtil::Pay(uc, itemId, count);
        }
    }

    // The gear must already have an entry in equipItems, since the result of the search is
    // dereferenced directly. Callers see to that by running EvolveItem first.
    GearChange& ChangeOf(UnifiedChanged& uc, const Item& gear)
    {
        return *std::ranges::find(*uc.equipItems, gear.itemNo, &GearChange::itemNo);
    }

    void RollSubOptions(GearChange& change, int itemId)
    {
        // The roll is made on a throwaway item of the wanted kind, and only its option types and
        // values are copied, so the gear itself isn't written to.
        Item rolled;
        rolled.itemId = itemId;
        ItemUtil::RollSubOptions(rolled);
        change.optTypes = rolled.optTypes;
        change.optVals = rolled.optVals;
    }

    // Protected sockets keep their kind, for a few stones.
    void Protect(UnifiedChanged& uc, const Item& gear, const EvolveGearParam& param)
    {
        if (!param.holeIdx || param.itemNo == 0)
            return;
        // Must run after TurnInto: the change then holds the sockets of the new kind, while the
        // gear passed in supplies the old ones. If holes has no value, the loop doesn't start and
        // no stones are taken.
        auto& holes = ChangeOf(uc, gear).holes;
        size_t kept = 0;
        for (size_t i = 0; holes && i < std::min({param.holeIdx->size(), holes->size(), gear.holes.size()}); i++)
            if ((*param.holeIdx)[i] == 1) {
                (*holes)[i] = gear.holes[i];
                kept++;
            }
        // Prices add up socket by socket. If the list were 1, 2, 3, keeping two sockets would take
        // 1 + 2 = 3 stones. Sockets beyond the end of the list add nothing.
        const std::vector<int>& prices = MiscDB::Get().jewelHoleProtectCnt();
        const int stones =
            std::accumulate(prices.begin(), prices.begin() + std::min(std::ssize(prices), std::ptrdiff_t(kept)), 0);
        if (stones > 0)
            UnifiedChangedUtil::RemoveItem(uc, param.itemNo, stones);
    }

    // The gear keeps its number and begins again at its first level, with the options and sockets of the new kind. Its jewels come
    // back.
    void TurnInto(UnifiedChanged& uc, const Item& gear, int newItemId)
    {
        // Runs even if the kind stays the same, so the reply still names the gear, with its old
        // id. Level, options and jewels are then left alone by the return below.
        UnifiedChangedUtil::EvolveItem(uc, gear.itemNo, newItemId);
        if (newItemId == gear.itemId)
            return;
        const GearItemDef* def = GearItemDB::Get().FindDef(newItemId);
        Require(def, "invalid type");
        UnifiedChangedUtil::ModifyItemLvExp(uc, gear.itemNo, 0, 0);
        UnifiedChangedUtil::SetJewels(uc, gear, {});
        // Fetched only after the last helper call on uc, so that the reference isn't held while
        // equipItems may still grow.
        GearChange& change = ChangeOf(uc, gear);
        RollSubOptions(change, newItemId);
        change.holes = {int(def->hole1Type), int(def->hole2Type), int(def->hole3Type)};
        // Not rolled: the main option takes the last entry of its range, and a kind without a
        // range gets no main option in the change.
        if (!def->mainOptValRange.empty())
            change.mainOptVal0 = IntChange{def->mainOptValRange.back()};
        change.skillVal = IntChange{def->GetSkillAttrib().valTo};
    }
}

// Gear grows by the stones of its kind, level by level. Anything else gives experience.
void NetItemEnhance::DoRequestOffline()
{
    const auto item = GetItem(param.itemNo);
    const GearItemDef* gear = GearItemDB::Get().FindDef(item->itemId);
    UnifiedChanged& uc = *result.changed;
    // The entry only shows which way was chosen; how many stones are paid follows from the cost
    // worked out below.
    if (gear && param.matItems.size() == 1 && param.matItems[0].itemId == gear->enhanceItemId) {
        // Covers a single level: gear at level 4 goes to 5. With maxEnhance it is replaced by the
        // cost of all levels that can be reached.
        ItemUtil::EnhanceCost cost{item->lv + 1, gear->enhancePrice, ItemUtil::GetEnhanceMaterialCount(*item)};
        if (param.maxEnhance)
            cost = ItemUtil::CalcMaxEnhanceCost(*item);
        // A cost of no stones means that no level can be gained. This is checked before anything
        // is written to uc.
        Require(cost.materials > 0, "The item {0} cannot be enhanced.", item->itemNo);
        UnifiedChangedUtil::ModifyItemLvExp(uc, item->itemNo, cost.finalLv, 0);
        UnifiedChangedUtil::ModifyGold(uc, -cost.gold);
        return UnifiedChangedUtil::Pay(uc, gear->enhanceItemId, cost.materials);
    }
    ItemUtil::Items materials;
    for (const MaterialItem& material : param.matItems)
        materials.push_back(GetItem(material.itemNo));
    const ItemDef& def = ItemDB::Get().GetDef(item->itemId);
    // All materials are added up first and applied in one go, starting from the item's present
    // level and experience.
    const auto [lv, exp] =
        ItemUtil::CalcItemEnhancedExp(def.type, def.rarity, {item->lv, item->exp}, ItemUtil::CalcMaterialItemsGainExp(materials));
    UnifiedChangedUtil::ModifyItemLvExp(uc, item->itemNo, lv, exp);
    UnifiedChangedUtil::ModifyGold(uc, -ItemUtil::CalcEnhanceGoldCost(*item, int(materials.size())));
    // Each entry takes one piece off its item, however many lie in the stack.
    for (const auto& material : materials)
        UnifiedChangedUtil::RemoveItem(uc, material->itemNo, 1);
}

void NetItemAlchemize::DoRequestOffline()
{
    const auto gear = GetItem(param.gearNo);
    const ItemAlchemyDef& def = ItemAlchemyDB::Get().GetDef(gear->itemId);
    int newItemId = gear->itemId, roll = BattleRandom::GetInt(100);
    // Walks along the odds, taking each one that was missed off the roll. With odds of 20 and 30,
    // a roll of 35 misses the first, becomes 15 and hits the second, as 30 > 15. Rolls from 50 up
    // hit nothing there, and the gear keeps its kind.
    for (size_t i = 0; i < std::min(def.alchemyIds.size(), def.alchemyProbs.size()); roll -= def.alchemyProbs[i++])
        if (def.alchemyProbs[i] > roll) {
            newItemId = def.alchemyIds[i];
            break;
        }
    TurnInto(*result.changed, *gear, newItemId);
    // The price is due whether or not the gear turned into something else.
    Pay(*result.changed, def.goldCost, def.materials);
}

void NetItemCraft::DoRequestOffline()
{
    const auto gear = GetItem(param.gearNo);
    const ItemCraftDef& def = ItemCraftDB::Get().GetDef(gear->itemId);
    // The count also bounds the index drawn below, so the ids above 0 must stand at the front of
    // craftIds, with any empty places after them.
    const auto count = std::ranges::count_if(def.craftIds, [](int id) { return id > 0; });
    Require(count, "Nothing can be crafted from {0}", gear->itemId);
    TurnInto(*result.changed, *gear, def.craftIds[size_t(BattleRandom::GetInt(int(count)))]);
    Protect(*result.changed, *gear, param);
    Pay(*result.changed, def.goldCost, def.materials);
}

void NetItemEvolve::DoRequestOffline()
{
    const auto gear = GetItem(param.gearNo);
    const ItemDef& def = ItemDB::Get().GetDef(gear->itemId);
    // There is one id to evolve into, so nothing is rolled; 0 or less means that the gear has no
    // further stage.
    Require(def.evolveIds > 0, "Nothing can be refined from {0}", gear->itemId);
    TurnInto(*result.changed, *gear, def.evolveIds);
    Protect(*result.changed, *gear, param);
    Pay(*result.changed, def.goldCost, def.evolveMtrls);
}

// Always succeeds. The jewels of both pieces come back.
void NetItemCombine::DoRequestOffline()
{
    const auto gear = GetItem(param.gearNo);
    const GearItemDef& def = GearItemDB::Get().GetDef(gear->itemId);
    Require(!def.combineReward.empty(), "Nothing can be combined from {0}", gear->itemId);
    UnifiedChanged& uc = *result.changed;
    // Jewels are freed before the piece that holds them is removed. Those of the base gear are
    // released in TurnInto, through SetJewels with an empty list.
    for (const MaterialItem& material : param.matGears) {
        UnifiedChangedUtil::FreeJewels(uc, *GetItem(material.itemNo));
        UnifiedChangedUtil::RemoveItem(uc, material.itemNo, 1);
    }
    TurnInto(uc, *gear, def.combineReward[size_t(BattleRandom::GetInt(int(def.combineReward.size())))]);
    UnifiedChangedUtil::ModifyGold(uc, -def.combineGold);
}

// Success gives the next jewel of the colour.
void NetItemLapidary::DoRequestOffline()
{
    const auto jewel = GetItem(param.jewelNo);
    const JewelItemDef& def = JewelItemDB::Get().GetDef(jewel->itemId);
    // The next jewel is the one whose id is higher by one, so the ids of a colour must follow each
    // other without gaps, and the id after the last one must not belong to another jewel.
    const JewelItemDef* next = JewelItemDB::Get().FindDef(def.id + 1);
    const ReelMaterialQuantity materials[] = {{def.mat1Id, def.mat1Num}, {def.mat2Id, def.mat2Num}, {def.mat3Id, def.mat3Num}};
    // Paid before the roll, so a failure costs the same. A jewel that has no next one is charged
    // too.
    Pay(*result.changed, def.goldCost, materials);
    if (!next || !BattleRandom::ProbTestWithPercent(def.successPercent))
        return;
    JewelChange change;
    change.itemNo = jewel->itemNo;
    change.itemId = IntChange{next->id};
    change.mainOptVal0 = IntChange{next->opt0Val.empty() ? 0 : next->opt0Val.back()};
    result.changed->equipJewels = {change};
}

void NetRenewOptionGear::DoRequestOffline()
{
    const auto gear = GetItem(param.gearNo);
    const int rarity = ItemDB::Get().GetDef(gear->itemId).rarity;
    // A rarity beyond the end of the list pays its last price: with five prices, rarity 6 uses
    // index 4. With an empty list, at throws.
    const std::vector<int>& prices = MiscDB::Get().gearOptionRenewCrystal();
    UnifiedChanged& uc = *result.changed;
    if (param.optionRenewNo != 0)
        UnifiedChangedUtil::RemoveItem(uc, param.optionRenewNo, CashItemManager::GetOptionChangeCountByGrade(rarity));
    else
        UnifiedChangedUtil::ModifyGem(uc, -prices.at(std::min(size_t(rarity), prices.size() - 1)));
    // Evolving the gear into its own kind keeps the id, but gives it the entry that ChangeOf needs
    // on the next line.
    UnifiedChangedUtil::EvolveItem(uc, gear->itemNo, gear->itemId);
    RollSubOptions(ChangeOf(uc, *gear), gear->itemId);
}

// A jewel that another one replaces is lost; one that is taken out costs gold.
void NetItemCarve::DoRequestOffline()
{
    const auto gear = GetItem(param.toolNo);
    UnifiedChanged& uc = *result.changed;
    std::vector<int64_t> jewelNos = gear->jewelIds, lost;
    // Padding with 0 gives each of the three sockets a place even if the gear lists fewer jewels.
    // An idx outside 0 to 2 makes at throw below.
    jewelNos.resize(3);
    for (const auto& [idx, itemNo] : param.items) {
        // If a socket holds jewel 5, putting in 8 marks 5 as lost, and putting in 0 charges gold
        // by the rarity of 5. An empty socket is filled free of charge.
        const int64_t before = std::exchange(jewelNos.at(size_t(idx)), itemNo);
        if (before == 0)
            continue;
        if (itemNo != 0)
            lost.push_back(before);
        else
            UnifiedChangedUtil::ModifyGold(
                uc, -MiscDB::Get().unequipJewelGold().at(size_t(ItemDB::Get().GetDef(GetItem(before)->itemId).rarity)));
    }
    // Has to come before the loop, which dereferences equipItems and drops any entry of a lost
    // jewel, so that the reply doesn't both change and remove it.
    UnifiedChangedUtil::SetJewels(uc, *gear, jewelNos);
    for (int64_t jewelNo : lost) {
        std::erase_if(*uc.equipItems, [jewelNo](const GearChange& change) { return change.itemNo == jewelNo; });
        UnifiedChangedUtil::RemoveItem(uc, jewelNo, 1);
    }
}
