/*
 * Declares the overlay of the guild war map and the scoreboard control that it holds. The buttons
 * for technologies, status, diplomacy and the log lead through the one static Go, which gets the
 * UiId of the screen to open. The overridden On... methods are the entry points that the UI base
 * calls; the private Refresh and Update methods split the drawing by topic. Widgets are Ref
 * members that FIELDS_ON names once more, and METHODS does the same for the click handlers, so a
 * change to either has to be made in both places.
 */
#pragma once
#include "Engine/Base/Value.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/GUI/Guildwar/GwarMainUiBuffThumbUi.h"

// Names alone are enough for the Ref members and for the parameters in the declarations below,
// even for IntPoint2, which MoveToPosition takes by value. A source file that defines or calls
// these methods needs the full types.
class UILabel;
class UISmartButton;
class GwarMinimapUi;
class UISprite;
struct GuildwarSpotDataChange;
struct IntPoint2;
struct NetResponseData;

// The standing of the guilds.
class GuildwarMiniScoreBoardUiCtrl : public UiCtrl {
public:
    void UpdateBoard();

private:
    // One line of the board. FIELDS repeats the members, so the two lists have to be kept in step.
    struct Row {
        Ref<Object> root;
        Ref<UILabel> rank, name, score;
        Ref<UISprite> mark;
        FIELDS(Row, root, rank, name, score, mark)
    };
    std::vector<Row> _rows;
    FIELDS_ON(GuildwarMiniScoreBoardUiCtrl, UiCtrl, _rows)
};

// The guild war's map from above: what lies over it at the edges of the screen.
class GuildwarMainUi : public UiCtrlT<GuildwarMainUiParam> {
public:
    void OnInit() override;
    void OnClose() override;
    void OnEnableUI() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

    void OnClickGuildTechBt() { Go(UiId::GwarTechMainUi); }
    void OnClickStatusBt() { Go(UiId::GwarStatusMainUi); }
    void OnClick_Diplomacy() { Go(UiId::GwarDiplomacyMainUi); }
    void OnClick_Log() { Go(UiId::GwarLog); }
    void OnClickHelpBt();
    void OnClickMyPosition();
    void OnClickOperationGotoBt();
    void OnClickReturnToBase();
    void OnClickGwarCoinAccumReward();
    void OnClick_ResourceToggle();
    void OnClickDefenseTowerBt() {}    // weapons are set up from the spot itself
    void OnClickSiegeWeaponBt() {}

private:
    // Static, since opening a screen needs nothing of this overlay's own state.
    static void Go(UiId screen);
    void RefreshRedMarks();
    void RefreshBuffs();
    void RefreshCoinReward();
    void RefreshOperation();
    void UpdateViewModeMsg();
    void ToggleShowSpotResource(bool immediately);
    void ApplySpotResourceShowMode();
    void MoveToPosition(IntPoint2 position, bool returnToBase);
    void OnLogHandler(const NetResponseData& push);

    Ref<GuildwarMiniScoreBoardUiCtrl> _scoreboardUi;
    Ref<GwarMinimapUi> _minimapUi;
    Ref<UISmartButton> _operationGotoBt, _techBt, _diplomacyBt, _statusBt, _resourceBt;
    Ref<UILabel> _gwarCoinAccumRewardLb, _viewModeMsg, _remainTime, _eventMsg;
    Ref<Object> _gwarCoinAccEffect, _eventMsgBar;
    Ref<UISprite> _resourceIcon, _internalIcon;    // the one that shows what the map does lies in front
    std::vector<Ref<GwarMainUiBuffThumbUi>> _buffUis;
    FIELDS_ON(GuildwarMainUi, UiCtrl, _scoreboardUi, _minimapUi, _operationGotoBt, _techBt, _diplomacyBt, _statusBt, _resourceBt,
        _gwarCoinAccumRewardLb, _viewModeMsg, _remainTime, _eventMsg, _gwarCoinAccEffect, _eventMsgBar, _resourceIcon,
        _internalIcon, _buffUis)
    METHODS(GuildwarMainUi, OnClickGuildTechBt, OnClickStatusBt, OnClick_Diplomacy, OnClick_Log, OnClickHelpBt, OnClickMyPosition,
        OnClickOperationGotoBt, OnClickReturnToBase, OnClickGwarCoinAccumReward, OnClick_ResourceToggle, OnClickDefenseTowerBt,
        OnClickSiegeWeaponBt)
};
