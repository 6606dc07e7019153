#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// One text of a language. The id is the hash of its key.
struct LocalizeDef {
    int id = 0;
    std::string text;
    FIELDS(LocalizeDef, id, text)
};

// The text tables. Each has one file for every language.
#define DEFINE_TEXT_TABLE(Unused, LocalDB)                                                                                       \
    class LocalDB : public DictionaryDB<LocalDB, LocalizeDef> {};
FOR_EACH(DEFINE_TEXT_TABLE, , TEXT_TABLES)
class ShopLocalDB : public DictionaryDB<ShopLocalDB, LocalizeDef> {};

namespace LocalizeDB {
    // Drops the text tables of the old language.
    void ChangeLang(LangType language);
}
