#pragma once
#include "Engine/Ui/UILabel.h"
#include "Protocol/ArenaCommands.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A player with the power of all his heroes together.
class HeroPowerRankingEntry : public Component {
public:
    void Setup(const TotalPowerRankingData& data);

private:
    Ref<UILabel> _ranking, _level, _name, _guildName, _power;
    Ref<UserThumbUi> _portrait;
    FIELDS_ON(HeroPowerRankingEntry, Component, _ranking, _level, _name, _guildName, _power, _portrait)
};

// The ranking by that power, the player above it.
class RankingBoardHeroPowerPageUi : public UiCtrl {
public:
    void Show(const GetTotalPowerRankingResult& result);

private:
    Ref<UIListView> _rankingListView;
    Ref<HeroPowerRankingEntry> _myRankingListEntry;
    FIELDS_ON(RankingBoardHeroPowerPageUi, UiCtrl, _rankingListView, _myRankingListEntry)
};
