#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/Quest.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/TerritoryQuest/TerritoryQuestNpcUiParam.h"
#include "View/Model/DollModel.h"

// One of the home's inhabitants, who has a quest for the player. The home shows him as a part of itself.
class TerritoryQuestNpcUiCtrl : public UiCtrlT<TerritoryQuestNpcUiParam> {
public:
    void Update(const TerritoryQuestNpcUiParam& param);    // the top quest, as it is now
    void OnClickNpc();                                     // he talks, and the quest goes on
    // Begins a new quest, or shows the rewards of one that is done.
    static void AcceptQuestAndShowPopupUi(const Quest& quest);

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnUpdate() override;

private:
    void UpdateButtonState();
    void OnQuestsChanged();
    void UpdateModel();
    static void ShowPopup(bool hasJustBegun);

    Ref<UILabel> _npcName;
    Ref<Object> _dollPivot, _blueExclamationMarkBt, _greyQuestionMarkBt, _yellowQuestionMarkBt;
    Ref<UIPanel> _panel;
    float _dollScale = 0.2f;    // models are made for dialogs
    std::string _dollResName;
    Ref<DollModel> _dollModel;
    FIELDS_ON(TerritoryQuestNpcUiCtrl, UiCtrl, _npcName, _dollPivot, _blueExclamationMarkBt, _greyQuestionMarkBt,
        _yellowQuestionMarkBt, _dollScale)
    METHODS(TerritoryQuestNpcUiCtrl, OnClickNpc)
};
