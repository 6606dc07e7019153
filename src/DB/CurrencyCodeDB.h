#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// A real currency: how its prices are written, and which phones show them.
struct CurrencyCodeDef {
    int id = 0;
    std::string code, unit, country, imagename;
    std::string simISOCountryJson;
    std::vector<int> mcc;    // mobile country codes
    FIELDS(CurrencyCodeDef, id, code, unit, country, imagename, simISOCountryJson, mcc)

    std::vector<std::string> simISOCountryArgs() const { return FetchObject<std::vector<std::string>>(simISOCountryJson); }
};

class CurrencyCodeDB : public DictionaryDB<CurrencyCodeDB, CurrencyCodeDef, DBLoad::Whole> {};
