/*
 * Works out the name, description and leader skills at the first request and keeps them in mutable
 * caches, so const records can fill them late. Copies made after the leader skills were parsed
 * share that list.
 */
#include "DB/CharacterDef.h"

#include "DB/CharacterDB.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

const std::string& CharacterDef::Name() const
{
    if (_nameCache.empty())
        _nameCache = I18N::Translate<CharNameLocalDB>(nameKey);
    return _nameCache;
}

// All rarity steps of a hero share one description.
const std::string& CharacterDef::Desc() const
{
    const int describedId = charType == CharacterType::NPC ? id : CharacterDB::CharIdToMinRarityCharId(id);
    return I18N::TranslateOnce<CharNameLocalDB>(_descCache, "CHAR_DESC_{0}", describedId);
}

const std::vector<LeaderSkillProperty>& CharacterDef::leaderSkills() const
{
    if (!_leaderSkills)
        _leaderSkills =
            std::make_shared<std::vector<LeaderSkillProperty>>(FetchObject<std::vector<LeaderSkillProperty>>(leaderSkillsJson));
    return *_leaderSkills;
}

// Must run before the first leaderSkills() call, because a list parsed earlier stays in the cache.
void CharacterDef::ForgetHeroFields()
{
    leaderSkillsJson = "[]";
    for (auto* list : {&colleagueCandies, &colleagueSkills, &paramStats, &paramJobs})
        list->clear();
}
