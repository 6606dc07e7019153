#pragma once
#include "Engine/Base/Registry.h"

struct ArenaBattlePlayer;
struct CharacterDef;

// Bits of the flags of heroes and items.
namespace CompositionFlagType {
    enum : int { PARTIED = 1, EQUIPED = 2 };
}

struct ItemOptTypeAndVal {
    int type = 0;    // an ItemOptType
    int val = 0;
    bool operator==(const ItemOptTypeAndVal&) const = default;
};

// A hero or guardian that somebody owns. Only the managers change one; everybody else takes it as ICharacter.
struct Character {
    int64_t charNo = 0;
    int charId = 0;    // in the table of heroes, or of guardians
    int lv = 0, exp = 0;
    int flags = 0;                      // PARTIED while it is a member of a party
    int grade = 0;                      // promotions
    std::vector<int> skillLvs;          // of the definition's skills, then of its extra skills
    std::vector<int64_t> equipItems;    // item numbers by slot, 0: empty; slot 7 holds the costume
    std::vector<int64_t> colleagueNos;
    int _jobPowerCache = 0;                           // kept up to date by the manager of heroes
    std::weak_ptr<ArenaBattlePlayer> battlePlayer;    // the snapshot it belongs to; none: the player's own hero
    FIELDS(Character, charNo, charId, lv, exp, flags, grade, skillLvs, equipItems, colleagueNos, _jobPowerCache)

    // Its definition as it was at first use. An evolved hero needs a reset.
    const CharacterDef* charDefCache() const;
    void ResetCharDefCache(const CharacterDef* def) { _charDefCache = def; }

    // What its friends add to its stats and to its battle power.
    const std::vector<ItemOptTypeAndVal>& synergyBuffs() const;
    int synergyPower() const;
    void ClearSynergyBuffsCache() { _synergy.reset(); }

private:
    struct Synergy {
        std::vector<ItemOptTypeAndVal> buffs;
        int power = 0;
    };
    const Synergy& GetSynergy() const;

    mutable const CharacterDef* _charDefCache = nullptr;
    mutable std::optional<Synergy> _synergy;
};

// A hero of another member of the guild, for one battle.
struct RentedCharacter : Character {
    int power = 0;
    int partyIndex = 0;
    FIELDS_ON(RentedCharacter, Character, power, partyIndex)
};
using ICharacter = const Character;
