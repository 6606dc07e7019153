/*
 * Works out the replies to commands on heroes, items, colleagues and guardians when there is no
 * server. Each DoRequestOffline reads the present state from the managers and the tables, then
 * records costs and gains as changes in result.changed, which must exist by then. HandleResult
 * works from the finished reply: a summon looks its hero up in the character manager, so the
 * changes have to be applied before it runs, and the guardian commands save the game.
 */
#include "Net/Protocol/HeroCommands.h"

#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "DB/UpgradeDB.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IItemManager.h"

#include <numeric>

using namespace UnifiedChangedUtil;

// ---- Heroes ----

// All levels of a skill cost what the first of them does.
void NetSkillup::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    for (const SkillupCharacter& skill : param.skillup) {
        // The level held before the request is the index: a skill at level 3 that is raised by 2
        // pays twice skillupGolds[3]. Both at() calls throw when the skill or the level lies
        // outside its list.
        const int price = MiscDB::Get().skillupGolds().at(size_t(hero->skillLvs.at(size_t(skill.idx))));
        ModifyCharacterSkillLv(*result.changed, param.charNo, skill.idx, skill.cnt);
        ModifyGold(*result.changed, -price * skill.cnt);
    }
}

void NetUpgradeCharacter::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    const UpgradeDef* const step = UiUtil::GetUpgradeDef(*hero);
    // Has to stand before the first use of step, which is null for a hero that cannot rise
    // further. Nothing has been charged at this point.
    Require(step, "The hero {0} has the highest grade", param.charNo);
    ModifyGold(*result.changed, -step->gold);
    const auto itemIds = CharacterUtil::GetMaterialItemIds_Promotion(step);
    const auto counts = CharacterUtil::GetNeedMaterialItemCounts_Promotion(*step);
    // The two lists run in parallel: counts[i] belongs to itemIds[i]. An id without a row in
    // ItemDB is skipped, but i still advances, so the pairs stay together.
    for (size_t i = 0; i < itemIds.size(); i++)
        if (ItemDB::Get().FindDef(itemIds[i]))
            Pay(*result.changed, itemIds[i], counts[i]);
    // emplace() begins a new list and would drop entries already in characters, so it must come
    // before any other change of a hero.
    CharacterChange& change = result.changed->characters.emplace().emplace_back();
    change.charNo = param.charNo;
    // The step comes first and the new value second: grade 3 gives (1, 4).
    change.grade = IntChangeDelta(1, hero->grade + 1);
}

void NetEvolution::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    // Price and kind of stone both follow from the id before the evolution.
    const int cost = CharacterUtil::GetSoulStoneCountForEvolution(CharacterDB::Get().GetDef(hero->charId));
    Pay(*result.changed, SoulstoneDB::Get().GetDefIdByCharId(hero->charId), cost);
    // The evolved form has the next id, as 110011 becomes 110012.
    ModifyCharacterId(*result.changed, param.charNo, hero->charId + 1);
}

void NetCharSummon::DoRequestOffline()
{
    const std::vector<int>& costs = MiscDB::Get().GetEvolutionSouls(CharacterDB::Get().GetDef(param.charId).birthGrade);
    // Sums the first costs, one more than the last digit of the id: an id ending in 1 pays the
    // first two. The length of the list is the limit, so an id ending in 7 with five costs pays
    // all five, and an empty list costs 0.
    const int cost =
        std::accumulate(costs.begin(), costs.begin() + std::min<ptrdiff_t>(param.charId % 10 + 1, std::ssize(costs)), 0);
    Pay(*result.changed, SoulstoneDB::Get().GetDefIdByCharId(param.charId), cost);
    CreateCharacter(*result.changed, param.charId);
}

void NetCharSummon::HandleResult()
{
    // The first added hero with a positive number is the summoned one. Without such an entry the
    // hero is looked up by the requested id instead.
    if (result.changed && result.changed->addCharacters)
        for (const auto& added : *result.changed->addCharacters)
            if (added->charNo > 0) {
                summonChar = ICharacterManager::Get().FindCharacter(added->charNo);
                return;
            }
    summonChar = ICharacterManager::Get().FindCharacterRegardlessRarity(param.charId);
}

// ---- Items ----

void NetStockItemUse::DoRequestOffline()
{
    // Amounts for the same hero are summed first, so he gets a single AddCharacterExp: two items
    // of 100 and one of 500 give him 700 at once.
    std::map<int64_t, int> exps;    // by hero
    for (const UseItem& use : param.items) {
        const auto item = IItemManager::Get().GetItem(use.itemNo);
        RemoveItem(*result.changed, use.itemNo, std::min(use.stack, item->stack));
        exps[use.targetId] += StockItemDB::Get().GetDef(item->itemId).useParam * use.stack;
    }
    for (const auto& [charNo, exp] : exps)
        AddCharacterExp(*result.changed, charNo, exp);
}

void NetExchangeSoulStone::DoRequestOffline()
{
    // One stone is paid for each one received.
    Pay(*result.changed, MiscDB::Get().uniqueSoulstone(), param.count);
    CreateItem(*result.changed, param.targetStoneId, param.count);
}

// ---- Colleagues ----

void NetSetColleague::DoRequestOffline()
{
    std::vector<int64_t> colleagues = ICharacterManager::Get().GetCharacter(param.charNo)->colleagueNos;
    // Only grows, so the later slots keep their colleagues. Slot 2 of an empty list gives {0, 0,
    // colleagueId}.
    colleagues.resize(std::max(colleagues.size(), size_t(param.slotIdx) + 1));
    colleagues[size_t(param.slotIdx)] = param.colleagueId;
    // Only emptying a slot costs crystals; putting somebody in is free.
    if (param.colleagueId == 0)
        ModifyGem(*result.changed, -MiscDB::Get().colleagueChangeCrystal());
    CharacterChange& change = result.changed->characters.emplace().emplace_back();
    change.charNo = param.charNo;
    // The whole list is reported, empty slots included. The optional is created at the first
    // number and reused for the others.
    for (int64_t charNo : colleagues)
        (change.colleagueIds ? *change.colleagueIds : change.colleagueIds.emplace()).push_back({charNo});
}

// ---- Guardians: no event tells that the game without a server must be saved. ----

void NetSummonGuardian::HandleResult() { GameStatusData::Save(); }
void NetSkillupGuardian::HandleResult() { GameStatusData::Save(); }
void NetEvolveGuardian::HandleResult() { GameStatusData::Save(); }

// Stops with a message when the number is unknown, so callers can use the guardian without a
// check.
static std::shared_ptr<Character> GetGuardian(int64_t guardianNo)
{
    const auto guardian = IGuardianManager::Get().FindGuardian(guardianNo);
    Require(guardian, "GuardianManager has not the guardianNo: {0}", guardianNo);
    return guardian;
}

// Begins a new list with this guardian as its only entry. The reference points into uc and holds
// until that list is replaced or grows.
static GuardianChange& ChangeGuardian(UnifiedChanged& uc, int64_t guardianNo)
{
    GuardianChange& change = uc.guardians.emplace().emplace_back();
    change.guardianNo = guardianNo;
    return change;
}

void NetSummonGuardian::DoRequestOffline()
{
    // A summoned guardian is new, so his number comes from the generator and not from param.
    ChangeGuardian(*result.changed, OfflineItemNoGen::GetNextCharNo()).guardianId = IntChange{param.guardianId};
}

void NetSkillupGuardian::DoRequestOffline()
{
    constexpr int maxLv = 5;
    // Level 4 gives the change (1, 5). At level 5 the step is 0 and the level stays.
    const int lv = GetGuardian(param.guardianNo)->lv, newLv = std::min(lv + 1, maxLv);
    ChangeGuardian(*result.changed, param.guardianNo).lv = IntChangeDelta(newLv - lv, newLv);
}

void NetEvolveGuardian::DoRequestOffline()
{
    // The right side of an assignment is evaluated first, so an unknown guardian stops the command
    // before an entry is made for him.
    ChangeGuardian(*result.changed, param.guardianNo).guardianId = IntChange{GetGuardian(param.guardianNo)->charId + 1};
}
