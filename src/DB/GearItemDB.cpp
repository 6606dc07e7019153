/*
 * Parses a gear's skill change at each call; empty text gives the defaults.
 */
#include "DB/GearItemDB.h"

#include "DB/ExternalStat.h"
#include "DB/FetchObject.h"
#include "DB/OpenTable.h"

TABLE(GearItemDB)

SkillModSpec GearItemDef::GetSkillAttrib() const { return FetchObject<SkillModSpec>(skillAttribJson); }
