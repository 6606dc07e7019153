/*
 * Builds the two tabbed guild screens, one for players without a guild and one for members. Both
 * register their pages through AddPage, which ties a tab to a panel that is loaded when the tab is
 * enabled and disabled when it is left. OnInit clears the tabs, adds the pages and only then shows
 * tab 0, so the first page is registered by that time.
 */
#include "View/GUI/Guild/GuildMainUi.h"

#include "DB/I18N.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/Guild.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Guild/GuildFormUi.h"
#include "View/GUI/Guild/GuildInfoPanelUi.h"
#include "View/GUI/Guild/GuildJoinPanelUi.h"

COMPONENT(GuildMainUi2)
COMPONENT(GuildMainUi)

std::optional<DashboardModification> GuildTabsUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("왕국"), .layout = DashboardLayoutType::Inventory};
}

void GuildTabsUi::AddPage(
    int idx, std::string_view title, std::string name, std::string path, std::function<void(UiCtrl& page)> onShow)
{
    // The lambda copies name, path and onShow, since it runs after AddPage has returned; the title
    // is translated at once and needn't last.
    mainTabCtrl->Setup(idx, Tr(title), TabState::Enable, [=, this](int, TabState state) {
        if (state != TabState::Enable)
            return cm.Disable(name);
        const Ref<UiCtrl> page = cm.LoadPanel(name, path);
        if (page && onShow)
            onShow(*page);
    });
}

void GuildMainUi2::OnInit()
{
    const auto close = [this] { Close(); };
    mainTabCtrl->Clear();
    AddPage(0, "가입", "JoinPage", "GUI/Guild/GuildJoinPanelUi", [close](UiCtrl& page) {
        if (wantsSamples)
            page.OnTest();
        page.SetNeedRefresh();
        // A cast to a reference throws std::bad_cast if the panel at this path is of another
        // class, so path and class must change together.
        dynamic_cast<GuildJoinPanelUi&>(page).cbClickedGuildJoinButton = close;
    });
    AddPage(1, "창설", "CreatePage", "GUI/Guild/GuildCreatePanelUi",
        [close](UiCtrl& page) { dynamic_cast<GuildCreatePanelUi&>(page).cbClickedGuildCreateButton = close; });
    mainTabCtrl->Show(0);
}

static constexpr int settings = 4;
static bool IsLeader() { return IGuildManager::Get().self()->job == GuildJobType::LEADER; }

// He may give his crown away in the chat while this is open.
void GuildMainUi::HideSettingsFromOthers()
{
    if (IsLeader())
        return;
    // Leave the settings page first, so that a hidden tab doesn't stay the current one.
    if (mainTabCtrl->GetCurrIdx() == settings)
        mainTabCtrl->Show(0);
    mainTabCtrl->buttons[settings].button->SetActive(false);
}

void GuildMainUi::OnInit()
{
    mainTabCtrl->Clear();
    AddPage(0, "정보", "InfoPage", "GUI/Guild/GManage_InfoUi", [](UiCtrl& page) {
        dynamic_cast<GuildInfoPanelUi&>(page).cbClickedLeaveButton = [] { GuiManager::Get().StackBackTo(UiId::HomeMainUi); };
    });
    AddPage(1, "작위", "PeeragePage", "GUI/Guild/GuildNobilityPagelUi");
    AddPage(2, "멤버", "GuildMember", "GUI/Guild/GManage_MemberUi_1");
    if (IsLeader()) {
        AddPage(settings, "왕국_관리", "ManagePage", "GUI/Guild/GuildManagePanelUi");
        // Only the leader's screen has this tab, so only there must a change of the guild be able
        // to hide it.
        Listen(LogicEvents::onGuildModified, [this] { HideSettingsFromOthers(); });
    }
    mainTabCtrl->Show(0);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildInfoEnter);
}
