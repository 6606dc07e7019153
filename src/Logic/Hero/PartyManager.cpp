/*
 * Stores the player's parties as shared objects, one per type, and fills them from server
 * messages, from the start data or from a local save. GetParty adds a party when its type is first
 * asked for, and Take overwrites the stored object in place, so holders of the pointer see the
 * change. For the guild war, AddParty takes rented heroes out before storing, and GetCurrParty
 * puts them back into a copy. The heroes have to be loaded before the parties: Take logs those it
 * can't find, and the offline methods leave them out.
 */
#include "Logic/Hero/PartyManager.h"

#include "DB/CharacterDB.h"
#include "DB/InitialHeroDB.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/Option/GameStatusData.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildwarManager.h"

DATA_MANAGER(PartyManager)

// ---- The parties ----

std::shared_ptr<Party> PartyManager::FindParty(int type) const
{
    const auto found = std::ranges::find(_parties, type, &Party::type);
    return found == _parties.end() ? nullptr : *found;
}

// Never gives null: a type that isn't stored yet gets an empty party at the end of _parties. Even
// a query such as GetPartyPower can thus add an entry, and a loop over _parties must not call this
// for a new type, since the insertion can invalidate its iterators.
std::shared_ptr<Party> PartyManager::GetParty(int type)
{
    const auto party = FindParty(type);
    return party ? party : _parties.emplace_back(std::make_shared<Party>(Party{.type = type}));
}

void PartyManager::AddParty(int type, Party party)
{
    // The argument wins over the type inside the party. The assignment below copies the type too,
    // so a wrong one would make FindParty miss this entry afterwards.
    party.type = type;
    if (type == CharacterPartyType::GuildWar)
        party.charNos = PartyUtil::TakeOutRented(party.charNos);
    *GetParty(type) = party;
}

Party PartyManager::GetCurrParty() const
{
    // FindParty keeps this method const: a type that isn't stored yields an empty party without
    // adding one.
    const auto stored = FindParty(_currPartyType);
    Party party = stored ? *stored : Party{};
    // Only the copy receives the rented heroes. Whoever edits it has to hand it to AddParty for
    // the edit to last.
    if (_currPartyType == CharacterPartyType::GuildWar)
        PartyUtil::PutRentedBack(party.charNos);
    return party;
}

std::shared_ptr<Party> PartyManager::FindPartyForChar(int64_t charNo, const std::vector<int>& ignoredTypes) const
{
    // A hero can be in several parties; the first match in stored order wins.
    const auto found = std::ranges::find_if(_parties, [&](const auto& party) {
        return party->Contains(charNo) && std::ranges::find(ignoredTypes, party->type) == ignoredTypes.end();
    });
    return found == _parties.end() ? nullptr : *found;
}

int PartyManager::GetPartyPower(int type) { return PartyUtil::GetTotalPower(*GetParty(type), {}); }

// ---- What the server says ----

void PartyManager::Take(const CharacterParty& sent)
{
    Party& party = *GetParty(sent.type);
    // The shorter length bounds the copy. A longer list is cut, and a shorter one leaves the other
    // slots alone: two numbers sent overwrite slots 0 and 1 only.
    std::copy_n(sent.charNos.begin(), std::min(sent.charNos.size(), party.charNos.size()), party.charNos.begin());
    party.guardianNo = sent.guardianNo;
    party.leaderNo = sent.leaderNo;
    // An unknown hero is logged but keeps his slot; 0 is an empty slot and no error.
    for (int64_t charNo : party.charNos)
        if (charNo && !ICharacterManager::Get().FindPartyMember(charNo))
            QvDebug::Error(Format("invalid charNo, charNo : {0}", charNo));
}

void PartyManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (status->characterInventoryStatus && status->characterInventoryStatus->parties)
        for (const CharacterParty& party : *status->characterInventoryStatus->parties)
            Take(party);
}

void PartyManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // A missing list counts as an empty one. Changes come before additions, so a party named in
    // both ends up as the addition has it.
    for (const CharacterParty& party : changed.parties.value_or(std::vector<CharacterParty>{}))
        Take(party);
    for (CharacterParty party : changed.addParties.value_or(std::vector<CharacterParty>{})) {
        party.leaderNo = 0;    // a new party has none
        // Emptied first, because Take leaves the slots alone that a short list doesn't name.
        AddParty(party.type, {});
        Take(party);
    }
}

// ---- The guild war ----

// Heroes that hold a spot for the player's team stay there.
static std::vector<int64_t> GetNominatedHeroes()
{
    std::vector<int64_t> charNos;
    const GWInternalGameStatus* war = IGuildwarManager::Get().gameStatus();
    // Without a running status nobody is held back.
    if (!war)
        return charNos;
    for (const auto& spot : war->spotStats)
        if (spot->occuTeam == war->playerData->teamIdx)
            for (const GuildwarSpotPlayerCharacter& hero : spot->nominatedChars)
                charNos.push_back(hero.charUId);
    return charNos;
}

Party PartyManager::GetPartyForGuildwar(PartySortType sortType, const std::optional<std::vector<int64_t>>& banned) const
{
    // A given list replaces the nominated heroes and isn't added to them. An empty list therefore
    // bans nobody, while no list at all bans those who hold a spot.
    const std::vector<int64_t> unavailable = banned ? *banned : GetNominatedHeroes();
    auto heroes = ICharacterManager::Get().GetCharacterList(
        [&](ICharacter& hero) { return std::ranges::find(unavailable, hero.charNo) == unavailable.end(); });
    // Sorted downwards, and equals keep the hero manager's order: levels 30, 50, 50 become the two
    // 50s as they stood, then 30.
    std::ranges::stable_sort(heroes, std::greater(),
        [sortType](const auto& hero) { return sortType == PartySortType::Lv ? hero->lv : hero->charDefCache()->rarity; });
    Party party;
    // With fewer heroes than slots the last slots stay empty. The result is only a proposal: no
    // leader is chosen and nothing is stored.
    for (size_t i = 0; i < std::min(heroes.size(), party.charNos.size()); i++)
        party.charNos[i] = heroes[i]->charNo;
    return party;
}

bool PartyManager::IsSetGuildWarDefenceParty() { return GetParty(CharacterPartyType::GWarDefense)->GetValidCharCnt() > 0; }

// ---- Without a server ----

// As the party's screen would choose him. Who goes on an expedition has no leader.
static void ChooseLeader(Party& party)
{
    // For the two types named here leaderNo stays as it was.
    if (party.type != CharacterPartyType::Expedition && party.type != CharacterPartyType::GWarNomination)
        party.leaderNo = CharacterUtil::FindPartyLeader(party, true);
}

void PartyManager::InitForOffline()
{
    // Relies on the types being consecutive numbers. Parties that already exist are emptied, so a
    // restart keeps no old heroes.
    for (int type = CharacterPartyType::Default; type <= CharacterPartyType::WeeklyDungeon3; type++)
        AddParty(type, {});
    // The index into partyTypes is the party type and the value is the slot: a 2 at index 0 puts
    // the hero into slot 2 of party type 0. A negative value turns into a huge size_t, so the one
    // comparison with 4 drops it as well.
    for (const InitialHeroDef* def : InitialHeroDB::Get().GetAllDefs())
        if (const auto hero = ICharacterManager::Get().FindCharacterByCharId(def->charId))
            for (size_t type = 0; type < std::size(def->partyTypes); type++)
                if (const size_t slot = size_t(def->partyTypes[type]); slot < 4)
                    GetParty(int(type))->charNos[slot] = hero->charNo;
    // The table does not know the newer modes: they begin with the same heroes.
    for (int type : {CharacterPartyType::LostTower, CharacterPartyType::MonsterRush, CharacterPartyType::Boss,
             CharacterPartyType::Special, CharacterPartyType::WorldRaid, CharacterPartyType::WorldRaid2,
             CharacterPartyType::WeeklyDungeon1, CharacterPartyType::WeeklyDungeon2, CharacterPartyType::WeeklyDungeon3})
        GetParty(type)->charNos = GetParty(CharacterPartyType::Default)->charNos;
    // Leaders come last, since the choice needs the filled slots.
    for (const auto& party : _parties)
        ChooseLeader(*party);
}

void PartyManager::SaveForOffline(GameStatusData& data) const
{
    for (const auto& party : _parties)
        data.parties.push_back({party->type, {party->charNos.begin(), party->charNos.end()}, party->guardianNo, party->leaderNo});
}

void PartyManager::LoadForOffline(GameStatusData& data)
{
    // Parties that the save doesn't name must not survive the loading.
    _parties.clear();
    // Taken by value, because the slots are edited and the save data should stay as it is.
    for (CharacterParty party : data.parties) {
        // Gaps are not closed: 11, 12, 13 with 12 unknown becomes 11, 0, 13.
        std::ranges::replace_if(    // earlier versions have stored rented heroes, who went home long ago
            party.charNos, [](int64_t charNo) { return charNo && !ICharacterManager::Get().FindCharacter(charNo); }, 0);
        // Take has to store the party first, as the leader is then chosen for the stored one.
        Take(party);
        ChooseLeader(*GetParty(party.type));    // earlier versions have stored none, or one of them
    }
}
