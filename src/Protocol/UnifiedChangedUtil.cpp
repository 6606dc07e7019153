/*
 * Writes what an offline answer changes into its UnifiedChanged: currencies, stamina, items,
 * heroes, buildings and more. The player and the managers are only read here and show the state
 * before the answer, so a second change of the same thing has to build on what the record already
 * says; ChangeOf and Add are the helpers for that. Prices are tested by CheckPrice against both
 * states. Paid crystals and gold are gathered beside the record in two static counters, until
 * CountPayments books them in OfflineBook.
 */
#include "Protocol/UnifiedChangedUtil.h"

#include "DB/CharacterDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "Engine/Base/AtStart.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Framework/Time/TimeStepPntUtil.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Player/BuildingUtil.h"
#include "Logic/Player/GameUtil.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Logic/Player/PlayerUtil.h"
#include "Net/NetProtocolBase.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace {
    PlayerStatus& Player_() { return IPlayerManager::Get().GetPlayerData(); }

    // Callers may use the result without a test for null, since Require stops a number that isn't
    // held.
    std::shared_ptr<Item> HeldItem(int64_t itemNo)
    {
        const auto item = IItemManager::Get().FindItem(itemNo);
        Require(item != nullptr, "No item has the number {0}.", itemNo);
        return item;
    }

    std::shared_ptr<Character> HeldCharacter(int64_t charNo)
    {
        const auto hero = ICharacterManager::Get().FindCharacter(charNo);
        Require(hero != nullptr, "CharacterManager has not the charNo: {0}", charNo);
        return hero;
    }

    // The change of one hero or item in a list of changes, new when there is none yet.
    template<class Change, class Owner>
    Change& ChangeOf(std::optional<std::vector<Change>>& changes, int64_t Owner::*number, int64_t no)
    {
        // Owner is a type of its own in the template because the number may be declared in a base
        // class of Change, as itemNo is in ItemChange. The reference returned is good only until
        // another entry is added to the same list, which may move them all.
        if (!changes)
            changes.emplace();
        for (Change& change : *changes)
            if (change.*number == no)
                return change;
        // The number is set at once, so that the next call for it finds this entry and doesn't add
        // a second.
        Change& added = changes->emplace_back();
        added.*number = no;
        return added;
    }

    template<class T> void Append(std::optional<std::vector<T>>& list, T entry)
    {
        // An unset list says that nothing of this kind has changed, so it is made only with its
        // first entry.
        if (!list)
            list.emplace();
        list->push_back(std::move(entry));
    }

    // Who has as much as there can be keeps that.
    void Add(std::optional<IntChangeDelta>& change, int held, int delta)
    {
        constexpr int64_t most = std::numeric_limits<int>::max();
        // `held` counts only for the first change; later ones go on from the record. From 100, a
        // change of -30 and then +50 ends with 120 and a delta of 20.
        if (!change)
            change = IntChangeDelta(0, held);
        // The sum is made in 64 bits, as it could overflow an int. The delta takes only what
        // fitted: 2147483640 and 20 more give 2147483647 and a delta of 7.
        const int now = int(std::min(int64_t(change->now) + delta, most));
        change->delta += now - change->now;
        change->now = now;
    }

    // `held` is what there was before this answer, `now` what is left after it: its own rewards can't pay the price.
    void CheckPrice(int held, int delta, int now, int refusal)
    {
        // Both tests are needed. With 100 held and 50 just won, a price of 120 leaves 30 but is
        // refused, as 100 doesn't cover it. Two prices of 60 each pass the first test, but the
        // second payment would leave -20.
        if (delta < 0 && (held + delta < 0 || now < 0))
            Refuse(refusal);
    }

    // Gear, jewels and costumes come piece by piece, everything else in stacks.
    bool IsPiece(int itemId)
    {
        const ItemType type = ItemDB::GetItemType(itemId);
        return type == ItemType::Gear || type == ItemType::Jewel || type == ItemType::Costume;
    }

    // Costumes are pieces, too, but GearChangeOf doesn't accept them.
    bool IsGearOrJewel(int itemId) { return IsPiece(itemId) && ItemDB::GetItemType(itemId) != ItemType::Costume; }

    GearChange& GearChangeOf(UnifiedChanged& uc, const Item& item)
    {
        // Tested before ChangeOf is called, so a wrong item leaves no empty entry in the record.
        Require(IsGearOrJewel(item.itemId), "Invalid item type: {0}", int(ItemDB::GetItemType(item.itemId)));
        return ChangeOf(uc.equipItems, &ItemChange::itemNo, item.itemNo);
    }

    void AddStack(UnifiedChanged& uc, const Item& item, int quantity)
    {
        // A negative quantity takes from the stack. It is added to the record first, because
        // CheckPrice needs the number left after all changes so far.
        auto& stack = ChangeOf(uc.stackItems, &ItemChange::itemNo, item.itemNo).stack;
        Add(stack, item.stack, quantity);
        CheckPrice(item.stack, quantity, stack->now, ErrorCode::NotEnoughMaterialItem);
    }

    std::shared_ptr<Item> MakeItem(int itemId, int stack)
    {
        const auto item = std::make_shared<Item>();
        item->itemNo = OfflineItemNoGen::GetNextItemNo();
        item->itemId = itemId;
        item->stack = stack;
        return item;
    }

    std::shared_ptr<Item> MakePiece(int itemId)
    {
        const auto item = MakeItem(itemId, 1);
        // The range gives its first and last value: for one from 5 to 8, GetInt is called with 5
        // and 9. Items without a range keep the default.
        if (const auto& range = ItemDB::Get().GetDef(itemId).mainOptValRange; !range.empty())
            item->mainOptVal0 = BattleRandom::GetInt(range.front(), range.back() + 1);
        // Jewels end here; gear and costumes go on to the worn parts and the sub options.
        if (ItemDB::GetItemType(itemId) == ItemType::Jewel)
            return item;
        ItemUtil::AddWornParts(*item);
        ItemUtil::RollSubOptions(*item);
        return item;
    }
}

void UnifiedChangedUtil::Pay(UnifiedChanged& uc, int sheetId, int amount)
{
    // The amount is positive here and turned negative for the currencies. Zero or less costs
    // nothing and leaves the record untouched.
    if (amount <= 0)
        return;
    // Numbers up to MAX_PREDEFINED_VALUE_ are currencies, those above are items that lie in a
    // stack.
    if (sheetId <= PredefinedItemId::MAX_PREDEFINED_VALUE_)
        return ModifyCurrency(uc, sheetId, -amount);
    const auto stack = IItemManager::Get().FindStackItem(sheetId);
    if (!stack)
        Refuse(ErrorCode::NotEnoughMaterialItem);
    RemoveItem(uc, stack->itemNo, amount);
}

// ---- The player ----

// What the answer under way takes. One that was refused may have left something here.
static int64_t paidCrystals, paidGold;

static void NotePayment(const UnifiedChanged& uc, int predefinedItemId, int delta)
{
    // A record with neither cash nor gold belongs to an answer that hasn't paid yet, so what a
    // refused one left is dropped. ModifyCurrency must therefore call this before Add fills those
    // fields.
    if (!uc.cash && !uc.gold)
        paidCrystals = paidGold = 0;
    // Only payments are gathered, as positive numbers: a delta of -300 adds 300, and a reward
    // takes nothing off.
    if (delta < 0 && predefinedItemId == PredefinedItemId::Gem)
        paidCrystals -= delta;
    if (delta < 0 && predefinedItemId == PredefinedItemId::Gold)
        paidGold -= delta;
}

void UnifiedChangedUtil::CountPayments(const UnifiedChanged& uc)
{
    // Without a change of cash or gold, the counters can only hold leftovers of another answer,
    // which mustn't be booked.
    if (!uc.cash && !uc.gold)
        return;
    // The exchange sets the counters back to 0, so a second call for the same answer books nothing
    // more.
    OfflineBook::Get().deeds.paidCrystals += std::exchange(paidCrystals, 0);
    OfflineBook::Get().deeds.paidGold += std::exchange(paidGold, 0);
}

void UnifiedChangedUtil::ModifyCurrency(UnifiedChanged& uc, int predefinedItemId, int delta)
{
    // Each row ties a currency to its field in the record, its field in the player and the error
    // when there is too little. A new currency needs just another row; a number without one ends
    // in the Throw below.
    static constexpr struct {
        int id;
        std::optional<IntChangeDelta> UnifiedChanged::*change;
        int Player::*held;
        int refusal;
    } currencies[] = {
        {PredefinedItemId::Gem, &UnifiedChanged::cash, &Player::ruby, ErrorCode::NotEnoughCash},
        {PredefinedItemId::Mileage, &UnifiedChanged::mileage, &Player::mileage, ErrorCode::NotEnoughMileage},
        {PredefinedItemId::Gold, &UnifiedChanged::gold, &Player::gold, ErrorCode::NotEnoughMoney},
        {PredefinedItemId::GuildCoin, &UnifiedChanged::guildCoin, &Player::guildCoin, ErrorCode::NotEnoughGuildMoney},
        {PredefinedItemId::ArenaCoin, &UnifiedChanged::arenaCoin, &Player::arenaCoin, ErrorCode::NotEnoughArenaMoney},
        {PredefinedItemId::AncientCoin, &UnifiedChanged::ancientCoin, &Player::ancientCoin, ErrorCode::NotEnoughAncientCoin},
    };
    NotePayment(uc, predefinedItemId, delta);
    for (const auto& [id, change, held, refusal] : currencies)
        if (id == predefinedItemId) {
            Add(uc.*change, Player_().*held, delta);
            return CheckPrice(Player_().*held, delta, (uc.*change)->now, refusal);
        }
    ExceptionUtil::Throw("Not Implemented. PredefinedItemId: {0}", predefinedItemId);
}

// What the record says already of that kind, or none.
static const EntranceFeeStorageStatus* FindStorage(const UnifiedChanged& uc, int entranceFeeType)
{
    // The record has room for one kind at a time, so the kind is compared before its numbers are
    // used.
    const auto& storage = uc.entranceFeeStorage;
    return storage && storage->entranceFeeType == entranceFeeType ? &*storage : nullptr;
}

// What has been waited for the next one counts on.
void UnifiedChangedUtil::ModifyEntries(UnifiedChanged& uc, int entranceFeeType, int most, int delta)
{
    const ServerStatus& server = IPlayerManager::Get().GetServerStatus();
    const int64_t timeStep = entranceFeeType == EntranceFeeType::Arena ? server.stamina4IncTime : server.stamina5IncTime;
    const auto& fees = Player_().entranceFeeListStatus;
    const IntTimed* held = fees ? fees->GetIntTimed(entranceFeeType) : nullptr;
    // The time starts now if there were no entries yet or as many as `most`: with 5 of 5, using
    // one leaves 4 and the wait begins at this moment. Below `most`, the time already waited is
    // worked in by GetNormalized.
    IntTimed entries{held ? held->now : 0, ClockManager::serverTime()};
    if (held && held->now < most)
        entries = TimeStepPntUtil::GetNormalized<IntTimed>(*held, most, timeStep);
    // Too few entries aren't refused here, the number just stops at 0. A caller who needs a
    // refusal has to test beforehand.
    entries.now = std::max(0, entries.now + delta);
    uc.entranceFeeStorage = EntranceFeeStorageStatus(entranceFeeType, entries);
}

void UnifiedChangedUtil::ModifyStamina(UnifiedChanged& uc, int entranceFeeType, int delta)
{
    static constexpr struct {
        int feeType, timeStep;
    } kinds[] = {
        {EntranceFeeType::Food, GameConst::Stamina1StepTime},
        {EntranceFeeType::BloodCrystal, GameConst::Stamina2StepTime},
        {EntranceFeeType::EvilCrystal, GameConst::Stamina3StepTime},
    };
    // A kind that isn't in the table is passed over without an error.
    const auto kind = std::ranges::find(kinds, entranceFeeType, &std::decay_t<decltype(kinds[0])>::feeType);
    if (kind == std::end(kinds))
        return;
    const auto& fees = Player_().entranceFeeListStatus;
    // An earlier change in the same answer goes before the player's own state, or it would be
    // lost.
    const IntTimed* held = FindStorage(uc, entranceFeeType);
    if (!held && fees)
        held = fees->GetIntTimed(entranceFeeType);
    const IntTimed before = held ? *held : IntTimed{};
    IntTimed stamina = TimeStepPntUtil::GetNormalized(before, GameConst::StaminaMax(Player_().lv), kind->timeStep);
    // With 150 held where 100 fit, the 150 count even if GetNormalized answers with less, and
    // using 10 leaves 140.
    const int available = std::max(stamina.now, before.now);    // there may be more than fits
    stamina.now = available + delta;
    CheckPrice(available, delta, stamina.now, ErrorCode::ERROR_NOT_ENOUGH_ENERGY);
    uc.entranceFeeStorage = EntranceFeeStorageStatus(entranceFeeType, stamina);
}

void UnifiedChangedUtil::AddPlayerExp(UnifiedChanged& uc, int exp)
{
    const PlayerStatus& player = Player_();
    // Starts from the record if experience was added before in this answer. The delta of the level
    // is still taken from the player's level: going from 10 to 11 and then to 12 is recorded as 2
    // and 12.
    const LvAndExp before{uc.lv ? uc.lv->now : player.lv, uc.exp ? int(uc.exp->now) : player.exp};
    const LvAndExp now = PlayerLevelDB::Get().CalcNewLvAndExp(before.lv, before.exp, exp);
    if (now.lv != player.lv)
        uc.lv = IntChangeDelta(now.lv - player.lv, now.lv);
    uc.exp = LongChange{now.exp};
}

void UnifiedChangedUtil::ModifiyStatue(UnifiedChanged& uc, int slotType, int idx, int statueItemId)
{
    Append(uc.statueSlots, {slotType, idx, statueItemId});
}

GuildChange& UnifiedChangedUtil::ModifyGuild(UnifiedChanged& uc)
{
    // Made once and then shared, so that several changes to the guild in one answer come together
    // in one object.
    if (!uc.guild)
        uc.guild = std::make_shared<GuildChange>();
    return *uc.guild;
}

void UnifiedChangedUtil::ModifyBuildingLv(UnifiedChanged& uc, int buildingType, int lv)
{
    const BuildingStatus* held = BuildingUtil::FindBuildingStatus(BuildingType(buildingType));
    // Starts from a copy of what stands there, so the other fields of the building are kept. The
    // level is the new one, not a difference.
    BuildingStatus building = held ? *held : BuildingStatus{.buildingType = buildingType};
    building.level = lv;
    Append(uc.buildings, building);
}

AT_START([] {
    // Hands NetProtocolBase a function for noting a tutorial as done in the record of an answer.
    NetProtocolBase::addSavedTutorial = [](UnifiedChanged& uc, int id) { UnifiedChangedUtil::SaveTutorial(uc, id, true); };
})

void UnifiedChangedUtil::SaveTutorial(UnifiedChanged& uc, int tutorialId, bool isDone)
{
    // The record carries the whole list, not just the new entry, so it starts from the list of
    // this answer or else from the player's.
    auto saved = uc.savedTutorials.value_or(IPlayerManager::Get().GetPlayerData().savedTutorials);
    const std::string id = std::to_string(tutorialId);
    // Either mark of this tutorial goes before the new one is added, so each number has one entry:
    // S12 and E3 become E3 and E12 when 12 is done. Whole entries are compared, so S1 isn't taken
    // for S12.
    std::erase_if(saved, [&](const std::string& entry) { return entry == "S" + id || entry == "E" + id; });
    saved.push_back((isDone ? "E" : "S") + id);
    uc.savedTutorials = std::move(saved);
}

// ---- Items ----

void UnifiedChangedUtil::CreateItem(UnifiedChanged& uc, int itemId, int quantity)
{
    if (IsPiece(itemId)) {
        for (int i = 0; i < quantity; i++)
            Append(uc.addItems, MakePiece(itemId));
        return;
    }
    if (const auto held = IItemManager::Get().FindStackItem(itemId))
        return AddStack(uc, *held, quantity);
    // An item that is new in this answer isn't known to the manager yet. Without this search, 3
    // and then 5 of it would make two stacks in place of one with 8.
    if (uc.addItems)
        for (const auto& added : *uc.addItems)
            if (added->itemId == itemId) {
                added->stack += quantity;
                return;
            }
    Append(uc.addItems, MakeItem(itemId, quantity));
}

void UnifiedChangedUtil::RemoveItem(UnifiedChanged& uc, int64_t itemNo, int quantity)
{
    const auto item = IItemManager::Get().FindItem(itemNo);
    // A number already on the list of removals counts as gone, so the same piece can't be used
    // twice as material in one answer.
    const bool isGone = !item || (uc.removeItemNos && std::ranges::count(*uc.removeItemNos, itemNo) > 0);
    if (isGone || (!IsPiece(item->itemId) && quantity > item->stack))
        Refuse(ErrorCode::NotEnoughMaterialItem);
    // Part of a stack is a change of its number, the whole stack goes by its itemNo: of 10, taking
    // 4 leaves a stack of 6, taking 10 removes it. For pieces the quantity isn't looked at.
    if (!IsPiece(item->itemId) && quantity < item->stack)
        return AddStack(uc, *item, -quantity);
    Append(uc.removeItemNos, itemNo);
    if (IsPiece(item->itemId) && !uc.equipItems)
        uc.equipItems.emplace();    // so that the screens look at their items again
}

void UnifiedChangedUtil::ModifyItemFlag(UnifiedChanged& uc, int64_t itemNo, int flags)
{
    // The flags replace the old ones as a whole; 0 clears them.
    GearChangeOf(uc, *HeldItem(itemNo)).flags = IntChange{flags};
}

void UnifiedChangedUtil::ModifyItemLvExp(UnifiedChanged& uc, int64_t itemNo, int lv, int exp)
{
    const auto item = HeldItem(itemNo);
    GearChange& change = GearChangeOf(uc, *item);
    // The level is given as a difference to the held item and as the new value, the experience as
    // the new value only.
    change.lv = IntChangeDelta(lv - item->lv, lv);
    change.exp = LongChange{exp};
}

void UnifiedChangedUtil::SetJewels(UnifiedChanged& uc, const Item& gear, std::vector<int64_t> jewelNos)
{
    // Numbers of 0 or below stand for empty places and have no jewel to mark.
    const auto setFlags = [&](const std::vector<int64_t>& numbers, int flags) {
        for (int64_t jewelNo : numbers)
            if (jewelNo > 0)
                ModifyItemFlag(uc, jewelNo, flags);
    };
    // Brought to the gear's number of places, filled with 0 or cut off, so that the comparison
    // below is between lists of equal length.
    jewelNos.resize(gear.jewelIds.size());
    if (jewelNos == gear.jewelIds)
        return;
    // Freeing must come before marking, as a jewel may be in both lists: from 5 and 7 to just 7,
    // both are freed first, and then 7 is marked as worn again.
    setFlags(gear.jewelIds, 0);
    setFlags(jewelNos, CompositionFlagType::EQUIPED);
    ChangeOf(uc.equipItems, &ItemChange::itemNo, gear.itemNo).jewelIds = std::move(jewelNos);
}

void UnifiedChangedUtil::FreeJewels(UnifiedChanged& uc, const Item& gear)
{
    // Only the jewels are changed; the gear's own list stays as it is. Gear that is kept needs
    // SetJewels.
    for (int64_t jewelNo : gear.jewelIds)
        if (jewelNo > 0)
            ModifyItemFlag(uc, jewelNo, 0);
}

void UnifiedChangedUtil::EvolveItem(UnifiedChanged& uc, int64_t itemNo, int newItemId)
{
    const auto item = HeldItem(itemNo);
    // The item keeps its number and gets another itemId. Items of other types are passed over
    // here, while GearChangeOf alone would stop them with an error.
    if (IsGearOrJewel(item->itemId))
        GearChangeOf(uc, *item).itemId = IntChange{newItemId};
}

// ---- Heroes ----

void UnifiedChangedUtil::CreateCharacter(UnifiedChanged& uc, int charId)
{
    const CharacterDef& def = CharacterDB::Get().GetDef(charId);
    const auto hero = std::make_shared<Character>();
    hero->charNo = OfflineItemNoGen::GetNextCharNo();
    hero->charId = charId;
    // One level for each skill, normal and ex ones together, each starting at 0.
    hero->skillLvs.resize(def.skillIds.size() + def.exSkillIds.size());
    Append(uc.addCharacters, hero);
}

void UnifiedChangedUtil::ModifyCharacterId(UnifiedChanged& uc, int64_t charNo, int newCharId)
{
    // The hero keeps its charNo, so changes of level or skills in the same answer end up in the
    // same entry.
    ChangeOf(uc.characters, &CharacterChange::charNo, charNo).charId = IntChange{newCharId};
}

void UnifiedChangedUtil::ModifyCharacterSkillLv(UnifiedChanged& uc, int64_t charNo, int skillIdx, int delta)
{
    // The new level is counted from the held hero and recorded as a value: level 2 and a delta of
    // 1 give 3. at() throws for an index the hero has no skill for.
    const int lv = HeldCharacter(charNo)->skillLvs.at(size_t(skillIdx)) + delta;
    QvDebug::Assert(lv >= 0 && lv <= MiscDB::Get().maxSkillLv0b(), "Wrong skill level: " + std::to_string(lv));
    auto& skillLv = ChangeOf(uc.characters, &CharacterChange::charNo, charNo).skillLv;
    // A second change would start from the held level again and miss the first one, so each skill
    // may change once in an answer.
    QvDebug::Assert(
        std::ranges::find(skillLv, skillIdx, &IntChangeIndexed::idx) == skillLv.end(), "The skill has changed already");
    skillLv.push_back({skillIdx, lv});
}

void UnifiedChangedUtil::AddCharacterExp(UnifiedChanged& uc, int64_t charNo, int exp)
{
    const auto hero = HeldCharacter(charNo);
    CharacterChange& change = ChangeOf(uc.characters, &CharacterChange::charNo, charNo);
    const LvAndExp before{change.lv ? change.lv->now : hero->lv, change.exp ? int(change.exp->now) : hero->exp};
    // AddPlayerExp has to run before this on the same record for a new level to raise the limit:
    // if the corps goes from 20 to 21, heroes may reach 21 at once.
    const int limit = uc.lv ? uc.lv->now : Player_().lv;    // the corps may have grown by the same deed
    const LvAndExp now = GameUtil::CalcCharacterLvExp(before, exp, limit);
    change.exp = LongChange{now.exp};
    // The difference is taken from the held level, also after several calls, and an unchanged
    // level isn't recorded.
    if (now.lv != hero->lv)
        change.lv = IntChangeDelta(now.lv - hero->lv, now.lv);
}
