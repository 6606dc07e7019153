// The rewards of commands that answer themselves.
#include "Protocol/UnifiedChangedUtil.h"

#include "DB/CharacterDB.h"
#include "DB/PackageDB.h"
#include "DB/StockItemDB.h"
#include "Entity/Home.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/OfflineSummons.h"

namespace {
    using Rewards = std::vector<Reward>;

    Rewards Use(UnifiedChanged& uc, const StockItemDef& item, int quantity)
    {
        // For gold and stamina, useParam is what one item holds: 500 with a quantity of 3 gives
        // 1'500. The draws ignore the gain and hand on useParam as it is, with the quantity, or
        // ten times the quantity.
        const int gain = item.useParam * quantity;
        switch (item.useType) {
        case StockItemUseType::Gold:
            UnifiedChangedUtil::ModifyGold(uc, gain);
            return {Reward(RewardType::General, gain, PredefinedItemId::Gold)};
        case StockItemUseType::Stamina:
            UnifiedChangedUtil::ModifyStamina(uc, EntranceFeeType::Food, gain);
            return {Reward(RewardType::EntranceFee, gain, EntranceFeeType::Food)};
        case StockItemUseType::Gacha: return OfflineSummons::Draw(uc, item.useParam, quantity);
        case StockItemUseType::Gacha10: return OfflineSummons::Draw(uc, item.useParam, 10 * quantity);
        default: return {};
        }
    }

    // Only letters let the player choose.
    const char* FindLetter(StockItemUseType useType)
    {
        return useType == StockItemUseType::CharSelect ? "견본우편_용병선택"
            : useType == StockItemUseType::GearSelect  ? "견본우편_장비선택"
                                                       : nullptr;
    }

    Rewards CreateGeneral(UnifiedChanged& uc, const Reward& reward)
    {
        // Ids from 600000 to 699999 are stock items; what lies outside is booked as a currency
        // under its own id.
        if (reward.sheetId < 600000 || reward.sheetId > 699999) {
            UnifiedChangedUtil::ModifyCurrency(uc, reward.sheetId, reward.quantity);
            return {Reward(RewardType::General, reward.quantity, reward.sheetId)};
        }
        const StockItemDef* item = StockItemDB::Get().FindDef(reward.sheetId);
        // A quantity of 3 becomes three letters with one item each, so that each choice is made by
        // itself. Nothing is written to the changes here; the reward is returned just to be shown.
        if (const char* letter = item ? FindLetter(item->useType) : nullptr) {
            for (int i = 0; i < reward.quantity; i++)
                OfflineMails::Send(letter, {Reward(RewardType::General, 1, reward.sheetId)});
            return {reward};
        }
        // Such items are used up on the spot and don't reach the stock, so the caller gets what
        // came out of them instead of the item.
        if (item && item->useType != StockItemUseType::None && item->shopUse == 1)
            return Use(uc, *item, reward.quantity);
        UnifiedChangedUtil::CreateItem(uc, reward.sheetId, reward.quantity);
        return {reward};
    }

    // Nobody has a hero twice: the second one turns into soul stones.
    Rewards CreateHeroes(UnifiedChanged& uc, const Reward& reward)
    {
        // One entry for each hero, so that each can be shown or turned into stones by itself. The
        // lower bound matters: a negative quantity cast to size_t would ask for a huge list.
        Rewards heroes(size_t(std::max(reward.quantity, 0)), Reward(RewardType::Character, 1, reward.sheetId));
        const bool isHeld = OfflineSummons::HasHero(uc, reward.sheetId);
        for (Reward& hero : heroes)
            if (isHeld)
                OfflineSummons::TurnIntoSoulStones(uc, hero);
            else
                UnifiedChangedUtil::CreateCharacter(uc, hero.sheetId);
        return heroes;
    }

    Rewards OpenPackages(UnifiedChanged& uc, const Reward& packages)
    {
        // A copy, as the quantities are changed below and the definition must stay as it is. Two
        // packages with 300 gold each give one entry of 600.
        Rewards contents = PackageDB::Get().GetDef(packages.sheetId).rewards();
        for (Reward& reward : contents)
            reward.quantity *= packages.quantity;
        // Goes back through CreateReward, so a package within a package is opened as well, with
        // its quantity already multiplied.
        return UnifiedChangedUtil::CreateRewards(uc, contents);
    }
}

// Writes the effect of one reward into the changes and returns what the player is to be shown. The
// two can differ: a package returns its contents, heroes come one by one, and experience for a
// hero returns nothing although it is booked. An unknown type throws.
std::vector<Reward> UnifiedChangedUtil::CreateReward(UnifiedChanged& uc, const Reward& reward)
{
    switch (const auto type = RewardType(reward.type)) {
    case RewardType::General: return CreateGeneral(uc, reward);
    case RewardType::Energy: ModifyStamina(uc, EntranceFeeType::Food, reward.quantity); return {Reward(type, reward.quantity, 0)};
    case RewardType::PlayerExp: AddPlayerExp(uc, reward.quantity); return {Reward(type, reward.quantity, 0)};
    case RewardType::Character: return CreateHeroes(uc, reward);
    case RewardType::CharExp:
        // Checked before anything is booked: this experience belongs to one hero, and without his
        // number there is nobody to give it to.
        Require(reward.targetCharNo != 0, "Need targetCharNo.");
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
    case RewardType::PackageProduct: return OpenPackages(uc, reward);
    case RewardType::GearExp:
    case RewardType::CostumeExp: return {};
    default: ExceptionUtil::Throw("Not Implemented For RewardType: {0}", reward.type);
    }
}

// Keeps the order of the rewards. One may yield several entries or none, so the result need not be
// as long as the input.
std::vector<Reward> UnifiedChangedUtil::CreateRewards(UnifiedChanged& uc, const std::vector<Reward>& rewards)
{
    std::vector<Reward> created;
    for (const Reward& reward : rewards)
        for (const Reward& given : CreateReward(uc, reward))
            created.push_back(given);
    return created;
}

std::vector<Reward> UnifiedChangedUtil::CompleteQuests(UnifiedChanged& uc, std::shared_ptr<UnifiedChanged_Quest>& changes,
    const Quests& quests, const std::vector<int>& ids, const std::function<std::vector<Reward>(int sheetId)>& getRewards)
{
    // Set even if no quest qualifies, so the caller finds an empty change rather than null.
    changes = std::make_shared<UnifiedChanged_Quest>();
    std::vector<Reward> given;
    for (const auto& quest : quests) {
        // Only finished quests that were asked for count. As the loop runs over the quests and not
        // over the ids, an id named twice is still paid once.
        if (quest->state != QuestState::RESOLVED || std::ranges::find(ids, quest->sheetId) == ids.end())
            continue;
        // Only the change is recorded here; the quest itself keeps its state, so the changes must
        // be applied before the same ids are asked for again.
        changes->changed.push_back({.sheetId = quest->sheetId, .state = IntChange{QuestState::DONE}});
        std::ranges::copy(CreateRewards(uc, getRewards(quest->sheetId)), std::back_inserter(given));
    }
    return given;
}
