#pragma once
#include "Entity/Reward.h"
#include "Entity/UnifiedChanged.h"

#include <functional>

struct ItemDef;

// Without a server the commands answer themselves. These put together the changes that the server would have sent: each adds
// one to the record, and several of them add up.
//
// Nothing takes more than the player has: whoever tries refuses the whole request (see Refuse), in the words of what is missing.
// So an answer takes its price before it gives anything, and counts in a store of its own only afterwards.
namespace UnifiedChangedUtil {
    void Pay(UnifiedChanged& uc, int sheetId, int amount);    // a currency or a stack of items
    inline void Pay(UnifiedChanged& uc, const Reward& cost) { Pay(uc, cost.sheetId, cost.quantity); }

    // ---- The player ----

    void ModifyCurrency(UnifiedChanged& uc, int predefinedItemId, int delta);
    void CountPayments(const UnifiedChanged& uc);    // of an answer that holds: goals ask what was paid, whatever came in with it
    inline void ModifyGold(UnifiedChanged& uc, int delta) { ModifyCurrency(uc, PredefinedItemId::Gold, delta); }
    inline void ModifyGuildCoin(UnifiedChanged& uc, int delta) { ModifyCurrency(uc, PredefinedItemId::GuildCoin, delta); }
    inline void ModifyGem(UnifiedChanged& uc, int delta) { ModifyCurrency(uc, PredefinedItemId::Gem, delta); }
    void ModifyStamina(UnifiedChanged& uc, int entranceFeeType, int delta);
    void ModifyEntries(UnifiedChanged& uc, int entranceFeeType, int most, int delta);    // of arena and raid
    void AddPlayerExp(UnifiedChanged& uc, int exp);
    void ModifiyStatue(UnifiedChanged& uc, int slotType, int idx, int statueItemId);
    void ModifyBuildingLv(UnifiedChanged& uc, int buildingType, int lv);
    void SaveTutorial(UnifiedChanged& uc, int tutorialId, bool isDone);    // or it has begun
    GuildChange& ModifyGuild(UnifiedChanged& uc);                          // for the caller to fill in

    // ---- Items ----

    void CreateItem(UnifiedChanged& uc, int itemId, int quantity);
    void RemoveItem(UnifiedChanged& uc, int64_t itemNo, int quantity);
    void ModifyItemFlag(UnifiedChanged& uc, int64_t itemNo, int flags);    // these two: gear and jewels only
    void ModifyItemLvExp(UnifiedChanged& uc, int64_t itemNo, int lv, int exp);
    // The jewels in the sockets of a piece of gear or costume. Those that come out are free again.
    void SetJewels(UnifiedChanged& uc, const Item& gear, std::vector<int64_t> jewelNos);
    void FreeJewels(UnifiedChanged& uc, const Item& gear);    // of a piece that goes away
    // The piece of gear or jewel turns into another one.
    void EvolveItem(UnifiedChanged& uc, int64_t itemNo, int newItemId);
    inline void CraftItem(UnifiedChanged& uc, int64_t itemNo, int newItemId) { EvolveItem(uc, itemNo, newItemId); }
    inline void AlchemizeItem(UnifiedChanged& uc, int64_t itemNo, int newItemId) { EvolveItem(uc, itemNo, newItemId); }

    // ---- Heroes ----

    void CreateCharacter(UnifiedChanged& uc, int charId);
    void ModifyCharacterId(UnifiedChanged& uc, int64_t charNo, int newCharId);
    void ModifyCharacterSkillLv(UnifiedChanged& uc, int64_t charNo, int skillIdx, int delta);
    void AddCharacterExp(UnifiedChanged& uc, int64_t charNo, int exp);

    // ---- Rewards: both answer what was really given, which is something else when an item was used at once ----

    std::vector<Reward> CreateReward(UnifiedChanged& uc, const Reward& reward);
    std::vector<Reward> CreateRewards(UnifiedChanged& uc, const std::vector<Reward>& rewards);
    // Gives the rewards of those quests whose reward waits, and closes them.
    std::vector<Reward> CompleteQuests(UnifiedChanged& uc, std::shared_ptr<UnifiedChanged_Quest>& changes, const Quests& quests,
        const std::vector<int>& ids, const std::function<std::vector<Reward>(int sheetId)>& getRewards);
}
