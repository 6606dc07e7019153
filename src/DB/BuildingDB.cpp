/*
 * Translates a building level's texts and shifts its level fields to count from 0.
 */
#include "DB/BuildingDB.h"

#include "DB/I18N.h"
#include "DB/OpenTable.h"

#include <cstdint>

TABLE(BuildingDB)

void BuildingDef::OnFieldsRead()
{
    name = Tr(name);
    desc = I18N::TranslateKeyArgs<GuideLocalDB>(desc);
    // 1 becomes 0, and 0 becomes -1. The 64-bit step keeps the subtraction from overflowing.
    for (int* level : {&lv0, &openLv, &reqPlayerLv0, &reqCastleLv0})
        *level = int(int64_t(*level) - 1);
}
