#include "DB/GearItemDB.h"

#include "DB/FetchObject.h"
#include "Logic/Battle/ExternalStat.h"

SkillModSpec GearItemDef::GetSkillAttrib() const { return FetchObject<SkillModSpec>(skillAttribJson); }
