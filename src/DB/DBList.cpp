/*
 * Owns the loaded tables and empties the list at shutdown. Removing a table clears its instance
 * and closes its file, but moves the object to _forgotten, so pointers to its records stay valid.
 */
#include "DB/DBList.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"

#include <algorithm>

AT_START([] { loop::onShutdown.Add<&DBList::ReloadAll>(); })

ReloadableDB& DBList::Add(std::unique_ptr<ReloadableDB> db) { return *_dbList.emplace_back(std::move(db)); }

void DBList::Remove(ReloadableDB& db)
{
    const auto found = std::ranges::find(_dbList, &db, &std::unique_ptr<ReloadableDB>::get);
    if (found == _dbList.end())
        return;
    db.Reload_();
    db.CloseFile();
    _forgotten.push_back(std::move(*found));
    _dbList.erase(found);
}

void DBList::ReloadAll()
{
    // Going from the back, each erase shifts no other table.
    while (!_dbList.empty())
        Remove(*_dbList.back());
}
