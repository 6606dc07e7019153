/*
 * Runs the board as a chain of two steps for every tab. RequestTab fetches what the tab needs and
 * then calls ChangeTab; the tab's callback leads to ShowPage, which loads the page and fills it
 * from the caches. Pages with tabs of their own take part through IRankingBoardPage: PreRequest in
 * the first step, DoInit in the second. The raid page further down is one of them and repeats the
 * same pattern for its two inner tabs.
 */
#include "DB/I18N.h"
#include "Logic/Rival/RankingCaches.h"
#include "Ports/IGuildManager.h"
#include "Ports/IWorldRaidManager.h"
#include "View/GUI/Arena/ArenaRankingPageUi.h"
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Raid/RaidRankPageUiCtrl.h"
#include "View/GUI/RankingBoard/RankingBoardHeroPowerPageUi.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"

// The rankings of the game. A tab changes only when its data have come.
class RankingBoardMainUi : public UiCtrlT<RankingBoardMainUiParam> {
public:
    void OnInit() override;
    // The pages belong to cm, so they are destroyed and refreshed along with the board.
    void OnClose() override { cm.DestroyAll(); }
    void OnRefresh(int) override { cm.RefreshAll(); }
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("랭킹"), .layout = DashboardLayoutType::Inventory};
    }

private:
    void RequestTab(RankingTab tab);
    void EnsureHasLostTowerStatus(std::function<void()> onEnd);
    template<class Cache> void RequestFrom(Cache& cache, RankingTab tab)
    {
        // The callback ignores the data, because ShowPage reads them from the same cache.
        cache.GetCacheOrRequest(Opening(), [this, tab](const auto&) { tabCtrl->ChangeTab(int(tab)); });
    }
    void ShowPage(RankingTab tab, TabState state);

    CtrlManager cm{*this};
    Ref<TabCtrl> tabCtrl;
    FIELDS_ON(RankingBoardMainUi, UiCtrl, tabCtrl)
};
COMPONENT(RankingBoardMainUi)

static constexpr struct {
    // Each row ties a tab to its title key, the name cm knows its page by, and its layout.
    // Exploration and arena share one layout but have different page names, so each can be
    // disabled by itself.
    RankingTab tab;
    const char *title, *page, *layout;
} tabs[] = {
    {RankingTab::ExploreRanking, "탐험", "ExploreRankingPage", "GUI/Arena/ArenaRankingPageUi"},
    {RankingTab::ArenaRanking, "투기장", "ArenaRankingPage", "GUI/Arena/ArenaRankingPageUi"},
    {RankingTab::RaidRanking, "레이드", "RaidRankPage", "GUI/Raid/RankingBoardRaidRankPageUi"},
    {RankingTab::GuildwarRanking, "전쟁", "RankingBoardGuildwarPageUi", "GUI/RankingBoard/RankingBoardGuildwarPageUi"},
    {RankingTab::LostTowerRanking, "무한던전", "LostTowerRankingUi", "GUI/LostTower/RankingBoardLostTowerRankingMainUi"},
    {RankingTab::HeroPowerRanking, "영웅_전투력", "RankingBoardHeroPowerPageUi", "GUI/RankingBoard/RankingBoardHeroPowerPageUi"},
    {RankingTab::MonsterRushRanking, "괴수토벌", "RankingBoardBossBattlePageUi", "GUI/RankingBoard/RankingBoardBossBattlePageUi"},
};

// The result of the search is dereferenced unchecked, so a tab must have a row in the table before
// it is passed here.
static const auto& RowOf(RankingTab tab) { return *std::ranges::find(tabs, tab, &std::decay_t<decltype(tabs[0])>::tab); }

void RankingBoardMainUi::OnInit()
{
    tabCtrl->Clear();
    // Set before the first Show below, so that the opening tab can go through RequestTab too.
    tabCtrl->onCustomChangeTab = [this](int tab) { RequestTab(RankingTab(tab)); };
    for (const auto& row : tabs)
        tabCtrl->Setup(int(row.tab), Tr(row.title), TabState::Disable,
            [this](int tab, TabState state) { ShowPage(RankingTab(tab), state); });
    // The tab wished for comes from the caller's param. A value without a row would break RowOf,
    // so tab 0 is opened instead.
    const bool isThere = std::ranges::find(tabs, _uiParam->tab, &std::decay_t<decltype(tabs[0])>::tab) != std::end(tabs);
    tabCtrl->Show(isThere ? int(_uiParam->tab) : 0);
}

void RankingBoardMainUi::RequestTab(RankingTab tab)
{
    using enum RankingTab;
    if (tab == ExploreRanking)
        return RequestFrom(ExploreRankingCache::Get(), tab);
    if (tab == ArenaRanking)
        return RequestFrom(ArenaRankingCache::Get(), tab);
    if (tab == HeroPowerRanking)
        return RequestFrom(HeroPowerRankingCache::Get(), tab);
    if (tab == LostTowerRanking)
        return EnsureHasLostTowerStatus([this, tab] { RequestFrom(LostTowerRankingCache::Get(), tab); });
    // What is left are the raid, guild war and monster rush tabs, and the first two need a guild.
    // Without one ChangeTab is never reached, so the board stays on the tab it had.
    if (tab != MonsterRushRanking && !IGuildManager::Get().isJoined()) {
        talk::Tell(Tr("참여조건알림_왕국"));
        return;
    }
    // The page is loaded ahead of its data, since it alone knows which of its inner tabs has to be
    // fetched.
    const Ref<UiCtrl> page = cm.LoadPanel(RowOf(tab).page, RowOf(tab).layout);
    // Loaded early, the page must not show over the current one, so it is disabled until ShowPage
    // loads it again. If its tab is already the current one it stays as it is.
    if (tabCtrl->GetCurrIdx() != int(tab))
        cm.Disable(RowOf(tab).page);
    if (auto* const own = dynamic_cast<IRankingBoardPage*>(page.Get()))
        own->PreRequest(IfOpen([this, tab] { tabCtrl->ChangeTab(int(tab)); }));
}

// The page shows how far the player has come himself.
void RankingBoardMainUi::EnsureHasLostTowerStatus(std::function<void()> onEnd)
{
    // With the status already here onEnd runs within this call, otherwise after the reply. Callers
    // can't count on either.
    if (ILostTowerManager::Get().HasStatusReceived())
        return onEnd();
    talk::Send(*this, NetGetLostTowerStatus(), [onEnd = std::move(onEnd)](const auto&) { onEnd(); });
}

void RankingBoardMainUi::ShowPage(RankingTab tab, TabState state)
{
    const auto& row = RowOf(tab);
    // The callback also comes with other states than Enable, and the page is then put away.
    if (state != TabState::Enable)
        return cm.Disable(row.page);
    const Ref<UiCtrl> page = cm.LoadPanel(row.page, row.layout);
    // The branches below dereference what the caches hold, which works because RequestTab changes
    // the tab only after the fetch.
    if (tab == RankingTab::ExploreRanking) {
        const auto result = ExploreRankingCache::Get().GetCache();
        dynamic_cast<ArenaRankingPageUi&>(*page).SetupWithExploreRanking(result->ranking, result->myRank);
    } else if (tab == RankingTab::ArenaRanking) {
        dynamic_cast<ArenaRankingPageUi&>(*page).SetupWithArenaRanking();
    } else if (tab == RankingTab::LostTowerRanking) {
        // This page takes its data as a param, so it is set first and Refresh then draws it.
        page->SetUiParam(LostTowerRankingMainUiParam{.rankingResult = *LostTowerRankingCache::Get().GetCache()});
        page->Refresh();
    } else if (tab == RankingTab::HeroPowerRanking) {
        dynamic_cast<RankingBoardHeroPowerPageUi&>(*page).Show(*HeroPowerRankingCache::Get().GetCache());
    } else if (auto* const own = dynamic_cast<IRankingBoardPage*>(page.Get())) {
        own->DoInit();
    }
}

// ---- Raids: guilds and players ----

class RankingBoardRaidRankPageUi : public UiCtrl, public IRankingBoardPage {
public:
    // Before an inner tab has been chosen the index is -1, and the guild ranking, index 0, is
    // fetched.
    void PreRequest(std::function<void()> onEnd) override { Request(std::max(0, _tab->GetCurrIdx()), std::move(onEnd)); }
    void DoInit() override
    {
        // The first time the inner tab is opened through the same path as a click. Later the tab
        // doesn't change, so no callback would redraw it and Show is called directly.
        if (_tab->GetCurrIdx() == -1)
            _tab->CustomChangeTab(RaidGuildRanking);
        else
            Show(_tab->GetCurrIdx());    // what was fetched just now
    }
    void OnInit() override;

private:
    enum TabIndex { RaidGuildRanking, RaidPersonalRanking };
    void Request(int tab, std::function<void()> onEnd);
    void Show(int tab);

    Ref<TabCtrl> _tab;
    Ref<RaidRankPageUiCtrl> _guildRankingUi;
    Ref<ArenaRankingPageUi> _personalRankingUi;
    FIELDS_ON(RankingBoardRaidRankPageUi, UiCtrl, _tab, _guildRankingUi, _personalRankingUi)
};
COMPONENT(RankingBoardRaidRankPageUi)

void RankingBoardRaidRankPageUi::OnInit()
{
    _guildRankingUi->SetActive(false);
    _personalRankingUi->SetActive(false);
    // As on the board itself, the inner tab changes once its request is answered, so Show finds
    // the cache filled.
    _tab->onCustomChangeTab = [this](int tab) { Request(tab, [this, tab] { _tab->ChangeTab(tab); }); };
    for (const int tab : {RaidGuildRanking, RaidPersonalRanking})
        _tab->Setup(
            tab, Tr(tab == RaidGuildRanking ? "왕국_순위" : "개인_순위"), TabState::Disable, [this](int idx, TabState state) {
                if (state == TabState::Enable)
                    Show(idx);
            });
}

void RankingBoardRaidRankPageUi::Request(int tab, std::function<void()> onEnd)
{
    const auto end = [onEnd = std::move(onEnd)](const auto&) { onEnd(); };
    if (tab == RaidGuildRanking)
        RaidGuildRankingCache::Get().GetCacheOrRequest(Opening(), end);
    else
        RaidPersonalRankingCache::Get().GetCacheOrRequest(Opening(), end);
}

void RankingBoardRaidRankPageUi::Show(int tab)
{
    _guildRankingUi->SetActive(tab == RaidGuildRanking);
    _personalRankingUi->SetActive(tab == RaidPersonalRanking);
    if (tab == RaidGuildRanking) {
        // There may be no raid status at all. The ranking is still shown then, with 0 for both the
        // raid and its time.
        const auto raid = IWorldRaidManager::Get().raidStatus();
        _guildRankingUi->SetupWithGuilds(
            *RaidGuildRankingCache::Get().GetCache(), raid ? raid->raidId : 0, raid ? raid->targetTime : 0);
    } else {
        const auto result = RaidPersonalRankingCache::Get().GetCache();
        _personalRankingUi->SetupWithRaidPersonalRanking(result->rankings, result->myRanking, result->myScore);
    }
}
