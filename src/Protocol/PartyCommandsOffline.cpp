/*
 * Answers a party change from the request itself. A rented leader is still 0 here, and
 * PreprocessResult puts him in.
 */
#include "Entity/UnifiedChanged.h"
#include "Ports/IPartyManager.h"
#include "Protocol/PartyCommands.h"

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
    // The old members come first: a hero who stays is listed twice, and his later entry says
    // PARTIED.
    mark(IPartyManager::Get().GetParty(param.type)->charNos, 0);
    mark(param.charNos, CompositionFlagType::PARTIED);
    result.changed->parties = {{param.type, {param.charNos.begin(), param.charNos.end()}, param.guardianNo, param.leaderNo}};
}
