#pragma once
#include "Framework/Port.h"
#include "Net/Entity/Character.h"

// The player's heroes.
class ICharacterManager : public Port<ICharacterManager> {
public:
    virtual ~ICharacterManager() = default;

    virtual std::shared_ptr<Character> FindCharacter(int64_t /*charNo*/) const { return nullptr; }
    virtual std::shared_ptr<Character> FindCharacterRegardlessRarity(int /*charId*/) const { return nullptr; }

    virtual void SetNeedToCheckRedmark() {}    // the player has got or lost what heroes grow by

    // What the other heroes add to this one's stats, and to its battle power.
    virtual std::vector<ItemOptTypeAndVal> CalcSynergyStats(ICharacter&, int& /*synergyPower*/) const { return {}; }
};
