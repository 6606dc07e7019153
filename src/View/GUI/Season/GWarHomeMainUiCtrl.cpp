/*
 * Runs a screen of three tabs whose pages are loaded through cm when they are needed. Open asks
 * the server for the war's status first and goes to the screen from the reply. Season and reward
 * pages are shown directly, the latter after a check for a daily reset, while the ranking page has
 * to fetch its data before its tab is chosen. OnUpdate watches the day number, and when it changes
 * the status is asked for again and the pages are rebuilt.
 */
#include "View/GUI/Season/GWarHomeMainUiCtrl.h"

#include "DB/I18N.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Ports/ITutorialManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"
#include "View/Sound/SoundManager.h"

#include <utility>

COMPONENT(GWarHomeMainUiCtrl)

static constexpr struct {
    // The rows stand in the order of GWarMainTab, whose values index them: Season 0, Reward 1,
    // Ranking 2. The page name is also the key by which cm switches a panel off again.
    const char *title, *page, *layout;
} tabs[] = {
    {"리그_메인탭_시즌", "GuildwarSeasonInfoMainUi", "GUI/Season/SeasonInfoMainUi"},
    {"리그_메인탭_보상", "GuildwarSeasonRewardMainUi", "GUI/Season/GWarSeasonRewardMainUi"},
    {"리그_메인탭_랭킹", "RankingBoardGuildwarPageUi", "GUI/RankingBoard/RankingBoardGuildwarPageUi"},
};

static NetGetGuildwarStatus AskForStatus() { return {-1, NetGetGuildwarStatus::UsageType::LobbyUI}; }

void GWarHomeMainUiCtrl::Open(GWarHomeMainUiParam param, std::function<void()> onOpen)
{
    // The reply comes after Open has returned, so the handler owns copies of the parameter and the
    // callback.
    NetSend(AskForStatus(), [param, onOpen = std::move(onOpen)](const GetGuildwarStatusResult& result) {
        if (onOpen)
            onOpen();
        IGuildwarManager::Get().PreloadMap(result.mapId);
        GoTo(param);
    });
}

void GWarHomeMainUiCtrl::OnTest()
{
    NetSend(AskForStatus(), [](const GetGuildwarStatusResult& result) { IGuildwarManager::Get().PreloadMap(result.mapId); });
}

// Each day has a round.
static int GetWarDayNo() { return ClockManager::Instance ? ClockManager::Get().GetDayNo_WithKor(0) : 0; }

void GWarHomeMainUiCtrl::OnInit()
{
    Instance = this;
    // Set before the first update, which would otherwise compare today with 0 and begin a new
    // round at once.
    _dayNo = GetWarDayNo();
    SoundManager::Get().PlayBgm("bgm_GWarMap");
    InitTabs();
    if (_helpBt) {
        _helpBt->SetActive(true);
        _helpBt->SetClickHandler([] { HelpPopupUi::Show("Guildwar/GuildwarHelp"); });
    }
    ShowHelpOnce();
    if (!_uiParam->isSetGuildWarDefenceParty)
        talk::Toast(Tr("방어덱_없음_경고"));
}

void GWarHomeMainUiCtrl::OnClose()
{
    // The pages belong to this screen and go with it; clearing Instance keeps others from reaching
    // a closed one.
    cm.DestroyAll();
    Instance = nullptr;
}

std::optional<DashboardModification> GWarHomeMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("정복전"), .layout = DashboardLayoutType::Inventory};
}

void GWarHomeMainUiCtrl::OnUpdate()
{
    const IGuildwarSeasonManager& season = IGuildwarSeasonManager::Get();
    tabCtrl->buttons.at(Reward).button->ShowRedMark(season.HasResolvedQuest() || season.canGetReward());
    // exchange stores today and hands back the former day, so a change from 41 to 42 is noticed
    // once and the next update compares 42 with 42. The new day is stored before the reply
    // arrives, which keeps later updates from asking again.
    if (const int today = GetWarDayNo(); std::exchange(_dayNo, today) != today)
        BeginRound();
}

// The day has changed while it was open: all pages are made anew.
void GWarHomeMainUiCtrl::BeginRound()
{
    talk::Send(*this, AskForStatus(), [this](const GetGuildwarStatusResult& result) {
        IGuildwarManager::Get().PreloadMap(result.mapId);
        // Read in the reply and not before sending, so that it is the tab chosen by then. Only
        // this page is loaded again; the others follow when they are chosen.
        const int tab = tabCtrl->GetCurrIdx();
        cm.CloseAll();
        tab == Ranking ? RequestRanking() : ShowPage(tab, TabState::Enable);
    });
}

void GWarHomeMainUiCtrl::ShowHelpOnce()
{
    constexpr std::string_view mark = "AutoHelpCnt.GuildwarLobby";
    if (ITutorialManager::Get().HasActiveTutorial() || preferences::GetInt(mark) != 0)
        return;
    // The mark is written as the help opens and not when it is planned, so a call that does not
    // come to run leaves the help for another time.
    routines::After(this, 0.5, [mark] {
        preferences::SetInt(mark, 1);
        HelpPopupUi::Show("Guildwar/GuildwarHelp");
    });
}

// ---- Pages ----

void GWarHomeMainUiCtrl::InitTabs()
{
    tabCtrl->Clear();
    // Ranking takes a detour through its request; the other tabs change at once.
    tabCtrl->onCustomChangeTab = [this](int tab) { tab == Ranking ? RequestRanking() : tabCtrl->ChangeTab(tab); };
    for (int i = 0; i < int(std::size(tabs)); i++) {
        // The text is filled with an empty argument, which can leave spaces at its end. They are
        // cut off; a title of nothing but spaces becomes empty, since npos + 1 is 0.
        std::string title = Tr(tabs[i].title, "");
        title.erase(title.find_last_not_of(' ') + 1);
        tabCtrl->Setup(
            i, title, TabState::Enable, [this](int tab, TabState state) { ShowPage(tab, state); }, {}, tabs[i].page);
    }
    tabCtrl->Show(Season);
}

void GWarHomeMainUiCtrl::HideList(int first, int second, int third)
{
    for (const int tab : {first, second, third})
        tabCtrl->SetState(tab, TabState::Disable);
}

void GWarHomeMainUiCtrl::ShowPage(int tab, TabState state)
{
    const auto& row = tabs[tab];
    // Switches the panel off without closing it.
    if (state != TabState::Enable)
        return cm.Disable(row.page);
    if (tab == Reward)    // a new day has new missions
        return ContentResetUtil::CheckGwarDailyMissionReset(IfOpen([this, &row](bool) {
            // The check answers later, and the player may have gone to another tab meanwhile;
            // loading the page then would lay it over the wrong one.
            if (tabCtrl->GetCurrIdx() == Reward)
                cm.LoadPanel(row.page, row.layout);
        }));
    const Ref<UiCtrl> page = cm.LoadPanel(row.page, row.layout);
    if (auto* const ranking = dynamic_cast<IRankingBoardPage*>(page.Get()))
        ranking->DoInit();
}

// The tab changes once the rankings have come.
void GWarHomeMainUiCtrl::RequestRanking()
{
    // The page has to exist to make its request, so it is loaded and switched off at once, and
    // stays hidden until the answer is there.
    const Ref<UiCtrl> page = cm.LoadPanel(tabs[Ranking].page, tabs[Ranking].layout);
    cm.Disable(tabs[Ranking].page);
    // If Ranking is already the current tab, as after a change of day, there is no tab to change
    // and the page is shown directly.
    if (auto* const ranking = dynamic_cast<IRankingBoardPage*>(page.Get()))
        ranking->PreRequest(IfOpen(
            [this] { tabCtrl->GetCurrIdx() == Ranking ? ShowPage(Ranking, TabState::Enable) : tabCtrl->ChangeTab(Ranking); }));
}
