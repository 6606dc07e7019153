#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Logic/Redmark/RedMarkNode.h"
#include "Ports/IRedMarkManagers.h"

#include <map>

// Tells the player that rewards of missions, achievements or the lost tower wait. The button of the missions sums up all of theirs.
class QuestRedMarkManager final : public DataManager, public Fills<IQuestRedMarkManager> {
public:
    QuestRedMarkManager();

    void UpdateRedmark(RedMarkIndex index, const Quests& quests, bool checkTimeRange, int type0, int type1) override;
    bool HasRedMark(RedMarkIndex index) const override;
    void AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;

private:
    RedMarkNode& GetNode(RedMarkIndex index, std::string_view asker);

    std::map<RedMarkIndex, RedMarkNode> _nodes;
    uint64_t _withReward = 0;     // bits by RedMarkIndex: a reward waits
    bool _canHeroGrow = false;    // one with achievements can be summoned or evolved
};
