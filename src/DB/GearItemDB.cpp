#include "DB/GearItemDB.h"

#include "DB/ExternalStat.h"
#include "DB/FetchObject.h"

SkillModSpec GearItemDef::GetSkillAttrib() const { return FetchObject<SkillModSpec>(skillAttribJson); }
