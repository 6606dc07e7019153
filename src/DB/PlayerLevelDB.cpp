/*
 * Builds the texts of a player level by putting its id into a text key. Level 5 asks GuideLocalDB
 * for "군단레벨_설명1_5"; the first and third text may be missing and are then empty.
 */
#include "DB/PlayerLevelDB.h"

#include "DB/I18N.h"
#include "DB/OpenTable.h"
#include "Framework/Text/Format.h"

TABLE(PlayerLevelDB)

static std::string TranslateIfPresent(std::string_view key, int level)
{
    return I18N::Translate<GuideLocalDB>(Format(key, level), I18N::TranslationOption::ReturnEmptyIfNoVaue);
}

std::string PlayerLevelDef::Desc() const { return TranslateIfPresent("군단레벨_설명1_{0}", id); }
std::string PlayerLevelDef::Desc2() const { return I18N::TranslateNumbered<GuideLocalDB>("군단레벨_설명2_{0}", id); }
std::string PlayerLevelDef::Desc3() const { return TranslateIfPresent("군단레벨_설명3_{0}", id); }
