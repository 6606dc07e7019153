#include "DB/DbId.h"

std::string GetDbPath(DbId id, LangType language)
{
    const std::string name = id == DbId::DailyMissionDB ? "DailyQuestDB" : EnumName(id);
    if (language == LangType::INVALID)
        return "DB/" + name;
    // Only texts have one file for each language, and those of the shop only one for all.
    const size_t end = name.rfind("LocalDB");
    if (end == name.npos || id == DbId::ShopLocalDB)
        return {};
    return "DB/Local_" + name.substr(0, end) + "/" + name + "_" + std::string(LangTypeS::dbFileSuffixNames[int(language)]);
}
