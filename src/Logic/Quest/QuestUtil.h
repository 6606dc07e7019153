#pragma once
#include "Entity/Quest.h"
#include "View/GUI/TerritoryQuest/TerritoryQuestPopUpUiParam.h"

#include <optional>

struct BuildingQuestDef;

// What all quests have in common, whoever keeps them: missions, achievements, the tasks of events, the quests of the home.
namespace QuestUtil {
    // Applies what a reply changed. False when nothing of it concerned the list.
    bool ModifyQuestList(Quests& quests, const UnifiedChanged_Quest& changed);
    Quests FilterOutSuspendQuests(const Quests& quests);

    // ---- Rewards that wait ----

    // With a time range only missions that IsValidQuest approves count.
    bool ContainsResolvedQuests(const Quests& quests, bool checkTimeRange = false, int type0 = 0, int type1 = 0);
    bool IsValidQuest(const Quest& mission, int type0, int type1);    // of one of two types (0: of any), at its time of day
    inline bool IsValidTimeRange(const Quest& mission) { return IsValidQuest(mission, 0, 0); }

    // ---- Orders of the lists on screen ----

    enum QuestSortingOrder : int { OESO_Unknown = -1, OESO_Done = 1, OESO_Suspend, OESO_New, OESO_Going, OESO_Resolved };
    QuestSortingOrder QuestState2SortingOrder(int state);
    void Sort(Quests& quests);                                            // rewards that wait first, then by id
    void SortBy_MissionDone_And_SeqNo(Quests& quests);                    // reached goals first, then by sortingOrder
    void SortBy_MissionDone_SheedID(Quests& quests, bool isAscending);    // writes their sortingOrder

    std::string FormatQuestTextWithGoalArgs(std::string source, const Quest& quest);    // 【a】 is what the goal asks for

    // ---- Quests of the home ----

    struct TerritoryQuest {
        std::shared_ptr<Quest> quest;
        const BuildingQuestDef* def;
    };
    std::optional<TerritoryQuest> FindTerritoryQuestForBattle();                  // none unless battles bring it forward
    std::optional<TerritoryQuestPopUpUiParam> GetTerritoryQuestPopUpUiParam();    // for the top quest
    int GetResolveCost(const BuildingQuestDef& def, const QuestGoal& goal);       // in gems, to be done at once
    std::shared_ptr<Quest> MakeTerritoryQuestAfter(int sheetId);    // without a server: the next one, none behind the last
}
