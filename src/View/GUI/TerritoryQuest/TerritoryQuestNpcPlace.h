#pragma once
#include "Engine/Scene/Component.h"
#include "Ports/ITerritoryQuestNpc.h"

class TerritoryQuestNpcUiCtrl;

// Where the home shows the inhabitant who has a quest for the player:
//   _territoryQuestNpcUiRoot: box @full +TerritoryQuestNpcPlace
class TerritoryQuestNpcPlace : public Component, public ITerritoryQuestNpc {
public:
    void AcceptQuestAndShowPopupUi(const Quest& quest) override;
    void TryAutoClickOnTerritoryQuestNpcUi() override;

    void OnCreated() override { Fill(this); }
    void OnFrame() override { LoadOrUpdateTerritoryQuestNpcUi(); }
    void OnDestroyed() override;

private:
    void LoadOrUpdateTerritoryQuestNpcUi();

    Ref<TerritoryQuestNpcUiCtrl> _npc;
    FIELDS_ON(TerritoryQuestNpcPlace, Component)
};
