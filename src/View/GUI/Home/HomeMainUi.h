#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Ports/IContentsGuideManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Home/ArrangementUi.h"
#include "View/GUI/Home/BuildingFocusingProcess.h"
#include "View/GUI/Home/CommonSlideUiCtrl.h"
#include "View/GUI/Home/HomeBuildingAttrib.h"

// The home realm's own screen: its buildings with their labels, and the ways to everything else. It may outlive its scene: a fight
// takes the scene away, and whoever comes back by the map finds this screen above a new one.
class HomeMainUi : public UiCtrl {
public:
    void StartParkingAnimation(bool isParking);
    void ShowBuildingLevel(BuildingType type, int lv0);    // after it has grown

    void OnClickHomeBuilding();
    void OnLongTouchBuilding();    // the camera flies there
    void OnClickMenu() { HomeLeftSlider->OnClickSlideToggleBt(); }
    void OnClickEnterExplore();
    void OnClickEnterChallengeWorldBt();
    void OnClickEnterWorldWars();
    void OnClickAttention();
    void OnClickGuide();
    void OnClickContentsOpenGuide();

    void OnInit() override;
    void OnEnableUI() override;
    void OnDisableUI() override;
    void OnUpdate() override;
    void OnRefresh(int flags) override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;
    bool FindButtonForTutorial(ButtonFindParam& param) override;

private:
    void InitializeBuildings();
    void UpdateBuildingLabelUIs();
    void UpdateContentsOpenGuide();
    void UpdateExplorationBalloon();
    void UpdateEventButtons();
    void UpdateGuildwar();
    const HomeBuildingAttrib* FindTouchedBuilding() const;
    void OnFinishExplorationTextBalloon();
    void RefreshStuff_OnEnableUI();
    void PlaceContentButtons();
    static bool CanUseMenuButton();

    Ref<UISmartButton> _guideBtn, _contentsOpenBtn, _guildWarBtn, _toggleBt, _attentionBt, _enterExploreBtn;
    Ref<CommonSlideUiCtrl> HomeLeftSlider;
    Ref<Object> _battleTB, _explorationTB, _territoryQuestNpcUiRoot;
    Ref<UILabel> _guildWarRemainTime;
    std::vector<Ref<Object>> _parkingUis, _btPosList, _smallBtPosList;
    Ref<Object> _buildingLabelPanel;
    std::vector<HomeBuildingAttrib> _homeBuildingAttribs;
    Ref<UISmartButton> _challengeBtn;
    Ref<ArrangementUi> _arrangementUi;

    const OpenInfo* _openInfo = nullptr;
    std::optional<BuildingFocusingProcess> _focusing;
    float deltaTime = 0;                     // seconds without a drag
    bool _existExplorationReward = false;    // of chapters
    int _lastGWTimeSecond = -1;              // of the countdown, as last shown
    FIELDS_ON(HomeMainUi, UiCtrl, _guideBtn, _contentsOpenBtn, _guildWarBtn, _toggleBt, _attentionBt, _enterExploreBtn, _battleTB,
        _explorationTB, _territoryQuestNpcUiRoot, _guildWarRemainTime, _parkingUis, _btPosList, _buildingLabelPanel,
        HomeLeftSlider, _homeBuildingAttribs, _challengeBtn, _arrangementUi)
    MAYBE(HomeMainUi, _smallBtPosList)
    METHODS(HomeMainUi, OnClickHomeBuilding, OnLongTouchBuilding, OnClickMenu, OnClickEnterExplore, OnClickEnterChallengeWorldBt,
        OnClickEnterWorldWars, OnClickAttention, OnClickGuide, OnClickContentsOpenGuide)
};
