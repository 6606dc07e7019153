/*
 * Draws summons from the groups of GachaDB and books what they give in uc, the answer that is
 * being built. Draw picks rows with equal chances and grants their rewards, but a hero whom
 * HasHero finds goes through TurnIntoSoulStones instead. For the material group it picks among the
 * goods that OfflineShops has in stock.
 */
#include "Protocol/OfflineSummons.h"

#include "DB/CharacterDB.h"
#include "DB/GachaDB.h"
#include "DB/SoulstoneDB.h"
#include "Framework/Math/Random.h"
#include "Ports/ICharacterManager.h"
#include "Protocol/OfflineShops.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

bool OfflineSummons::HasHero(const UnifiedChanged& uc, int charId)
{
    const int baseId = CharacterDB::CharIdToMinRarityCharId(charId);
    // Both sides are reduced to the lowest rarity, so the same hero at another rarity counts too.
    // The answer is searched because one call can draw a hero twice.
    const auto isSame = [&](const auto& hero) { return CharacterDB::CharIdToMinRarityCharId(hero->charId) == baseId; };
    return ICharacterManager::Get().FindCharacterRegardlessRarity(charId)
        || (uc.addCharacters && std::ranges::any_of(*uc.addCharacters, isSame));
}

void OfflineSummons::TurnIntoSoulStones(UnifiedChanged& uc, Reward& hero)
{
    static constexpr int stones[] = {5, 10, 20, 40}, ofThreeStars = 30;    // by birth grade, and what the legendary calls promise
    const int grade = CharacterDB::Get().GetDef(hero.sheetId).birthGrade;
    hero.changeSheetId = SoulstoneDB::Get().GetDefIdByCharId(hero.sheetId);
    // The larger number wins: grade 1 gives 10, but 30 if the id ends in 2 or more, while grade 3
    // gives 40 either way. The clamp keeps the index inside the table.
    hero.changeQuantity = std::max(stones[std::clamp(grade, 0, 3)], hero.sheetId % 10 >= 2 ? ofThreeStars : 0);
    UnifiedChangedUtil::CreateItem(uc, hero.changeSheetId, hero.changeQuantity);
}

std::vector<int> OfflineSummons::GetIdsOfGroup(int groupId)
{
    std::vector<int> ids;
    for (const GachaDef* def : GachaDB::Get().GetAllDefs())
        if (def->groupId == groupId)
            ids.push_back(def->id);
    return ids;
}

std::vector<Reward> OfflineSummons::Draw(UnifiedChanged& uc, int groupId, int count)
{
    const std::vector<int> ids =
        groupId == materialGroup ? OfflineShops::GetStatus(ShopProductType::GearGacha).visibleProductIds : GetIdsOfGroup(groupId);
    Require(!ids.empty(), "GachaDB has no group {0}.", groupId);
    if (groupId != materialGroup)
        OfflineBook::Get().deeds.summons += count;
    std::vector<Reward> drawn;
    for (int i = 0; i < count; i++) {
        const int id = ids[size_t(Random::Below(int(ids.size())))];
        // A row can hold several rewards. An owned hero is changed in the copy within drawn, so
        // the table's reward stays as it is.
        for (const Reward& reward : GachaDB::Get().GetDef(id).rewards())
            if (reward.type == int(RewardType::Character) && HasHero(uc, reward.sheetId))
                TurnIntoSoulStones(uc, drawn.emplace_back(reward));
            else
                std::ranges::copy(UnifiedChangedUtil::CreateReward(uc, reward), std::back_inserter(drawn));
    }
    return drawn;
}
