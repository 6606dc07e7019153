/*
 * Shows a ranking that was fetched before the screen opened and is passed in as the parameter. A
 * refresh fills the player's own part and then one row for each entry of the result. Of the
 * player's own values only the rank comes from that result; the others come from the player, the
 * guild and the tower status. Ranks, levels and floors count from 0 and are shown one higher.
 */
#include "DB/I18N.h"
#include "DB/LostTowerDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/LostTower/LostTowerParams.h"
#include "View/GUI/Slots/UserThumbUi.h"

// One row of the ranking. UpdateWith sets every label and the portrait, so nothing remains of a
// player shown in the row before.
class LostTowerRankEntryUi : public UIListEntry {
public:
    void UpdateWith(const LostTowerRankingData& player);

private:
    Ref<UserThumbUi> _playerThumbUi;
    Ref<UILabel> _rank, _level, _name, _guildName, _maxFloor, _score;
    FIELDS_ON(LostTowerRankEntryUi, UIListEntry, _playerThumbUi, _rank, _level, _name, _guildName, _maxFloor, _score)
};

// Who came how far down the lost tower today, and the player's own place.
class LostTowerRankingMainUi : public UiCtrlT<LostTowerRankingMainUiParam> {
public:
    void OnTest() override;
    // The parameter must be there by now, because both halves of OnRefresh read the result from
    // it.
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void ShowPlayer();

    Ref<UserThumbUi> _myThumbUi;
    Ref<UILabel> _myRank, _myName, _myGuildName, _myPlayerLv, _myMaxFloor, _myScore;
    Ref<UIListView> _mainListView;
    FIELDS_ON(LostTowerRankingMainUi, UiCtrl, _myThumbUi, _myRank, _myName, _myGuildName, _myPlayerLv, _myMaxFloor, _myScore,
        _mainListView)
};

COMPONENT(LostTowerRankEntryUi)
COMPONENT(LostTowerRankingMainUi)

void LostTowerRankEntryUi::UpdateWith(const LostTowerRankingData& player)
{
    _playerThumbUi->Setup(player.portrait, player.badge, player.nobility, UserThumbUi::hidden, true);
    _rank->SetText(I18N::Number(player.rank + 1));
    _level->SetText(std::to_string(player.lv + 1));
    _name->SetText(PlayerText::ToPlain(player.name));
    _guildName->SetText(PlayerText::ToPlain(player.guildName));
    // A best floor of 0 reads as the first floor down.
    _maxFloor->SetText(Tr("지하_{0}_층", player.bestFloor + 1));
    _score->SetText(I18N::Number(player.score));
}

void LostTowerRankingMainUi::OnTest()
{
    // The screen sends no request of its own when opened, so the test fetches a real ranking and
    // hands it over as the usual opener would.
    NetSend(NetLostTowerGetRanking(),
        [this](GetLostTowerRankingResult& result) { SetUiParam(LostTowerRankingMainUiParam{.rankingResult = result}); });
}

std::optional<DashboardModification> LostTowerRankingMainUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("무한던전") + " " + Tr("랭킹"),
        .layout = DashboardLayoutType::Inventory,
        .goodsTypeC = DashboardGoodsType::AncientCoin};
}

void LostTowerRankingMainUi::OnRefresh(int)
{
    ShowPlayer();
    // The rows keep the order in which the result lists the players; nothing is sorted here.
    _mainListView->Rows<LostTowerRankEntryUi>(_uiParam->rankingResult.Rankings,
        [](LostTowerRankEntryUi& row, const LostTowerRankingData& player) { row.UpdateWith(player); });
}

void LostTowerRankingMainUi::ShowPlayer()
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const IGuildManager& guild = IGuildManager::Get();
    // Score and floor are those of the current status, so they may be ahead of the player's own
    // row, which is as old as the result.
    const auto status = ILostTowerManager::Get().GetLostTowerStatus();
    const int rank = _uiParam->rankingResult.myRanking;
    _myThumbUi->Setup(player.portrait, player.badge, guild.GetMyNobility(), UserThumbUi::hidden, true);
    _myPlayerLv->SetText(std::to_string(player.lv + 1));
    _myName->SetText(PlayerText::ToPlain(player.name));
    // Outside a guild the label is emptied.
    _myGuildName->SetText(guild.isJoined() ? PlayerText::ToPlain(guild.guildName()) : "");
    // A rank of -1 means that the player has no place yet and shows a text; 0 is the first place
    // and reads 1.
    _myRank->SetText(rank == -1 ? Tr("순위없음") : I18N::Number(rank + 1));
    _myScore->SetText(I18N::Number(status->dailyScore));
    const int floors = int(LostTowerDB::Get().GetAllDefs().size());
    // The current floor can lie past the last one when the tower is finished. With 100 floors, a
    // current floor of 42 reads 43, and 100 still reads 100 instead of 101.
    _myMaxFloor->SetText(Tr("지하_{0}_층", std::min(floors, status->curFloor + 1)));
}
