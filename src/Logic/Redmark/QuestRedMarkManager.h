#pragma once
#include "Logic/Redmark/RedMarksOf.h"
#include "Ports/IRedMarkManagers.h"

// Tells the player that rewards of missions, achievements or the lost tower wait. The button of the missions sums up all of theirs.
class QuestRedMarkManager final : public RedMarksOf<IQuestRedMarkManager> {
public:
    QuestRedMarkManager();

    void UpdateRedmark(RedMarkIndex index, const Quests& quests, bool checkTimeRange, int type0, int type1) override;

private:
    uint64_t _withReward = 0;     // bits by RedMarkIndex: a reward waits
    bool _canHeroGrow = false;    // one with achievements can be summoned or evolved
};
