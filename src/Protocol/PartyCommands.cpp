/*
 * Builds the request that saves a party. The constructor sends 0 in place of a rented leader and
 * remembers his number, and PreprocessResult writes it into the answer's party of the same type,
 * if there is one.
 */
#include "Protocol/PartyCommands.h"

#include "Entity/UnifiedChanged.h"
#include "Ports/ICharacterManager.h"

NetJoinParty2::NetJoinParty2(const Party& party)
    : NetProtocolGeneric(RestUri2::SetCharacterParty),
      _rentedLeader(ICharacterManager::Get().IsRentHeroNo(party.leaderNo) ? party.leaderNo : 0)
{
    param.type = party.type;
    param.charNos = party.charNos;
    param.leaderNo = _rentedLeader ? 0 : party.leaderNo;
    param.guardianNo = party.guardianNo;
}

void NetJoinParty2::PreprocessResult()
{
    if (!_rentedLeader || !result.changed || !result.changed->parties)
        return;
    const auto party = std::ranges::find(*result.changed->parties, param.type, &CharacterParty::type);
    if (party != result.changed->parties->end())
        party->leaderNo = _rentedLeader;
}
