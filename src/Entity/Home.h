/*
 * Gathers further parts of the player's state as plain records, mostly a list status around a
 * vector of entries that carry a type or an id. EntranceFeeStorageStatus adds a fee type to the
 * timed value of IntTimed, so one list holds stamina and tickets alike, and GetIntTimed picks an
 * entry from it. Types are stored as plain ints, for which the enumerations supply names.
 */
#pragma once
#include "Entity/ValueChange.h"

// What else belongs to the player: stamina and tickets, buildings, statues, abilities.

namespace EntranceFeeType {
    // A name without a number continues from the one before: GuildRaid is 5, Crystal is 11.
    // Inserting a name in between would renumber those that follow, up to the next explicit
    // number.
    enum : int {
        None,
        Food,
        BloodCrystal,
        EvilCrystal,
        Arena,
        GuildRaid,
        GwarSupply = 10,
        Crystal,
        SpecialDungeon = 10000,
        BossTicket = 600001
    };
}

// Stamina, or another fee that stages and battles take. It grows by itself.
struct EntranceFeeStorageStatus : IntTimed {
    int entranceFeeType = EntranceFeeType::None;
    FIELDS_ON(EntranceFeeStorageStatus, IntTimed, entranceFeeType)

    EntranceFeeStorageStatus() = default;
    // Explicit, so that a bare int does not turn into an entry unnoticed. Without a value the
    // timed part is a default IntTimed.
    explicit EntranceFeeStorageStatus(int type, IntTimed value = {}) : IntTimed(value), entranceFeeType(type) {}
};

struct EntranceFeeListStatus {
    int dayNo = 0;
    std::vector<EntranceFeeStorageStatus> storages;
    // These stand outside storages, so GetIntTimed does not find them.
    IntTimed staminaChargeCnt, arenaChargeCnt, raidChargeCnt;    // how often the player paid for more, and when last
    FIELDS(EntranceFeeListStatus, dayNo, storages, staminaChargeCnt, arenaChargeCnt, raidChargeCnt)

    EntranceFeeStorageStatus* GetIntTimed(int entranceFeeType);    // or none
};

struct BuildingStatus {
    int buildingType = 0;    // a BuildingType
    int level = 0;
    int64_t lastActivatedTime = 0;
    int activatedCount = 0;
    FIELDS(BuildingStatus, buildingType, level, lastActivatedTime, activatedCount)
};

struct BuildingListStatus {
    std::vector<BuildingStatus> buildings;
    std::vector<int> completedQuestSheetIds;
    FIELDS(BuildingListStatus, buildings, completedQuestSheetIds)
};

ENUM(StatueSlotType, int, RedGem, GreenGem, BlueGem, RedMedium, GreenMedium, BlueMedium, Big)

struct StatueSlotStatus {
    // Kept as an int, hence the cast. Since idx starts over for each type, it takes slotType and
    // idx together to identify a slot.
    int slotType = int(StatueSlotType::RedGem);
    int idx = 0;              // among the slots of its type
    int equipStatueId = 0;    // 0: empty
    FIELDS(StatueSlotStatus, slotType, idx, equipStatueId)
};

struct StatueListStatus {
    std::vector<StatueSlotStatus> statueSlots;
    FIELDS(StatueListStatus, statueSlots)
};

struct AbilityMemberStatus {
    int abilityId = 0;
    float accValue = 0;
    FIELDS(AbilityMemberStatus, abilityId, accValue)
};

struct AbilityListStatus {
    std::vector<AbilityMemberStatus> abilities;
    FIELDS(AbilityListStatus, abilities)
};

struct PlayerBuffMemberStatus {
    int abilityId = 0;
    float value = 0;
    int64_t startedTime = 0, durationTime = 0;
    FIELDS(PlayerBuffMemberStatus, abilityId, value, startedTime, durationTime)
};

struct PlayerBuffListStatus {
    std::vector<PlayerBuffMemberStatus> playerBuffs;
    FIELDS(PlayerBuffListStatus, playerBuffs)
};
