/*
 * Loads and shows who donated how much to the guild's towers. The screen asks the model once; the
 * model stores the answer as properties, the binder copies the ranking into the screen's
 * rankingList, and ShowRanking builds the rows from that copy. So the binder must have run before
 * ShowRanking. The player's own figures come from the player and guild managers, and only his rank
 * is looked up in the answer.
 */
#include "View/GUI/Guild/GuildConstructionRankingUi.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/PlayerText.h"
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
    // Holds a Ref to the model, since the answer can come after it is gone; then neither the data
    // nor the callback is used.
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
    // The list goes in first, because ApplyMyData searches it for the player's rank.
    Set(RankingDatas, std::move(datas));
    ApplyMyData();
}

void GuildConstructionRankingModel::ApplyMyData()
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const IGuildManager& guild = IGuildManager::Get();
    // Levels and ranks count from 0 and are shown from 1: a stored 41 shows as 42.
    Set(MyLevel, std::to_string(player.lv + 1));
    Set(MyName, player.name);
    Set(MyPortrait, player.portrait);
    Set(MyNobility, guild.GetMyNobility());
    // The player is found by his name as stored, not by the plain form that the rows show. If he
    // isn't in the list, a text takes the place of the rank.
    const auto own = std::ranges::find(RankingDatas, player.name, &GuildTowerDonationRank::name);
    Set(MyRank, own == RankingDatas.end() ? Tr("순위없음") : std::to_string(own->rank + 1));
    Set(MyGold, I18N::Number(guild.GetTotalDonationQuantity(PredefinedItemId::Gold)));
    Set(MyCash, I18N::Number(guild.GetTotalDonationQuantity(PredefinedItemId::Gem)));
    Set(MyPoint, I18N::Number(guild.totalTowerPnt()));
}

// ---- What is seen ----

void GuildConstructionRankingBinder::OnCreated()
{
    // Looked up before the base's OnCreated, so that a change reported from there already finds
    // its screen.
    _guildConstRankingUi = GetObject().FindUp<GuildConstructionRankingUi>();
    QvDebug::Assert(bool(_guildConstRankingUi), "GuildConstructionRankingBinder: there is no GuildConstructionRankingUi.");
    PropertyBinder::OnCreated();
}

void GuildConstructionRankingBinder::OnChange()
{
    // Without a screen above it, the binder drops the change.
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
    _name->SetText(PlayerText::ToPlain(rank.name));
    _gold->SetText(I18N::Number(rank.gold));
    _crystal->SetText(I18N::Number(rank.cash));
    _progress->SetText(I18N::Number(rank.pnt));
    ShowPortrait(rank.portrait, rank.badge, rank.nobility);
}

void GuildConstructionRankingUi::InitRankingListView()
{
    // The flag is set before the request goes out, so a second call sends nothing, even while the
    // first is still waiting for its answer.
    if (std::exchange(_isInitRankingListView, true))
        return;
    GetObject().FindUp<GuildConstructionRankingViewModel>()->ConcreateModel().DoRequestNet([this] { ShowRanking(); });
}

void GuildConstructionRankingUi::ShowRanking()
{
    // The rows read rankingList through at(), which throws past the end, so the list must not get
    // shorter than the count given here without a new Init.
    _listView->Init(int(rankingList.size()), 0, [this](Object& entry, int index) {
        layouts::FindPart<GuildConstructionRankingEntryUi>(entry)->UpdateChanged(rankingList.at(size_t(index)));
    });
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    _myRankingEntry->SetActive(true);
    // The badge is taken straight from the player, as ApplyMyData sets no property for it.
    _myRankingEntry->ShowPortrait(player.portrait, player.badge, IGuildManager::Get().GetMyNobility());
}
