/*
 * Holds the rules about what can be done with a hero: levelling, summoning, evolving, promoting,
 * changing gear, leading and lining up a party. The answers are worked out afresh from the tables
 * and from the player, item and hero managers, and nothing is spent or sent here. Several of the
 * checks first ask whether the matching button is still locked. Costs come from lists by step:
 * CostAt reads a single step, for evolution, and CostUpTo adds up all steps so far, for summoning.
 */
#include "Logic/Hero/CharacterUtil.h"

#include "DB/CharLevelDB.h"
#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "DB/StockItemDB.h"
#include "DB/UpgradeDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <numeric>

using CharacterUtil::CharNos;

namespace {
    using GameConst::MaxRarity;

    bool IsLocked(ButtonType button) { return IContentsLockManager::Get().IsLockedByBtnId(button); }

    // Tables of costs by step: the last one holds on.
    int CostAt(const std::vector<int>& costs, int step)
    {
        // For costs 10, 20, 30, step 5 gives 30 and step -1 gives 10. The check for an empty list
        // comes first because size() - 1 would wrap around.
        return costs.empty() ? 0 : costs[std::clamp(size_t(std::max(step, 0)), size_t(0), costs.size() - 1)];
    }
    int CostUpTo(const std::vector<int>& costs, int step)
    {
        // Step itself is included: for costs 10, 20, 30, step 1 gives 30. A negative step costs
        // nothing, and steps past the end add no more.
        const size_t count = std::min(size_t(std::max(step, -1) + 1), costs.size());
        return std::accumulate(costs.begin(), costs.begin() + ptrdiff_t(count), 0);
    }
    int GetSummonRarity(const CharacterDef& def)    // at which the hero comes when it is called
    {
        const SoulstoneDef* const stone = SoulstoneDB::Get().FindDef(SoulstoneDB::Get().FindDefIdByCharId(def.id));
        // Without a soulstone the answer is 0, for which CostUpTo still takes the first entry.
        return stone ? stone->minRarity : 0;
    }

    bool Contains(const CharNos& list, int64_t value) { return std::ranges::find(list, value) != list.end(); }

    bool HasLeaderSkill(const CharacterDef* def) { return def && !def->leaderSkills().empty(); }

    // Stops at the first match. HasBetterGear uses it as a plain loop by never reporting one.
    template<class Match> bool AnyEquipped(ICharacter& hero, Match&& match)
    {
        return std::ranges::any_of(CharacterUtil::GetEquipItems(hero), [&](const auto& item) { return match(*item); });
    }
}

// ---- Ids ----

int CharacterUtil::SoulstoneIdToMinRarityCharId(int soulstoneId)
{
    // Stone 500123 gives 1230, which is then brought to the lowest rarity of that hero.
    return CharacterDB::CharIdToMinRarityCharId((soulstoneId - 500000) * 10);
}

const CharacterDef& CharacterUtil::GetMinRarityCharDef(int charId)
{
    return CharacterDB::Get().GetDef(CharacterDB::CharIdToMinRarityCharId(charId));
}

const CharacterDef* CharacterUtil::GetMaxRarityCharDef(int charId)
{
    // Tries the ids downwards from the highest possible rarity to the base id itself, since not
    // every rarity needs a definition. Null means that the whole family is unknown.
    for (int id = GetCharBaseId(charId) + MaxRarity; id >= GetCharBaseId(charId); id--)
        if (const CharacterDef* const def = CharacterDB::Get().FindDef(id))
            return def;
    return nullptr;
}

Character CharacterUtil::MakeCharacter(int charId, int64_t charNo)
{
    Character hero;
    hero.charNo = charNo;
    hero.charId = charId;
    // charId has to be set before the definition is asked for. Each skill then starts at level 0,
    // and an unknown id leaves the list as it was.
    if (const CharacterDef* const def = hero.charDefCache())
        hero.skillLvs.resize(def->skillIds.size() + def->exSkillIds.size());
    return hero;
}

// ---- Levels ----

LvAndExp CharacterUtil::CalcNewLvAndExp(LvAndExp hero, int rewardExp, int playerLv)
{
    // Example: level 5 with 30 exp gets 120, and level 6 needs 100. Then 70 go into the level, and
    // the remaining 50 count towards level 7. What is left once the player's level is reached is
    // lost.
    while (hero.lv < playerLv && rewardExp > 0) {
        // The row of a level holds the exp that leads up to it, hence the + 1.
        const int need = CharLevelDB::Get().GetDef(hero.lv + 1).exp;
        Require(hero.exp <= need, "There is an error with 'lv and exp'.");
        // Without this stop, a row that needs nothing would be passed for free, level after level.
        if (need == 0)
            break;
        // Exp that fills the level exactly is not caught here, so the hero moves up and starts
        // again at 0.
        if (rewardExp < need - hero.exp) {
            hero.exp += rewardExp;
            break;
        }
        rewardExp -= need - hero.exp;
        hero = {hero.lv + 1, 0};
    }
    return hero;
}

bool CharacterUtil::CheckLevelMaxExp(int playerLv, int lv, int exp, int addExp)
{
    // The sum is formed in 64 bits so that it cannot overflow. The row is looked up only for a
    // hero that has caught up with the player.
    return lv >= playerLv && int64_t(exp) + addExp >= CharLevelDB::Get().GetDef(lv + 1).exp;
}

float CharacterUtil::GetExpGauge(int lv, int64_t expInThousandths)
{
    // At the highest level no further row is asked for, and the gauge shows full. Below it, 45500
    // thousandths of 100 needed give 0.455.
    const int need = lv >= MiscDB::Get().charMaxLv0b() ? 0 : CharLevelDB::Get().GetDef(lv + 1).exp;
    return need == 0 ? 1 : std::min(1.0f, float(expInThousandths) / 1000 / float(need));
}

bool CharacterUtil::CanLevelUp(ICharacter& hero)
{
    if (IsLocked(ButtonType::HBT_Level) || !IPlayerManager::IsFilled())
        return false;
    // A hero cannot outgrow the player, the same limit at which CalcNewLvAndExp stops.
    if (hero.lv == MiscDB::Get().charMaxLv0b() || hero.lv >= IPlayerManager::Get().GetPlayerData().lv)
        return false;
    // One exp item of any kind is enough; whether it would fill a level is not asked.
    return std::ranges::any_of(StockItemDB::Get().FindExpItemDef(),
        [](const StockItemDef* book) { return IItemManager::Get().GetStackItemQuantity(book->id) > 0; });
}

bool CharacterUtil::CanSkillLevelUp(ICharacter& hero)
{
    const CharacterDef* const def = hero.charDefCache();
    if (IsLocked(ButtonType::HBT_SkillTab) || !def)
        return false;
    const int gold = IPlayerManager::Get().GetPlayerData().gold;
    for (size_t i = 0; i < def->skillIds.size() + def->exSkillIds.size(); i++) {
        // A level missing from the list counts as 0, so a short list does not stop the check.
        const int lv = i < hero.skillLvs.size() ? hero.skillLvs[i] : 0;
        // A skill may not pass the hero's own level. The price is found by the current level, so
        // going from 3 to 4 costs entry 3, and it is enough that one skill is affordable.
        if (lv < hero.lv && gold >= CostAt(MiscDB::Get().skillupGolds(), lv))
            return true;
    }
    return false;
}

// ---- Summoning and evolution ----

int CharacterUtil::GetSummonableNeedSoulStoneCount(const CharacterDef& def)
{
    // A hero that arrives at rarity 2 costs the entries 0, 1 and 2 together.
    return def.charType == CharacterType::PC ? CostUpTo(MiscDB::Get().GetEvolutionSouls(def.birthGrade), GetSummonRarity(def))
                                             : 0;
}

int CharacterUtil::CalcGoldForSummon(const CharacterDef& def)
{
    SoulstoneDB::Get().GetDefIdByCharId(def.id);    // throws for one that cannot be called
    return CostUpTo(MiscDB::Get().GetEvolutionGolds(def.birthGrade), GetSummonRarity(def));
}

bool CharacterUtil::IsSummonable(const CharacterDef& def, bool goldCheck)
{
    // Owning the hero in any rarity rules out calling it again.
    if (def.charType != CharacterType::PC || ICharacterManager::Get().FindCharacterRegardlessRarity(def.id))
        return false;
    if (ItemUtil::GetSoulItemCnt(def.id) < GetSummonableNeedSoulStoneCount(def))
        return false;
    // Gold comes last, since CalcGoldForSummon may throw; without goldCheck it is not called.
    return !goldCheck || IPlayerManager::Get().GetPlayerData().gold >= CalcGoldForSummon(def);
}

int CharacterUtil::GetSoulStoneCountForEvolution(const CharacterDef& def)
{
    // The price stands under the rarity to be reached, so going from 3 to 4 costs entry 4. The 0
    // at the highest rarity does not mean free: IsEvolvable rules that case out by itself.
    return def.rarity >= MaxRarity ? 0 : CostAt(MiscDB::Get().GetEvolutionSouls(def.birthGrade), def.rarity + 1);
}

int CharacterUtil::GetGoldForEvolution(const CharacterDef& def)
{
    return def.rarity >= MaxRarity ? 0 : CostAt(MiscDB::Get().GetEvolutionGolds(def.birthGrade), def.rarity + 1);
}

bool CharacterUtil::IsEvolvable(const CharacterDef& def, bool withoutGold)
{
    if (IsLocked(ButtonType::HBT_Evolution) || def.rarity >= MaxRarity)
        return false;
    return ItemUtil::GetSoulItemCnt(def.id) >= GetSoulStoneCountForEvolution(def)
        && (withoutGold || IPlayerManager::Get().GetPlayerData().gold >= GetGoldForEvolution(def));
}

bool CharacterUtil::IsEvolvable(ICharacter& hero) { return hero.charDefCache() && IsEvolvable(*hero.charDefCache(), false); }

// ---- Promotion ----

bool CharacterUtil::IsPromotable(ICharacter& hero)
{
    // Null means that there is no further step, and so nothing to promote to.
    const UpgradeDef* const next = UiUtil::GetUpgradeDef(hero);
    return next && IsPromotable(*next, hero.lv);
}

bool CharacterUtil::IsPromotable(const UpgradeDef& step, int lv)
{
    // A hero one level below the limit already passes: level 29 is enough for limitLevel 30. A
    // negative level skips this check.
    if (IsLocked(ButtonType::HBT_Preferment) || (lv >= 0 && lv + 1 < step.limitLevel))
        return false;
    if (IPlayerManager::Get().GetPlayerData().gold < step.gold)
        return false;
    const Materials need = GetNeedMaterialItemCounts_Promotion(step), have = GetHaveMaterialItemCounts_Promotion(step);
    // Compares slot by slot and asks for have >= need, so the order of the two arguments matters.
    return std::ranges::equal(have, need, std::greater_equal());
}

CharacterUtil::Materials CharacterUtil::GetNeedMaterialItemCounts_Promotion(const UpgradeDef& step)
{
    return {step.mat1Num, step.mat2Num, step.mat3Num, step.mat4Num};
}

CharacterUtil::Materials CharacterUtil::GetHaveMaterialItemCounts_Promotion(const UpgradeDef& step)
{
    // Starts as the list of ids and is overwritten in place with the amounts; an unused slot,
    // marked -1, counts as 0.
    Materials counts = GetMaterialItemIds_Promotion(&step);
    for (int& count : counts)
        count = count == -1 ? 0 : IItemManager::Get().GetStackItemQuantity(count);
    return counts;
}

CharacterUtil::Materials CharacterUtil::GetMaterialItemIds_Promotion(const UpgradeDef* step)
{
    // Without a step all ids are 0, and every 0 is then turned into -1, the mark for an unused
    // slot.
    Materials ids = step ? Materials{step->mat1Id, step->mat2Id, step->mat3Id, step->mat4Id} : Materials{};
    std::ranges::replace(ids, 0, -1);
    return ids;
}

// ---- Gear ----

// Whether something lies unused that is better than what the hero wears in its place. `rate` tells how good a piece is.
static bool HasBetterGear(ICharacter& hero, auto rate)
{
    const CharacterDef* const def = hero.charDefCache();
    if (IsLocked(ButtonType::HBT_Gear) || !def)
        return false;
    // Slots start at the zero value of whatever `rate` returns, so for an empty slot any piece
    // rated above zero is better.
    decltype(rate(std::declval<IItem&>())) worn[int(ItemWearType::Costume) + 1]{};    // by slot
    // Returning false each time makes AnyEquipped visit every piece instead of stopping early.
    AnyEquipped(hero, [&](IItem& item) {
        const ItemDef* const gear = item.itemDefCache();
        if (gear && gear->wear >= ItemWearType::Helmet && gear->wear <= ItemWearType::Costume)
            worn[int(gear->wear)] = rate(item);
        return false;
    });
    return std::ranges::any_of(IItemManager::Get().GetItems(ItemType::Gear, true, int(def->battle)), [&](const auto& item) {
        const ItemDef* const gear = item->itemDefCache();
        // The definition and the slot are checked before `rate` runs, because the slot is the
        // index into `worn` and a rating may read the definition.
        return gear && gear->wear >= ItemWearType::Helmet && gear->wear <= ItemWearType::Costume
            && rate(*item) > worn[int(gear->wear)];
    });
}

bool CharacterUtil::WearEquipments(ICharacter& hero)
{
    // Only answers the question and puts nothing on. Pairs compare rarity first, so rarity 4 with
    // quality 1 beats rarity 3 with quality 9.
    return HasBetterGear(hero, [](IItem& item) { return std::pair(item.itemDefCache()->rarity, item.itemDefCache()->quality); });
}

bool CharacterUtil::HasStrongerGear(ICharacter& hero)
{
    return HasBetterGear(hero, [](IItem& item) { return ItemUtil::GetTotalPower(item); });
}

bool CharacterUtil::CanReinforcement(ICharacter& hero) { return AnyEquipped(hero, ItemUtil::HasEnhanceable); }

bool CharacterUtil::CanSmelt(ICharacter& hero)
{
    const auto isSmeltable = [](IItem& item) {
        return ItemDB::GetItemType(item.itemId) == ItemType::Gear && ItemUtil::CanTurnInto(item);
    };
    return !IsLocked(ButtonType::GBT_Smelt) && hero.charDefCache() && AnyEquipped(hero, isSmeltable);
}

bool CharacterUtil::HasCarvableItemInEquip(ICharacter& hero)
{
    return AnyEquipped(hero, [](IItem& item) { return ItemUtil::ExistBetterCarvableJewel(item); });
}

// Whole-number division: levels 0 and 1 need 1, levels 2 and 3 need 2, level 5 needs 3.
int CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(int skillLv) { return skillLv / 2 + 1; }

// ---- Leaders ----

int64_t CharacterUtil::FindPartyLeader(const Party& party, bool firstCheckLeaderNo, const CharNos& banned)
{
    // The chosen leader stays if he still qualifies. Otherwise the first hero in party order with
    // a leader skill takes over, and 0 means that nobody can.
    if (firstCheckLeaderNo && party.leaderNo && CanBeLeader(party, party.leaderNo, banned))
        return party.leaderNo;
    for (int64_t charNo : party.charNos) {
        const auto hero = charNo && !Contains(banned, charNo) ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        if (hero && HasLeaderSkill(hero->charDefCache()))
            return charNo;
    }
    return 0;
}

bool CharacterUtil::CanBeLeader(const Party& party, int64_t charNo, const CharNos& banned)
{
    if (Contains(banned, charNo))
        return false;
    // The player's own heroes come from FindCharacter, rented ones from FindPartyMember.
    auto hero = party.Contains(charNo) ? ICharacterManager::Get().FindCharacter(charNo) : nullptr;
    if (!hero && ICharacterManager::Get().IsRentHeroNo(charNo))
        hero = ICharacterManager::Get().FindPartyMember(charNo);
    return hero && HasLeaderSkill(hero->charDefCache());
}

// ---- Parties ----

bool CharacterUtil::HasColleague(const CharacterDef& def)
{
    return def.birthGrade > 1 && def.rarity > 0 && !def.colleagueCandies.empty();
}

int CharacterUtil::BattleOrder(BattleType type)
{
    // Turns the types from Defender to Supporter into 0, 1 and so on. Any other type gives -1,
    // which SortPartyList places in front.
    return type >= BattleType::Defender && type <= BattleType::Supporter ? int(type) - int(BattleType::Defender) : -1;
}

void CharacterUtil::SortPartyList(std::span<int64_t> charNos, DungeonConditionFlags flags)
{
    struct Key {
        int64_t charNo = 0;
        int order = 100, power = 0;    // empty slots come last
        std::string name;
    };
    // The keys are built once beforehand, so that the costly power is not worked out again for
    // each comparison.
    std::vector<Key> keys;
    for (int64_t charNo : charNos) {
        const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        const CharacterDef* const def = hero ? hero->charDefCache() : nullptr;
        // A hero that cannot be found sorts like an empty slot but keeps its number, so nobody
        // drops out of the list.
        keys.push_back(def ? Key{charNo, BattleOrder(def->battle), GetTotalPower(*hero, flags), def->Name()} : Key{charNo});
    }
    // Sorts by battle type, then by falling power, hence the minus sign, then by name. Being
    // stable, it leaves full ties in their old order.
    std::ranges::stable_sort(keys, [](const Key& a, const Key& b) {
        if (a.order != b.order || a.power != b.power)
            return std::pair(a.order, -a.power) < std::pair(b.order, -b.power);
        return TextUtil::CompareNames(a.name, b.name) < 0;
    });
    std::ranges::transform(keys, charNos.begin(), &Key::charNo);
}

Party CharacterUtil::GetPartyFilteredByBannedChars(const Party& party, const CharNos& banned)
{
    if (banned.empty())
        return party;
    // Only the guardian and the type are carried over here; the heroes and the leader are filled
    // in below.
    Party allowed{.guardianNo = party.guardianNo, .type = party.type};
    // Closes the gaps: 5, 0, 7, 9 with 7 banned becomes 5, 9 at the front.
    std::ranges::copy_if(
        party.charNos, allowed.charNos.begin(), [&](int64_t charNo) { return charNo && !Contains(banned, charNo); });
    // A leader who was banned leaves the place at 0; no new one is chosen here.
    allowed.leaderNo = allowed.Contains(party.leaderNo) ? party.leaderNo : 0;
    return allowed;
}
