#pragma once
#include "Framework/Fills.h"
#include "Logic/DataManager.h"
#include "Logic/Redmark/RedMarkNode.h"
#include "Ports/IRedMarkManagers.h"

#include <map>

// Tells the player that the diplomacy of the guild war has rewards for him, for each nation and for all together.
class DiplomacyQuestRedMarkManager final : public DataManager, public Fills<IDiplomacyQuestRedMarkManager> {
public:
    DiplomacyQuestRedMarkManager();

    void UpdateRedmark(RedMarkIndex index, const Quests& quests) override;
    bool HasRedMark(RedMarkIndex index) const override;
    void AddRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;
    void RemoveRedMarkListener(RedMarkIndex index, IRedmarkable& listener) override;

private:
    RedMarkNode& GetNode(RedMarkIndex index, std::string_view asker);

    std::map<RedMarkIndex, RedMarkNode> _nodes;
};
