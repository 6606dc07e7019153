#pragma once
#include "Net/NetProtocolGeneric.h"
#include "Ports/Party.h"

// The player's parties.

struct SetCharacterPartyAllParam : DefaultParam {
    int type = CharacterPartyType::Default;
    std::array<int64_t, 4> charNos{};
    int64_t leaderNo = 0;    // 0: nobody, or a rented hero
    int64_t guardianNo = 0;
    FIELDS_ON(SetCharacterPartyAllParam, DefaultParam, type, charNos, leaderNo, guardianNo)
};

// The server knows no rented leaders: it gets none, and its answer is completed here.
struct NetJoinParty2 : NetProtocolGeneric<SetCharacterPartyAllParam, DefaultResult> {
    explicit NetJoinParty2(const Party& party);
    void PreprocessResult() override;
    void DoRequestOffline() override;

private:
    int64_t _rentedLeader = 0;    // 0: the leader is one of his own
};

struct ChangePartySkillParam : DefaultParam {
    int selectedPartySkillId = 0;
    FIELDS_ON(ChangePartySkillParam, DefaultParam, selectedPartySkillId)
};
struct ChangePartySkillResult : DefaultResult {
    int selectedPartySkillId = 0;
    FIELDS_ON(ChangePartySkillResult, DefaultResult, selectedPartySkillId)
};
struct NetChangePartySkill : NetProtocolGeneric<ChangePartySkillParam, ChangePartySkillResult> {
    explicit NetChangePartySkill(int partySkillId) : NetProtocolGeneric(RestUri2::ChangePartySkill)
    {
        param.selectedPartySkillId = partySkillId;
    }
    void DoRequestOffline() override { result.selectedPartySkillId = param.selectedPartySkillId; }
};
