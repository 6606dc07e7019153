/*
 * Passes a new language on to each table in TEXT_TABLES; ShopLocalDB is not in that list.
 */
#include "DB/LocalizeDB.h"

#include "Framework/Log/QvDebug.h"

void LocalizeDB::ChangeLang(LangType language)
{
    QvDebug::Log("LocalizeDB.ChangeLang: " + EnumName(language));
#define CHANGE_LANGUAGE(language, LocalDB) LocalDB::ChangeLang(language);
    FOR_EACH(CHANGE_LANGUAGE, language, TEXT_TABLES)
}
