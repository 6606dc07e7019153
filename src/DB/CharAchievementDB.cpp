/*
 * Translates the texts of a hero's achievement, whose description may carry a hero's name as an
 * argument.
 */
#include "DB/CharAchievementDB.h"

#include "DB/FetchObject.h"
#include "DB/I18N.h"
#include "DB/OpenTable.h"

TABLE(CharAchievementDB)

void CharAchievementDef::OnFieldsRead()
{
    title = I18N::TranslateKeyArgs<QuestLocalDB>(title);
    auto keyArgs = FetchObject<std::vector<std::string>>(desc);
    // Element 0 is the text's key; with three elements, element 1 is itself a key and must be
    // translated before it is inserted.
    if (keyArgs.size() == 3)
        keyArgs[1] = I18N::Translate<CharNameLocalDB>(keyArgs[1]);    // the hero's name
    desc = I18N::TranslateKeyArgs<QuestLocalDB>(keyArgs);
}
