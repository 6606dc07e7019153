/*
 * Turns the player's party, heroes and guardian into the descriptions with which a battle works.
 * Describe builds the part common to heroes and guardians, and the other methods look up whom to
 * describe and add what is special to them. Nothing is kept between calls, so each answer reflects
 * the managers' present state.
 */
#include "Logic/Hero/BattleHeroes.h"

#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IPartyManager.h"

// A number that nobody has any more is an empty slot.
IBattleHeroes::Party BattleHeroes::GetCurrParty() const
{
    const ::Party party = IPartyManager::Get().GetCurrParty();
    Party entering{.leaderNo = party.leaderNo};
    // Heroes keep their slot index; one that is not found leaves a gap instead of moving the
    // others up.
    for (size_t i = 0; i < party.charNos.size(); i++)
        if (ICharacterManager::Get().FindPartyMember(party.charNos[i]))
            entering.charNos[i] = party.charNos[i];
    return entering;
}

BattleCharacterInfo BattleHeroes::GetHero(int64_t charNo) const
{
    // The number must belong to a hero that the manager has, since the result is used without a
    // check.
    const auto hero = ICharacterManager::Get().GetCharacter(charNo);
    BattleCharacterInfo info = Describe(*hero);
    info.costumeDef = CharacterUtil::FindCostumeItemDef(*hero);
    return info;
}

std::shared_ptr<BattleCharacterInfo> BattleHeroes::GetCurrentGuardian() const
{
    const auto guardian = IGuardianManager::Get().GetCurrentGuardian(IPartyManager::Get().GetCurrPartyType());
    // Having no guardian for the current party type is a normal case and gives null. No costume is
    // looked up here, unlike for heroes.
    return guardian ? std::make_shared<BattleCharacterInfo>(Describe(*guardian)) : nullptr;
}

BattleCharacterInfo BattleHeroes::Describe(ICharacter& hero) const
{
    return {.charId = hero.charId,
        .lv = hero.lv,
        .grade = hero.grade,
        .externalStat = CharacterUtil::BuildExternalStat(hero),
        .skillLvs = hero.skillLvs};
}
