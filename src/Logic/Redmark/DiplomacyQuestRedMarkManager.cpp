#include "Logic/Redmark/DiplomacyQuestRedMarkManager.h"

#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Quest/QuestUtil.h"

DATA_MANAGER(DiplomacyQuestRedMarkManager)

using enum RedMarkIndex;
static constexpr RedMarkIndex nations[] = {diplomacy_quest_0, diplomacy_quest_1, diplomacy_quest_2, diplomacy_quest_3};

DiplomacyQuestRedMarkManager::DiplomacyQuestRedMarkManager()
{
    for (const RedMarkIndex index : nations)
        _nodes.emplace(index, index);
    _nodes.emplace(diplomacyQuestGroup, diplomacyQuestGroup);
}

RedMarkNode& DiplomacyQuestRedMarkManager::GetNode(RedMarkIndex index, std::string_view asker)
{
    const auto found = _nodes.find(index);
    Require(found != _nodes.end(), "Failed DiplomacyQuestRedMarkManager {0}, index: {1}", asker, index);
    return found->second;
}

bool DiplomacyQuestRedMarkManager::HasRedMark(RedMarkIndex index) const
{
    const auto found = _nodes.find(index);
    return found != _nodes.end() && found->second.IsLit();
}

void DiplomacyQuestRedMarkManager::AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener)
{
    GetNode(index, "AddRedMarkListener").Add(listener);
}

void DiplomacyQuestRedMarkManager::RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener)
{
    GetNode(index, "RemoveRedMarkListener").Remove(listener);
}

// The group follows the nations, whatever list somebody has for it.
void DiplomacyQuestRedMarkManager::UpdateRedmark(RedMarkIndex index, const Quests& quests)
{
    RedMarkNode& node = GetNode(index, "UpdateRedmark");
    if (index != diplomacyQuestGroup)
        node.Light(QuestUtil::ContainsResolvedQuests(quests));
    _nodes.at(diplomacyQuestGroup).Light(std::ranges::any_of(nations, [this](RedMarkIndex nation) {
        return HasRedMark(nation);
    }));
}
