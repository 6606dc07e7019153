/*
 * Builds the quest screen from a table in which each row ties a tab to its page. OnInit registers
 * the tabs with their index, and TabCtrl reports a change of state to ShowPage, which loads or
 * disables the page. Closing the screen destroys all pages.
 */
#include "View/GUI/Quest/QuestMainUi.h"

#include "DB/I18N.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IRedMarkManagers.h"
#include "View/GUI/Help/HelpPopupUi.h"

COMPONENT(QuestMainUi)

static constexpr struct {
    // The place in the table is the tab's index. The title is a key for Tr, and panel is the name
    // by which the page is loaded and disabled again.
    const char *title, *buttonId, *panel, *layout;
} tabs[] = {
    {"일일미션", "Tab_DailyMission", "DailyMissionPanel", "GUI/Quest/DailyMissionPanelUi"},
    {"주간미션", "Tab_WeeklyMission", "WeeklyMissionPanel", "GUI/Quest/WeeklyMissionPanelUi"},
    {"업적", "Tab_Achievement", "AchievementPanel", "GUI/Quest/AchievementPanelUi"},
    {"영웅성장", "Tab_CharAchievement", "CharAchievementPanel", "GUI/Quest/HeroMissionPanelUi"},
};

void QuestMainUi::OnInit()
{
    tabCtrl->Clear();
    for (int i = 0; i < int(std::size(tabs)); i++)
        tabCtrl->Setup(
            i, Tr(tabs[i].title), TabState::Enable, [this](int idx, TabState state) { ShowPage(idx, state); }, {},
            tabs[i].buttonId);
    // Comes after the loop, since the tab has to be set up before it can be shown.
    tabCtrl->Show(0);
    if (_helpBt) {
        _helpBt->SetActive(true);
        _helpBt->SetClickHandler([this] { OnClickHelp(); });
    }
}

void QuestMainUi::OnEnableUI()
{
    ContentResetUtil::CheckDailyMissionReset([](bool) {});
}

void QuestMainUi::OnClose()
{
    ICharRedMarkManager::Get().ExecuteCommandAllToAllReceivers();
    cm.DestroyAll();
}

std::optional<DashboardModification> QuestMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("퀘스트"), .layout = DashboardLayoutType::Inventory};
}

void QuestMainUi::ShowPage(int tabIdx, TabState state)
{
    // Not checked for range: the indices are those given to Setup in OnInit, 0 to 3.
    const auto& tab = tabs[tabIdx];
    if (state == TabState::Enable)
        cm.LoadPanel(tab.panel, tab.layout);
    else
        cm.Disable(tab.panel);
}

void QuestMainUi::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Quest); }
