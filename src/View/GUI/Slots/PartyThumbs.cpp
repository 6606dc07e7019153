/*
 * Fills a row of portraits from a party: heroes in slot order with a mark on the leader, then the
 * guardian.
 */
#include "View/GUI/Slots/PartyThumbs.h"

#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"

void partyThumbs::Show(const std::vector<Ref<HeroThumbUi>>& thumbs, const Party& party)
{
    const int64_t leader = CharacterUtil::FindPartyLeader(party, true);
    for (size_t slot = 0; slot < party.charNos.size(); slot++) {
        const auto hero = ICharacterManager::Get().FindCharacter(party.charNos[slot]);
        thumbs.at(slot)->UpdateWith(hero);
        thumbs[slot]->ShowLeaderMark(hero && leader != 0 && party.charNos[slot] == leader);
    }
    // The guardian comes right after the heroes: with four of them it is thumbs[4], so a shorter
    // row makes at() throw.
    thumbs.at(party.charNos.size())->UpdateGuardian(IGuardianManager::Get().FindGuardian(party.guardianNo), true);
}
