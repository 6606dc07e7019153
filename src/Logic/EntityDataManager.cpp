/*
 * Lets managers be found by their keeper or called in a given order. Each one enters itself on
 * construction and leaves on destruction; the pointers kept here own nothing.
 */
#include "Logic/EntityDataManager.h"

static EntityDataManager* keepers[int(DataKeeper::Count_)];
static std::vector<EntityDataManager*> others;

EntityDataManager* EntityDataManager::Find(DataKeeper keeper) { return keepers[int(keeper)]; }

std::vector<EntityDataManager*> EntityDataManager::Arrange(std::span<const DataKeeper> order)
{
    std::vector<EntityDataManager*> managers;
    // A keeper whose manager does not exist now is skipped, so the result holds no nulls.
    for (DataKeeper keeper : order)
        if (EntityDataManager* manager = Find(keeper))
            managers.push_back(manager);
    // These follow in the order of their construction.
    managers.insert(managers.end(), others.begin(), others.end());
    return managers;
}

EntityDataManager::EntityDataManager(DataKeeper keeper) : _keeper(keeper)
{
    if (keeper == DataKeeper::Count_)
        others.push_back(this);
    else
        keepers[int(keeper)] = this;
}

EntityDataManager::~EntityDataManager()
{
    if (_keeper == DataKeeper::Count_)
        std::erase(others, this);
    else if (keepers[int(_keeper)] == this)    // its successor may be there already
        keepers[int(_keeper)] = nullptr;
}
