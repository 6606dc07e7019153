/*
 * Translates a quest's four texts through QuestLocalDB; title and subtitle go through
 * TranslateKeyArgs, the others are plain keys.
 */
#include "DB/BuildingQuestDB.h"

#include "DB/I18N.h"
#include "DB/OpenTable.h"

TABLE(BuildingQuestDB)

void BuildingQuestDef::OnFieldsRead()
{
    desc = I18N::Translate<QuestLocalDB>(desc);
    title = I18N::TranslateKeyArgs<QuestLocalDB>(title);
    subtitle = I18N::TranslateKeyArgs<QuestLocalDB>(subtitle);
    npcNameId = I18N::Translate<QuestLocalDB>(npcNameId);
}
