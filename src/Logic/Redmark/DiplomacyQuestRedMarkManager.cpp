/*
 * Keeps one red mark for each nation's diplomacy quests and one for the group, which is lit while
 * at least one nation is. An update lights the nation it names, if any, and then works the group
 * out again from the stored marks.
 */
#include "Logic/Redmark/DiplomacyQuestRedMarkManager.h"

#include "Logic/Quest/QuestUtil.h"

DATA_MANAGER(DiplomacyQuestRedMarkManager)

using enum RedMarkIndex;
static constexpr RedMarkIndex nations[] = {diplomacy_quest_0, diplomacy_quest_1, diplomacy_quest_2, diplomacy_quest_3};

DiplomacyQuestRedMarkManager::DiplomacyQuestRedMarkManager() : RedMarksOf("DiplomacyQuestRedMarkManager")
{
    for (const RedMarkIndex index : nations)
        AddNode(index);
    AddNode(diplomacyQuestGroup);
}

// The group follows the nations, whatever list somebody has for it.
void DiplomacyQuestRedMarkManager::UpdateRedmark(RedMarkIndex index, const Quests& quests)
{
    RedMarkNode& node = GetNode(index, "UpdateRedmark");
    if (index != diplomacyQuestGroup)
        node.Light(QuestUtil::ContainsResolvedQuests(quests));
    // Has to follow the nation's own update, whose new state it reads.
    GetNode(diplomacyQuestGroup, "UpdateRedmark").Light(std::ranges::any_of(nations, [this](RedMarkIndex nation) {
        return HasRedMark(nation);
    }));
}
