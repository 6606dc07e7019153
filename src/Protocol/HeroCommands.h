/*
 * Requests that raise heroes and guardians, summon them, spend items on them and set their
 * colleagues. A command's constructor puts its arguments into param and names the endpoint;
 * DoRequestOffline works out the reply from param without a server and writes it to result. Costs
 * and limits are checked there, not in the constructors, so a command can be built with values
 * that are refused later. The summon of a hero also handles its reply, to keep the hero for the
 * caller.
 */
#pragma once
#include "Entity/CompleteQuest.h"
#include "Net/NetProtocolGeneric.h"

struct Character;

// What makes heroes and guardians grow, and how the player gets new ones.

// ---- Heroes ----

struct SkillupCharacter {
    int idx = 0, cnt = 0;    // the skill, and how many levels it rises
    FIELDS(SkillupCharacter, idx, cnt)
};
// One request can raise several skills of the same hero.
struct SkillupCharacterParam : DefaultParam {
    int64_t charNo = 0;
    std::vector<SkillupCharacter> skillup;
    FIELDS_ON(SkillupCharacterParam, DefaultParam, charNo, skillup)
};
// The list is taken by value and moved on, so a caller that hands over a temporary pays for no
// copy.
struct NetSkillup : NetProtocolGeneric<SkillupCharacterParam, DefaultResult> {
    NetSkillup(int64_t charNo, std::vector<SkillupCharacter> skillUps) : NetProtocolGeneric(RestUri2::SkillupCharacter)
    {
        param.charNo = charNo;
        param.skillup = std::move(skillUps);
    }
    void DoRequestOffline() override;
};

// charNo is the number of a hero the player owns, not the id of his definition.
struct UpgradeCharacterParam : DefaultParam {
    int64_t charNo = 0;
    FIELDS_ON(UpgradeCharacterParam, DefaultParam, charNo)
};
// Promotes a hero to its next grade.
struct NetUpgradeCharacter : NetProtocolGeneric<UpgradeCharacterParam, DefaultResult> {
    explicit NetUpgradeCharacter(int64_t charNo) : NetProtocolGeneric(RestUri2::UpgradeCharacter) { param.charNo = charNo; }
    void DoRequestOffline() override;
};

// The hero keeps his charNo; it is his charId that goes up by one.
struct EvolveCharacterParam : DefaultParam {
    int64_t charNo = 0;
    FIELDS_ON(EvolveCharacterParam, DefaultParam, charNo)
};
// Raises a hero to its next rarity.
struct NetEvolution : NetProtocolGeneric<EvolveCharacterParam, DefaultResult> {
    explicit NetEvolution(int64_t charNo) : NetProtocolGeneric(RestUri2::EvolveCharacter) { param.charNo = charNo; }
    void DoRequestOffline() override;
};

struct SummonCharacterParam : DefaultParam {
    // An id from CharacterDB, since a hero not yet owned has no number.
    int charId = 0;
    FIELDS_ON(SummonCharacterParam, DefaultParam, charId)
};
// Calls a hero with its soul stones.
struct NetCharSummon : NetProtocolGeneric<SummonCharacterParam, DefaultResult> {
    explicit NetCharSummon(int charId) : NetProtocolGeneric(RestUri2::SummonCharacter) { param.charId = charId; }
    void HandleResult() override;
    void DoRequestOffline() override;

    // Null until HandleResult has run, and still null if the lookup finds nobody.
    std::shared_ptr<Character> summonChar;    // who came, once the reply is there
};

// ---- Items that heroes use ----

struct UseItem {
    int64_t itemNo = 0, targetId = 0;    // the hero's number
    // How many to use; offline a count above the held stack is refused.
    int stack = 0;
    FIELDS(UseItem, itemNo, targetId, stack)
};
struct UseStockParam : DefaultParam {
    // Entries for the same hero are added up before he gains experience.
    std::vector<UseItem> items;
    FIELDS_ON(UseStockParam, DefaultParam, items)
};
struct NetStockItemUse : NetProtocolGeneric<UseStockParam, DefaultResult> {
    explicit NetStockItemUse(std::vector<UseItem> items) : NetProtocolGeneric(RestUri2::UseStock)
    {
        param.items = std::move(items);
    }
    void DoRequestOffline() override;
};

struct MakeStoneParam : DefaultParam {
    // count is both what is paid and what is made: 5 universal stones give 5 of the target.
    int targetStoneId = 0, count = 0;
    FIELDS_ON(MakeStoneParam, DefaultParam, targetStoneId, count)
};
// Turns universal soul stones into those of one hero.
struct NetExchangeSoulStone : NetProtocolGeneric<MakeStoneParam, DefaultResult> {
    NetExchangeSoulStone(int stoneId, int count) : NetProtocolGeneric(RestUri2::MakeStone)
    {
        param.targetStoneId = stoneId;
        param.count = count;
    }
    void DoRequestOffline() override;
};

// ---- Colleagues and achievements ----

struct SetColleagueParam : DefaultParam {
    int64_t charNo = 0;
    // Counts from 0. A slot past the end of the hero's list makes the list longer.
    int slotIdx = 0;
    int64_t colleagueId = 0;    // the other hero's number, 0: nobody any more
    FIELDS_ON(SetColleagueParam, DefaultParam, charNo, slotIdx, colleagueId)
};
// Offline, emptying a slot with colleagueId 0 costs crystals; putting a hero in does not.
struct NetSetColleague : NetProtocolGeneric<SetColleagueParam, DefaultResult> {
    NetSetColleague(int64_t charNo, int slotIdx, int64_t colleagueId) : NetProtocolGeneric(RestUri2::SetColleague)
    {
        param.charNo = charNo;
        param.slotIdx = slotIdx;
        param.colleagueId = colleagueId;
    }
    void DoRequestOffline() override;
};

// ---- Guardians ----

struct SummonGuardianParam : DefaultParam {
    // The id of a definition; the new guardian gets his number only with the reply.
    int guardianId = 0;
    FIELDS_ON(SummonGuardianParam, DefaultParam, guardianId)
};
struct NetSummonGuardian : NetProtocolGeneric<SummonGuardianParam, DefaultResult> {
    explicit NetSummonGuardian(int guardianId) : NetProtocolGeneric(RestUri2::SummonGuardian) { param.guardianId = guardianId; }
    void DoRequestOffline() override;
};

struct SkillupGuardianParam : DefaultParam {
    int64_t guardianNo = 0;
    int priceType = -1;    // a PriceUnitType: gems pay for missing materials
    FIELDS_ON(SkillupGuardianParam, DefaultParam, guardianNo, priceType)
};
struct NetSkillupGuardian : NetProtocolGeneric<SkillupGuardianParam, DefaultResult> {
    // With the default, no crystals are spent and the materials are charged in full. Pass
    // PriceUnitType::Gem to buy the missing ones.
    explicit NetSkillupGuardian(int64_t guardianNo, int priceType = -1) : NetProtocolGeneric(RestUri2::SkillupGuardian)
    {
        param.guardianNo = guardianNo;
        param.priceType = priceType;
    }
    void DoRequestOffline() override;
};

struct EvolveGuardianParam : DefaultParam {
    int64_t guardianNo = 0;
    FIELDS_ON(EvolveGuardianParam, DefaultParam, guardianNo)
};
// Offline this costs gold alone, and the guardian's id moves on to the next one.
struct NetEvolveGuardian : NetProtocolGeneric<EvolveGuardianParam, DefaultResult> {
    explicit NetEvolveGuardian(int64_t guardianNo) : NetProtocolGeneric(RestUri2::EvolveGuardian)
    {
        param.guardianNo = guardianNo;
    }
    void DoRequestOffline() override;
};
