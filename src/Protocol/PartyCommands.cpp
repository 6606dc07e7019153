#include "Protocol/PartyCommands.h"

#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"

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

void NetJoinParty2::DoRequestOffline()
{
    auto& heroes = result.changed->characters.emplace();
    const auto mark = [&heroes](const std::array<int64_t, 4>& charNos, int flags) {
        for (int64_t charNo : charNos)
            if (charNo) {
                heroes.emplace_back().charNo = charNo;
                heroes.back().flags = IntChange{flags};
            }
    };
    mark(IPartyManager::Get().GetParty(param.type)->charNos, 0);
    mark(param.charNos, CompositionFlagType::PARTIED);
    result.changed->parties = {{param.type, {param.charNos.begin(), param.charNos.end()}, param.guardianNo, param.leaderNo}};
}
