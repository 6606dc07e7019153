#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Engine/Ui/UILabel.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Rival/RankingCaches.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"

// A guild in the league of the guild war, or a nation with all its guilds.
class GuildwarRankingEntryUi : public UIListEntry {
public:
    void UpdateWith(const GWarGuildRankingData& team, bool isNation)
    {
        const LeagueNationDef* nation = LeagueNationDB::Inst().FindDef(team.nationCode);
        const std::string nationName = nation ? Tr(nation->name) : "";
        _rank->SetText(team.rank < 0 ? Tr("순위없음") : I18N::NumberWithFormat(Tr("위"), team.rank + 1));
        _name->SetText(isNation ? nationName : team.name);
        _nation->SetText(isNation ? "" : nationName);
        _score->SetText(I18N::NumberWithFormat(Tr("점"), team.score));
    }

private:
    Ref<UILabel> _rank, _name, _nation, _score;
    FIELDS_ON(GuildwarRankingEntryUi, UIListEntry, _rank, _name, _nation, _score)
};
COMPONENT(GuildwarRankingEntryUi)

// The league's rankings. The player's guild, or his nation, stands above the list.
class RankingBoardGuildwarPageUi : public UiCtrl, public IRankingBoardPage {
public:
    void PreRequest(std::function<void()> onEnd) override { Request(std::max(0, _tab->GetCurrIdx()), std::move(onEnd)); }
    void DoInit() override { _tab->Show(0); }
    void OnInit() override;

private:
    enum TabIndex { Guilds, Nations, GuildsOfNation };
    using ResultPtr = std::shared_ptr<const GetGwarGuildRankingResult>;
    void Request(int tab, std::function<void()> onEnd);
    void Show(int tab);

    Ref<TabCtrl> _tab;
    Ref<UIListView> _mainListView;
    Ref<GuildwarRankingEntryUi> _myRankInfo;
    FIELDS_ON(RankingBoardGuildwarPageUi, UiCtrl, _tab, _mainListView, _myRankInfo)
};
COMPONENT(RankingBoardGuildwarPageUi)

void RankingBoardGuildwarPageUi::OnInit()
{
    static constexpr const char* titles[] = {"리그_서브탭_왕국", "리그_서브탭_국가", "리그_메인탭_지역"};
    _myRankInfo->SetActive(false);
    _tab->Clear();
    _tab->onCustomChangeTab = [this](int tab) { Request(tab, [this, tab] { _tab->ChangeTab(tab); }); };
    for (int i = 0; i < int(std::size(titles)); i++)
        _tab->Setup(i, Tr(titles[i]), TabState::Disable, [this](int tab, TabState state) {
            if (state == TabState::Enable)
                Show(tab);
        });
}

void RankingBoardGuildwarPageUi::Request(int tab, std::function<void()> onEnd)
{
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
    const ResultPtr result = tab == Guilds ? GuildwarWorldWideGuildRankingCache::Get().GetCache()
        : tab == Nations                   ? GuildwarNationRankingCache::Get().GetCache()
                                           : GuildwarLocalNationGuildRankingCache::Get().GetCache();
    const bool isNation = tab == Nations;
    _myRankInfo->SetActive(bool(result->myRanking));
    if (result->myRanking)
        _myRankInfo->UpdateWith(*result->myRanking, isNation);
    _mainListView->Init(
        int(result->guildRankings.size()), 0,
        [result, isNation](Object& entry, int index) {
            layouts::FindPart<GuildwarRankingEntryUi>(entry)->UpdateWith(result->guildRankings[size_t(index)], isNation);
        },
        {},
        [result, isNation](Object&, int index) {
            if (!isNation)
                GuildwarUtil::ShowGuildwarGuildMemberPage(result->guildRankings[size_t(index)].guildUId);
        });
}
