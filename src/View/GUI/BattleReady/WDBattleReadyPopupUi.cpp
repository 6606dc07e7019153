/*
 * Lets the player choose a weekly dungeon by tab and hands the stages of the chosen one to a
 * DungeonPanel. OnInit reads the day before it builds the tabs, because both the first tab and the
 * open state may depend on it. A tab's callback stores _tabIdx and rebuilds the panel, while the
 * lazy update refreshes only whether the dungeon is open. Tabs and lobbies are matched by their
 * days, through the table in QvUtil.
 */
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "Entity/Inventory.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Common/GameSchedule.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/BattleReady/BattleReadyParams.h"
#include "View/GUI/BattleReady/DungeonPanel.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Help/HelpPopupUi.h"

// Before a battle in a weekly dungeon. There are three, each open on three days.
class WDBattleReadyPopupUi : public UiCtrlT<WDBattleReadyPopupUiParam> {
public:
    void UpdateChangeTap();    // shows the dungeon of the chosen tab
    void OnClickHelpButton();

    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    int FindFirstTab() const;
    // The thousands and hundreds digits of the id: 70312 / 100 is 703, and 703 % 100 gives lobby
    // 3.
    static int GetLobbyId(StageId stageId) { return int(stageId) / 100 % 100; }
    bool IsOpenOn(int dayOfWeek) const { return std::ranges::count(QvUtil::WeeklyDungeonDaysForTab[_tabIdx], dayOfWeek) > 0; }

    Ref<DungeonPanel> _dungeonPanel;
    Ref<TabCtrl> _weeklyFilterCtrl;
    int _dayOfWeek = -1, _tabIdx = 0;
    FIELDS_ON(WDBattleReadyPopupUi, UiCtrl, _dungeonPanel, _weeklyFilterCtrl)
    METHODS(WDBattleReadyPopupUi, OnClickHelpButton)
};

COMPONENT(WDBattleReadyPopupUi)

void WDBattleReadyPopupUi::OnInit()
{
    static constexpr std::string_view titles[] = {"월/목/일", "화/금/일", "수/토/일"};
    _dayOfWeek = QvUtil::DetermineWeeklyDungeonDayOfWeek();
    _weeklyFilterCtrl->Clear();
    for (int tab = 0; tab < int(std::size(titles)); tab++)
        _weeklyFilterCtrl->Setup(tab, Tr(titles[tab]), TabState::Enable, [this, tab](int, TabState state) {
            // Other states leave the chosen dungeon as it is.
            if (state != TabState::Enable)
                return;
            _tabIdx = tab;
            UpdateChangeTap();
        });
    // Comes after the loop, when each tab has the callback that fills the panel.
    _weeklyFilterCtrl->ChangeTab(FindFirstTab());
}

// On some days several dungeons are open: whoever names a stage gets its own.
int WDBattleReadyPopupUi::FindFirstTab() const
{
    // A tab that is asked for wins over the stage, and the stage's lobby wins over today.
    if (_uiParam->_mainTabIdx >= 0)
        return _uiParam->_mainTabIdx;
    const WeeklyLobbyDef* lobby = WeeklyLobbyDB::Get().FindDef(GetLobbyId(_uiParam->stageId));
    return QvUtil::GetWeeklyDungeonTabIdxForDay(lobby ? lobby->openDayOfWeek : _dayOfWeek);
}

void WDBattleReadyPopupUi::UpdateChangeTap()
{
    const auto lobbies = WeeklyLobbyDB::Get().GetAllDefs();
    // This asks for the lobby's own day and not for today, so a dungeon that is closed today can
    // still be looked at.
    const auto lobby = std::ranges::find_if(lobbies, [this](const WeeklyLobbyDef* def) { return IsOpenOn(def->openDayOfWeek); });
    const int lobbyId = lobby == lobbies.end() ? 0 : (*lobby)->id;
    DungeonPanel::Dungeon dungeon{.partyType = CharacterPartyType::WeeklyDungeon1 + _tabIdx,
        .memory = &GeneralOption::recentIdx_WeeklyDungeon,
        .memoryCell = lobbyId - 1};
    for (const StageDef* stage : StageDB::Get().GetAllDefs()) {
        if (stage->type != StageType::Weekly || GetLobbyId(stage->id) != lobbyId)
            continue;
        // Checked before the push, so the size is the index this stage is about to get: with two
        // stages in the list it becomes level 2.
        if (stage->id == _uiParam->stageId)
            dungeon.wantedLevel = int(dungeon.stages.size());
        dungeon.stages.push_back(stage);
    }
    _dungeonPanel->SetOpenToday(IsOpenOn(_dayOfWeek));
    _dungeonPanel->Show(std::move(dungeon));
}

// The day may change while it is open.
void WDBattleReadyPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every100ms)
        return;
    _dayOfWeek = QvUtil::DetermineWeeklyDungeonDayOfWeek();
    _dungeonPanel->SetOpenToday(IsOpenOn(_dayOfWeek));
}

std::optional<DashboardModification> WDBattleReadyPopupUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("거울의_전당"), .layout = DashboardLayoutType::Worldmap};
}

void WDBattleReadyPopupUi::OnClickHelpButton() { HelpPopupUi::Show(HelpContentPaths::Weekly); }
