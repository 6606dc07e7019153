#pragma once
#include "Framework/Port.h"

struct Quest;

// The inhabitant who gives the home's quests. The screens of the home fill it in.
class ITerritoryQuestNpc : public Port<ITerritoryQuestNpc> {
public:
    virtual ~ITerritoryQuestNpc() = default;

    virtual void AcceptQuestAndShowPopupUi(const Quest&) {}    // a new one is accepted, a resolved one shows its popup
    virtual void TryAutoClickOnTerritoryQuestNpcUi() {}        // at home: as if the player had touched him
};
