#pragma once
#include "Entity/Character.h"
#include "Framework/Port.h"

#include <map>
#include <memory>
#include <vector>

// The player's guardians. Each party takes one along.
class IGuardianManager : public Port<IGuardianManager> {
public:
    using Guardians = std::vector<std::shared_ptr<Character>>;

    virtual ~IGuardianManager() = default;

    virtual Guardians GetGuardianList() const { return {}; }
    int GetGuardianCnt() const { return int(GetGuardianList().size()); }

    // One guardian, or none.
    virtual std::shared_ptr<Character> FindGuardian(int64_t /*charNo*/) const { return nullptr; }
    virtual std::shared_ptr<Character> FindGuardianByCharId(int /*charId*/) const { return nullptr; }
    virtual std::shared_ptr<Character> FindCharacterRegardlessRarity(int /*charId*/) const { return nullptr; }
    virtual std::shared_ptr<Character> GetCurrentGuardian(int /*partyType*/) const { return nullptr; }

    // Whether the materials for the next level are there. At level 0 also: for calling a guardian that the player does not have.
    struct LevelUp {
        bool isPossible = false;
        std::map<int, int> heldMaterials;    // by item
    };
    virtual LevelUp IsPossibleLevelUp(int /*charId*/, int /*lv*/) const { return {}; }
    virtual bool CanEvolution(int /*charId*/) const { return false; }
    virtual bool IsLevelUpRedmark(int /*charId*/) const { return false; }
    virtual bool IsEvolutionRedmark(int /*charId*/) const { return false; }

    // Marks of guardians that the player has not looked at yet.
    virtual int GetGuardianNewState(int64_t /*charNo*/) const { return 0; }
    virtual void SetGuardianNewState(int64_t /*charNo*/, int /*state*/) {}
    virtual void ClearAllNewState() {}

    virtual std::shared_ptr<Character> CreateGuardian(int /*charId*/, int64_t /*charNo*/ = 0) { return nullptr; }
};
