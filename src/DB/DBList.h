#pragma once
#include "DB/DbId.h"

#include <memory>
#include <vector>

// A data table that can be forgotten; its next use reads the file again.
class ReloadableDB {
public:
    virtual ~ReloadableDB() = default;

protected:
    friend class DBList;
    virtual void Reload_() = 0;    // forgets that this is the table's instance
    virtual void CloseFile() = 0;
};

// All tables that are loaded. Forgotten ones keep their records for the life of the process, because heroes, items and
// screens hold them.
class DBList {
public:
    static ReloadableDB& Add(std::unique_ptr<ReloadableDB> db);
    static void Remove(ReloadableDB& db);
    static const std::vector<std::unique_ptr<ReloadableDB>>& GetLoadedDBList() { return _dbList; }
    static void ReloadAll();

private:
    static inline std::vector<std::unique_ptr<ReloadableDB>> _dbList, _forgotten;
};
