#include "Logic/EntityDataManager.h"

static EntityDataManager* keepers[int(DataKeeper::Count_)];

EntityDataManager* EntityDataManager::Find(DataKeeper keeper) { return keepers[int(keeper)]; }

EntityDataManager::EntityDataManager(DataKeeper keeper) : _keeper(keeper) { keepers[int(keeper)] = this; }

EntityDataManager::~EntityDataManager()
{
    if (keepers[int(_keeper)] == this)    // its successor may be there already
        keepers[int(_keeper)] = nullptr;
}
