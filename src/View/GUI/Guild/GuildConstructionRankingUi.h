#pragma once
#include "Entity/Guild.h"
#include "Protocol/GuildDailyCommands.h"
#include "View/GUI/Binding/ViewModel.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/UserThumbUi.h"

// Who gave how much for the towers, and what the player gave. The layout binds his own row to the properties "My…".
class GuildConstructionRankingModel : public ModelOf<GuildConstructionRankingModel> {
public:
    GuildConstructionRankingModel() : ModelOf("GuildConstructionRankingModel") {}
    void DoRequestNet(std::function<void()> onActionListView);
    void AddRankingDatas(std::vector<GuildTowerDonationRank> datas);

    std::vector<GuildTowerDonationRank> RankingDatas;
    int MyPortrait = 0, MyNobility = 0;
    std::string MyRank, MyLevel, MyName, MyGold, MyCash, MyPoint;
    FIELDS(GuildConstructionRankingModel, RankingDatas, MyPortrait, MyNobility, MyRank, MyLevel, MyName, MyGold, MyCash, MyPoint)

private:
    void ApplyMyData();
};

class GuildConstructionRankingViewModel : public ViewModelT<GuildConstructionRankingModel> {
    FIELDS_ON(GuildConstructionRankingViewModel, ViewModel)
};

class GuildConstructionRankingEntryUi : public UIListEntry {
public:
    void UpdateChanged(const GuildTowerDonationRank& rank);
    void ShowPortrait(int portrait, int badge, int nobility);

private:
    Ref<UserThumbUi> _portrait;
    Ref<UILabel> _ranking, _level, _name, _gold, _crystal, _progress;
    FIELDS_ON(GuildConstructionRankingEntryUi, UIListEntry, _portrait, _ranking, _level, _name, _gold, _crystal, _progress)
};

// The ranking of the donors, with the player's own place below. Asks for it whenever it shows.
class GuildConstructionRankingUi : public UiCtrl {
public:
    void OnInit() override { InitRankingListView(); }
    void OnEnableUI() override { InitRankingListView(); }
    void OnDisableUI() override { _isInitRankingListView = false; }

    std::vector<GuildTowerDonationRank> rankingList;

private:
    void InitRankingListView();
    void ShowRanking();

    Ref<UIListView> _listView;
    Ref<GuildConstructionRankingEntryUi> _myRankingEntry;
    bool _isInitRankingListView = false;    // the ranking is there, or on its way
    FIELDS_ON(GuildConstructionRankingUi, UiCtrl, _listView, _myRankingEntry)
};

// Hands the ranking to the page above.
class GuildConstructionRankingBinder : public PropertyBinder {
public:
    void OnCreated() override;

private:
    void OnChange() override;

    Ref<GuildConstructionRankingUi> _guildConstRankingUi;
    FIELDS_ON(GuildConstructionRankingBinder, PropertyBinder)
};
