#pragma once
#include "Logic/Battle/BattlePorts.h"

// The player's heroes as they enter a battle: with all that their gear, colleagues and friends add.
class BattleHeroes : public IBattleHeroes {
public:
    Party GetCurrParty() const override;
    BattleCharacterInfo GetHero(int64_t charNo) const override;
    std::shared_ptr<BattleCharacterInfo> GetCurrentGuardian() const override;
    BattleCharacterInfo Describe(ICharacter& hero) const override;
};
