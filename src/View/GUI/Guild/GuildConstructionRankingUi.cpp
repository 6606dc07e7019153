#include "View/GUI/Guild/GuildConstructionRankingUi.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Net/Entity/PlayerStatus.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>
#include <utility>

COMPONENT(GuildConstructionRankingViewModel)
COMPONENT(GuildConstructionRankingBinder)
COMPONENT(GuildConstructionRankingEntryUi)
COMPONENT(GuildConstructionRankingUi)

// ---- What is known ----

void GuildConstructionRankingModel::DoRequestNet(std::function<void()> onActionListView)
{
    NetSend(NetConstructionRanking(),
        [self = Ref<GuildConstructionRankingModel>(this), onActionListView](GetTowerDonationRankingResult& result) {
            if (!self)
                return;
            self->AddRankingDatas(std::move(result.rankings));
            onActionListView();
        });
}

void GuildConstructionRankingModel::AddRankingDatas(std::vector<GuildTowerDonationRank> datas)
{
    Set(RankingDatas, std::move(datas));
    ApplyMyData();
}

void GuildConstructionRankingModel::ApplyMyData()
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const IGuildManager& guild = IGuildManager::Get();
    Set(MyLevel, std::to_string(player.lv + 1));
    Set(MyName, player.name);
    Set(MyPortrait, player.portrait);
    Set(MyNobility, guild.GetMyNobility());
    const auto own = std::ranges::find(RankingDatas, player.name, &GuildTowerDonationRank::name);
    Set(MyRank, own == RankingDatas.end() ? Tr("순위없음") : std::to_string(own->rank + 1));
    Set(MyGold, I18N::Number(guild.GetTotalDonationQuantity(PredefinedItemId::Gold)));
    Set(MyCash, I18N::Number(guild.GetTotalDonationQuantity(PredefinedItemId::Gem)));
    Set(MyPoint, I18N::Number(guild.totalTowerPnt()));
}

// ---- What is seen ----

void GuildConstructionRankingBinder::OnCreated()
{
    _guildConstRankingUi = GetObject().FindUp<GuildConstructionRankingUi>();
    QvDebug::Assert(bool(_guildConstRankingUi), "GuildConstructionRankingBinder: there is no GuildConstructionRankingUi.");
    PropertyBinder::OnCreated();
}

void GuildConstructionRankingBinder::OnChange()
{
    if (_guildConstRankingUi)
        _guildConstRankingUi->rankingList = GetProperty<std::vector<GuildTowerDonationRank>>();
}

void GuildConstructionRankingEntryUi::ShowPortrait(int portrait, int badge, int nobility)
{
    _portrait->Setup(portrait, badge, nobility, UserThumbUi::hidden, true);
}

void GuildConstructionRankingEntryUi::UpdateChanged(const GuildTowerDonationRank& rank)
{
    _ranking->SetText(std::to_string(rank.rank + 1));
    _level->SetText(std::to_string(rank.lv + 1));
    _name->SetText(rank.name);
    _gold->SetText(I18N::Number(rank.gold));
    _crystal->SetText(I18N::Number(rank.cash));
    _progress->SetText(I18N::Number(rank.pnt));
    ShowPortrait(rank.portrait, rank.badge, rank.nobility);
}

void GuildConstructionRankingUi::OnTest()
{
    std::vector<GuildTowerDonationRank> samples;
    for (int i = 0; i < 8; i++)
        samples.push_back({.rank = i,
            .portrait = 220011,
            .nobility = 8 - i,
            .lv = 40 - i,
            .name = Format("Member {0}", i + 1),
            .gold = 1'200'000 - i * 99'000,
            .cash = 900 - i * 70,
            .pnt = 4200 - i * 310});
    GetObject().FindUp<GuildConstructionRankingViewModel>()->ConcreateModel().AddRankingDatas(std::move(samples));
}

void GuildConstructionRankingUi::InitRankingListView()
{
    if (std::exchange(_isInitRankingListView, true))
        return;
    if (wantsSamples)
        return ShowRanking();
    GetObject().FindUp<GuildConstructionRankingViewModel>()->ConcreateModel().DoRequestNet([this] { ShowRanking(); });
}

void GuildConstructionRankingUi::ShowRanking()
{
    _listView->Init(int(rankingList.size()), 0, [this](Object& entry, int index) {
        layouts::FindPart<GuildConstructionRankingEntryUi>(entry)->UpdateChanged(rankingList.at(size_t(index)));
    });
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    _myRankingEntry->SetActive(true);
    _myRankingEntry->ShowPortrait(player.portrait, player.badge, IGuildManager::Get().GetMyNobility());
}
