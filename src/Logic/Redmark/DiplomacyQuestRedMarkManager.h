#pragma once
#include "Logic/Redmark/RedMarksOf.h"
#include "Ports/IRedMarkManagers.h"

// Tells the player that the diplomacy of the guild war has rewards for him, for each nation and for all together.
class DiplomacyQuestRedMarkManager final : public RedMarksOf<IDiplomacyQuestRedMarkManager> {
public:
    DiplomacyQuestRedMarkManager();

    void UpdateRedmark(RedMarkIndex index, const Quests& quests) override;
};
