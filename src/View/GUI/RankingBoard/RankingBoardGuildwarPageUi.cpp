/*
 * Shows three rankings, each from a cache of its own, under three tabs. Request fills the cache of
 * a tab and Show draws from it, so Request has to finish first for the same tab. The board follows
 * that order by calling PreRequest before DoInit, and a change of tab follows it through
 * onCustomChangeTab.
 */
#include "DB/I18N.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Rival/RankingCaches.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"
#include "View/GUI/Season/GuildwarRankingRows.h"

// The league's rankings. The player's guild, or his nation, stands above the list.
class RankingBoardGuildwarPageUi : public UiCtrl, public IRankingBoardPage {
public:
    // The index is -1 until a tab has been chosen. The first tab is then fetched, the same one
    // that DoInit opens in that case.
    void PreRequest(std::function<void()> onEnd) override { Request(std::max(0, _tab->GetCurrIdx()), std::move(onEnd)); }
    void DoInit() override
    {
        _tab->GetCurrIdx() == -1 ? void(_tab->Show(0)) : Show(_tab->GetCurrIdx());
    }    // as fetched just now
    void OnInit() override;

private:
    enum TabIndex { Guilds, Nations, GuildsOfNation };
    using ResultPtr = std::shared_ptr<const GetGwarGuildRankingResult>;
    void Request(int tab, std::function<void()> onEnd);
    void Show(int tab);

    Ref<TabCtrl> _tab;
    Ref<UIListView> _mainListView, _nationListView;
    Ref<GuildwarSeasonRankingGuildEntryUi> _myGuildRankInfo, _myNationRankInfo;
    FIELDS_ON(RankingBoardGuildwarPageUi, UiCtrl, _tab, _mainListView, _nationListView, _myGuildRankInfo, _myNationRankInfo)
};
COMPONENT(RankingBoardGuildwarPageUi)

void RankingBoardGuildwarPageUi::OnInit()
{
    static constexpr const char* titles[] = {"리그_서브탭_왕국", "리그_서브탭_국가", "리그_메인탭_지역"};
    // Both rows stay hidden until Show has a result that holds a ranking of the player's own side.
    _myGuildRankInfo->SetActive(false);
    _myNationRankInfo->SetActive(false);
    _tab->Clear();
    // The tab changes in the callback of the request, not at the click. By the time its state
    // turns to Enable and Show runs, the cache has been filled.
    _tab->onCustomChangeTab = [this](int tab) { Request(tab, [this, tab] { _tab->ChangeTab(tab); }); };
    for (int i = 0; i < int(std::size(titles)); i++)
        _tab->Setup(i, Tr(titles[i]), TabState::Disable, [this](int tab, TabState state) {
            if (state == TabState::Enable)
                Show(tab);
        });
}

void RankingBoardGuildwarPageUi::Request(int tab, std::function<void()> onEnd)
{
    // The result itself is dropped here, since Show takes it from the cache again.
    const auto end = [onEnd = std::move(onEnd)](const ResultPtr&) { onEnd(); };
    if (tab == Guilds)
        GuildwarWorldWideGuildRankingCache::Get().GetCacheOrRequest(Opening(), end);
    else if (tab == Nations)
        GuildwarNationRankingCache::Get().GetCacheOrRequest(Opening(), end);
    else
        GuildwarLocalNationGuildRankingCache::Get().GetCacheOrRequest(Opening(), end);
}

void RankingBoardGuildwarPageUi::Show(int tab)
{
    // The result is used without a test for null, so Show must not be called for a tab that
    // Request hasn't fetched.
    const ResultPtr result = tab == Guilds ? GuildwarWorldWideGuildRankingCache::Get().GetCache()
        : tab == Nations                   ? GuildwarNationRankingCache::Get().GetCache()
                                           : GuildwarLocalNationGuildRankingCache::Get().GetCache();
    const bool isNation = tab == Nations;
    const auto& mine = isNation ? _myNationRankInfo : _myGuildRankInfo;
    // At most one of the two rows is visible, and neither when the result has no ranking of one's
    // own.
    _myGuildRankInfo->SetActive(!isNation && result->myRanking);
    _myNationRankInfo->SetActive(isNation && result->myRanking);
    if (result->myRanking)
        mine->UpdateWith(GuildwarUtil::MakeRankingTeamInfo(*result->myRanking));

    const auto& list = isNation ? _nationListView : _mainListView;
    _mainListView->SetActive(!isNation);
    _nationListView->SetActive(isNation);
    // Both callbacks hold the shared result, so the rows can still be filled and clicked after the
    // cache has moved on to a newer one. A click on a nation does nothing, as there is no guild to
    // open.
    list->Init(
        int(result->guildRankings.size()), 0,
        [result](Object& entry, int index) {
            layouts::FindPart<GuildwarSeasonRankingGuildEntryUi>(entry)->UpdateWith(
                GuildwarUtil::MakeRankingTeamInfo(result->guildRankings[size_t(index)]));
        },
        {},
        [result, isNation](Object&, int index) {
            if (!isNation)
                GuildwarUtil::ShowGuildwarGuildMemberPage(result->guildRankings[size_t(index)].guildUId);
        });
}
