#include "DB/BuildingDB.h"

#include "DB/I18N.h"

void BuildingDef::OnFieldsRead()
{
    name = I18N::Translate(name);
    desc = I18N::TranslateKeyArgs<GuideLocalDB>(desc);
    for (int* level : {&lv0, &openLv, &reqPlayerLv0, &reqCastleLv0})
        --*level;
}
