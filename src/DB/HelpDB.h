/*
 * Holds the title, servetitle and descExp texts of help entries.
 */
#pragma once
#include "DB/DBBase.h"

struct HelpDef {
    int id = 0;
    std::string title, servetitle, descExp;
    FIELDS(HelpDef, id, title, servetitle, descExp)
};

class HelpDB : public DictionaryDB<HelpDB, HelpDef> {};
