/*
 * Sorts rewards into kinds, merges lists of them, marks promised heroes that came as soul stones,
 * and orders a list for display. It keeps no state of its own: the kind comes from the reward's
 * type, for General ones together with the sheetId, and the details from the static tables.
 * ReadGiven also asks the item manager which stack is held. SortRewards compares the keys that
 * SortKeyOf makes.
 */
#include "Logic/Item/RewardUtil.h"

#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/MaterialItemDB.h"
#include "DB/SoulstoneDB.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Ports/IItemManager.h"

#include <algorithm>
#include <tuple>

using enum RewardType;

static bool IsOneOf(const Reward& reward, std::initializer_list<RewardType> types)
{
    return std::ranges::find(types, RewardType(reward.type)) != types.end();
}

bool RewardUtil::IsItemReward(const Reward& reward)
{
    // General covers more than items, so there the item table decides by sheetId.
    return IsOneOf(reward, {Gear, Reel, Jewel, Soul, Material, Construction, Statue, Costume})
        || (reward.type == int(General) && ItemDB::GetItemType(reward.sheetId) == ItemType::Stock);
}
bool RewardUtil::IsStackItemReward(const Reward& reward)
{
    // For General the id alone decides: 100000 stacks, 99999 doesn't. No table is asked.
    return IsOneOf(reward, {Reel, Soul, Material, Statue, Construction})
        || (reward.type == int(General) && reward.sheetId > 99999);
}
bool RewardUtil::IsCharExpReward(const Reward& reward, int64_t charNo)
{
    return reward.type == int(CharExp) && (charNo == 0 || charNo == reward.targetCharNo);
}

RewardUtil::Rewards RewardUtil::MergeRewards(
    bool divideNonStackQuantity, bool combineStackQuantity, const std::vector<Rewards>& lists)
{
    Rewards merged;
    const auto add = [&](const Reward& reward) {
        const bool isPiece = IsOneOf(reward, {Character, Gear, Jewel, Costume});
        // Gear with quantity 3 becomes three entries of 1, and a quantity of 0 or less leaves no
        // entry at all. Pieces are made from type, sheetId and lv alone; a reward whose quantity
        // is 1 already goes on whole, with its other fields.
        if (isPiece && divideNonStackQuantity && reward.quantity != 1) {
            const Reward piece(RewardType(reward.type), 1, reward.sheetId, reward.lv);
            merged.insert(merged.end(), size_t(std::max(reward.quantity, 0)), piece);
            return;
        }
        const auto isSame = [&](const Reward& other) {
            return std::tie(other.type, other.sheetId, other.targetCharNo)
                == std::tie(reward.type, reward.sheetId, reward.targetCharNo);
        };
        // Pieces never look for their like, so two equal heroes stay two entries. Materials of one
        // id and target with 5 and 7 become one entry of 12, at the place of the first.
        const auto same = isPiece || !combineStackQuantity ? merged.end() : std::ranges::find_if(merged, isSame);
        if (same == merged.end())
            merged.push_back(reward);
        else
            same->quantity += reward.quantity;
    };
    for (const Rewards& list : lists)
        std::ranges::for_each(list, add);
    return merged;
}

static bool HasNewHero(const UnifiedChanged& changed, int charId)
{
    // Both ids are brought down to the lowest rarity, so the hero is recognised even if he came
    // with another rarity than promised.
    const int baseId = CharacterDB::CharIdToMinRarityCharId(charId);
    return changed.addCharacters && std::ranges::any_of(*changed.addCharacters, [=](const auto& hero) {
        return CharacterDB::CharIdToMinRarityCharId(hero->charId) == baseId;
    });
}

static int CountNewStones(const UnifiedChanged& changed, int soulstoneId)
{
    int count = 0;
    if (changed.addItems)
        for (const auto& item : *changed.addItems)
            count += item->itemId == soulstoneId ? item->stack : 0;
    // A change of a stack names only its itemNo, not the itemId, so the held stack has to be found
    // first. An added item brings its whole stack, a changed one only its delta.
    const auto held = IItemManager::Get().FindStackItem(soulstoneId);
    if (held && changed.stackItems)
        for (const ItemChange& item : *changed.stackItems)
            count += item.itemNo == held->itemNo && item.stack ? item.stack->delta : 0;
    return count;
}

RewardUtil::Rewards RewardUtil::ReadGiven(Rewards promised, const DefaultResult& reply)
{
    for (Reward& reward : promised) {
        if (reward.type != int(Character) || !reply.changed || HasNewHero(*reply.changed, reward.sheetId))
            continue;
        const int soulstoneId = SoulstoneDB::Get().FindDefIdByCharId(reward.sheetId);
        // Without new stones the reward stays as promised. Otherwise the hero's own type and
        // sheetId stay, and the stones stand beside them in the change fields.
        if (const int count = CountNewStones(*reply.changed, soulstoneId); count > 0) {
            reward.changeSheetId = soulstoneId;
            reward.changeQuantity = count;
        }
    }
    return promised;
}

// The server may give what our tables do not have yet. That stands behind the others of its kind.
template<class Def> static const Def* Known(const Def* def, const Reward& reward)
{
    QvDebug::Assert(def, Format("unknown reward, type = {0}, sheetId = {1}", reward.type, reward.sheetId));
    return def;
}

// Smaller comes first: the kind, then what stands highest within it.
static std::tuple<int, int, int, int> SortKeyOf(const Reward& reward)
{
    const int id = reward.sheetId;
    switch (RewardType(reward.type)) {
    case Soul: {
        const SoulstoneDef* stone = Known(SoulstoneDB::Get().FindDef(id), reward);
        if (!stone)
            return {0, 0, 0, 0};
        // The values are negated so that the larger comes first: grade 5 gives -5, before -3. The
        // id only settles ties.
        const CharacterDef& hero = CharacterDB::Get().GetDef(CharacterDB::CharIdToMinRarityCharId(stone->baseCharId));
        return {0, -hero.birthGrade, -hero.rarity, -hero.id};
    }
    case Gear: {
        const ItemDef* gear = Known(ItemDB::Get().FindDef(id), reward);
        // A missing row gives 1, which is behind rarity 0 and everything above it.
        return {1, gear ? -gear->rarity : 1, -id, 0};
    }
    case Material: {
        const MaterialItemDef* material = Known(MaterialItemDB::Get().FindDef(id), reward);
        return {2, material ? -material->rarity : 1, -id, 0};
    }
    case Guardian: return {3, -id, 0, 0};
    case Costume: return {4, 0, 0, 0};
    default: return {9, 0, 0, 0};
    }
}

// The sort must be stable: costumes share one key, as do all kinds without a case, and keep the
// order in which they came.
void RewardUtil::SortRewards(Rewards& rewards) { std::ranges::stable_sort(rewards, {}, SortKeyOf); }
