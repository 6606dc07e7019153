/*
 * Gives a skill its texts, translated by id on first use and then kept in the skill's own mutable
 * caches, and changes the level held by a copy.
 */
#include "DB/SkillDef.h"

#include "DB/I18N.h"

const std::string& SkillDef::Name() const { return I18N::TranslateOnce<SkillLocalDB>(_nameCache, "SKILL_NAME_{0}", id); }
const std::string& SkillDef::Desc() const { return I18N::TranslateOnce<SkillLocalDB>(_descCache, "SKILL_DESC_{0}", id); }
const std::string& SkillDef::Desc2() const { return I18N::TranslateOnce<SkillLocalDB>(_desc2Cache, "SKILL_DESC2_{0}", id); }

void SkillDef::SetCustomSkillLv(int level)
{
    // Without userData, as in a skill made by code, the level is dropped and customSkillLv() goes
    // on answering 0.
    if (userData)
        userData->skillLv = level;
}
