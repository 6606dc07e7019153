#include "DB/LocalizeDB.h"

#include "Framework/Log/QvDebug.h"

void LocalizeDB::ChangeLang(LangType language)
{
    QvDebug::Log("LocalizeDB.ChangeLang: " + EnumName(language));
    UiLocalDB::ChangeLang(language);
    QuestLocalDB::ChangeLang(language);
    StageLocalDB::ChangeLang(language);
    CharNameLocalDB::ChangeLang(language);
    CharStoryLocalDB::ChangeLang(language);
    SkillLocalDB::ChangeLang(language);
    MaterialItemLocalDB::ChangeLang(language);
    EquipItemLocalDB::ChangeLang(language);
    GuideLocalDB::ChangeLang(language);
    DirectionLocalDB::ChangeLang(language);
}
