/*
 * Holds materials, which have just the fields common to all items.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/ItemDef.h"

struct MaterialItemDef : ItemBaseDef {
    FIELDS_ON(MaterialItemDef, ItemBaseDef)
};

class MaterialItemDB : public DictionaryDB<MaterialItemDB, MaterialItemDef> {};
