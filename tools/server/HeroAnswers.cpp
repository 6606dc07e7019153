// Heroes, guardians, their parties and what they wear.
#include "Entity/UnifiedChanged.h"
#include "Protocol/EquipCommands.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/PartyCommands.h"
#include "Protocol/QuestCommands.h"
#include "tools/server/Answers.h"

using answers::Add;

// Lets a client raise, summon, equip and group heroes: each request runs on a copy of the command
// whose param is replaced by the request's own, whatever stands in it here.
AT_START([] {
    Add(NetSkillup(0, {}));
    Add(NetUpgradeCharacter(0));
    Add(NetEvolution(0));
    Add(NetCharSummon(0));
    Add(NetStockItemUse(std::vector<UseItem>{}));
    Add(NetExchangeSoulStone(0, 0));
    Add(NetSetColleague(0, 0, 0));
    Add(NetCharAchievementReward({}, false));
    Add(NetSummonGuardian(0));
    Add(NetSkillupGuardian(0));
    Add(NetEvolveGuardian(0));
    Add<SetCharacterPartyAllParam>(RestUri2::SetCharacterParty, [](const auto&) { return NetJoinParty2(Party{}); });
    Add(NetChangePartySkill(0));
    Add(NetEquipAttach(0, {}, false));
    // The same command again under a second path, so costumes are put on as gear is.
    Add(NetEquipAttach(0, {}, false, 0, RestUri2::EquipCharacterCostume));
})
