/*
 * Plays the server for the hero and guardian commands when there is none. A method reads the
 * player's present state from the managers and the prices from the DB tables, refuses what the
 * rules forbid, and records costs and gains in result.changed, largely through the
 * UnifiedChangedUtil helpers. The heroes and guardians it looks up are not altered here; their new
 * values go into the change record. Code after Refuse and Require relies on them not returning
 * when they reject, as it goes on to use what they checked.
 */
#include "DB/CharacterDB.h"
#include "DB/GuardianDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "DB/UpgradeDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/GuardianCosts.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

using namespace UnifiedChangedUtil;

// ---- Heroes ----

// Each level has its own price, as the player has seen it.
void NetSkillup::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    const std::vector<int>& prices = MiscDB::Get().skillupGolds();
    for (const SkillupCharacter& skill : param.skillup) {
        // lv is the level before the rise and also the index of the next price. From 2 with cnt 3,
        // raised is 5, and prices 2, 3 and 4 are paid.
        const int lv = hero->skillLvs.at(size_t(skill.idx)), raised = lv + skill.cnt;
        // A count below 1 is refused too: it would lower the skill or change nothing, and the
        // price loop would take no gold.
        if (skill.cnt < 1 || raised > MiscDB::Get().maxSkillLv0b())
            Refuse(ErrorCode::SkillLevelLimitExceeded);
        ModifyCharacterSkillLv(*result.changed, param.charNo, skill.idx, skill.cnt);
        for (int i = lv; i < raised; i++)
            ModifyGold(*result.changed, -prices.at(size_t(i)));
    }
}

void NetUpgradeCharacter::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    // Null at the highest grade, so it must be checked before a price is read from it.
    const UpgradeDef* const step = UiUtil::GetUpgradeDef(*hero);
    Require(step, "The hero {0} has the highest grade", param.charNo);
    // The stored lv is one less than the level that limitLevel speaks of. With a limit of 30, an
    // lv of 29 passes and 28 is refused.
    if (hero->lv + 1 < step->limitLevel)
        Refuse(ErrorCode::PlayerLevelLow);
    ModifyGold(*result.changed, -step->gold);
    const auto itemIds = CharacterUtil::GetMaterialItemIds_Promotion(step);
    const auto counts = CharacterUtil::GetNeedMaterialItemCounts_Promotion(*step);
    // The two lists run in parallel, so itemIds[i] costs counts[i]. An id without a definition in
    // ItemDB is passed over and not charged.
    for (size_t i = 0; i < itemIds.size(); i++)
        if (ItemDB::Get().FindDef(itemIds[i]))
            Pay(*result.changed, itemIds[i], counts[i]);
    // emplace() starts a new list, so a character change entered earlier in this method would be
    // lost.
    CharacterChange& change = result.changed->characters.emplace().emplace_back();
    change.charNo = param.charNo;
    // The delta and the resulting value travel together: from grade 2 that is 1 and 3.
    change.grade = IntChangeDelta(1, hero->grade + 1);
}

void NetEvolution::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().GetCharacter(param.charNo);
    const CharacterDef& def = CharacterDB::Get().GetDef(hero->charId);
    // The next rarity of a hero has the id after his own. The id test alone would not do if that
    // id belonged to another hero, so the rarity is tested as well.
    Require(
        CharacterDB::Get().FindDef(def.id + 1) && def.rarity < GameConst::MaxRarity, "The hero {0} has all stars", param.charNo);
    ModifyGold(*result.changed, -CharacterUtil::GetGoldForEvolution(def));
    // The test below compares the stones with the whole cost, so it needs the count held before
    // this payment. If the last step costs 100, holding 101 leaves one over and earns the
    // universal stone; holding exactly 100 does not.
    Pay(*result.changed, SoulstoneDB::Get().GetDefIdByCharId(hero->charId), CharacterUtil::GetSoulStoneCountForEvolution(def));
    // Stones of his that are left are of no more use. For them comes one that any hero can use.
    if (def.rarity == GameConst::MaxRarity - 1
        && ItemUtil::GetSoulItemCnt(hero->charId) > CharacterUtil::GetSoulStoneCountForEvolution(def))
        CreateItem(*result.changed, MiscDB::Get().uniqueSoulstone(), 1);
    ModifyCharacterId(*result.changed, param.charNo, hero->charId + 1);
}

void NetCharSummon::DoRequestOffline()
{
    const CharacterDef& def = CharacterDB::Get().GetDef(param.charId);
    // Any rarity counts: a hero who has evolved has another charId but is still the same hero.
    if (ICharacterManager::Get().FindCharacterRegardlessRarity(param.charId))
        Refuse(ErrorCode::AlreadyExistComposition);
    ModifyGold(*result.changed, -CharacterUtil::CalcGoldForSummon(def));
    Pay(*result.changed, SoulstoneDB::Get().GetDefIdByCharId(param.charId), CharacterUtil::GetSummonableNeedSoulStoneCount(def));
    CreateCharacter(*result.changed, param.charId);
    // Reached only when nothing above refused, so failed tries are not counted.
    OfflineBook::Get().deeds.summons++;
}

// ---- Items ----

void NetStockItemUse::DoRequestOffline()
{
    // Summed first, so that a hero fed from several stacks gets one gain. Three items worth 100
    // and one worth 500 make 800. A hero's sum starts at 0 with his first entry.
    std::map<int64_t, int> exps;    // by hero
    for (const UseItem& use : param.items) {
        const auto item = IItemManager::Get().GetItem(use.itemNo);
        if (use.stack > item->stack)
            Refuse(ErrorCode::NotEnoughMaterialItem);
        RemoveItem(*result.changed, use.itemNo, use.stack);
        exps[use.targetId] += StockItemDB::Get().GetDef(item->itemId).useParam * use.stack;
    }
    for (const auto& [charNo, exp] : exps)
        AddCharacterExp(*result.changed, charNo, exp);
}

void NetExchangeSoulStone::DoRequestOffline()
{
    Pay(*result.changed, MiscDB::Get().uniqueSoulstone(), param.count);
    CreateItem(*result.changed, param.targetStoneId, param.count);
}

// ---- Colleagues ----

void NetSetColleague::DoRequestOffline()
{
    std::vector<int64_t> colleagues = ICharacterManager::Get().GetCharacter(param.charNo)->colleagueNos;
    // Grows the list up to the slot but never cuts it. With one colleague and slotIdx 3 it becomes
    // four long, and the slots between hold 0, which means nobody.
    colleagues.resize(std::max(colleagues.size(), size_t(param.slotIdx) + 1));
    colleagues[size_t(param.slotIdx)] = param.colleagueId;
    if (param.colleagueId == 0)
        ModifyGem(*result.changed, -MiscDB::Get().colleagueChangeCrystal());
    CharacterChange& change = result.changed->characters.emplace().emplace_back();
    change.charNo = param.charNo;
    // The whole list is sent, not just the changed slot, since the position of an entry is its
    // slot.
    for (int64_t charNo : colleagues)
        (change.colleagueIds ? *change.colleagueIds : change.colleagueIds.emplace()).push_back({charNo});
}

// ---- Guardians ----

static std::shared_ptr<Character> GetGuardian(int64_t guardianNo)
{
    const auto guardian = IGuardianManager::Get().FindGuardian(guardianNo);
    Require(guardian, "GuardianManager has not the guardianNo: {0}", guardianNo);
    return guardian;
}

// Adds the guardian's entry and leaves it to the caller to fill in what changes. The guardians
// list starts anew with each call, so call it once per reply.
static GuardianChange& ChangeGuardian(UnifiedChanged& uc, int64_t guardianNo)
{
    GuardianChange& change = uc.guardians.emplace().emplace_back();
    change.guardianNo = guardianNo;
    return change;
}

// What is missing can be paid in crystals.
static void PayMaterials(UnifiedChanged& uc, const GuardianDef& def, int lv, bool withCrystals)
{
    // The same number is needed of each material in the definition.
    const int needed = CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(lv);
    for (const int itemId : def.materials) {
        // Needing 10 and holding 7, missing is 3: with crystals 3 are bought and 7 paid in kind,
        // without them Pay is asked for all 10. max keeps a surplus from turning into a negative
        // count.
        const int missing = std::max(0, needed - IItemManager::Get().GetStackItemQuantity(itemId));
        if (withCrystals && missing > 0)
            ModifyGem(uc, -missing * MiscDB::Get().guardianSkillupCash());
        Pay(uc, itemId, withCrystals ? needed - missing : needed);
    }
}

void NetSummonGuardian::DoRequestOffline()
{
    if (IGuardianManager::Get().FindCharacterRegardlessRarity(param.guardianId))
        Refuse(ErrorCode::PlayerNameAlreadyExist);
    // Materials are counted as for level 0, and false means that crystals cannot fill a gap.
    PayMaterials(*result.changed, GuardianDB::Get().GetDef(param.guardianId), 0, false);
    // The new guardian is entered as a change under a number not used before, with his id as the
    // value.
    ChangeGuardian(*result.changed, OfflineItemNoGen::GetNextCharNo()).guardianId = IntChange{param.guardianId};
}

void NetSkillupGuardian::DoRequestOffline()
{
    const auto guardian = GetGuardian(param.guardianNo);
    const int lv = guardian->lv;
    // The lower of the player's level and the general maximum is the ceiling. For a player of lv
    // 10 a guardian goes from 9 to 10 and no further.
    if (lv >= std::min(IPlayerManager::Get().GetPlayerData().lv, MiscDB::Get().maxPlayerLv0b()))
        Refuse(ErrorCode::ERROR_GUARDIAN_SKILL_LEVEL_LIMIT_EXCEEDED);
    ModifyGold(*result.changed, -guardianCosts::GetSkillUpGold(lv));
    PayMaterials(*result.changed, GuardianDB::Get().GetDef(guardian->charId), lv, param.priceType == int(PriceUnitType::Gem));
    ChangeGuardian(*result.changed, param.guardianNo).lv = IntChangeDelta(1, lv + 1);
}

void NetEvolveGuardian::DoRequestOffline()
{
    const int charId = GetGuardian(param.guardianNo)->charId;
    // The next star is the next id, so a missing definition there marks the end.
    Require(GuardianDB::Get().FindDef(charId + 1), "The guardian {0} has all stars", param.guardianNo);
    ModifyGold(*result.changed, -guardianCosts::GetEvolutionGold(charId));
    ChangeGuardian(*result.changed, param.guardianNo).guardianId = IntChange{charId + 1};
}
