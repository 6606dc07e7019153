/*
 * Takes a guardian's back story from the text table by its nameKey and keeps it, while the
 * record's own _backStory is emptied on load.
 */
#include "DB/GuardianDB.h"

#include "DB/I18N.h"
#include "DB/OpenTable.h"
#include "Framework/Text/Format.h"

TABLE(GuardianDB)

const std::string& GuardianDef::backStory() const
{
    if (_backStoryCache.empty())
        _backStoryCache = I18N::Translate<CharNameLocalDB>(Format("{0}_설명", nameKey));
    return _backStoryCache;
}

void GuardianDef::OnFieldsRead()
{
    CharacterDef::OnFieldsRead();
    ForgetHeroFields();
    victorySkillVisual.clear();
    _backStory.clear();
}
