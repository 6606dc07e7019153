/*
 * Works out from the tables and the player's data what can be promoted, combined or renewed, and
 * at what price. The functions keep no state of their own between calls. For a shop,
 * GetRenewPriceUnitType gives the currency and GetRenewPayment the amount, so the two belong
 * together. EnsureItemForOffline is the one that changes data: it creates items and writes their
 * stack and level.
 */
#include "Logic/Common/GameRules.h"

#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/UpgradeDB.h"
#include "Entity/ServerStatus.h"
#include "Framework/Math/Random.h"
#include "Framework/Time/DateTime.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <numeric>

const UpgradeDef* UiUtil::GetUpgradeDef(const ICharacter& hero)
{
    const CharacterDef* def = hero.charDefCache();
    const int grade = hero.grade + 1;
    // Null also stands for a hero without a definition, so callers have to check the result.
    if (!def || grade > MiscDB::Get().maxCharGrade())
        return nullptr;
    return UpgradeDB::Get().FindDef(UpgradeDB::GetId(*def, grade));
}

// ---- Gear ----

bool UiUtil::IsCombinableMainGear(const Item& item)
{
    return ItemUtil::IsCombinable(item) && item.lv >= item.itemDefCache()->evoleRequireLv;
}

bool UiUtil::IsCombinableSubGear(const Item& item, const Item& baseGear)
{
    const ItemDef *def = item.itemDefCache(), *baseDef = baseGear.itemDefCache();
    // IsCombinableMainGear comes first, since def is read only after it has passed. The numbers
    // must differ, or a piece could be used up for itself. The level of baseGear is not looked at
    // here.
    return IsCombinableMainGear(item) && baseDef && baseDef->type == ItemType::Gear && def->rarity == baseDef->rarity
        && def->quality == baseDef->quality && item.itemNo != baseGear.itemNo;
}

// ---- Shops ----

DateTime UiUtil::GetRenewTime(DateTime now)
{
    // The hours have to ascend. With {9, 21}, 10:00 gives 21:00 today and 22:00 gives 9:00
    // tomorrow; at 9:00 sharp the answer is already 21:00. Without any hours it is the next
    // midnight.
    const std::vector<int> hours = IPlayerManager::Get().GetServerStatus().guildShopRenewTime.value_or(std::vector<int>{});
    const DateTime today = now.GetDate();
    for (int hour : hours)
        if (const DateTime time = today + TimeSpan::FromHours(hour); time > now)
            return time;
    return today + TimeSpan::FromDays(1) + TimeSpan::FromHours(hours.empty() ? 0 : hours.front());
}

PriceUnitType UiUtil::GetRenewPriceUnitType(ShopProductType shop)
{
    const MiscDB& misc = MiscDB::Get();
    switch (shop) {
    case ShopProductType::Guild: return PriceUnitType(misc.guildShopRenewPriceUnitType());
    case ShopProductType::Arena: return PriceUnitType(misc.arenaShopRenewPriceUnitType());
    case ShopProductType::LostTower: return PriceUnitType(misc.LostTowerShopRenewPriceUnitType());
    default: return PriceUnitType::Gem;
    }
}

int UiUtil::GetRenewPayment(int renewCount, ShopProductType shop)
{
    const MiscDB& misc = MiscDB::Get();
    const auto at = [&](const std::vector<int>& prices) {    // later renewals cost what the last one does
        // The check for an empty list has to come before the clamp, whose upper bound would
        // otherwise be -1. With prices {10, 20, 50}, a count of 1 costs 20 and a count of 7 costs
        // 50.
        return prices.empty() ? 0 : prices[size_t(std::clamp(renewCount, 0, int(prices.size()) - 1))];
    };
    switch (shop) {
    case ShopProductType::Stock: return at(misc.generalShopRenewPrice());
    case ShopProductType::Guild: return at(misc.guildShopRenewGolds());
    case ShopProductType::Arena: return at(misc.arenaShopRenewGolds());
    case ShopProductType::LostTower: return at(misc.LostTowerShopRenewGolds());
    default: return 0;
    }
}

// ---- Numbers ----

std::vector<int> UiUtil::GetRandomIndex(int wantIdxCount, int indexCount)
{
    std::vector<int> indexes(size_t(std::max(indexCount, 0)));
    std::iota(indexes.begin(), indexes.end(), 0);
    const int count = std::clamp(wantIdxCount, 0, int(indexes.size()));
    // Each step swaps one of the indexes not drawn yet into place i, so none comes twice. For 2
    // out of 5, the first step draws from places 0 to 4, the second from 1 to 4. Asking for more
    // than there are gives all of them, shuffled.
    for (int i = 0; i < count; i++)
        std::swap(indexes[size_t(i)], indexes[size_t(i + Random::Below(indexCount - i))]);
    indexes.resize(size_t(count));
    return indexes;
}

float UiUtil::CalAchieveSliderVal(const std::vector<int>& clearPoints, int curPoint)
{
    if (clearPoints.empty() || curPoint <= 0)
        return 0;
    const float share = 1 / float(clearPoints.size());
    int before = 0;
    // With goals {10, 30} and 20 points, each goal is worth 0.5, and the second is half done: 0.5
    // * (1 + 10 / 20) = 0.75. The divisor stays above zero because curPoint lies above every goal
    // already passed.
    for (size_t i = 0; i < clearPoints.size(); before = clearPoints[i++])
        if (curPoint <= clearPoints[i])
            return share * (float(i) + float(curPoint - before) / float(clearPoints[i] - before));
    return 1;
}

// ---- The game without a server ----

std::shared_ptr<Item> UiUtil::EnsureItemForOffline(int itemId, int stack, int lv)
{
    IItemManager& items = IItemManager::Get();
    const ItemDef& def = ItemDB::Get().GetDef(itemId);
    auto item = items.GetAnyItemById(itemId);
    if (!item)
        item = items.CreateItem(def, 0, true);
    // A stackable item holds its quantity in one object. Others are one object each, so the
    // missing ones are created; a surplus stays.
    if (stack > 0 && ItemUtil::IsStackType(itemId))
        item->stack = stack;
    else
        for (int count = items.GetItemQuantity(itemId); count < stack; count++)
            items.CreateItem(def, 0, true);
    // Only the returned item gets the level, and no more than evoleRequireLv.
    if (lv >= 0)
        item->lv = std::min(lv, def.evoleRequireLv);
    return item;
}
