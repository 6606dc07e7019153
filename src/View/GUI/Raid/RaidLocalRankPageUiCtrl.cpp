/*
 * Lists the players of a raid and shows the player's own name, score and rank beside them. Setup
 * stores the reply and refreshes; OnRefresh writes the own labels and calls ShowRows, whose
 * callback fills a row from _result and gets its background from GetColor. Both buttons call
 * ShowRows again with another focus, so they work on the stored reply and ask the server for
 * nothing.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/Util/RankText.h"

#include <algorithm>

// A player in the raid's ranking, in the colour of what his place earns.
class RaidLocalRankEntryUi : public Component {
public:
    void UpdateWith(const RankingData& data, Color back)
    {
        // lv and rank count from 0 but are shown from 1: rank 0 reads as 1, and the lv of 40 from
        // OnTest as 41.
        _lv->SetText(std::to_string(data.lv + 1));
        _rank->SetText(std::to_string(data.rank + 1));
        _name->SetText(PlayerText::ToPlain(data.name));
        _score->SetText(std::to_string(data.score));
        _BackFrame->SetColor(back);
    }

private:
    Ref<UILabel> _rank, _name, _lv, _score;
    Ref<UISprite> _BackFrame;
    FIELDS_ON(RaidLocalRankEntryUi, Component, _rank, _name, _lv, _score, _BackFrame)
};
COMPONENT(RaidLocalRankEntryUi)

// The players of the raid with what their places earn.
class RaidLocalRankPageUiCtrl : public UiCtrl {
public:
    // Setup does not fill this. It has to be set before the rows are drawn; while it is empty
    // every row is grey.
    std::vector<WorldRaidRewardInfo> rewardInfos;    // whose colours the rows take

    void Setup(const GetLocalRankingResult& result)
    {
        _result = result;
        Refresh();
    }
    void OnClickMyRankBt();
    void OnClick1stBt() { ShowRows(0); }

    void OnTest() override;
    void OnRefresh(int flags) override;

private:
    struct PanelColor {
        std::string name;
        Color _color;
        FIELDS(PanelColor, name, _color)
    };
    void ShowRows(int focus);
    Color GetColor(int rank) const;

    Ref<UILabel> _myRank, _myScore, _myName;
    Ref<UIListView> _mainListView;
    std::vector<PanelColor> _RewardPanels;    // by reward
    GetLocalRankingResult _result;
    FIELDS_ON(RaidLocalRankPageUiCtrl, UiCtrl, _myRank, _myScore, _myName, _mainListView, _RewardPanels)
    METHODS(RaidLocalRankPageUiCtrl, OnClickMyRankBt, OnClick1stBt)
};
COMPONENT(RaidLocalRankPageUiCtrl)

void RaidLocalRankPageUiCtrl::OnTest()
{
    // Place 1 is the first tier and places 2 to 10 are the second, so of the twenty players below
    // the last ten match no tier and show the grey fallback.
    rewardInfos = {{.ranking = {1}}, {.ranking = {2, 10}}};
    _result = {};
    for (int rank = 0; rank < 20; rank++)
        _result.localRankings.push_back(
            {.rank = rank, .name = "Player" + std::to_string(rank), .lv = 40, .score = 900'000 / (rank + 1)});
    SetNeedRefresh();
}

void RaidLocalRankPageUiCtrl::OnRefresh(int)
{
    _myName->SetText(PlayerText::ToPlain(IPlayerManager::Get().GetPlayerData().name));
    _myScore->SetText(I18N::NumberWithFormat(Tr("점"), _result.myScore));
    _myRank->SetText(FormatRank(_result.myLocalRanking));
    ShowRows(0);
}

void RaidLocalRankPageUiCtrl::ShowRows(int focus)
{
    // The callback looks the row up in _result by index, so the count given here must be that of
    // the same _result.
    _mainListView->Init(int(_result.localRankings.size()), focus, [this](Object& entry, int index) {
        const RankingData& data = _result.localRankings[size_t(index)];
        layouts::FindPart<RaidLocalRankEntryUi>(entry)->UpdateWith(data, GetColor(data.rank + 1));
    });
}

// Takes a place counted from 1, which is why ShowRows adds 1 to the rank. A range holds either one
// exact place or a first and a last one, both included. With {1} and {2, 10}, place 8 matches the
// second entry and takes _RewardPanels[1]. A place without a match, or a tier without a panel,
// gets grey.
Color RaidLocalRankPageUiCtrl::GetColor(int rank) const
{
    const auto found = std::ranges::find_if(rewardInfos, [rank](const WorldRaidRewardInfo& info) {
        const std::vector<int>& range = info.ranking;
        return (range.size() == 1 && range[0] == rank) || (range.size() == 2 && range[0] <= rank && rank <= range[1]);
    });
    const size_t tier = size_t(found - rewardInfos.begin());
    return found != rewardInfos.end() && tier < _RewardPanels.size() ? _RewardPanels[tier]._color : Color{0.5f, 0.5f, 0.5f, 1};
}

void RaidLocalRankPageUiCtrl::OnClickMyRankBt()
{
    const auto& rows = _result.localRankings;
    // Compares the names as they came, not the plain text that the rows show. If the player is not
    // among the rows, the list stays where it is.
    const auto mine = std::ranges::find(rows, IPlayerManager::Get().GetPlayerData().name, &RankingData::name);
    if (mine != rows.end())
        ShowRows(int(mine - rows.begin()));
}
