#pragma once
#include "Framework/Port.h"
#include "Net/Entity/Character.h"

// The player's heroes.
class ICharacterManager : public Port<ICharacterManager> {
public:
    virtual ~ICharacterManager() = default;

    virtual std::shared_ptr<Character> FindCharacter(int64_t /*charNo*/) const { return nullptr; }

    // What the other heroes add to this one's stats, and to its battle power.
    virtual std::vector<ItemOptTypeAndVal> CalcSynergyStats(ICharacter&, int& /*synergyPower*/) const { return {}; }
};
