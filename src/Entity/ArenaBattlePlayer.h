#pragma once
#include "Entity/Character.h"
#include "Entity/Item.h"

struct CostumeItemDef;

struct OptVal {
    int optType = 0, optVal = 0;    // an ItemOptType and its value
    FIELDS(OptVal, optType, optVal)
};

struct Synergy {
    int64_t charNo = 0;
    std::vector<OptVal> val;
    FIELDS(Synergy, charNo, val)
};

// Another player as he stands in battle: his heroes with everything they wear. Heroes and items that are asked for here
// know their snapshot, find the rest in it and not among the player's own things, and keep it for as long as they are held.
struct ArenaBattlePlayer : std::enable_shared_from_this<ArenaBattlePlayer> {
    using Characters = std::vector<std::shared_ptr<Character>>;
    using Items = std::vector<std::shared_ptr<Item>>;

    int lv = 0;
    std::optional<Characters> characters;    // by party slot, with gaps
    std::optional<Characters> colleagues;
    std::optional<Items> gears, costumes, jewels;
    std::vector<Synergy> charSynergy;
    std::shared_ptr<Character> guardian;
    int64_t leaderNo = 0;
    int leaderIdx = 0;            // as the server sent it; see fixedLeaderIdx
    std::vector<OptVal> buffs;    // for the whole party
    FIELDS(
        ArenaBattlePlayer, lv, characters, colleagues, gears, costumes, jewels, charSynergy, guardian, leaderNo, leaderIdx, buffs)

    ArenaBattlePlayer() = default;
    explicit ArenaBattlePlayer(Characters characters) : characters(std::move(characters)) {}

    Characters GetCharacters() const { return Linked(characters); }    // empty where there is no list
    Characters GetColleagues() const { return Linked(colleagues); }
    Items GetGears() const { return Linked(gears); }
    Items GetCostumes() const { return Linked(costumes); }
    Items GetJewels() const { return Linked(jewels); }
    std::shared_ptr<Character> GetGuardian() const { return Linked(guardian); }

    std::shared_ptr<Character> GetCharacter(int index) const;    // none for an index outside
    std::shared_ptr<Character> FindColleague(int64_t charNo) const;
    std::shared_ptr<Item> FindItem(int64_t itemNo) const;
    std::shared_ptr<Item> GetItem(int64_t itemNo) const;        // throws when nobody has it
    const CostumeItemDef* FindCostumeItemDef(int idx) const;    // what hero idx wears
    std::vector<ItemOptTypeAndVal> CalcSynergyStats(ICharacter& hero) const;
    int fixedLeaderIdx() const;    // the hero whose leader skill counts, or -1

    void AddCharacter(std::shared_ptr<Character> hero);
    void RemoveCharacter(const std::shared_ptr<Character>& hero);

private:
    // A hero that came from another snapshot keeps what he has there.
    template<class T> std::shared_ptr<T> Linked(const std::shared_ptr<T>& object) const
    {
        const auto self = std::const_pointer_cast<ArenaBattlePlayer>(weak_from_this().lock());
        if (!object || !self)
            return object;
        if (object->battlePlayer.expired())
            object->battlePlayer = self;
        return {object.get(), [object, self](T*) {}};
    }
    template<class T> std::vector<T> Linked(const std::optional<std::vector<T>>& objects) const
    {
        std::vector<T> linked;
        for (const T& object : objects.value_or(std::vector<T>{}))
            linked.push_back(Linked(object));
        return linked;
    }

    mutable std::optional<int> _fixedLeaderIdx;
};

// An opponent as lists show him.

struct ArenaCharacter {
    int charId = 0, grade = 0, lv = 0, power = 0;
    FIELDS(ArenaCharacter, charId, grade, lv, power)
};

struct ArenaGuardian {
    int guardianId = 0, lv = 0;
    FIELDS(ArenaGuardian, guardianId, lv)
};

struct ArenaEnemy {
    std::string name;
    int64_t uid = 0;    // his playerNo
    int portrait = 0, badge = 0, nobility = 0;
    std::string guildName;
    int lv = 0;
    int rank = -1;
    std::string intro;
    std::vector<ArenaCharacter> party;
    std::shared_ptr<ArenaGuardian> guardian;
    int leaderIdx = 0;    // as the server sent it; see fixedLeaderIdx
    FIELDS(ArenaEnemy, name, uid, portrait, badge, nobility, guildName, lv, rank, intro, party, guardian, leaderIdx)

    int fixedLeaderIdx() const;    // the hero whose leader skill counts, or -1

private:
    mutable std::optional<int> _fixedLeaderIdx;
};
