#pragma once
#include "DB/DBBase.h"
#include "DB/SkillDef.h"

struct CostumeItemDef;
struct SkillVisualDef;

// The skills, and how they look.
class SkillDB : public DictionaryDB<SkillDB, SkillDef> {
public:
    const SkillDef& GetDef(int id) override;                // an unknown id gives a stand-in
    const SkillDef& GetDefByName(std::string_view name);    // by the name that the table's author gave it

    // The skill's look, or that of the costume when it changes the skill.
    const SkillVisualDef& GetSkillVisualDef(const SkillDef& def, const CostumeItemDef* costumeDef = nullptr);
    void RemoveSkillVisualPool();    // visuals are loaded anew from now on
    // Makes a skill from a look alone, to try one that no table names yet. Distance -1: the look's own.
    const SkillDef& RegTempSkill(int skillId, const SkillVisualDef& visualDef, float skillDistOverride, bool normalAttack);

private:
    void OnLoadDef(SkillDef& def, int recordIdx) override;
    const SkillVisualDef& LoadSkillVisual(const std::string& name, const std::string& suffix);

    std::unordered_map<std::string, std::shared_ptr<const SkillVisualDef>> _visualDefCaches;    // by name and suffix
    std::unordered_map<int, std::shared_ptr<const SkillVisualDef>> _visualDefMapForEditor;      // by skill
    std::vector<std::shared_ptr<const SkillVisualDef>> _removedVisualDefs;                      // somebody may still show them
};
