/*
 * Answers questions about items from three sources: the item itself, its definition in the
 * databases, and what the player holds. Most functions only read; AddWornParts and RollSubOptions
 * change the item that they are given. Sub options and their values are parallel lists, and so are
 * sockets and jewel numbers, so a place in one belongs to the same place in the other. The checks
 * for the forge build on each other up to HasForgeWork, and they share the small helpers for
 * stock, gold and materials.
 */
#include "Logic/Item/ItemUtil.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeEnhanceDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemAlchemyDB.h"
#include "DB/ItemCraftDB.h"
#include "DB/ItemDB.h"
#include "DB/ItemEnhanceDB.h"
#include "DB/JewelItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/ItemOptNames.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <cmath>
#include <span>

using enum ItemType;

namespace {
    // An item of an unknown kind counts as one without any properties.
    const ItemDef& DefOf(const Item& item)
    {
        return item.itemDefCache() ? *item.itemDefCache() : ItemDB::Get().GetDef(item.itemId);
    }

    int Held(int itemId) { return IItemManager::Get().GetStackItemQuantity(itemId); }
    int HeldGold() { return IPlayerManager::Get().GetPlayerData().gold; }
    // Passes true for onlyUnequipped, so jewels in use are not offered.
    ItemUtil::Items FreeJewels() { return IItemManager::Get().GetItems(Jewel, true); }

    // An entry with a count of 0 passes whatever its id is, so a recipe can leave places unused.
    // An empty list passes too.
    bool HasMaterials(std::span<const ReelMaterialQuantity> materials)
    {
        return std::ranges::all_of(
            materials, [](const auto& material) { return material.cnt == 0 || Held(material.itemId) >= material.cnt; });
    }

    // A wrong index is a mistake in the code. It's logged and not thrown, because red marks ask here all the time.
    template<class T> T At(const std::vector<T>& list, int index)
    {
        // Out of range gives T{}, which is 0 for the number lists. Callers rely on this 0 to mean
        // no value or no jewel when a list is shorter than expected.
        return index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : T{};
    }
    bool IsSubOption(int index)
    {
        // Sub options count from 1, but their lists from 0, which is why callers subtract 1 before
        // they read.
        const bool isValid = index >= 1 && index <= 4;
        if (!isValid)
            QvDebug::Error("No item has an option " + std::to_string(index));
        return isValid;
    }

    std::string NameOf(ItemOptType type) { return type == ItemOptType::None ? "" : ItemOptTypeS::GetTypeString(type); }
}

// ---- Kinds ----

bool ItemUtil::IsStackType(ItemType type)
{
    return type == Material || type == Soulstone || type == Stock || type == Construction;
}
bool ItemUtil::IsStackType(int itemId) { return IsStackType(ItemDB::GetItemType(itemId)); }

RewardType ItemUtil::GetRewardType(int itemId)
{
    switch (ItemDB::GetItemType(itemId)) {
    // An id without a kind is rewarded like a stock item and doesn't reach the exception below.
    case None:
    case Stock: return RewardType::General;
    case Gear: return RewardType::Gear;
    case Jewel: return RewardType::Jewel;
    case Material: return RewardType::Material;
    case Soulstone: return RewardType::Soul;
    case Construction: return RewardType::Construction;
    case Costume: return RewardType::Costume;
    default: ExceptionUtil::Throw("Cannot determine RewardType for the itemId: {0}", itemId);
    }
}

// Compares by the order of the enumerators, so a wear type inserted between Helmet and Shoes would
// become armour. IsAccessory depends on the order in the same way.
bool ItemUtil::IsArmour(ItemWearType wear) { return wear >= ItemWearType::Helmet && wear <= ItemWearType::Shoes; }
bool ItemUtil::IsWeapon(ItemWearType wear) { return wear == ItemWearType::Weapon; }
bool ItemUtil::IsAccessory(ItemWearType wear) { return wear >= ItemWearType::Necklace && wear <= ItemWearType::Costume; }
bool ItemUtil::IsArmour(const ItemDef& def) { return IsArmour(def.wear); }
bool ItemUtil::IsWeapon(const ItemDef& def) { return IsWeapon(def.wear); }
bool ItemUtil::IsAccessory(const ItemDef& def) { return IsAccessory(def.wear); }

bool ItemUtil::IsExclusiveItemForChar(const GearItemDef& gear, const CharacterDef& hero)
{
    // The field holds either a hero's id or a job. Dividing by 10 ignores the last digit of the
    // id, so 1231 and 1234 both become 123 and count as the same hero.
    return gear.charIdOrJobType / 10 == hero.id / 10 || gear.charIdOrJobType == int(hero.job);
}

int ItemUtil::GetSoulItemCnt(int baseCharId)
{
    const int soulstoneId = SoulstoneDB::Get().FindDefIdByCharId(baseCharId);
    // A negative id means that the hero has no soulstone, so there is nothing to count.
    return soulstoneId < 0 ? 0 : Held(soulstoneId);
}

// ---- Options ----

ItemOptType ItemUtil::GetOptType(const Item& item, int index)
{
    // This comes before the test for index 0, so with one to three entries even the main option is
    // None here. An empty list goes on, and the main option of such an item is still found.
    if (!item.optTypes.empty() && item.optTypes.size() < 4)    // a list that was cut says nothing
        return ItemOptType::None;
    return index == 0        ? DefOf(item).mainOptType
        : IsSubOption(index) ? ItemOptType(At(item.optTypes, index - 1))
                             : ItemOptType::None;
}
ItemOptType ItemUtil::GetOptType(const ItemDef& def, int index) { return index == 0 ? def.mainOptType : ItemOptType::None; }

std::string ItemUtil::GetOptTypeString(const Item& item, int index)
{
    return NameOf(index == 0 ? DefOf(item).mainOptType : ItemOptType(At(item.optTypes, index - 1)));
}
std::string ItemUtil::GetOptTypeString(const ItemDef& def, int index) { return NameOf(GetOptType(def, index)); }

int ItemUtil::GetOptVal(const Item& item, int index)
{
    return index == 0 ? item.mainOptValWithLv() : At(item.optVals, index - 1);
}
// Only the main option has a range, which comes from the definition. A sub option has been rolled
// already, so its minimum and maximum are both the value it has.
int ItemUtil::GetOptValMin(const Item& item, int index)
{
    return index == 0 ? GetOptValMin(DefOf(item), 0) : At(item.optVals, index - 1);
}
int ItemUtil::GetOptValMax(const Item& item, int index)
{
    return index == 0 ? GetOptValMax(DefOf(item), 0) : At(item.optVals, index - 1);
}
int ItemUtil::GetOptValMin(const ItemDef& def, int index) { return index == 0 ? At(def.mainOptValRange, 0) : 0; }
int ItemUtil::GetOptValMax(const ItemDef& def, int index) { return index == 0 ? At(def.mainOptValRange, 1) : 0; }

int ItemUtil::GetItemBaseOptVal(const Item& item)
{
    // Without a main option the result is 0, whatever value the item carries.
    return DefOf(item).mainOptType == ItemOptType::None ? 0 : item.mainOptValWithLv();
}

int ItemUtil::GetItemOptVal(const Item& item, ItemOptType type)
{
    if (type == ItemOptType::None)
        return 0;
    // The main option goes first: if a sub option has the same type, its value is not looked at.
    if (type == DefOf(item).mainOptType)
        return item.mainOptVal();
    // Searches from the back, so the last of several equal types wins. With types 5, 7, 5 and
    // values 10, 20, 30, type 5 gives 30, while GetSumItemOptVal adds both to 40. The test comes
    // before the decrement because i is unsigned and can't go below 0.
    for (size_t i = item.optTypes.size(); i-- > 0;)
        if (item.optTypes[i] == int(type))
            return At(item.optVals, int(i));
    return 0;
}

int ItemUtil::GetSumItemOptVal(const Item& item, ItemOptType type)
{
    if (type == ItemOptType::None)
        return 0;
    int sum = type == DefOf(item).mainOptType ? item.mainOptValWithLv() : 0;
    for (size_t i = 0; i < item.optTypes.size(); i++)
        if (item.optTypes[i] == int(type))
            sum += At(item.optVals, int(i));
    return sum;
}

bool ItemUtil::HasOptionChange(const Item& item) { return DefOf(item).subOptNum > 0; }

// ---- Battle power ----

static std::shared_ptr<Item> FindJewel(const Item& gear, int64_t jewelNo)
{
    // Zero or less is an empty socket, so no lookup is made.
    if (jewelNo <= 0)
        return nullptr;
    // Gear of a battle player has its jewels among that player's items, not in the stock of the
    // one who plays. A weak pointer that is unset or whose owner is gone locks to null, and the
    // stock is searched.
    const auto owner = gear.battlePlayer.lock();
    return owner ? owner->FindItem(jewelNo) : IItemManager::Get().FindItem(Jewel, jewelNo);
}

ItemUtil::ItemOpts ItemUtil::GetItemOpts(const Item& item, bool includeJewelOptions)
{
    ItemOpts opts{};
    const auto add = [&](int type, int value) {
        // The cast turns a negative type into a huge number, so one test keeps out both ends.
        // Types without a place in the array are skipped.
        if (size_t(type) < opts.size())
            opts[size_t(type)] += value;
    };
    add(int(DefOf(item).mainOptType), item.mainOptValWithLv());
    for (size_t i = 0; i < item.optTypes.size(); i++)
        add(item.optTypes[i], At(item.optVals, int(i)));
    // A jewel adds only its main option, and without the share for its level, unlike the main
    // option of the gear itself. A jewel that can't be found adds nothing.
    if (includeJewelOptions)
        for (int64_t jewelNo : item.jewelIds)
            if (const auto jewel = FindJewel(item, jewelNo))
                add(int(DefOf(*jewel).mainOptType), jewel->mainOptVal());
    return opts;
}

int ItemUtil::GetTotalPower(const ItemOpts& opts)
{
    using enum ItemOptType;
    using Factors = CharPowerMulFactors;
    // The order decides how floats round.
    static constexpr std::pair<ItemOptType, float Factors::*> weights[] = {{Hp, &Factors::hp}, {AtkPower, &Factors::atk},
        {DefPower, &Factors::def}, {HitRate, &Factors::hitRate}, {DodgeRate, &Factors::dodgeRate},
        {CriticalRate, &Factors::critRate}, {CriticalDamage, &Factors::critDmg}, {CCResistance, &Factors::ccResist},
        {CriticalRateDec, &Factors::critRateDec}, {CriticalDamageDec, &Factors::critDmgDec}, {CaHitDamage, &Factors::caHitDamage},
        {TaHitDamage, &Factors::taHitDamage}, {HpRes, &Factors::hpRes}, {MpRes, &Factors::mpRes}, {HPSteal, &Factors::hpSteal},
        {TrueDamage, &Factors::trueDmg}};
    const Factors& factors = MiscDB::Get().charPowerMulFactors();
    float power = 0;
    // Types that are not in the table add nothing to the power, even if they have a sum in opts.
    for (const auto& [type, factor] : weights)
        power += float(opts[size_t(type)]) * factors.*factor;
    // The fraction is dropped once, after the whole sum. Two shares of 2.5 give 5, where cutting
    // each first would give 4, so powers of parts needn't add up to the power of the whole.
    return int(power);
}

int ItemUtil::GetTotalPower(const Item& item, bool includeJewelOptions)
{
    return GetTotalPower(GetItemOpts(item, includeJewelOptions));
}

int ItemUtil::GetTotalPowerRange(const ItemDef& def)
{
    ItemOpts opts{};
    // Only the lowest main value is set. Sub options and jewels stay at 0, as the definition alone
    // doesn't tell what an item will have.
    opts[size_t(def.mainOptType)] = GetOptValMin(def, 0);
    return GetTotalPower(opts);
}

// ---- Sockets and jewels ----

// The colours of jewels that fit a socket.
static std::span<const ItemWearType> FittingColours(int hole)
{
    using enum ItemWearType;
    // The count is 1 unless given, so only the socket for three colours has to state it. The table
    // is static because the returned span points into it and has to outlive the call.
    static constexpr struct {
        ItemOptType hole;
        ItemWearType colours[3];
        size_t count = 1;
    } holes[] = {{ItemOptType::ColorHole, {RedJewel, YellowJewel, BlueJewel}, 3}, {ItemOptType::RedHole, {RedJewel}},
        {ItemOptType::YellowHole, {YellowJewel}}, {ItemOptType::BlueHole, {BlueJewel}}, {ItemOptType::WhiteHole, {WhiteJewel}},
        {ItemOptType::GreenHole, {GreenJewel}}, {ItemOptType::PurpleHole, {PurpleJewel}},
        {ItemOptType::SkyBlueHole, {SkyBlueJewel}}, {ItemOptType::OrangeHole, {OrangeJewel}}};
    for (const auto& entry : holes)
        if (int(entry.hole) == hole)
            return {entry.colours, entry.count};
    QvDebug::Error("No jewel fits the socket " + std::to_string(hole));
    // An empty span makes the loop in AnyHole pass over this socket.
    return {};
}

// Whether one of the item's sockets, taken with the number of the jewel in it, passes.
template<class Test> static bool AnyHole(const Item& item, Test&& test)
{
    // A 0 in holes means that there is no socket at this place, and it is left out before
    // FittingColours would log it as an error. A socket for several colours is tested once for
    // each, with the same jewel number, until one passes.
    for (size_t i = 0; i < item.holes.size(); i++)
        if (item.holes[i] != 0)
            for (ItemWearType colour : FittingColours(item.holes[i]))
                if (test(colour, At(item.jewelIds, int(i))))
                    return true;
    return false;
}

std::string ItemUtil::GetHoleType(const ItemDef& def, int index)
{
    // Sockets count from 0 to 2. They are put into a list so that At can catch a wrong index.
    return NameOf(At(std::vector{def.hole1Type, def.hole2Type, def.hole3Type}, index));
}
std::string ItemUtil::GetCurrHoleType(const Item& item, int index) { return NameOf(ItemOptType(At(item.holes, index))); }

int ItemUtil::GetCurrHoleOptValue(const Item& item, int index)
{
    const auto jewel = FindJewel(item, At(item.jewelIds, index));
    // The -1 tells an empty socket from a jewel whose value is 0.
    return jewel ? GetOptVal(*jewel, 0) : -1;
}

bool ItemUtil::HasJewelSlots(const Item& item)
{
    return std::ranges::any_of(item.holes, [](int hole) { return hole != 0; });
}

int ItemUtil::GetEmptyHoleCount(const Item& item)
{
    int count = 0;
    // Counts places that have a socket but no jewel. Sockets in the first two places and jewel
    // numbers 0, 55, 0 give 1: the second is filled, and the third has no socket.
    for (size_t i = 0; i < item.holes.size(); i++)
        count += item.holes[i] != 0 && At(item.jewelIds, int(i)) == 0;
    return count;
}

bool ItemUtil::ContainsJewel(const Item& item)
{
    return std::ranges::any_of(item.jewelIds, [](int64_t jewelNo) { return jewelNo > 0; });
}

bool ItemUtil::CarveMaterialItemsExists(const Items& jewels, ItemWearType colour)
{
    return std::ranges::any_of(jewels, [&](const auto& jewel) { return DefOf(*jewel).wear == colour; });
}
bool ItemUtil::CarveMaterialItemsExists(ItemWearType colour) { return CarveMaterialItemsExists(FreeJewels(), colour); }
bool ItemUtil::CarveMaterialItemsExists(const Item& item)
{
    // Fetched once and used for all sockets, so the stock isn't gathered again for each colour.
    const Items jewels = FreeJewels();
    return !jewels.empty()
        && AnyHole(item, [&](ItemWearType colour, int64_t) { return CarveMaterialItemsExists(jewels, colour); });
}

bool ItemUtil::ExistBetterCarvableJewel(const Items& jewels, ItemWearType colour, int64_t jewelNo)
{
    const auto present = IItemManager::Get().FindItem(Jewel, jewelNo);
    return std::ranges::any_of(jewels, [&](const auto& jewel) {
        // With an empty socket there is no present jewel, and any jewel of the colour is better.
        // Otherwise the main value has to be higher: against a present 30, another 30 doesn't
        // count, but 31 does.
        return DefOf(*jewel).wear == colour && jewel != present && (!present || GetOptVal(*jewel, 0) > GetOptVal(*present, 0));
    });
}
bool ItemUtil::ExistBetterCarvableJewel(const Item& item)
{
    // An item without sockets skips the search through the stock.
    const Items jewels = item.holes.empty() ? Items{} : FreeJewels();
    return !jewels.empty()
        && AnyHole(item, [&](ItemWearType colour, int64_t jewelNo) { return ExistBetterCarvableJewel(jewels, colour, jewelNo); });
}

bool ItemUtil::IsUpgradableJewel(const Item& item)
{
    const JewelItemDef* def = JewelItemDB::Get().FindDef(item.itemId);
    // An item that isn't in the jewel table ends here, as does one that can't be upgraded or costs
    // more gold than the player has.
    if (!def || def->normalLapEnable == 0 || HeldGold() < def->goldCost)
        return false;
    const ReelMaterialQuantity materials[] = {
        {def->mat1Id, def->mat1Num}, {def->mat2Id, def->mat2Num}, {def->mat3Id, def->mat3Num}};
    return HasMaterials(materials);
}

void ItemUtil::AddWornParts(Item& item)
{
    const ItemDef& def = DefOf(item);
    item.optVals.assign(GameConst::ItemOptCnt, 0);
    item.optTypes.assign(GameConst::ItemOptCnt, 0);
    item.holes = {int(def.hole1Type), int(def.hole2Type), int(def.hole3Type)};
    // As many numbers as sockets, so that both lists can be read with the same index.
    item.jewelIds.assign(item.holes.size(), 0);
    if (const GearItemDef* gear = GearItemDB::Get().FindDef(item.itemId))
        item.skillVal = gear->GetSkillAttrib().valTo;
}

// Draws the kinds and the values of the options. Rarer gear gets higher values.
void ItemUtil::RollSubOptions(Item& item)
{
    const ItemDef& def = ItemDB::Get().GetDef(item.itemId);
    // A copy, because each drawn kind is taken out of it. That keeps a second draw from picking
    // the same entry again.
    std::vector<int> candidates = def.subOptTypeCands;
    item.optVals.assign(GameConst::ItemOptCnt, 0);
    item.optTypes.assign(GameConst::ItemOptCnt, 0);
    // Stops at the number in the definition, at the places an item has, or when no candidates are
    // left, whichever comes first. Places that weren't filled keep their 0.
    for (int i = 0; i < std::min(def.subOptNum, int(GameConst::ItemOptCnt)) && !candidates.empty(); i++) {
        const auto rolled = candidates.begin() + BattleRandom::GetInt(int(candidates.size()));
        const bool isShare = ItemOptTypeUtil::GetUnit(ItemOptType(*rolled)) == StatUnitType::Pertth;
        // The value lies between one and just under two times base * (rarity + 1). At rarity 2 a
        // share starts at 150 and ends at 299, which players read as 1.5% to 2.99%; Hp gets 30 to
        // 59 and other options 6 to 11.
        const int base = isShare ? 50 : ItemOptType(*rolled) == ItemOptType::Hp ? 10 : 2;
        item.optTypes[size_t(i)] = *rolled;
        item.optVals[size_t(i)] = base * (def.rarity + 1) + BattleRandom::GetInt(base * (def.rarity + 1));
        // Has to come last, since erasing invalidates the iterator that the lines above read.
        candidates.erase(rolled);
    }
}

// ---- Enhancement ----

static const std::vector<int>& ExpsOf(ItemType type, int rarity)
{
    // Only costumes have a table of their own; any other kind uses that of gear. The entry at a
    // level is what the step to the next one takes.
    return type == Costume ? CostumeEnhanceDB::Get().GetDef(rarity).exps : ItemEnhanceDB::Get().GetDef(rarity).exps;
}

static int HeldEnhanceStones(const Item& item)
{
    const GearItemDef* gear = GearItemDB::Get().FindDef(item.itemId);
    return gear ? Held(gear->enhanceItemId) : 0;
}

static int MaterialCountAt(const Item& item, int lv)
{
    const ItemDef& def = DefOf(item);
    // For enhancement by stones, the same table gives the number of stones. From the required
    // level on the result is 0, which callers read as the top being reached.
    return lv < def.evoleRequireLv ? At(ExpsOf(Gear, def.rarity), lv) : 0;
}

int ItemUtil::GetEnhanceMaterialCount(const Item& item) { return MaterialCountAt(item, item.lv); }

ItemEnhanceBlockReason ItemUtil::GetEnhanceBlockReason(const Item& item)
{
    using enum ItemEnhanceBlockReason;
    const int materials = GetEnhanceMaterialCount(item);
    if (materials == 0)
        return IsAlreadyMaxLv;
    // Stones are checked before gold, so a player who lacks both is told about the materials.
    // Items that aren't gear have no stones of their own and count as holding 0.
    if (HeldEnhanceStones(item) < materials)
        return NotEnoughMaterials;
    return HeldGold() < DefOf(item).enhancePrice ? NotEnoughGold : ItemEnhanceBlockReason::None;
}

bool ItemUtil::HasEnhanceable(const Item& item)
{
    return !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Intension) && GearItemDB::Get().FindDef(item.itemId)
        && GetEnhanceBlockReason(item) == ItemEnhanceBlockReason::None;
}

ItemUtil::EnhanceCost ItemUtil::CalcMaxEnhanceCost(const Item& item)
{
    const int heldStones = HeldEnhanceStones(item), heldGold = HeldGold(), price = DefOf(item).enhancePrice;
    EnhanceCost cost{.finalLv = item.lv};
    // Buys level by level, as the number of stones can differ between levels, and ends when the
    // next level takes none. With 250 gold, a price of 100, 10 stones and steps of 3, 4 and 5
    // stones from level 0, it pays for two levels: 200 gold and 7 stones.
    while (const int materials = MaterialCountAt(item, cost.finalLv)) {
        // Compares what is left after the levels counted so far, so the cost can't exceed what the
        // player holds.
        if (heldGold - cost.gold < price || heldStones - cost.materials < materials)
            break;
        cost = {cost.finalLv + 1, cost.gold + price, cost.materials + materials};
    }
    return cost;
}

int ItemUtil::CalcEnhanceGoldCost(const Item& item, int materialCount) { return materialCount * DefOf(item).enhancePrice; }

ItemUtil::EnhanceState ItemUtil::CalcItemEnhancedExp(ItemType type, int rarity, EnhanceState old, int addedExp)
{
    const std::vector<int>& exps = ExpsOf(type, rarity);
    // The table may be shorter than the general limit, and exps is read at each level below maxLv.
    const int maxLv = std::min(GameConst::MaxItemLv, int(exps.size()));
    EnhanceState state = old;
    while (state.lv < maxLv) {
        // Takes no more than the level still needs. If 100 and 200 are needed, level 0 with 40
        // plus 150 uses 60 to rise, and the other 90 stay at level 1. The inner max keeps the
        // amount from going negative when the old experience is already above the need. What
        // remains at the highest level is lost.
        const int taken = std::min(addedExp, std::max(0, exps[size_t(state.lv)] - state.exp));
        addedExp -= taken;
        state.exp += taken;
        if (state.exp < exps[size_t(state.lv)])
            break;
        state = {state.lv + 1, 0};
    }
    return state;
}

int ItemUtil::CalcItemRewardExp(ItemType type, int rarity, EnhanceState from, EnhanceState to)
{
    const std::vector<int>& exps = ExpsOf(type, rarity);
    QvDebug::Assert(to.lv >= from.lv, "The item has lost levels.");
    // A level beyond the table has no limit to compare with, so it passes.
    QvDebug::Assert(
        from.lv >= int(exps.size()) || from.exp <= exps[size_t(from.lv)], "More experience than the old level holds.");
    QvDebug::Assert(to.lv >= int(exps.size()) || to.exp <= exps[size_t(to.lv)], "More experience than the new level holds.");
    // The reverse of CalcItemEnhancedExp: from level 0 with 40 to level 1 with 90 is 90 - 40 = 50,
    // and the 100 of the level passed makes 150. The difference alone can be negative.
    int gained = to.exp - from.exp;
    for (int lv = from.lv; lv < to.lv; lv++)
        gained += At(exps, lv);
    return gained;
}

int ItemUtil::CalcMaterialItemsGainExp(const Items& materials)
{
    int exp = 0;
    for (const auto& material : materials)
        exp += DefOf(*material).enhancePoint;
    return exp;
}

// ---- What else the forge can do ----

bool ItemUtil::HasEvolvable(const Item& item)
{
    const ItemDef& def = DefOf(item);
    // Needs an open forge function, a gear or costume that may evolve, the required level, a
    // target that the database knows, and the materials.
    return !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Smelt) && (def.type == Gear || def.type == Costume)
        && def.evolve != 0 && item.lv >= def.evoleRequireLv && ItemDB::Get().FindDef(def.evolveIds)
        && HasMaterials(def.evolveMtrls);
}

// Works for any recipe table with a FindDef by item id and a list of materials. The checks run in
// a fixed order and the first that fails gives the reason, so missing materials are only reported
// once a recipe exists.
template<class RecipeDB> static CraftBlockReason GetRecipeBlockReason(const Item& item)
{
    using enum CraftBlockReason;
    const ItemDef& def = DefOf(item);
    // Gear tied to a living battle player belongs to someone else. A pointer that was never set
    // counts as expired, so the player's own items pass.
    if (!item.battlePlayer.expired())
        return IsNotOwned;
    if (def.type != Gear)
        return IsNotGear;
    if (item.lv < def.evoleRequireLv)
        return NeedMaxEnhanced;
    const auto* recipe = RecipeDB::Get().FindDef(item.itemId);
    if (!recipe)
        return IsNotCraftableItem;
    return HasMaterials(recipe->materials) ? CraftBlockReason::None : NotEnoughMaterials;
}
CraftBlockReason ItemUtil::GetCraftBlockReason(const Item& item) { return GetRecipeBlockReason<ItemCraftDB>(item); }
CraftBlockReason ItemUtil::GetAlchemyBlockReason(const Item& item) { return GetRecipeBlockReason<ItemAlchemyDB>(item); }

bool ItemUtil::IsCombinable(const Item& item)
{
    const GearItemDef* gear = GearItemDB::Get().FindDef(item.itemId);
    return gear && gear->HasGearItemFlag(GearItemFlags::IsCombinable);
}

bool ItemUtil::HasCombinable(const Item& baseItem)
{
    if (!UiUtil::IsCombinableMainGear(baseItem))
        return false;
    // Looks only at unworn gear for the same place on the body, but for all battle types.
    const Items others = IItemManager::Get().GetItems(Gear, true, IItemManager::allBattleTypes, DefOf(baseItem).wear);
    return std::ranges::any_of(others, [&](const auto& other) { return UiUtil::IsCombinableSubGear(*other, baseItem); });
}

// Only refining has to be unlocked first.
bool ItemUtil::CanTurnInto(const Item& item)
{
    // The kind of recipe decides, not whether it can be done now. An item with an alchemy recipe
    // but too few materials gives false, even if it could be crafted or refined.
    return ItemAlchemyDB::Get().FindDef(item.itemId) ? IsAlchemizable(item)
        : ItemCraftDB::Get().FindDef(item.itemId)    ? IsCraftable(item)
                                                     : HasEvolvable(item);
}

bool ItemUtil::HasForgeWork(const Item& item)
{
    return HasEnhanceable(item) || CanTurnInto(item) || ExistBetterCarvableJewel(item) || HasCombinable(item)
        || IsUpgradableJewel(item);
}

// ---- Texts ----

float ItemOptUiUtil::ToFloat(ItemOptType type, int value)
{
    return ItemOptTypeUtil::GetUnit(type) == StatUnitType::Pertth ? float(value) / 100 : float(value);
}

std::string ItemOptUiUtil::ToString(ItemOptType type, int value)
{
    const StatUnitType unit = ItemOptTypeUtil::GetUnit(type);
    if (unit != StatUnitType::Pertth)
        return I18N::Number(value) + (unit == StatUnitType::Percent ? "%" : "");
    // Shows only the decimals that are needed: 400 becomes "4%", 450 "4.5%" and 455 "4.55%".
    const int decimals = value % 100 == 0 ? 0 : value % 10 == 0 ? 1 : 2;
    return I18N::Number(float(value) / 100, I18N::SignPrefixType::Normal, decimals) + "%";
}

std::string ItemOptUiUtil::Describe(ItemOptType type, int value)
{
    const std::string text = ItemOptTypeUtil::MakeDescString(type, value);
    // Both an empty text and "N/A" count as no description, and the name with the value takes
    // their place.
    const bool isUndescribed = text.empty() || text == "N/A";
    return isUndescribed ? ItemOptTypeS::GetTypeString(type) + " +" + ToString(type, value) : text;
}
