#include "DB/GearItemDB.h"

#include "DB/OpenTable.h"
#include "DB/ExternalStat.h"
#include "DB/FetchObject.h"

TABLE(GearItemDB)

SkillModSpec GearItemDef::GetSkillAttrib() const { return FetchObject<SkillModSpec>(skillAttribJson); }
