/*
 * Answers questions about job skills and puts together the text for leader skills, reading the
 * hero's definition and those of its other rarities.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Stage/StageUtil.h"

// ---- Job skills ----

int CharacterUtil::GetJobSkillsCnt(ICharacter& hero)
{
    const CharacterDef* const def = hero.charDefCache();
    // A hero of birth grade Hero gets the second skill at rarity 5, others at 4. Without a
    // definition the answer is 1.
    return def && def->rarity >= (def->birthGrade == int(BirthGrade::Hero) ? 5 : 4) ? 2 : 1;
}

static bool HasSkill(const CharacterDef* def, int skillId)
{
    return def && std::ranges::find(def->exSkillIds, skillId) != def->exSkillIds.end();
}

std::vector<CharacterUtil::JobSkillQueryInfo> CharacterUtil::BuildJobSkillsDetail(ICharacter& hero, DungeonConditionFlags flags)
{
    std::vector<JobSkillQueryInfo> infos;
    // Starts from the highest rarity, so that skills which the hero does not have yet are listed
    // too.
    const CharacterDef* const highest = GetMaxRarityCharDef(hero.charId);
    for (int skillId : highest ? highest->exSkillIds : std::vector<int>{}) {
        const SkillDef& skill = SkillDB::Get().GetDef(skillId);
        if (!StageUtil::HasDungeonSpecificAddSkill(skill, flags))
            continue;
        int needRarity = 0;
        // Climbs from the base id until a definition has the skill: if base + 3 is the first,
        // needRarity is 3. Missing definitions are stepped over.
        while (needRarity < highest->rarity
            && !HasSkill(CharacterDB::Get().FindDef(GetCharBaseId(hero.charId) + needRarity), skillId))
            needRarity++;
        infos.push_back({&skill, HasSkill(hero.charDefCache(), skillId), needRarity});
    }
    return infos;
}

// ---- Leader skills ----

std::string CharacterUtil::BuildLeaderSkillDesc(const CharacterDef& def, int lv)
{
    if (def.leaderSkills().empty())
        return Tr("리더_사용_불가");
    std::string text;
    for (const LeaderSkillProperty& skill : def.leaderSkills())
        text += (text.empty() ? "" : "\n") + SkillEffectTextFormatter::DoFormat(SkillDB::Get().GetDef(skill.id), lv);
    return text;
}
