/*
 * Lays out the sparse record of differences that replies carry, put together from smaller records
 * for heroes, guardians, items, mails and game modes. A small record that can occur several times
 * names its target by a plain number and holds what may change as optionals, so that a change to 0
 * can be told from no change. CompositionChange gives the hero, guardian and item records their
 * stack and flags, and FIELDS_ON joins each one's list of members to that of its base.
 * UnifiedChanged gathers them all, with an absent optional or a null pointer for what stayed as it
 * was.
 */
#pragma once
#include "Entity/Attention.h"
#include "Entity/GuildChange.h"
#include "Entity/Home.h"
#include "Entity/Inventory.h"
#include "Entity/Quest.h"
#include "Entity/TimedEvent.h"

// ---- Changes of heroes, guardians and items ----

struct CompositionChange {
    // A stack used up from 3 comes as now 0 and delta -3, which means gone. One that falls from 3
    // to 1 comes as now 1 and delta -2 and stays.
    std::optional<IntChangeDelta> stack;    // 0 with a delta below 0: it is gone
    std::optional<IntChange> flags;
    FIELDS(CompositionChange, stack, flags)
};

// Found by charNo, which is plain because it has to be there; the rest is filled in only as far as
// it changed.
struct CharacterChange : CompositionChange {
    int64_t charNo = 0;                 // one that the player does not have yet is new
    // The kind changes while charNo stays, so whatever refers to the hero by number still holds.
    std::optional<IntChange> charId;    // evolved
    std::optional<IntChangeDelta> lv;
    std::optional<LongChange> exp;
    std::optional<IntChangeDelta> grade;
    // These two lists are not optional: an empty one means no change. Entries are partial, each
    // with its own index, so skill 1 rising to 5 is the single entry idx 1, now 5, and the other
    // skills are left alone.
    std::vector<LongChangeIndexed> equipItems;              // by slot
    std::vector<IntChangeIndexed> skillLv;                  // by skill
    // The list is complete and takes the place of the old one. It is optional so that a present
    // but empty list, meaning none are left, differs from no change.
    std::optional<std::vector<LongChange>> colleagueIds;    // all of them
    FIELDS_ON(CharacterChange, CompositionChange, charNo, charId, lv, exp, grade, equipItems, skillLv, colleagueIds)
};

// Follows the pattern of heroes: guardianNo finds the guardian, and guardianId can change under
// the same number.
struct GuardianChange : CompositionChange {
    int64_t guardianNo = 0;
    std::optional<IntChange> guardianId;
    std::optional<IntChangeDelta> lv;
    FIELDS_ON(GuardianChange, CompositionChange, guardianNo, guardianId, lv)
};

// Adds just the key to stack and flags, which is enough where only the count or the flags change.
// Sieges, gear and jewels build on it.
struct ItemChange : CompositionChange {
    int64_t itemNo = 0;
    FIELDS_ON(ItemChange, CompositionChange, itemNo)
};

struct SiegeChange : ItemChange {
    std::optional<IntChange> itemId;
    FIELDS_ON(SiegeChange, ItemChange, itemId)
};

using EquipItemChange = ItemChange;

// Carries what can change on one piece of gear, with itemNo, stack and flags from the bases.
struct GearChange : EquipItemChange {
    std::optional<IntChange> itemId;
    std::optional<IntChangeDelta> lv;
    std::optional<LongChange> exp;
    // Lists of gear come whole, not by index as the slots of a hero do. A receiver replaces its
    // list, and an empty one that is present clears it.
    std::optional<std::vector<int64_t>> jewelIds;
    std::optional<std::vector<int>> holes;
    std::optional<IntChange> mainOptVal0;
    std::optional<std::vector<int>> optVals, optTypes;
    std::optional<IntChange> skillVal;
    FIELDS_ON(GearChange, EquipItemChange, itemId, lv, exp, jewelIds, holes, mainOptVal0, optVals, optTypes, skillVal)
};

struct JewelChange : EquipItemChange {
    std::optional<IntChange> itemId, mainOptVal0;
    FIELDS_ON(JewelChange, EquipItemChange, itemId, mainOptVal0)
};

// ---- Changes of the rest ----

struct MailChange {
    int64_t id = 0;
    // Each time is set on its own: a mail that was read but not accepted has readTime and no
    // acceptTime.
    std::optional<LongChange> readTime, acceptTime;
    FIELDS(MailChange, id, readTime, acceptTime)
};

// Needs no key, since UnifiedChanged holds at most one of it.
struct ArenaChange {
    std::optional<IntChange> dayNo, renewCnt;
    FIELDS(ArenaChange, dayNo, renewCnt)
};

struct LostTowerChange {
    std::optional<IntChange> dayNo;
    std::optional<BoolChange> treasureBoxAccReward;
    std::optional<IntChange> dailyScore, accScore, curFloor, accTreasureBox, battleLv;
    // These three bring their delta along; the values above bring only the new one.
    std::optional<IntChangeDelta> attack, defense, strength;
    FIELDS(LostTowerChange, dayNo, treasureBoxAccReward, dailyScore, accScore, curFloor, accTreasureBox, battleLv, attack,
        defense, strength)
};

// Everything that a command changed of the player's state. What is absent did not change; what is gone is named. An empty
// list is not the same as none: it still tells the screens to look again.
struct UnifiedChanged {
    // The player
    std::optional<IntChangeDelta> cash, mileage, lv;
    // Comes without a delta, unlike lv. Code that wants to show the gain has to compare with the
    // old value before it overwrites it.
    std::optional<LongChange> exp;
    std::optional<IntChangeDelta> gold, guildCoin, arenaCoin, ancientCoin;
    std::optional<std::vector<StatueSlotStatus>> statueSlots;
    std::optional<std::vector<BuildingStatus>> buildings;
    std::optional<EntranceFeeStorageStatus> entranceFeeStorage;
    std::optional<IntChange> entranceFeeDayNo;
    // The value and its lastUpdateTime belong together. Taking now without the time would count
    // the growth since then from the wrong moment.
    std::optional<IntTimed> staminaChargeCnt, arenaChargeCnt, raidChargeCnt;
    std::optional<std::vector<AbilityMemberStatus>> abilities;
    std::optional<std::vector<PlayerBuffMemberStatus>> playerBuffs;
    // A null pointer plays the part of the absent optional here, and likewise for the quest lists
    // below.
    std::shared_ptr<GuildChange> guild;
    std::optional<std::vector<MailChange>> mails;
    // Mails that are gone are named by id alone, apart from the mails that changed.
    std::optional<std::vector<int64_t>> removeReceiveMailIds;

    // Heroes, guardians and items. Of new heroes and guardians only the number and the kind count.
    std::optional<std::vector<CharacterChange>> characters;
    std::optional<std::vector<CharacterParty>> addParties, parties;
    std::optional<IntChangeDelta> gearInventorySize, costumeInventorySize, siegeInventorySize, JewelInventorySize;
    std::optional<std::vector<GuardianChange>> guardians;
    // Both lists hold Character records, so the list that an entry is in, not its type, tells a
    // guardian from a hero.
    std::optional<std::vector<std::shared_ptr<Character>>> addCharacters, addGuardians;
    std::optional<std::vector<std::shared_ptr<Item>>> addItems;
    // An item can be gone in two ways: named here, or with a stack of 0 and a negative delta in
    // its change record. Receivers have to heed both.
    std::optional<std::vector<int64_t>> removeItemNos;
    // Changed items are split by the record they need: gear here, plain stacks next, jewels and
    // sieges further down.
    std::optional<std::vector<GearChange>> equipItems;
    std::optional<std::vector<ItemChange>> stackItems;

    // Settings
    std::optional<IntChange> chatChannel;
    std::optional<BoolChange> showAllChat;
    std::optional<IntChange> chatLangFilter;
    std::optional<std::vector<std::string>> savedTutorials;

    std::optional<std::vector<JewelChange>> equipJewels;
    std::optional<std::vector<SiegeChange>> sieges;
    std::optional<IntChangeDelta> unreadMailNum;
    std::optional<IntChange> dailyQuestDayNo, gwarDailyQuestDayNo;

    // Quests
    using QuestList = std::shared_ptr<UnifiedChanged_Quest>;
    // All of these share one type, so nothing but the member's name says which list it is. The
    // compiler will not notice two that are mixed up.
    QuestList dailyQuests, achievements, buildingQuests, arenaDailyQuests, arenaAchievements, openQuests, stageAccRewards,
        gwarDailyQuests, lostTowerAchievements, guildTowerAchievements, characterAchievements, stageClearRewards,
        friendQuestListStatus, levelInvestQuestListStatus, levelInvestQuestListStatus2, levelGrowQuestListStatus,
        levelGrowQuestListStatus2, chargingCrystalQuestListStatus, firstChargingQuestCompleteStatus, crystalUsedQuestListStatus,
        itemAcquisitionQuestListStatus, itemUsedQuestListStatus, itemExchangeQuestListStatus, itemExchange2QuestListStatus,
        itemExchange3QuestListStatus, attainmentReward0QuestListStatus, attainmentReward1QuestListStatus,
        attainmentReward2QuestListStatus, attainmentReward3QuestListStatus, attainmentReward4QuestListStatus,
        attainmentReward5QuestListStatus, attainmentReward6QuestListStatus, attainmentReward7QuestListStatus, deplomacyQuests;

    // Events and game modes
    std::optional<AttentionChange> attention;
    std::optional<NewUserAttentionChange> newUserAttention, comebackAttention;
    std::optional<ArenaChange> arena;
    std::optional<LostTowerChange> lostTower;
    std::optional<LongChange> recommendNum;
    std::optional<std::vector<int>> push;
    std::shared_ptr<FacebookInviteFriends_Quest> facebookInviteQuestStatus;
    // Whole expeditions, not records of what changed in them.
    std::optional<std::vector<std::shared_ptr<Expedition>>> expedition;
    std::optional<IntChange> chargingPnt;

    // Repeats the members declared above. One that is declared but not named here is no field of
    // the record, so a new member goes in both places.
    FIELDS(UnifiedChanged, cash, mileage, lv, exp, gold, guildCoin, arenaCoin, ancientCoin, statueSlots, buildings,
        entranceFeeStorage, entranceFeeDayNo, staminaChargeCnt, arenaChargeCnt, raidChargeCnt, abilities, playerBuffs, guild,
        mails, removeReceiveMailIds, characters, addParties, parties, gearInventorySize, costumeInventorySize, siegeInventorySize,
        JewelInventorySize, guardians, addCharacters, addGuardians, addItems, removeItemNos, equipItems, stackItems, chatChannel,
        showAllChat, chatLangFilter, savedTutorials, equipJewels, sieges, unreadMailNum, dailyQuestDayNo, gwarDailyQuestDayNo,
        dailyQuests, achievements, buildingQuests, arenaDailyQuests, arenaAchievements, openQuests, stageAccRewards,
        gwarDailyQuests, lostTowerAchievements, guildTowerAchievements, characterAchievements, stageClearRewards,
        friendQuestListStatus, levelInvestQuestListStatus, levelInvestQuestListStatus2, levelGrowQuestListStatus,
        levelGrowQuestListStatus2, chargingCrystalQuestListStatus, firstChargingQuestCompleteStatus, crystalUsedQuestListStatus,
        itemAcquisitionQuestListStatus, itemUsedQuestListStatus, itemExchangeQuestListStatus, itemExchange2QuestListStatus,
        itemExchange3QuestListStatus, attainmentReward0QuestListStatus, attainmentReward1QuestListStatus,
        attainmentReward2QuestListStatus, attainmentReward3QuestListStatus, attainmentReward4QuestListStatus,
        attainmentReward5QuestListStatus, attainmentReward6QuestListStatus, attainmentReward7QuestListStatus, deplomacyQuests,
        attention, newUserAttention, comebackAttention, arena, lostTower, recommendNum, push, facebookInviteQuestStatus,
        expedition, chargingPnt)
};

#include "Entity/DefaultResult.h"    // a change of the guild may hold a whole reply

// Every reply names this record; only its own file works out how to read it.
extern template const TypeInfo* TypeOf<std::shared_ptr<UnifiedChanged>>();
