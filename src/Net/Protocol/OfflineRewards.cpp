// The rewards of commands that answer themselves.
#include "Net/Protocol/UnifiedChangedUtil.h"

#include "DB/CharacterDB.h"
#include "DB/StockItemDB.h"
#include "Logic/Battle/BattleRandom.h"
#include "Net/Entity/Home.h"

namespace {
    using Rewards = std::vector<Reward>;

    constexpr int randomSoulIds[] = {523001, 524001, 533001}, randomCharIds[] = {110011, 230010, 240010},
                  randomGearIds[] = {110002, 110005, 110006}, randomRuneIds[] = {210001, 210002, 220001};
    constexpr int gearDrawIds[] = {600006, 600008, 600010};    // stock items that draw gear and jewels, not heroes

    // The parameter type admits only arrays of three, so a list with a fourth id does not compile
    // until the 3 is changed in both places.
    int OneOf(const int (&ids)[3]) { return ids[BattleRandom::GetInt(3)]; }

    // Books the item and describes it with the same id and quantity, so what is reported matches
    // what is given.
    Reward Create(UnifiedChanged& uc, RewardType type, int quantity, int itemId)
    {
        UnifiedChangedUtil::CreateItem(uc, itemId, quantity);
        return Reward(type, quantity, itemId);
    }

    // One toss decides between two kinds of prize: gear or a jewel for the ids in gearDrawIds, a
    // hero or soul stones for all others. The prize is booked in uc here, so callers must not
    // create it again.
    Reward Draw(UnifiedChanged& uc, int stockItemId)
    {
        const bool isSecond = BattleRandom::GetInt(2) == 1;
        if (std::ranges::find(gearDrawIds, stockItemId) != std::end(gearDrawIds))
            return isSecond ? Create(uc, RewardType::Jewel, 1, OneOf(randomRuneIds))
                            : Create(uc, RewardType::Gear, 1, OneOf(randomGearIds));
        if (isSecond) {
            // In a statement of its own the id is drawn before the amount. As two arguments of one
            // call their order would be unspecified, and so would the sequence of random numbers.
            const int soulId = OneOf(randomSoulIds);
            return Create(uc, RewardType::Soul, BattleRandom::GetInt(1, 11), soulId);
        }
        // The drawn id is first turned into that of the lowest rarity, and the reward names this
        // id too, not the drawn one.
        const int charId = CharacterDB::CharIdToMinRarityCharId(OneOf(randomCharIds));
        UnifiedChangedUtil::CreateCharacter(uc, charId);
        return Reward(RewardType::Character, 1, charId);
    }

    // Applies the item at once instead of putting it among the player's items, and returns what
    // came out of it. Kinds of use without a case give nothing.
    Rewards Use(UnifiedChanged& uc, const StockItemDef& item)
    {
        Rewards rewards;
        switch (item.useType) {
        case StockItemUseType::Gold:
            UnifiedChangedUtil::ModifyGold(uc, item.useParam);
            return {Reward(RewardType::General, item.useParam, PredefinedItemId::Gold)};
        case StockItemUseType::Stamina:
            UnifiedChangedUtil::ModifyStamina(uc, EntranceFeeType::Food, item.useParam);
            return {Reward(RewardType::EntranceFee, item.useParam, EntranceFeeType::Food)};
        case StockItemUseType::Gacha:
        case StockItemUseType::Gacha10:
            // One reward for each draw: Gacha10 returns ten, and equal ones are not merged.
            for (int i = item.useType == StockItemUseType::Gacha ? 1 : 10; i > 0; i--)
                rewards.push_back(Draw(uc, item.id));
            return rewards;
        default: return {};
        }
    }

    Rewards CreateGeneral(UnifiedChanged& uc, const Reward& reward)
    {
        // Ids from 600000 to 699999 are stock items, the others currencies: 599999 changes a
        // currency, 600006 goes on to the table.
        if (reward.sheetId < 600000 || reward.sheetId > 699999) {
            UnifiedChangedUtil::ModifyCurrency(uc, reward.sheetId, reward.quantity);
            return {Reward(RewardType::General, reward.quantity, reward.sheetId)};
        }
        const StockItemDef* item = StockItemDB::Inst().FindDef(reward.sheetId);
        // Only a row with a kind of use and shopUse 1 is used up at once. Everything else, an id
        // without a row included, is stored as an item.
        if (item && item->useType != StockItemUseType::None && item->shopUse == 1)
            return Use(uc, *item);
        UnifiedChangedUtil::CreateItem(uc, reward.sheetId, reward.quantity);
        return {reward};
    }
}

// Books one reward in uc and returns what the player is told he got. That need not be one entry:
// experience for a hero returns none, a draw of ten returns ten.
std::vector<Reward> UnifiedChangedUtil::CreateReward(UnifiedChanged& uc, const Reward& reward)
{
    switch (const auto type = RewardType(reward.type)) {
    case RewardType::General: return CreateGeneral(uc, reward);
    case RewardType::Energy: ModifyEnergy(uc, EntranceFeeType::Food, reward.quantity); return {Reward(type, reward.quantity, 0)};
    case RewardType::PlayerExp: AddPlayerExp(uc, reward.quantity); return {Reward(type, reward.quantity, 0)};
    case RewardType::Character:
        for (int i = 0; i < reward.quantity; i++)
            CreateCharacter(uc, reward.sheetId);
        // Heroes are listed singly: a quantity of 3 gives three rewards of 1. A negative quantity
        // creates nobody, and max() keeps it from turning into a huge size.
        return Rewards(size_t(std::max(reward.quantity, 0)), Reward(type, 1, reward.sheetId));
    case RewardType::CharExp:
        ExceptionUtil::Throw(reward.targetCharNo != 0, "Need targetCharNo.");
        AddCharacterExp(uc, reward.targetCharNo, reward.quantity);
        return {};
    case RewardType::Gear:
    case RewardType::Reel:
    case RewardType::Jewel:
    case RewardType::Soul:
    case RewardType::Material:
    case RewardType::Construction:
    case RewardType::Statue:
    case RewardType::Costume: CreateItem(uc, reward.sheetId, reward.quantity); return {reward};
    case RewardType::EntranceFee: ModifyStamina(uc, reward.sheetId, reward.quantity); return {reward};
    // These two are accepted without any effect, while a kind that is not listed ends in the
    // exception.
    case RewardType::GearExp:
    case RewardType::CostumeExp: return {};
    default: ExceptionUtil::Throw("Not Implemented For RewardType: {0}", reward.type);
    }
}

// Joins the lists in the order of the rewards. The result can be longer or shorter than the input,
// so the two must not be matched by index.
std::vector<Reward> UnifiedChangedUtil::CreateRewards(UnifiedChanged& uc, const std::vector<Reward>& rewards)
{
    std::vector<Reward> created;
    for (const Reward& reward : rewards)
        for (const Reward& given : CreateReward(uc, reward))
            created.push_back(given);
    return created;
}
