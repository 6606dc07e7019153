#pragma once
#include "Engine/Ui/UILabel.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"

// The raid's ranking of the guilds, or of the players by what they contributed. Whoever loads it says which.
class RaidRankPageUiCtrl : public UiCtrl {
public:
    void SetupWithGuilds(const GetGuildRankingResult& result, int raidId, int64_t targetTime);
    void SetupWithPlayers(const GetLocalRankingResult& result);

    void OnClick1stBt();      // the best
    void OnClick100stBt();    // the player's own place
    void OnRefresh(int flags) override;

private:
    void ShowRows(std::vector<RankingData> rows, int focus);

    Ref<UILabel> _myRank, _myScore, _myName, _listHeaderLb0, _listHeaderLb1, _listHeaderLb2;
    Ref<GuildFlagImg2> _flag;
    Ref<UIListView> _mainListView;
    Ref<Object> _emptyMark;

    std::vector<RankingData> _rankings;
    bool _isOfGuilds = false;
    int _raidId = 0, _myRanking = -1;
    int64_t _targetTime = 0, _score = 0;
    FIELDS_ON(RaidRankPageUiCtrl, UiCtrl, _myRank, _myScore, _myName, _listHeaderLb0, _listHeaderLb1, _listHeaderLb2, _flag,
        _mainListView, _emptyMark)
    METHODS(RaidRankPageUiCtrl, OnClick1stBt, OnClick100stBt)
};

// A guild or a player in it.
class RaidRankEntryUi : public Component {
public:
    void UpdateWith(const RankingData& data);
    void Setup(int lv, int rank, std::string_view name, int64_t score);    // the own one above the others, in a short form

private:
    Ref<GuildFlagImg2> _flag;    // a player has none
    Ref<UILabel> _rank, _name, _lv, _score;
    FIELDS_ON(RaidRankEntryUi, Component, _flag, _rank, _name, _lv, _score)
};
