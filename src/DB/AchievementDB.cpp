/*
 * Replaces the title and description keys of an achievement with their texts from QuestLocalDB.
 */
#include "DB/AchievementDB.h"

#include "DB/I18N.h"
#include "DB/OpenTable.h"

TABLE(AchievementDB)

void AchievementDef::OnFieldsRead()
{
    title = I18N::TranslateKeyArgs<QuestLocalDB>(title);
    desc = I18N::TranslateKeyArgs<QuestLocalDB>(desc);
}
