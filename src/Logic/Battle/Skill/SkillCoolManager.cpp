/*
 * Keeps a remaining time for each skill definition that was ever given one and counts it down on
 * every update. Entries are added on first use and stay: running out or clearing just sets them to
 * zero, which reads the same as having no entry.
 */
#include "Logic/Battle/Skill/SkillCoolManager.h"

#include "DB/SkillDef.h"

#include <algorithm>

// An actor may have its own version of a skill: times are set for a version and read for the skill.

float SkillCoolManager::GetRemainTime(int skillId) const
{
    // The first entry with this id answers, even if another version of the skill was entered
    // later.
    for (const Node& node : _nodes)
        if (node.skillDef->id == skillId)
            return node.remainTime;
    return 0;
}

float SkillCoolManager::GetRemainTime(const SkillDef& skillDef) const { return GetRemainTime(skillDef.id); }

void SkillCoolManager::SetPreCoolTime(const SkillDef& skillDef, float preCoolTime)
{
    // Versions are told apart by address, so a definition must outlive its entry.
    const auto known = std::ranges::find(_nodes, &skillDef, &Node::skillDef);
    if (known != _nodes.end())
        known->remainTime = preCoolTime;
    else
        _nodes.push_back({&skillDef, preCoolTime});
}

void SkillCoolManager::StartCoolDown(const SkillDef& skillDef)
{
    // A skill without a cool time leaves a time set earlier untouched.
    if (skillDef.coolTime != 0)
        SetPreCoolTime(skillDef, skillDef.coolTime);
}

template<class Match> static void ClearTimes(std::vector<SkillCoolManager::Node>& nodes, Match matches)
{
    for (SkillCoolManager::Node& node : nodes)
        if (matches(*node.skillDef))
            node.remainTime = 0;
}

void SkillCoolManager::ClearCoolDown(int skillId)
{
    ClearTimes(_nodes, [&](const SkillDef& skillDef) { return skillDef.id == skillId; });
}
void SkillCoolManager::Clear()
{
    ClearTimes(_nodes, [](const SkillDef&) { return true; });
}
void SkillCoolManager::ClearHardPassiveCoolTime()
{
    ClearTimes(_nodes, [](const SkillDef& skillDef) { return skillDef.skillType == SkillFilter::HardPassive; });
}

void SkillCoolManager::OnSimUpdate(float deltaTime)
{
    // Stops at zero: 0.3 left less a step of 0.5 gives 0.
    for (Node& node : _nodes)
        node.remainTime = std::max(0.0f, node.remainTime - deltaTime);
}
