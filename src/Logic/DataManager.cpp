/*
 * Gathers the makers that each DATA_MANAGER line registers while the program starts, and builds a
 * session's managers from them. The makers stay for the whole run; the managers come and go with
 * each session.
 */
#include "Logic/DataManager.h"

#include <algorithm>
#include <utility>

// These come first, in this order: the later ones look at the earlier. The others follow by their names.
static constexpr std::string_view coreManagers[] = {"ItemManager", "CharacterManager", "PartyManager", "PlayerManager",
    "GuildManager", "LeagueManager", "WorldManager", "WorldRaidManager", "GuardianManager"};

using Entry = std::pair<std::string_view, DataManager::Maker>;

static std::vector<Entry>& Makers()
{
    // Local to the function, so that it exists whenever another .cpp registers during static
    // initialisation, whose order between files is not fixed.
    static std::vector<Entry> makers;
    return makers;
}
static std::vector<std::unique_ptr<DataManager>> managers;

bool DataManager::Register(std::string_view name, Maker maker)
{
    Makers().emplace_back(name, maker);
    return true;
}

const std::vector<std::unique_ptr<DataManager>>& DataManager::All() { return managers; }

void DataManager::CreateAllDataManagers()
{
    // A name that is not in coreManagers gets the end of that array as its key, so it sorts behind
    // the core ones and then by name.
    std::ranges::sort(
        Makers(), {}, [](const Entry& entry) { return std::pair(std::ranges::find(coreManagers, entry.first), entry.first); });
    for (const auto& [name, make] : Makers())
        managers.push_back(make());
}

void DataManager::DestroyAllDataManagers()
{
    // Managers go in the order of their creation. The vector keeps its size meanwhile, so whoever
    // walks All() from a destructor meets nulls.
    for (auto& manager : managers)
        manager = nullptr;
    managers.clear();
}
