#include "DB/DbId.h"

// Only these tables have one file for each language.
static constexpr struct {
    DbId id;
    std::string_view folder;
} languageFolders[] = {
    {DbId::UiLocalDB, "Local_Ui"},
    {DbId::QuestLocalDB, "Local_Quest"},
    {DbId::StageLocalDB, "Local_Stage"},
    {DbId::CharNameLocalDB, "Local_CharName"},
    {DbId::CharStoryLocalDB, "Local_CharStory"},
    {DbId::SkillLocalDB, "Local_Skill"},
    {DbId::MaterialItemLocalDB, "Local_MaterialItem"},
    {DbId::EquipItemLocalDB, "Local_EquipItem"},
    {DbId::GuideLocalDB, "Local_Guide"},
    {DbId::DirectionLocalDB, "Local_Direction"},
};

std::string GetDbPath(DbId id, LangType language)
{
    const std::string name = id == DbId::DailyMissionDB ? "DailyQuestDB" : EnumName(id);
    if (language == LangType::INVALID)
        return "DB/" + name;
    for (const auto& [table, folder] : languageFolders)
        if (table == id)
            return "DB/" + std::string(folder) + "/" + name + "_" + std::string(LangTypeS::dbFileSuffixNames[int(language)]);
    return {};
}
