/*
 * Runs the arena screen as a row of tabs, with one table giving each tab its title, page, layout
 * and red-mark test. A touched tab goes through RequestTab, which may fetch data first, then
 * through the tab control to ShowPage, which loads or disables the page. The shop is a frame of
 * this screen rather than a loaded page, and the rewards tab only leads on to its sub-tabs. Checks
 * on enabling, on a timer and before clicks watch for a new day, after which fresh arena status is
 * requested and the pages are refreshed.
 */
#include "View/GUI/Arena/ArenaMainUi.h"

#include "DB/I18N.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Routine.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Logic/Rival/RankingCaches.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Arena/ArenaRankingPageUi.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Shop/ShopProductPageUiCtrl.h"

COMPONENT(ArenaMainUi)

namespace {
    // These values index the tabs table below and are the ids given to the tab control, so both
    // must keep the same order. Rewards to RankingReward must also stay adjacent, because IsReward
    // tests them as a range: 3 to 6 pass, Shop at 7 does not.
    enum Tab { Battle, Ranking, Record, Rewards, MissionReward, JoinReward, RankingReward, Shop };

    // Turns a member function of the data manager into a plain function, so that the constexpr
    // table can hold a pointer to it beside HasShopNews. The manager is looked up at each call,
    // not when the table is built.
    template<bool (IArenaDataManager::*rule)() const> bool Has() { return (IArenaDataManager::Get().*rule)(); }
    bool HasShopNews() { return IShopRedMarkManager::Get().HasRedMark(ShopProductType::Arena); }

    constexpr struct {
        const char *title, *page, *layout;
        bool (*hasNews)();
    } tabs[] = {
        {"결투목록", "ArenaBattlePage", "GUI/Arena/ArenaBattlePageUi", &Has<&IArenaDataManager::IsArenaMaxPlayableCount>},
        {"순위", "ArenaRankingPage", "GUI/Arena/ArenaRankingPageUi", nullptr},
        {"전투기록", "ArenaRecordPage", "GUI/Arena/ArenaRecordPageUi", nullptr},
        {"보상", "", "", nullptr},
        {"도전_보상", "ArenaMissionRewardPage", "GUI/Arena/ArenaMissionRewardPageUi",
            &Has<&IArenaDataManager::IsArenaMissionRewardable>},
        {"참여_보상", "ArenaJoinRewardPage", "GUI/Arena/ArenaJoinRewardPageUi", &Has<&IArenaDataManager::IsArenaJoinRewardable>},
        {"순위_보상", "ArenaDailyRewardPage", "GUI/Arena/ArenaDailyRewardPageUi", nullptr},
        {"상점", "", "", &HasShopNews},
    };
    bool IsReward(int tab) { return tab >= Rewards && tab <= RankingReward; }
}

void ArenaMainUi::OnTest() { NetSend(NetGetArenaStatus()); }    // who leads here has done so

void ArenaMainUi::OnInit()
{
    _tryResetServer = true;
    _shopFrame->SetActive(false);
    tabCtrl->Clear();
    tabCtrl->onCustomChangeTab = [this](int tab) { RequestTab(tab); };
    for (int i = 0; i < int(std::size(tabs)); i++) {
        const auto showNews = [hasNews = tabs[i].hasNews](const TabBehaviourInfo& tab) { tab.button->ShowRedMark(hasNews()); };
        // Tabs without a test get a null callback, since showNews would otherwise call a null
        // pointer.
        tabCtrl->Setup(
            i, Tr(tabs[i].title), TabState::Enable, [this](int idx, TabState state) { ShowPage(idx, state); },
            tabs[i].hasNews ? std::function<void(TabBehaviourInfo&)>(showNews) : nullptr);
    }
    tabCtrl->Show(Battle);
    if (_helpBt) {
        _helpBt->SetActive(true);
        _helpBt->SetClickHandler([this] { OnClickHelp(); });
    }
    ShowHelpOnce();
    Listen(LogicEvents::onArenaDataModified, [this] { RefreshAllPageUis(); });
}

std::optional<DashboardModification> ArenaMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("투기장"), .layout = DashboardLayoutType::Inventory};
}

// ---- Pages ----

// Some pages wait for their data; until then the one before stays.
void ArenaMainUi::RequestTab(int tab)
{
    if (tab == Record)
        talk::Send(*this, NetGetArenaLog(), [this](const GetArenaLogResult&) { tabCtrl->ChangeTab(Record); });
    else if (tab == Ranking)
        ArenaRankingCache::Get().GetCacheOrRequest(Opening(), [this](const auto&) { tabCtrl->ChangeTab(Ranking); });
    else
        tabCtrl->ChangeTab(tab);
}

void ArenaMainUi::ShowPage(int tab, TabState state)
{
    const bool isShown = state == TabState::Enable;
    // This runs for a tab being hidden as well as for one being shown. For a hidden tab the
    // control's current index decides, so hiding JoinReward (5) keeps the sub-tabs if the current
    // tab is RankingReward (6) and removes them if it is Shop (7).
    const bool isRewardShown = IsReward(isShown ? tab : tabCtrl->GetCurrIdx());
    tabCtrl->SetState(Rewards, isRewardShown ? TabState::Excited : TabState::Disable);
    _rewardTabs->SetActive(isRewardShown);
    // Rewards has no page or layout of its own in the table, so it must not reach the loading
    // below. Showing it passes on to the first sub-tab.
    if (tab == Rewards) {
        if (isShown)
            tabCtrl->ChangeTab(MissionReward);
        return;
    }
    if (tab == Shop) {
        _shopFrame->SetActive(isShown);
        if (isShown) {
            _shop->ShowShop(ShopProductType::Guild);    // it has the arena's beside it
            _shop->ChangeTab(ShopProductType::Arena);
        }
        return;
    }
    if (!isShown)
        return cm.Disable(tabs[tab].page);
    const Ref<UiCtrl> page = cm.LoadPanel(tabs[tab].page, tabs[tab].layout);
    if (tab == Ranking)
        dynamic_cast<ArenaRankingPageUi&>(*page).SetupWithArenaRanking();
}

// ---- A new day ----

void ArenaMainUi::OnEnableUI()
{
    ListenWhileEnabled(UISmartButton::commonHandler, [this](std::function<void(bool)> answer) { CheckDayBeforeClick(answer); });
    ContentResetUtil::CheckArenaReset(IfOpen([this](bool hasReset) {
        if (hasReset)
            BeginDay();
    }));
}

void ArenaMainUi::BeginDay()
{
    talk::Send(*this, NetGetArenaStatus(), [this](const GetArenaStatusResult&) { RefreshAllPageUis(); });
}

void ArenaMainUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    ContentResetUtil::CheckArenaReset(_tryResetServer, IfOpen([this](bool hasDayChanged, bool hasReset) {
        // Turns false only when the day has changed but nothing was reset, so the following checks
        // are made with false. It is true again as soon as a reset succeeds or the check no longer
        // reports a changed day.
        _tryResetServer = hasReset || !hasDayChanged;
        if (hasReset)
            BeginDay();
    }));
}

// What the player touches may be of yesterday.
void ArenaMainUi::CheckDayBeforeClick(const std::function<void(bool isHandled)>& answer)
{
    // The listener also hears of buttons outside this screen, and those are answered at once as
    // not handled. For buttons within it, the answer is handed on to the reset check.
    if (!UISmartButton::current->GetObject().IsBelow(GetObject()))
        return answer(false);
    ContentResetUtil::CheckDailyMissionResetWithResetMsg(answer);
}

// ---- Help ----

void ArenaMainUi::OnClickHelp() { HelpPopupUi::Show(HelpContentPaths::Arena); }

void ArenaMainUi::ShowHelpOnce()
{
    constexpr std::string_view mark = "AutoHelpCnt.Arena";
    // An active tutorial leaves the mark unset, so the help can still appear on a later opening.
    // The mark is written only when the popup is about to show.
    if (ITutorialManager::Get().HasActiveTutorial() || preferences::GetInt(mark) != 0)
        return;
    routines::After(this, 0.5, [this, mark] {
        preferences::SetInt(mark, 1);
        OnClickHelp();
    });
}
