#pragma once
#include "Entity/Character.h"
#include "Framework/Port.h"

#include <functional>
#include <map>

struct GuildRentCharacterSimple;
struct NetError;
struct SkillupCharacter;
enum class NetErrorResult;

// The player's heroes, and those that he has rented for a battle.
class ICharacterManager : public Port<ICharacterManager> {
public:
    using Heroes = std::vector<std::shared_ptr<Character>>;
    using RentedHeroes = std::map<int64_t, std::shared_ptr<RentedCharacter>>;
    static constexpr int allBattleTypes = -1;

    virtual ~ICharacterManager() = default;

    // ---- One hero of his own, or none ----

    virtual std::shared_ptr<Character> FindCharacter(int64_t /*charNo*/) const { return nullptr; }
    // He has at most one of each family: at exactly this rarity, at this or a higher one, or at any.
    virtual std::shared_ptr<Character> FindCharacterRegardlessRarity(int /*charId*/) const { return nullptr; }
    std::shared_ptr<Character> FindCharacterByCharId(int charId) const;
    std::shared_ptr<Character> FindCharacterByCharIdOrUpperRarity(int charId) const;
    virtual std::shared_ptr<Character> GetCharacterEquipItem(int64_t /*itemNo*/) const { return nullptr; }    // who wears it

    std::shared_ptr<Character> FindPartyMember(int64_t charNo) const;    // also a rented one

    // These throw when there is none.
    std::shared_ptr<Character> GetCharacter(int64_t charNo) const;    // also a rented one
    std::shared_ptr<Character> GetCharacterByCharId(int charId) const;

    // ---- Lists ----

    virtual Heroes GetCharacterList(int /*battleType*/ = allBattleTypes) const { return {}; }
    Heroes GetCharacterList(const std::function<bool(ICharacter&)>& match) const;
    Heroes GetCharactersSorted(int battleType = allBattleTypes) const;    // by charId
    int GetCharacterCnt(int battleType = allBattleTypes) const { return int(GetCharacterList(battleType).size()); }
    virtual int GetAllCharacterCnt() const { return 0; }    // all families that can be collected

    // ---- Marks of heroes that the player has not looked at yet ----

    virtual int GetCharacterNewState(int64_t /*charNo*/) const { return 0; }
    virtual void SetCharacterNewState(int64_t /*charNo*/, int /*state*/) {}
    virtual void ClearAllNewState() {}

    virtual void SetNeedToCheckRedmark() {}    // the player has got or lost what heroes grow by
    virtual void CheckSummonMarks() {}         // the same for soul stones

    // ---- Rented heroes, by the numbers that they have with their owners ----

    virtual const RentedHeroes& GetRentCharacters() const;
    std::vector<int64_t> GetRentHeroNoToArray() const;
    bool IsRentHeroNo(int64_t charNo) const { return GetRentCharacters().contains(charNo); }
    virtual void AddRentCharacter(const GuildRentCharacterSimple&) {}
    virtual void EquipRentCharacters(const std::shared_ptr<ArenaBattlePlayer>& /*owner*/) {}    // as they are with him
    virtual void RemoveRentCharacter(int64_t /*charNo*/) {}
    virtual void ClearRentCharacters() {}

    // ---- Growth. The callbacks run when the hero has changed. ----

    virtual void SendEvolution(int64_t /*charNo*/, std::function<void()> /*onDone*/ = {}) {}
    virtual void SendPromotion(int64_t /*charNo*/, std::function<void()> /*onDone*/ = {}) {}
    // `onEnd` hears once how it ended, whatever happens on the way.
    virtual void SendSkillLevelUp(int64_t /*charNo*/, const std::vector<SkillupCharacter>&, std::function<void()> /*onSuccess*/,
        std::function<void(bool isOk)> /*onEnd*/ = {}, std::function<NetErrorResult(const NetError&)> /*onError*/ = {})
    {
    }

    // ---- For those who read or make heroes ----

    // What the other heroes add to this one's stats, and to its battle power.
    virtual std::vector<ItemOptTypeAndVal> CalcSynergyStats(ICharacter&, int& /*synergyPower*/) const { return {}; }
    virtual Heroes EnsureExisting4CharsForOfflineTest(int /*numChars*/) { return {}; }
};
