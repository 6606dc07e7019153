#pragma once
#include "Engine/Ui/UILabel.h"
#include "Logic/Common/SpecialLobbyType.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/ChallengeWorld/ChallengeWorldMainUiParam.h"

class Locker;

// Leads to one way to fight, once the player has come so far.
class ChallangeMapButton : public Component {
public:
    void Setup();
    void OnButtonClick();

private:
    SpecialLobbyType _specialLobbyType = SpecialLobbyType::None;
    bool _showsEntry = false;    // the monster rush first tells about itself
    Ref<UILabel> _stageLabel;
    Ref<Locker> _locker;
    FIELDS_ON(ChallangeMapButton, Component, _specialLobbyType, _showsEntry, _stageLabel, _locker)
    METHODS(ChallangeMapButton, OnButtonClick)
};

// The ways to fight beside the campaign: special and weekly dungeons, the lost tower, the arena.
class ChallengeWorldMainUiCtrl : public UiCtrlT<ChallengeWorldMainUiParam> {
public:
    void OnClickTower();

    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    std::vector<Ref<ChallangeMapButton>> _challangeMapButtonList;
    FIELDS_ON(ChallengeWorldMainUiCtrl, UiCtrl, _challangeMapButtonList)
    METHODS(ChallengeWorldMainUiCtrl, OnClickTower)
};
