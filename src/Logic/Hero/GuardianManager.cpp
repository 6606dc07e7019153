/*
 * Holds the player's guardians, applies what the server reports about them and answers whether
 * they can grow. A player status brings the whole list, and later messages add to it or change
 * single guardians through Apply. Each new or changed id is also made known to the red marks,
 * which are addressed by character id. The growth checks only read: they compare levels, materials
 * and heroes, and spend nothing. Without a server, the list comes from InitForOffline or the saved
 * game.
 */
#include "Logic/Hero/GuardianManager.h"

#include "DB/GuardianDB.h"
#include "DB/MiscDB.h"
#include "Engine/Base/Json.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/OfflineItemNoGen.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"

DATA_MANAGER(GuardianManager)

static constexpr int rarityCount = 6;

// The inventory exists from the start and is only replaced by one that is not null, so the methods
// below use it unchecked.
GuardianManager::GuardianManager()
    : EntityDataManager(DataKeeper::GuardianManager),
      _inventory(std::make_shared<GuardianInventoryStatus>())
{
    LogicEvents::onLanguageChanged.Add<&GuardianManager::ClearCharDefCaches>(this);
}

// Has to match the Add in the constructor, or a change of language would call a manager that is
// gone.
GuardianManager::~GuardianManager() { LogicEvents::onLanguageChanged.Remove<&GuardianManager::ClearCharDefCaches>(this); }

// Definitions keep their names in the language in which they were read.
void GuardianManager::ClearCharDefCaches()
{
    for (const auto& guardian : _inventory->guardians)
        guardian->ResetCharDefCache(nullptr);
}

// ---- One guardian ----

template<class Match> std::shared_ptr<Character> GuardianManager::Find(Match&& match) const
{
    const auto found = std::ranges::find_if(_inventory->guardians, [&](const auto& guardian) { return match(*guardian); });
    return found == _inventory->guardians.end() ? nullptr : *found;
}

std::shared_ptr<Character> GuardianManager::FindGuardian(int64_t charNo) const
{
    return Find([charNo](ICharacter& guardian) { return guardian.charNo == charNo; });
}

// Finds this exact rarity only; the next method takes any rarity of the family, so that 1203 also
// finds 1205, as both give 120 when divided by 10.
std::shared_ptr<Character> GuardianManager::FindGuardianByCharId(int charId) const
{
    return Find([charId](ICharacter& guardian) { return guardian.charId == charId; });
}

std::shared_ptr<Character> GuardianManager::FindCharacterRegardlessRarity(int charId) const
{
    return Find([charId](ICharacter& guardian) { return CharacterUtil::IsCharBaseIdEqual(guardian.charId, charId); });
}

// Null if the party's number fits no guardian that the player has.
std::shared_ptr<Character> GuardianManager::GetCurrentGuardian(int partyType) const
{
    return FindGuardian(IPartyManager::Get().GetParty(partyType)->guardianNo);
}

int GuardianManager::GetGuardianNewState(int64_t charNo) const
{
    // Looks up with find, since the index operator would add an entry for each number asked about.
    const auto found = _newStates.find(charNo);
    return found == _newStates.end() ? 0 : found->second;
}

// A charNo of 0 asks for a generated number. The guardian is in the list before the red marks are
// worked out, so whatever looks for it then can find it.
std::shared_ptr<Character> GuardianManager::CreateGuardian(int charId, int64_t charNo)
{
    GuardianDB::Get().GetDef(charId);    // must be there
    const auto guardian =
        std::make_shared<Character>(CharacterUtil::MakeCharacter(charId, charNo ? charNo : OfflineItemNoGen::GetNextCharNo()));
    SetGuardianNewState(guardian->charNo, 1);
    _inventory->guardians.push_back(guardian);
    ICharRedMarkManager::Get().AddOrChangeReceiver(charId, guardian->charNo);
    ICharRedMarkManager::Get().ExecuteCommandAll(charId);
    return guardian;
}

// ---- What the server says ----

void GuardianManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->guardianInventoryStatus && !FrontInfo::_offlineTest())    // without a server the saved game brought them
        _inventory = status->guardianInventoryStatus;
    std::erase_if(_inventory->guardians, [](const auto& guardian) {    // a newer server may know more of them
        return !guardian->charDefCache();
    });
    // The list may be a different one now, so each guardian is registered again, after those
    // without a definition have been dropped.
    for (const auto& guardian : _inventory->guardians) {
        ICharRedMarkManager::Get().AddOrChangeReceiver(guardian->charId, guardian->charNo);
        ICharRedMarkManager::Get().ExecuteCommandAll(guardian->charId);
    }
}

void GuardianManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (!changed.addGuardians && !changed.guardians)
        return;
    // Additions go first, so that a change in the same message finds its guardian. The event
    // follows once, after all of them.
    for (const auto& added : changed.addGuardians.value_or(Guardians{}))
        CreateGuardian(added->charId, added->charNo);
    for (const GuardianChange& change : changed.guardians.value_or(std::vector<GuardianChange>{}))
        Apply(change);
    LogicEvents::onGuardianModified();
}

// A number that the player does not have yet is a new guardian, any other has evolved.
void GuardianManager::Apply(const GuardianChange& change)
{
    // A change without a number, or with an unknown number and no id, is refused, as there is
    // nothing to create or alter.
    auto guardian = FindGuardian(change.guardianNo);
    if (change.guardianNo == 0 || (!guardian && !change.guardianId))
        return QvDebug::Error(Format("invalid charNo, charNo : {0}", change.guardianNo));
    if (!guardian) {
        guardian = CreateGuardian(change.guardianId->now, change.guardianNo);
    } else if (change.guardianId) {
        const int oldId = guardian->charId, newId = change.guardianId->now;
        const GuardianDef* const def = GuardianDB::Get().FindDef(newId);
        // Evolution goes one rarity at a time: from 1202 only 1203 is accepted. A refused change
        // is dropped whole, its level included.
        if (newId != oldId + 1 || !def)
            return QvDebug::Error("Guardian Invalid charId for evolution: " + ToJson(change, {.skipNone = true}));
        guardian->charId = newId;
        guardian->ResetCharDefCache(def);
        // Levels already gained stay in place and added skills start at 0: 5, 4, 2 becomes 5, 4,
        // 2, 0 when a fourth skill comes.
        guardian->skillLvs.resize(def->skillIds.size() + def->exSkillIds.size());
        // The receiver must move to the new id before the commands for that id run.
        ICharRedMarkManager::Get().ChangeReceiver(oldId, newId, guardian->charNo);
        ICharRedMarkManager::Get().ExecuteCommandAll(newId);
    }
    // Comes last, so that a new or evolved guardian gets its level too and the red mark is asked
    // for under its present id.
    if (change.lv) {
        guardian->lv = change.lv->now;
        ICharRedMarkManager::Get().ExecuteCommand(guardian->charId, CharRedMarkCommandType::EnhanceSkill_Guardian);
    }
}

// ---- Growth ----

IGuardianManager::LevelUp GuardianManager::IsPossibleLevelUp(int charId, int lv) const
{
    // Levels count from 0 and the cap itself is excluded: with a cap of 59, level 58 can still
    // rise. The loop goes on after a shortage, because the caller also gets the held amount of
    // each material.
    LevelUp result{.isPossible = lv < MiscDB::Get().maxPlayerLv0b()};
    for (int itemId : GuardianDB::Get().GetDef(charId).materials) {
        const int held = IItemManager::Get().GetStackItemQuantity(itemId);
        result.heldMaterials.emplace(itemId, held);
        result.isPossible &= held >= CharacterUtil::GetGuardianSkillUpRequiredMtrlCnt(lv);
    }
    return result;
}

bool GuardianManager::IsLevelUpRedmark(int charId) const
{
    if (IContentsLockManager::Get().IsLockedByBtnId(ButtonType::HBT_Guardian))
        return false;
    // An owned guardian must also be below the player's level. For a family not owned yet, only
    // the id ending in 0 can be marked, so its other rarities do not repeat the mark.
    if (const auto owned = FindCharacterRegardlessRarity(charId))
        return owned->lv < IPlayerManager::Get().GetPlayerData().lv && IsPossibleLevelUp(charId, owned->lv).isPossible;
    return charId % 10 == 0 && IsPossibleLevelUp(charId, 0).isPossible;
}

// The guardian at its next rarity, or none.
static const GuardianDef* FindNextRarity(int charId)
{
    // The last digit runs from 0 to 5: 1204 leads to 1205, and 1205 to none.
    return charId % 10 + 1 < rarityCount ? GuardianDB::Get().FindDef(charId + 1) : nullptr;
}

// Each hero named in the condition must be owned, in whatever rarity he is named, and have reached
// the rarity the guardian would get: for 1203, a last digit of 3 or more. An empty condition is
// met.
bool GuardianManager::CanEvolution(int charId) const
{
    const GuardianDef* const next = FindNextRarity(charId);
    return next && std::ranges::all_of(next->evolveCondition, [&](int heroId) {
        const auto hero = ICharacterManager::Get().FindCharacterRegardlessRarity(heroId);
        return hero && hero->charId % 10 >= next->id % 10;
    });
}

// Unlike CanEvolution, this measures each hero by the rarity of the id named in the condition, not
// by the guardian's next one.
bool GuardianManager::IsEvolutionRedmark(int charId) const
{
    const GuardianDef* const next = FindNextRarity(charId);
    return next && std::ranges::all_of(next->evolveCondition, [](int heroId) {
        return ICharacterManager::Get().FindCharacterByCharIdOrUpperRarity(heroId) != nullptr;
    });
}

// ---- Without a server ----

void GuardianManager::InitForOffline()
{
    // Fills up to two guardians of the lowest rarity, in the order of the definitions; those
    // already in the list count towards the two.
    for (const GuardianDef* def : GuardianDB::Get().GetAllDefs())
        if (def->id % 10 == 0 && _inventory->guardians.size() < 2)
            _inventory->guardians.push_back(
                std::make_shared<Character>(CharacterUtil::MakeCharacter(def->id, OfflineItemNoGen::GetNextCharNo())));
}

void GuardianManager::SaveForOffline(GameStatusData& data) const { data.guardians = _inventory->guardians; }

// Replaces the list, so guardians held before loading do not remain.
void GuardianManager::LoadForOffline(GameStatusData& data) { _inventory->guardians = data.guardians; }
