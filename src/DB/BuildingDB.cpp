#include "DB/BuildingDB.h"

#include "DB/I18N.h"

#include <cstdint>

void BuildingDef::OnFieldsRead()
{
    name = I18N::Translate(name);
    desc = I18N::TranslateKeyArgs<GuideLocalDB>(desc);
    for (int* level : {&lv0, &openLv, &reqPlayerLv0, &reqCastleLv0})
        *level = int(int64_t(*level) - 1);
}
