/*
 * Declares the page that shows the player's rank in the guild beside the next one, with progress
 * and missions, and the popup that greets a rise. OnClick_Next and OnClick_Prev both go through
 * ShowBenefit with a rank one off from _shownRank, so browsing the benefits has a state of its
 * own, apart from what GetRank() gives.
 */
#pragma once
#include "DB/NobilityDB.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Guild/GuildNobilityLvUpPopupUiParam.h"

// With its underlying type given, the enum can be named here without its enumerators.
enum class PlayerGuildNobilityPntIdx : int;

// What earns points of nobility: today's against the most that a day brings.
struct NobilityMissonInfo {
    Ref<UILabel> missonPoint, missonPercent;
    Ref<UIProgressBar> missonProgress;
    Ref<UISmartButton> shortcutBtn;
    FIELDS(NobilityMissonInfo, missonPoint, missonPercent, missonProgress, shortcutBtn)
};

// The player's rank in the guild, what it brings, and what leads to the next one.
class GuildNobilityPageUi : public UiCtrl {
public:
    void OnClick_Next() { ShowBenefit(_shownRank + 1); }
    void OnClick_Prev() { ShowBenefit(_shownRank - 1); }
    void OnClick_ShortCut(int mission);

    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    int GetRank() const;    // of those that there are
    void InitNobilityGrow();
    void InitMission(int mission);
    void ShowBenefit(int rank);

    Ref<HeroPortraitUiCtrl> currentNobilityPort, nextNobilityPort;
    Ref<UILabel> currentNobilityName, nextNobilityName, nobilityExpPoint, nobilityPercent, nobilityBenefitTitle,
        nobilityBenefitDesc;
    Ref<UIProgressBar> nobilityExp;
    Ref<UISprite> currentNobilityCrown, nextNobilityCrown;
    std::vector<NobilityMissonInfo> missions;    // by PlayerGuildNobilityPntIdx

    // Points to defs that this page doesn't own, so it is good only as long as those stay where
    // they are.
    std::vector<const NobilityDef*> _nobilityDefs;
    // The rank that the arrows step from: at 3, OnClick_Next asks for 4 and OnClick_Prev for 2.
    int _shownRank = 1;
    FIELDS_ON(GuildNobilityPageUi, UiCtrl, currentNobilityPort, nextNobilityPort, currentNobilityName, nextNobilityName,
        nobilityExpPoint, nobilityPercent, nobilityBenefitTitle, nobilityBenefitDesc, nobilityExp, currentNobilityCrown,
        nextNobilityCrown, missions)
    METHODS(GuildNobilityPageUi, OnClick_Next, OnClick_Prev, OnClick_ShortCut)
};

// Greets who has risen.
class GuildNobilityLvUpPopupUi : public UiCtrlT<GuildNobilityLvUpPopupUiParam> {
public:
    // Sample of a rise to 3; the param's other members keep their defaults.
    void OnTest() override { SetUiParam(GuildNobilityLvUpPopupUiParam{.nowLv1B = 3}); }
    void OnInit() override;

private:
    Ref<UILabel> _prevLv, _nowLv, _name, _benefitDesc;
    Ref<UISprite> _crown;
    FIELDS_ON(GuildNobilityLvUpPopupUi, UiCtrl, _prevLv, _nowLv, _name, _benefitDesc, _crown)
};
