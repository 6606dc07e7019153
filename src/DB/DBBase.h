#pragma once
#include "DB/DBFile.h"
#include "DB/DBList.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"

#include <functional>
#include <optional>

// How the data tables work. A table is two classes: a record with its fields, and the table on one of the bases below.
//
//   struct PartyDeckDef {
//       int id = 0, seq = 0, jobType = 0;
//       std::string icon, title;
//       FIELDS(PartyDeckDef, id, seq, jobType, icon, title)
//   };
//   class PartyDeckDB : public DictionaryDB<PartyDeckDB, PartyDeckDef> {};
//
//   PartyDeckDB::Get().GetDef(id).title
//
// A line in its .cpp, or in Tables.cpp, makes it:  TABLE(PartyDeckDB)
//
// The field list is the record in the file. What a record or a table works out itself when a record is read stands in
// the record's OnFieldsRead or the table's OnLoadDef. Records never move and are never freed, so keep pointers to them.

// When a table decodes its records: each at its first use, or all when the table is opened.
enum class DBLoad { OnDemand, Whole };

template<class DatabaseT, class DefT, DBLoad loading> class DBBase : public ReloadableDB {
public:
    using DefType = DefT;

    // Opens the table at its first use. When that fails, the table stays empty until the next reload.
    static DatabaseT& Get()
    {
        if (!_instance)
            Open();
        return *_instance;
    }
    static void Open();    // see OpenTable.h
    static DatabaseT& Inst() { return Get(); }
    static bool HasInstance() { return _instance; }
    static void Reload()
    {
        if (_instance)
            DBList::Remove(*_instance);
    }
    static void ChangeLang(LangType language)
    {
        _langType = language;
        Reload();
    }
    // The table's number and with it its file: the one with the class's name, unless the class says another.
    static DbId GetDbId()
    {
        if constexpr (requires { DatabaseT::dbId; })
            return DatabaseT::dbId;
        else
            return EnumValue<DbId>(TypeName<DatabaseT>()).value();
    }

    virtual const DefT* FindDef(int id)
    {
        const int recordIdx = FindRecordIdx(id);
        return recordIdx < 0 ? nullptr : &GetRecord(recordIdx);
    }
    // Calls back when the record was read just now.
    const DefT* FindDef(int id, const std::function<void(const DefT&)>& onRegistered)
    {
        const int recordIdx = FindRecordIdx(id);
        const bool isNew = recordIdx >= 0 && !_records[recordIdx];
        const DefT* def = FindDef(id);
        if (isNew && def && onRegistered)
            onRegistered(*def);
        return def;
    }
    virtual const DefT& GetDef(int id)
    {
        if (const DefT* def = FindDef(id))
            return *def;
        ExceptionUtil::Throw("{0} - Invalid id: {1}", TypeName<DefT>(), id);
    }
    // All records in the order of the file.
    const std::vector<const DefT*>& GetAllDefs()
    {
        if (_allDefs.empty()) {
            std::vector<const DefT*> defs;    // a record that fails leaves no shorter list behind
            for (int i = 0; i < GetRecordCnt(); i++)
                defs.push_back(&GetRecord(i));
            _allDefs = std::move(defs);
        }
        return _allDefs;
    }

    int GetRecordCnt() const { return _file.GetRecordCnt(); }
    // A record of one's own, read anew.
    DefT GetDefByRecordIndex(int recordIdx)
    {
        const bool isValid = recordIdx >= 0 && recordIdx < GetRecordCnt();
        Require(isValid, "{0} - Invalid record index: {1}", TypeName<DefT>(), recordIdx);
        DefT def;
        _file.ReadRecord(recordIdx, &def);
        OnLoadDef(def, recordIdx);
        return def;
    }

    // The id of the first record with this further key, or -1.
    int FindDefIdByIndexMap(int indexMapIdx, int key) const
    {
        Require(indexMapIdx > 0, "FindDefIdByIndexMap must take 'indexMapIdx' greater than '0'.");
        return GetIndexMap(indexMapIdx).Find(key);
    }
    bool HasIndexMap() const { return !_file.indexMaps.empty(); }
    const IndexMap& GetIndexMap(int indexMapIdx) const
    {
        const bool isValid = indexMapIdx >= 0 && indexMapIdx < int(_file.indexMaps.size());
        Require(isValid, "The IndexMap not exists.");
        return _file.indexMaps[indexMapIdx];
    }

protected:
    virtual void OnPreLoad() {}                            // the file is open, no record is read
    virtual void OnLoadDef(DefT&, int /*recordIdx*/) {}    // a record was read
    virtual void OnPostLoad() {}                           // all records of a table that is loaded whole were read
    virtual int FindRecordIdx(int id) const = 0;           // or -1

    // Puts a record made by code behind those of the file and answers its number.
    int AddRecord(DefT def)
    {
        _records.push_back(std::make_unique<DefT>(std::move(def)));
        return int(_records.size()) - 1;
    }

private:
    const DefT& GetRecord(int recordIdx)
    {
        if (!_records[recordIdx])
            _records[recordIdx] = std::make_unique<DefT>(GetDefByRecordIndex(recordIdx));
        return *_records[recordIdx];
    }

    void Reload_() override { _instance = nullptr; }
    void CloseFile() override { _file = {}; }

    static inline DatabaseT* _instance = nullptr;
    static inline LangType _langType = LangType::INVALID;
    DBFile _file;
    std::vector<std::unique_ptr<DefT>> _records;    // none: not read yet
    std::vector<const DefT*> _allDefs;
};

// A table whose records are found by id.
template<class DatabaseT, class DefT, DBLoad loading = DBLoad::OnDemand> class DictionaryDB
    : public DBBase<DatabaseT, DefT, loading> {
protected:
    int FindRecordIdx(int id) const override
    {
        const auto added = _addedDefs.find(id);
        if (added != _addedDefs.end())
            return added->second;
        return this->HasIndexMap() ? this->GetIndexMap(0).Find(id) : -1;
    }
    // Lets later lookups of the id find a record made by code.
    const DefT& AddDef(int id, DefT def)
    {
        Require(FindRecordIdx(id) < 0, "{0} - Id is there already: {1}", TypeName<DefT>(), id);
        return SetDef(id, std::move(def));
    }
    const DefT& SetDef(int id, DefT def)
    {
        _addedDefs[id] = this->AddRecord(std::move(def));
        return *DictionaryDB::FindDef(id);
    }

private:
    std::unordered_map<int, int> _addedDefs;
};

// A table whose ids are the record numbers, counted from 0 or another first id.
template<class DatabaseT, class DefT, DBLoad loading = DBLoad::OnDemand, int firstId = 0> class SequentialDB
    : public DBBase<DatabaseT, DefT, loading> {
protected:
    int FindRecordIdx(int id) const override { return id >= firstId && id - firstId < this->GetRecordCnt() ? id - firstId : -1; }
    void OnPostLoad() override { Log::d("<color=Orange>DB LoadAll:" + std::string(TypeName<DefT>()) + "</color>"); }
};
template<class DatabaseT, class DefT, DBLoad loading = DBLoad::OnDemand> using Base1SequentialDB =
    SequentialDB<DatabaseT, DefT, loading, 1>;
