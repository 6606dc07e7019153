#pragma once
#include "DB/DBBase.h"

// How a table is opened at its first use. Stands apart from DBBase.h so that only one file for each table compiles it:
//   TABLE(PartyDeckDB)
#define TABLE(Type) template void Type::DBBase::Open();

template<class DatabaseT, class DefT, DBLoad loading> void DBBase<DatabaseT, DefT, loading>::Open()
{
    _instance = static_cast<DatabaseT*>(&DBList::Add(std::make_unique<DatabaseT>()));
    DBBase& table = *_instance;
    if (GetDbId() != DbId::InvalidId)
        table._file = DBFile(GetDbPath(GetDbId(), _langType) + ".bin", LayoutOf<DefT>());
    table._records.resize(table.GetRecordCnt());
    table.OnPreLoad();
    if (loading == DBLoad::Whole) {
        table.GetAllDefs();
        table.OnPostLoad();
    }
}
