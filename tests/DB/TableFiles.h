/*
 * Puts a map from path to bytes in place of the resource loader while the object lives, and packs
 * records into table files there. Loaded tables are dropped at both ends of that life, so none
 * carries over between tests.
 */
#pragma once
#include "DB/DBList.h"
#include "Framework/Compat/QvUtilData.h"
#include "tools/pack/TablePacker.h"

#include <map>

// A test's own files, in place of those of the content.
struct TableFiles : std::map<std::string, std::string, std::less<>> {
    TableFiles()
    {
        DBList::ReloadAll();
        // The loader keeps this pointer, so the object must stay where it was built.
        QvUtil::loadResource = [this](std::string_view path) {
            const auto file = find(path);
            return file == end() ? nullptr : std::make_shared<std::string>(file->second);
        };
    }
    ~TableFiles()
    {
        DBList::ReloadAll();
        QvUtil::loadResource = assets::LoadBytes;
    }

    template<class DefT> void Put(DbId table, const std::vector<DefT>& defs, LangType language = LangType::INVALID)
    {
        TablePacker packer(LayoutOf<DefT>());
        for (const DefT& def : defs)
            packer.Add(def.id, &def);
        (*this)[GetDbPath(table, language) + ".bin"] = packer.Finish();
    }
};
