/*
 * Keeps a set of mark bits and a list of listening buttons for each character that is looked at. A
 * command runs one rule or all that suit the character, writes the resulting bits and then tells
 * the buttons, groups first. Marks that sum up others are worked out from the bits when asked, and
 * group marks from all receivers, so neither can disagree with its parts. Between commands the
 * bits stay as they are, even if items or levels have changed.
 */
#include "Logic/Redmark/CharRedMarkManager.h"

#include "DB/CharLevelDB.h"
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "DB/UpgradeDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuardianManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

DATA_MANAGER(CharRedMarkManager)

using enum RedMarkIndex;

// Each index is a bit position, so it must lie between 0 and 63: indexes 3 and 5 give 8 + 32 = 40.
static constexpr uint64_t Bits(std::initializer_list<RedMarkIndex> indexes)
{
    uint64_t bits = 0;
    for (const RedMarkIndex index : indexes)
        bits |= uint64_t(1) << int(index);
    return bits;
}

// What a mark sums up.
static constexpr uint64_t growth = Bits({char_level, char_skill, char_promotion}),
                          status = growth | Bits({char_summon, char_evolve}), wear = Bits({char_gear, char_costume}),
                          hero = status | wear | Bits({char_smelt, char_reinforcement}),
                          guardian = Bits({charGuardian_enhanceSkill, charGuardian_evolution, charGuardian_summon}),
                          leaves = hero | guardian;

bool CharRedMarkManager::Receiver::IsLit(RedMarkIndex index) const
{
    // Sums have no bit of their own and are lit by any of their parts. If char_evolve alone is
    // set, char_status and char_hero are lit but char_growth is not.
    switch (index) {
    case char_growth: return marks & growth;
    case char_status: return marks & status;
    case char_wear: return marks & wear;
    case char_hero: return marks & hero;
    case charGuardian: return marks & guardian;
    default: return marks & Bits({index});
    }
}

// ---- Who is looked at ----

// An evolved hero keeps its buttons.
void CharRedMarkManager::ChangeReceiver(int beforeCharId, int afterCharId, int64_t charNo)
{
    // Extracting keeps the marks and listeners in the node while its key changes; the marks are
    // those of before until the next command.
    auto node = _receivers.extract(beforeCharId);
    if (node.empty())
        return;
    // The key and the receiver's own charId must stay equal, as the rules look the character up by
    // the latter.
    node.key() = node.mapped().charId = afterCharId;
    node.mapped().charNo = charNo;
    // An insert would not replace an entry already held under the new id. If both ids are the
    // same, nothing is there to erase, since the node is already out.
    _receivers.erase(afterCharId);
    _receivers.insert(std::move(node));
}

void CharRedMarkManager::AddOrChangeReceiver(int charId, int64_t charNo)
{
    if (_receivers.contains(charId))
        ChangeReceiver(charId, charId, charNo);
    else
        AddReceiver(charId, charNo);
}

// The receiver's listeners go with it, so buttons have to register again once the character is
// back.
void CharRedMarkManager::RemoveReceiver(int charId) { _receivers.erase(charId); }

// ---- Who shows it ----

// Marks of whole heroes, of guardians and of groups have no listeners: whoever shows one asks for it.
static bool CanBeListenedTo(RedMarkIndex index) { return (leaves | Bits({char_growth, char_wear})) & Bits({index}); }

void CharRedMarkManager::AddRedMarkListener(int charId, RedMarkIndex index, IRedmarkable& listener)
{
    const auto found = _receivers.find(charId);
    // Returns without calling the listener, which then keeps whatever it shows.
    if (found == _receivers.end() || !CanBeListenedTo(index))
        return;
    // The button gets the present state at once, without waiting for the next command.
    listener.SetRedmark(index, found->second.IsLit(index));
    // Only the address is kept, so the listener must be removed before it is destroyed. One added
    // twice is told twice.
    found->second.listeners.push_back({index, &listener});
}

static void RemoveOne(auto& listeners, const auto& listener)
{
    // Takes away a single entry, so each add needs its own remove.
    if (const auto found = std::ranges::find(listeners, listener); found != listeners.end())
        listeners.erase(found);
}

void CharRedMarkManager::RemoveRedMarkListener(int charId, RedMarkIndex index, IRedmarkable& listener)
{
    if (const auto found = _receivers.find(charId); found != _receivers.end())
        RemoveOne(found->second.listeners, Listener{index, &listener});
}

void CharRedMarkManager::RemoveRedMarkListeners_All(int charId, RedMarkIndex index)
{
    if (const auto found = _receivers.find(charId); found != _receivers.end())
        std::erase_if(found->second.listeners, [index](const Listener& listener) { return listener.index == index; });
}

static void RequireGroup(RedMarkIndex index, std::string_view asker)
{
    // The first part is a range, so the group indexes from charGroup_party to charGroup_barrack
    // must stay together in RedMarkIndex.
    Require((index >= charGroup_party && index <= charGroup_barrack) || index == charGroup_guardian || index == charGroup,
        "Failed CharRedMarkManager {0}, index: {1}", asker, index);
}

void CharRedMarkManager::AddRedMarkListener_Group(RedMarkIndex index, IRedmarkable& listener)
{
    RequireGroup(index, "AddRedMarkListener_Group");
    listener.SetRedmark(index, HasRedMark_Group(index));
    _groupListeners.push_back({index, &listener});
}

void CharRedMarkManager::RemoveRedMarkListener_Group(RedMarkIndex index, IRedmarkable& listener)
{
    RequireGroup(index, "RemoveRedMarkListener_Group");
    RemoveOne(_groupListeners, Listener{index, &listener});
}

void CharRedMarkManager::Tell(const Receiver& receiver) const
{
    // Runs over a copy, because a button may add or remove listeners while it is being told, which
    // would invalidate the iterators.
    for (const auto& [index, button] : std::vector(receiver.listeners))
        button->SetRedmark(index, receiver.IsLit(index));
}

void CharRedMarkManager::TellGroups() const
{
    for (const auto& [index, button] : std::vector(_groupListeners))
        button->SetRedmark(index, HasRedMark_Group(index));
}

void CharRedMarkManager::TellAll() const
{
    TellGroups();
    for (const auto& [charId, receiver] : _receivers)
        Tell(receiver);
}

// ---- Groups ----

bool CharRedMarkManager::HasRedMark(int charId, RedMarkIndex index) const
{
    const auto found = _receivers.find(charId);
    return found != _receivers.end() && found->second.IsLit(index);
}

// A hero that the player doesn't have yet (0) counts as a member while any party has a free place.
static bool IsInParty(int64_t charNo)
{
    static const std::vector<int> ignored{int(CharacterPartyType::GWarNomination), int(CharacterPartyType::Expedition)};
    if (charNo != 0)
        return bool(IPartyManager::Get().FindPartyForChar(charNo, ignored));
    return std::ranges::any_of(IPartyManager::Get().GetPartyList(), [](const std::shared_ptr<Party>& party) {
        // A party whose charNos has 5 places and 4 valid heroes has one free; parties of the
        // ignored types don't count.
        return party->GetValidCharCnt() < int(party->charNos.size()) && std::ranges::count(ignored, party->type) == 0;
    });
}

static bool HasJob(int charId, JobType job)
{
    const CharacterDef* def = CharacterDB::Get().FindDef(charId);
    // JobType::None takes any character that has a definition.
    return def && (job == JobType::None || def->job == job);
}

bool CharRedMarkManager::HasRedMark_Group(RedMarkIndex index) const
{
    const auto hasAny = [this](RedMarkIndex mark, auto isMember) {
        // The mark is tested first, so the search through the parties is spared for receivers that
        // have nothing to show.
        return std::ranges::any_of(
            _receivers, [&](const auto& entry) { return entry.second.IsLit(mark) && isMember(entry.second); });
    };
    const auto hasJob = [&](JobType job) {
        return hasAny(char_hero, [job](const Receiver& receiver) { return HasJob(receiver.charId, job); });
    };
    const auto isInParty = [](const Receiver& receiver) { return IsInParty(receiver.charNo); };
    switch (index) {
    case charGroup_party: return hasAny(char_hero, isInParty);
    // Asks for char_status rather than char_hero, so gear, costumes, smelting and reinforcement
    // don't light this one.
    case charGroup_barrack: return hasAny(char_status, isInParty);
    case charGroup_explorer: return hasJob(JobType::Explorer);
    case charGroup_gladiator: return hasJob(JobType::Gladiator);
    case charGroup_hunter: return hasJob(JobType::DragonSlayer);
    case charGroup_conqueror: return hasJob(JobType::Conqueror);
    case charGroup_hero: return hasJob(JobType::None);
    case charGroup_guardian: return hasAny(charGuardian, [](const Receiver&) { return true; });
    // Calls itself for the two halves, neither of which leads back here.
    case charGroup: return HasRedMark_Group(charGroup_hero) || HasRedMark_Group(charGroup_guardian);
    default: return false;
    }
}

// ---- Looking ----

struct CharRedMarkManager::Wardrobe {
    std::vector<std::pair<std::shared_ptr<Item>, int>> gear;    // with its power
    std::vector<std::shared_ptr<Item>> costumes;

    // Built once per command and shared by its receivers, so the power of a gear item is worked
    // out once, however many heroes are compared with it. It is a snapshot and holds for that
    // command only.
    Wardrobe() : costumes(IItemManager::Get().GetItems(ItemType::Costume, true))
    {
        for (const std::shared_ptr<Item>& item : IItemManager::Get().GetItems(ItemType::Gear, true))
            gear.emplace_back(item, ItemUtil::GetTotalPower(*item));
    }
};

void CharRedMarkManager::ExecuteCommand(int charId, CharRedMarkCommandType type)
{
    const auto found = _receivers.find(charId);
    if (found == _receivers.end())
        return;
    Wardrobe wardrobe;
    // The bits must be written before anyone is told, since both calls below read them.
    Look(found->second, type, wardrobe);
    TellGroups();    // from the sum to what it sums up
    Tell(found->second);
}

void CharRedMarkManager::ExecuteCommandAll(int charId)
{
    const auto found = _receivers.find(charId);
    if (found == _receivers.end())
        return;
    Wardrobe wardrobe;
    LookAtAll(found->second, wardrobe);
    TellGroups();
    Tell(found->second);
}

void CharRedMarkManager::ExecuteCommandToAllReceiver(CharRedMarkCommandType type)
{
    Wardrobe wardrobe;
    // All receivers are looked at before the first button is told; otherwise a group could be
    // shown from a mixture of new and old marks.
    for (auto& [charId, receiver] : _receivers)
        Look(receiver, type, wardrobe);
    TellAll();
}

void CharRedMarkManager::ExecuteCommandAllToAllReceivers()
{
    Wardrobe wardrobe;
    for (auto& [charId, receiver] : _receivers)
        LookAtAll(receiver, wardrobe);
    TellAll();
}

void CharRedMarkManager::LookAtAll(Receiver& receiver, Wardrobe& wardrobe)
{
    using enum CharRedMarkCommandType;
    const CharacterDef* def = CharacterDB::Get().FindDef(receiver.charId);
    // Characters of other types keep their marks untouched.
    if (!def || (def->charType != CharacterType::PC && def->charType != CharacterType::Guardian))
        return;
    const bool isHero = def->charType == CharacterType::PC;
    // Steps through the command types by number, so those of heroes, from LvUp to Summon, and
    // those of guardians must each stay in one unbroken run.
    for (int type = int(isHero ? LvUp : EnhanceSkill_Guardian); type <= int(isHero ? Summon : Summon_Guardian); type++)
        Look(receiver, CharRedMarkCommandType(type), wardrobe);
}

void CharRedMarkManager::Look(Receiver& receiver, CharRedMarkCommandType type, Wardrobe& wardrobe)
{
    // Indexed by the command type; the entries must keep its order, as must the locks in Check.
    static constexpr RedMarkIndex marks[] = {char_level, char_skill, char_promotion, char_evolve, char_gear, char_costume,
        char_reinforcement, char_smelt, char_summon, charGuardian_enhanceSkill, charGuardian_evolution, charGuardian_summon};
    Require(size_t(type) < std::size(marks), "Failed CharRedMarkManager _ExecuteCommand, CharRedMarkCommandType: {0}", type);
    const uint64_t bit = Bits({marks[int(type)]});
    // Touches this one bit: marks of binary 0101 become 0001 when the rule for 0100 fails, and
    // stay 0101 when it holds.
    receiver.marks = Check(receiver, type, wardrobe) ? receiver.marks | bit : receiver.marks & ~bit;
}

// ---- The rules. Gold is not asked for: it comes by itself. ----

static bool CanLevelUp(const Character& hero)
{
    // A hero may not pass the player's own level, so being level with the player is already too
    // high.
    if (hero.lv >= MiscDB::Get().charMaxLv0b() || hero.lv >= IPlayerManager::Get().GetPlayerData().lv)
        return false;
    int64_t exp = hero.exp;
    // Counts what the hero would have after using up every book: 300 of its own and two books
    // worth 500 make 1300. The product is widened first so that large stacks don't overflow an
    // int.
    for (const StockItemDef* book : StockItemDB::Get().FindExpItemDef())
        exp += int64_t(IItemManager::Get().GetStackItemQuantity(book->id)) * book->useParam;
    return exp >= CharLevelDB::Get().GetDef(hero.lv + 1).exp;
}

static bool HasSkillBelowLevel(const Character& hero, const CharacterDef& def)
{
    // skillLvs runs through skillIds and then exSkillIds. A skill without an entry counts as level
    // 0.
    for (size_t i = 0; i < def.skillIds.size() + def.exSkillIds.size(); i++)
        if ((i < hero.skillLvs.size() ? hero.skillLvs[i] : 0) < hero.lv)
            return true;
    return false;
}

static bool CanPromote(const Character& hero)
{
    const UpgradeDef* next = UiUtil::GetUpgradeDef(hero);
    // The mark comes one level early: with a limitLevel of 20 it can light from level 19 on.
    return next && hero.lv + 1 >= next->limitLevel
        && std::ranges::equal(CharacterUtil::GetHaveMaterialItemCounts_Promotion(*next),
            CharacterUtil::GetNeedMaterialItemCounts_Promotion(*next), std::greater_equal());
}

static std::shared_ptr<Item> GetWorn(const Character& hero, ItemWearType slot)
{
    // Slots count from Helmet. One before it wraps to a huge number and, like one beyond the list,
    // counts as empty.
    const size_t i = size_t(slot) - size_t(ItemWearType::Helmet);
    const int64_t itemNo = i < hero.equipItems.size() ? hero.equipItems[i] : 0;
    return itemNo ? IItemManager::Get().FindItem(itemNo) : nullptr;
}

static bool IsStronger(const Character& hero, const Item& item, int power)
{
    const auto worn = GetWorn(hero, item.itemDefCache()->wear);
    // An empty slot has power 0, so anything with positive power beats it. Equal power is not
    // enough.
    return power > (worn ? ItemUtil::GetTotalPower(*worn) : 0);
}

static bool IsFiner(const Character& hero, const Item& item)
{
    const auto worn = GetWorn(hero, item.itemDefCache()->wear);
    const ItemDef *now = worn ? worn->itemDefCache() : nullptr, *other = item.itemDefCache();
    // Rarity decides and quality breaks a tie: rarity 3 with quality 1 beats rarity 2 with quality
    // 5. An empty slot counts as 0 and 0.
    return std::pair(other->rarity, other->quality) > (now ? std::pair(now->rarity, now->quality) : std::pair(0, 0));
}

static bool HasStonesToEnhance(const std::shared_ptr<Item>& item)
{
    const ItemEnhanceBlockReason reason = ItemUtil::GetEnhanceBlockReason(*item);
    // Being short of gold alone doesn't put the mark out; every other reason does.
    return reason == ItemEnhanceBlockReason::None || reason == ItemEnhanceBlockReason::NotEnoughGold;
}

static bool CanSummonGuardian(int charId)
{
    const int family = CharacterDB::CharIdToMinRarityCharId(charId);
    // Only ids that end in 0 can pass: 1230 goes on to the other conditions, 1231 doesn't.
    return charId % 10 == 0 && !IGuardianManager::Get().FindCharacterRegardlessRarity(family)
        && FrontInfo::CanService(int(CharacterUtil::GetMinRarityCharDef(charId).serviceType))
        && IGuardianManager::Get().IsPossibleLevelUp(charId, 0).isPossible;
}

bool CharRedMarkManager::Check(const Receiver& receiver, CharRedMarkCommandType type, Wardrobe& wardrobe)
{
    using enum CharRedMarkCommandType;
    using enum ButtonType;
    // One entry for each command type, with BT_Unknow where no button locks the rule. Gear and
    // costume share a lock.
    static constexpr ButtonType locks[] = {HBT_Level, HBT_SkillTab, HBT_Preferment, HBT_Evolution, HBT_Gear, HBT_Gear,
        GBT_Intension, GBT_Smelt, BT_Unknow, BT_Unknow, BT_Unknow, BT_Unknow};
    const CharacterDef* def = CharacterDB::Get().FindDef(receiver.charId);
    const ButtonType lock = locks[int(type)];
    // A locked button puts the mark out, whatever the rule would say.
    if (!def || (lock != BT_Unknow && IContentsLockManager::Get().IsLockedByBtnId(lock)))
        return false;
    // These rules come before the search for the player's own hero, because that would answer
    // false for a character not found there.
    switch (type) {
    case Summon: return CharacterUtil::IsSummonable(*def, false);
    case EnhanceSkill_Guardian: return IGuardianManager::Get().IsLevelUpRedmark(receiver.charId);
    case Evolution_Guardian: return IGuardianManager::Get().IsEvolutionRedmark(receiver.charId);
    case Summon_Guardian: return CanSummonGuardian(receiver.charId);
    default: break;
    }
    const auto own = ICharacterManager::Get().FindCharacterByCharId(receiver.charId);
    if (!own)
        return false;
    switch (type) {
    case LvUp: return CanLevelUp(*own);
    case SkillLvUp: return HasSkillBelowLevel(*own, *def);
    case Promotion: return CanPromote(*own);
    case Evolution: return CharacterUtil::IsEvolvable(*def, true);
    case Gear:
        return std::ranges::any_of(wardrobe.gear, [&](const auto& loose) {
            const auto& [item, power] = loose;
            // The definition is checked first because IsStronger reads it unasked. The mask has
            // one bit per battle value: a mask of 6 fits values 1 and 2, but not 0.
            return item->itemDefCache() && int(item->itemDefCache()->battleMask) >> int(def->battle) & 1
                && IsStronger(*own, *item, power);
        });
    case Costume:
        return std::ranges::any_of(wardrobe.costumes, [&](const auto& item) {
            const auto* costume = CostumeItemDB::Get().FindDef(item->itemId);
            // The hero's id is brought down to its lowest rarity before the comparison, so a
            // costume still fits after the hero has evolved.
            return costume && costume->baseCharId == CharacterDB::CharIdToMinRarityCharId(def->id) && IsFiner(*own, *item);
        });
    // One worn item that can be enhanced is enough.
    case Reinforcement: return std::ranges::any_of(CharacterUtil::GetEquipItems(*own), HasStonesToEnhance);
    case Smelt: return CharacterUtil::CanSmelt(*own);
    default: return false;
    }
}
