/*
 * Keeps the player's heroes in one list and two indexes, by number and by family, and brings them
 * up to date from what the server sends. A full status replaces all heroes, while later changes
 * patch single fields, evolve a hero or create one; both ways of adding end in AddCharacter, which
 * fills the indexes and the cached power. After a change the red marks concerned are worked out
 * again. Rented heroes live in maps of their own, and offline play fills the same list from
 * initial heroes or a saved game.
 */
#include "Logic/Hero/CharacterManager.h"

#include "DB/CharSynergyDB.h"
#include "DB/CharacterDB.h"
#include "DB/InitialHeroDB.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Base/Json.h"
#include "Entity/GuildRentCharacter.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/GrowthBatch.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Platform/Achievements.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Net/Outcome.h"
#include "Ports/IItemManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/HeroCommands.h"

#include <utility>

DATA_MANAGER(CharacterManager)

using enum CharRedMarkCommandType;

static ICharRedMarkManager& Marks() { return ICharRedMarkManager::Get(); }

CharacterManager::CharacterManager() : EntityDataManager(DataKeeper::CharacterManager)
{
    // The event holds a pointer to this manager, so the destructor must take the handler off
    // again.
    LogicEvents::onLanguageChanged.Add<&CharacterManager::ClearCharDefCaches>(this);
}

CharacterManager::~CharacterManager() { LogicEvents::onLanguageChanged.Remove<&CharacterManager::ClearCharDefCaches>(this); }

// ---- One hero ----

std::shared_ptr<Character> CharacterManager::FindCharacter(int64_t charNo) const
{
    const auto found = _byNo.find(charNo);
    return found == _byNo.end() ? nullptr : found->second;
}

std::shared_ptr<Character> CharacterManager::FindCharacterRegardlessRarity(int charId) const
{
    // The last digit of a charId is the rarity and the rest is the family: 120015 and 120016 both
    // have the key 12001.
    const auto found = _byFamily.find(charId / 10);
    return found == _byFamily.end() ? nullptr : found->second;
}

std::shared_ptr<Character> CharacterManager::GetCharacterEquipItem(int64_t itemNo) const
{
    const auto wears = [itemNo](
                           const auto& hero) { return std::ranges::find(hero->equipItems, itemNo) != hero->equipItems.end(); };
    // An item number of 0 marks an empty slot, so searching for it would find any hero with a free
    // slot.
    const auto found = itemNo ? std::ranges::find_if(_characters, wears) : _characters.end();
    return found == _characters.end() ? nullptr : *found;
}

// ---- Lists ----

ICharacterManager::Heroes CharacterManager::GetCharacterList(int battleType) const
{
    if (battleType == allBattleTypes)
        return _characters;
    Heroes heroes;
    std::ranges::copy_if(_characters, std::back_inserter(heroes), [battleType](const auto& hero) {
        const int own = int(hero->charDefCache()->battle);
        // A hero whose own type is allBattleTypes fits each battle type and appears in every list.
        return own == battleType || own == allBattleTypes;
    });
    return heroes;
}

int CharacterManager::GetAllCharacterCnt() const
{
    // A count below 0 means not counted yet. It counts soulstones whose service type is open, not
    // the heroes that the player has.
    if (_allCharacterCnt < 0)
        _allCharacterCnt = int(std::ranges::count_if(SoulstoneDB::Get().GetAllDefs(),
            [](const SoulstoneDef* stone) { return FrontInfo::CanService(int(stone->serviceType)); }));
    return _allCharacterCnt;
}

int CharacterManager::GetCharacterNewState(int64_t charNo) const
{
    const auto found = _newStates.find(charNo);
    return found == _newStates.end() ? 0 : found->second;
}

// ---- New heroes ----

void CharacterManager::AddCharacter(std::shared_ptr<Character> hero)
{
    const CharacterDef* const def = hero->charDefCache();
    if (!def)
        return QvDebug::Error(Format("No hero has the charId: {0}", hero->charId));
    // The list is only ever lengthened here, so levels that came with the hero stay. With 4 skills
    // and 2 extra skills it has at least 6 entries, which gives later changes by index a place to
    // go.
    hero->skillLvs.resize(std::max(hero->skillLvs.size(), def->skillIds.size() + def->exSkillIds.size()));
    hero->_jobPowerCache = CharacterUtil::CalcJobPower(*hero, *def);
    // Both indexes are filled before the pointer is moved into the list; afterwards `hero` is
    // empty. A second hero of the same family would take over the family's entry.
    _byNo[hero->charNo] = _byFamily[hero->charId / 10] = hero;
    _characters.push_back(std::move(hero));
}

std::shared_ptr<Character> CharacterManager::CreateCharacter(int charId, int64_t charNo)
{
    // A charNo of 0 asks for a number from the offline generator; the server's heroes bring their
    // own.
    const auto hero =
        std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, charNo ? charNo : OfflineItemNoGen::GetNextCharNo()));
    SetCharacterNewState(hero->charNo, 1);
    AddCharacter(hero);
    // The newcomer may be the friend that gives others a synergy, so the cached buffs of all
    // heroes are dropped.
    ClearSynergies();
    return hero;
}

void CharacterManager::ShowNewHero(const Character& hero)
{
    ReportDeed(Deed::GotHero);
    Marks().AddOrChangeReceiver(hero.charId, hero.charNo);
    Marks().ExecuteCommandAll(hero.charId);
}

void CharacterManager::ClearSynergies()
{
    for (const auto& hero : _characters)
        hero->ClearSynergyBuffsCache();
}

// Definitions keep their names in the language in which they were read.
void CharacterManager::ClearCharDefCaches()
{
    for (const auto& hero : _characters)
        hero->ResetCharDefCache(nullptr);
}

// ---- What the server says ----

void CharacterManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    const auto& inventory = status->characterInventoryStatus;
    if (inventory && !FrontInfo::_offlineTest()) {    // without a server the saved game brought them
        // AddCharacter only adds, so the list and both indexes must be emptied together, or old
        // heroes would remain reachable through one of them.
        _characters.clear();
        _byNo.clear();
        _byFamily.clear();
        for (const auto& hero : inventory->characters)
            AddCharacter(hero);
    }
    // Both look at the heroes, so they come after them.
    for (DataKeeper keeper : {DataKeeper::PartyManager, DataKeeper::LostTowerManager})
        if (EntityDataManager* const manager = EntityDataManager::Find(keeper))
            manager->OnPlayerStatus(status);

    for (const auto& hero : _characters)
        Marks().AddOrChangeReceiver(hero->charId, hero->charNo);
    // Runs after the loop has registered each hero, so that none is missed.
    Marks().ExecuteCommandAllToAllReceivers();
    CheckSummonMarks();
    IShopRedMarkManager::Get().CheckShopRedMark();
    LogicEvents::onCharactersModified();
}

// Heroes that the player does not have yet, but could call.
void CharacterManager::CheckSummonMarks()
{
    for (const auto& item : IItemManager::Get().GetItems(ItemType::Soulstone)) {
        const SoulstoneDef* const stone = SoulstoneDB::Get().FindDef(item->itemId);
        // A hero owned in any rarity is not summonable again, so his soulstone needs no mark.
        if (!stone || FindCharacterRegardlessRarity(stone->baseCharId))
            continue;
        const CharacterDef& def = CharacterUtil::GetMinRarityCharDef(stone->baseCharId);
        if (!FrontInfo::CanService(int(def.serviceType)) || !CharacterUtil::IsSummonable(def, false))
            continue;
        // There is no hero yet, so the receiver is registered with the number 0 under the lowest
        // rarity's charId.
        Marks().AddReceiver(def.id, 0);
        Marks().ExecuteCommand(def.id, Summon);
    }
}

void CharacterManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    for (const CharacterChange& change : changed.characters.value_or(std::vector<CharacterChange>{}))
        Apply(change);
    if (!changed.addCharacters)
        return;
    for (const auto& added : *changed.addCharacters)    // their levels come as changes
        ShowNewHero(*CreateCharacter(added->charId, added->charNo));
    IShopRedMarkManager::Get().CheckShopRedMark();
}

void CharacterManager::Apply(const CharacterChange& change)
{
    auto hero = FindPartyMember(change.charNo);
    // Number 0 is refused outright. An unknown number is accepted only together with a charId,
    // because that is what a new hero is made from.
    if (change.charNo == 0 || (!hero && !change.charId))
        return QvDebug::Error(Format("invalid charNo, charNo : {0}", change.charNo));
    // The charId goes first: it may create the hero or change his charId, and the marks below are
    // addressed by that id. If it is refused, the rest of the change is dropped as well.
    if (change.charId)
        hero = ApplyCharId(change);
    if (!hero)
        return;
    if (change.flags) {
        hero->flags = change.flags->now;
        Marks().ExecuteCommandAll(hero->charId);
    }
    if (change.lv) {
        hero->lv = change.lv->now;
        Marks().ExecuteCommandToAllReceiver(LvUp);
        Marks().ExecuteCommand(hero->charId, SkillLvUp);
    }
    if (change.exp) {
        hero->exp = int(change.exp->now);
        Marks().ExecuteCommand(hero->charId, LvUp);
    }
    ApplyLists(*hero, change);
    if (change.grade) {
        hero->grade = change.grade->now;
        Marks().ExecuteCommandToAllReceiver(Promotion);
        IShopRedMarkManager::Get().CheckShopRedMark();
    }
}

// A number that the player does not have yet is a new hero, any other has evolved. None: the change makes no sense.
std::shared_ptr<Character> CharacterManager::ApplyCharId(const CharacterChange& change)
{
    const int charId = change.charId->now;
    auto hero = FindCharacter(change.charNo);
    if (!hero) {
        hero = CreateCharacter(charId, change.charNo);
        ShowNewHero(*hero);
    } else {
        const CharacterDef* const def = CharacterDB::Get().FindDef(charId);
        // Evolution goes up exactly one rarity, from 120015 to 120016 for example, and needs a
        // known definition. Anything else is reported before the hero is touched.
        if (charId != hero->charId + 1 || !def) {
            QvDebug::Error("Invalid charId for evolution: " + ToJson(change, {.skipNone = true}));
            return nullptr;
        }
        // The old id is kept for ChangeReceiver below, which moves the mark from one id to the
        // other. The family index stays as it is, since 120015 and 120016 share the key 12001.
        const int oldCharId = std::exchange(hero->charId, charId);
        hero->ResetCharDefCache(def);
        // The power is calculated from the skill levels and the new definition, so the definition
        // and the list's size must be set first. Unlike in AddCharacter, the list may also shrink
        // here.
        hero->skillLvs.resize(def->skillIds.size() + def->exSkillIds.size());
        hero->_jobPowerCache = CharacterUtil::CalcJobPower(*hero, *def);
        ClearSynergies();
        Marks().ChangeReceiver(oldCharId, charId, hero->charNo);
        Marks().ExecuteCommandAll(charId);
    }
    IShopRedMarkManager::Get().CheckShopRedMark();
    return hero;
}

// Copies the entries that the list has, and reports the others.
template<class T, class Change> static void ApplyEntries(std::vector<T>& list, const std::vector<Change>& changes)
{
    for (const Change& change : changes)
        if (size_t(change.idx) < list.size())
            list[size_t(change.idx)] = change.now;
        else
            QvDebug::Error(Format("A change of a hero has a wrong index: {0} of {1}", change.idx, list.size()));
}

void CharacterManager::ApplyLists(Character& hero, const CharacterChange& change)
{
    if (!change.skillLv.empty()) {
        ApplyEntries(hero.skillLvs, change.skillLv);
        // The cached power depends on the skill levels and would be out of date otherwise.
        if (hero.charDefCache())
            hero._jobPowerCache = CharacterUtil::CalcJobPower(hero, *hero.charDefCache());
        Marks().ExecuteCommand(hero.charId, SkillLvUp);
    }
    if (!change.equipItems.empty()) {
        // A hero may come with a shorter list than there are slots; without the resize a change to
        // a later slot would be reported as a wrong index.
        hero.equipItems.resize(std::max(hero.equipItems.size(), size_t(GameConst::EquipSlotSize)));
        ApplyEntries(hero.equipItems, change.equipItems);
        Marks().ExecuteCommand(hero.charId, Gear);
        Marks().ExecuteCommand(hero.charId, Costume);
    }
    // Colleagues are replaced as a whole, not patched by index like skills and gear. A list that
    // is present but empty removes them all, and an absent one leaves them.
    if (change.colleagueIds) {
        hero.colleagueNos.clear();
        std::ranges::transform(*change.colleagueIds, std::back_inserter(hero.colleagueNos), &LongChange::now);
    }
}

// Looks again after the player's things have changed, at a few heroes each time: he may have hundreds.
void CharacterManager::OnEvery100ms()
{
    // The cursor carries on where the last call stopped, so 250 heroes take 25 calls. Once it
    // reaches the end, nothing happens until it is set back.
    for (int i = 0; i < 10 && _nextToCheck < _characters.size(); i++)
        Marks().ExecuteCommandAll(_characters[_nextToCheck++]->charId);
}

// ---- Synergies ----

std::vector<ItemOptTypeAndVal> CharacterManager::CalcSynergyStats(ICharacter& hero, int& synergyPower) const
{
    std::vector<ItemOptTypeAndVal> stats;
    int sum = 0;
    const CharSynergyDef* const def = CharSynergyDB::Get().FindDef(CharacterUtil::CharIdToSoulstoneId(hero.charId));
    for (const CharSynergyEntryDef& entry : def ? std::span(def->entries) : std::span<const CharSynergyEntryDef>()) {
        // Breaking off relies on the entries being sorted by rising rarity. A hero 120015 uses
        // entries up to digit 5 and stops at the first with 6.
        if (entry.targetCharId % 10 > hero.charId % 10)    // from that rarity on
            break;
        const auto friendOfIt = entry.buffCharIds.empty() ? nullptr : FindCharacterRegardlessRarity(entry.buffCharIds.front());
        if (!friendOfIt || entry.statValues.empty())
            continue;
        const size_t rarity = size_t(friendOfIt->charId % 10);
        // A rarity beyond the table uses its last value: with 4 values, rarity 5 reads index 3.
        stats.push_back({int(entry.statType), entry.statValues[std::min(rarity, entry.statValues.size() - 1)]});
        // Each active friend counts his rarity plus one, so friends of rarity 5 and 3 give 6 + 4 =
        // 10. That sum is multiplied by the synergy factor and cut to a whole number.
        sum += int(rarity) + 1;
    }
    synergyPower = int(float(sum) * MiscDB::Get().charPowerMulFactors().synergy);
    return stats;
}

// ---- Rented heroes ----

void CharacterManager::AddRentCharacter(const GuildRentCharacterSimple& offer)
{
    // The first offer for a number stays; a repeated one does not overwrite a rented hero who may
    // already have his gear.
    if (_rentedHeroes.contains(offer.charNo))
        return;
    const auto hero = std::make_shared<RentedCharacter>();
    // The cast assigns only the Character part of the rented hero. It overwrites that part
    // completely, so level and grade from the offer must follow it.
    static_cast<Character&>(*hero) = CharacterUtil::MakeCharacter(offer.charId, offer.charNo);
    hero->lv = offer.lv;
    hero->grade = offer.grade;
    hero->power = offer.power;
    _rentedHeroes.emplace(offer.charNo, hero);
}

void CharacterManager::EquipRentCharacters(const std::shared_ptr<ArenaBattlePlayer>& owner)
{
    for (const auto& lent : owner->GetCharacters()) {
        // Slots of the owner's team may be empty, and only heroes that were rented before are
        // filled in.
        const auto rented = lent ? _rentedHeroes.find(lent->charNo) : _rentedHeroes.end();
        if (rented == _rentedHeroes.end())
            continue;
        _rentedGear[lent->charNo] = owner;
        // Replaces the whole Character part with the owner's real hero, including the level and
        // grade taken from the offer.
        static_cast<Character&>(*rented->second) = *lent;
    }
}

void CharacterManager::RemoveRentCharacter(int64_t charNo)
{
    // Both maps use the hero's number as key and are cleared together, so that no gear entry
    // outlives its hero.
    _rentedHeroes.erase(charNo);
    _rentedGear.erase(charNo);
}

void CharacterManager::ClearRentCharacters()
{
    _rentedHeroes.clear();
    _rentedGear.clear();
}

// ---- Growth ----

template<class Command> static void Send(Command command, std::function<void()> onDone)
{
    NetSend(std::move(command), [onDone = std::move(onDone)](const DefaultResult&) {
        // The callback is optional and runs only when the server's result arrives, not after an
        // error.
        if (onDone)
            onDone();
    });
}

void CharacterManager::SendEvolution(int64_t charNo, std::function<void()> onDone)
{
    Send(NetEvolution(charNo), std::move(onDone));
}

void CharacterManager::SendPromotion(int64_t charNo, std::function<void()> onDone)
{
    Send(NetUpgradeCharacter(charNo), std::move(onDone));
}

void CharacterManager::SendSkillLevelUp(int64_t charNo, const std::vector<SkillupCharacter>& skillUps,
    std::function<void()> onSuccess, std::function<void(bool isOk)> onEnd, std::function<NetErrorResult(const NetError&)> onError)
{
    // Both handlers hold the same outcome, so it lives as long as either of them does.
    const auto outcome = std::make_shared<Outcome>(std::move(onEnd));
    NetSend(
        NetSkillup(charNo, skillUps),
        [charNo, outcome, onSuccess = std::move(onSuccess)](const DefaultResult&) {
            // The caller's onSuccess runs before the outcome is told, and the marks come last.
            if (onSuccess)
                onSuccess();
            outcome->Tell(true);
            // The hero is looked up again by number, since he may be gone by the time the answer
            // arrives.
            if (const auto hero = ICharacterManager::Get().FindCharacter(charNo))
                Marks().ExecuteCommand(hero->charId, SkillLvUp);
        },
        [outcome, onError = std::move(onError)](
            const NetError& error) { return onError ? onError(error) : NetErrorResult::None; });
}

// ---- Without a server ----

void CharacterManager::InitForOffline()
{
    for (const InitialHeroDef* def : InitialHeroDB::Get().GetAllDefs()) {
        const auto hero =
            std::make_shared<Character>(CharacterUtil::MakeCharacter(def->charId, OfflineItemNoGen::GetNextCharNo()));
        // Levels are stored counting from 0, while the table counts from 1: 30 becomes 29, and
        // both 1 and 0 become 0.
        hero->lv = std::max(def->lv - 1, 0);
        // The slots must exist before WearInitialItems, which reaches them with at() and would
        // throw on a shorter list.
        hero->equipItems.resize(GameConst::EquipSlotSize);
        WearInitialItems(*hero, *def);
        AddCharacter(hero);
    }
}

void CharacterManager::WearInitialItems(Character& hero, const InitialHeroDef& def)
{
    for (int itemId : def.items) {
        const ItemDef& item = ItemDB::Get().GetDef(itemId);
        Require(item.type == ItemType::Gear, "Heroes begin with gear only, not with {0}", itemId);
        int64_t& slot = hero.equipItems.at(size_t(item.wear));
        // Two initial items for the same slot are an error in the table and stop here instead of
        // the second replacing the first.
        Require(slot == 0, "Wear slot already occupied. (charId: {0})", hero.charId);
        const auto gear = IItemManager::Get().CreateItem(item, 0, true);
        // If no item could be created, the slot stays 0, which means empty.
        if (!gear)
            continue;
        gear->flags = 1;
        slot = gear->itemNo;
    }
}

void CharacterManager::SaveHeroes(GameStatusData& data) const
{
    // The list is a copy, but its entries point to the same heroes as the manager's. The unpaid
    // skill levels are dealt with afterwards, on the list to be saved.
    data.characters = _characters;
    SkillBatch::LeaveOutUnpaid(data.characters);
}

void CharacterManager::LoadForOffline(GameStatusData& data)
{
    // Goes through AddCharacter so that the indexes, skill lists and cached power are built anew.
    // Nothing is cleared first; the loaded heroes join those already there.
    for (const auto& hero : data.characters)
        AddCharacter(hero);
}

ICharacterManager::Heroes CharacterManager::EnsureExisting4CharsForOfflineTest(int numChars)
{
    Require(FrontInfo::_offlineTest(), "Invalid call.");
    Heroes heroes;
    for (int charId : {120015, 120025, 130025, 140015}) {
        // At least one hero and at most the four listed here are returned: numChars 0 gives 1, and
        // 9 gives 4.
        if (int(heroes.size()) >= std::max(numChars, 1))
            break;
        const auto hero = FindCharacterByCharId(charId);
        // A hero who is missing is created and stays in the player's list; the 0 makes
        // CreateCharacter draw an offline number.
        heroes.push_back(hero ? hero : CreateCharacter(charId, 0));
    }
    return heroes;
}
