#include "Logic/Shop/ShopManager.h"

#include "DB/ItemDB.h"
#include "DB/UpgradeDB.h"
#include "Logic/Common/GameRules.h"
#include "Net/Entity/Inventory.h"
#include "Net/Entity/Shop.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPartyManager.h"

DATA_MANAGER(ShopManager)

// How many more the hero needs: the last thing that he lacks it for decides.
static int CountMissing(const Character& hero, int itemId)
{
    const int held = IItemManager::Get().GetStackItemQuantity(itemId);
    int missing = 0;
    const auto need = [&](int id, int count) {
        if (id == itemId && held < count)
            missing = count - held;
    };
    if (const UpgradeDef* next = UiUtil::GetUpgradeDef(hero); next && hero.lv + 1 >= next->limitLevel) {
        need(next->mat1Id, next->mat1Num);
        need(next->mat2Id, next->mat2Num);
        need(next->mat3Id, next->mat3Num);
        need(next->mat4Id, next->mat4Num);
    }
    for (const int64_t itemNo : hero.equipItems)
        if (const auto item = itemNo ? IItemManager::Get().FindItem(itemNo) : nullptr; item && item->itemDefCache())
            for (const auto& material : item->itemDefCache()->evolveMtrls)
                need(material.itemId, material.cnt);
    return missing;
}

GreenIndicatorInfo ShopManager::HaveToBuy(const ShopProduct& product) const
{
    GreenIndicatorInfo info;
    if (product.rewards.empty())
        return info;
    for (const int64_t charNo : IPartyManager::Get().GetCurrParty().charNos) {
        const auto hero = charNo ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
        if (!hero)
            continue;
        const int missing = CountMissing(*hero, product.rewards.front().sheetId);
        info._partyInfo.push_back({charNo, hero->charId, hero->lv, hero->grade, missing});
        info._activateGreenLight |= missing > 0;
    }
    return info;
}
