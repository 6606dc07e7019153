#pragma once
#include "Ports/UiParam.h"

// Who stands in the home with the top quest.
struct TerritoryQuestNpcUiParam : UiParam {
    static constexpr UiId screen = UiId::TerritoryQuestNpcUi;
    std::string npcName, texture;    // texture: the name of the model
    int questId = 0;
    int state = 0;    // a QuestState

    bool operator==(const TerritoryQuestNpcUiParam& other) const
    {
        return npcName == other.npcName && texture == other.texture && questId == other.questId && state == other.state;
    }
};
