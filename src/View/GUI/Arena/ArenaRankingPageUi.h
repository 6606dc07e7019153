#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/IArenaDataManager.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A player in a ranking, with his party: his place in the arena with wins and losses, or a score.
class RankingEntryUi : public UIListEntry {
public:
    void UpdateWith(const ArenaRankingUserData& ranker, bool showArenaGradeRank, std::function<void()> onClickPortrait);
    void UpdateWith(const RankedPlayer& ranker, int64_t score, Color scoreColor, std::function<void()> onClickPortrait);

private:
    void ShowPlayer(const RankedPlayer& ranker, std::function<void()> onClickPortrait);

    Ref<UserThumbUi> _portrait;
    Ref<UILabel> _level, _Name, _Ranking, _GuildName, _score, _winCnt, _loseCnt;
    Ref<Object> _winLoseGo;
    std::vector<Ref<HeroThumbUi>> _HeroThumbs;    // four heroes and the guardian
    Ref<UISprite> _tierSp, _tierGradeSp;
    FIELDS_ON(RankingEntryUi, UIListEntry, _portrait, _level, _Name, _Ranking, _GuildName, _score, _winCnt, _loseCnt, _winLoseGo,
        _HeroThumbs, _tierSp, _tierGradeSp)
};

// One page for three rankings: by the power of parties, of the arena, and of the raid. Whoever loads it says which.
class ArenaRankingPageUi : public UiCtrl {
public:
    void SetupWithExploreRanking(const std::vector<ArenaEnemy>& ranking, int myRank);
    void SetupWithArenaRanking();
    void SetupWithRaidPersonalRanking(const std::vector<RaidRankingPlayer>& rankers, int myRank, int64_t myScore);

    void OnRefresh(int flags) override;

private:
    enum class RankingPageType { Explore, Arena, Raid };
    struct Ranker {
        RankedPlayer player;
        int64_t score = 0;
    };
    void Setup(RankingPageType type, std::string_view rankCaption, std::string_view scoreCaption);
    void ShowArenaRanking();
    void ShowScores();
    int GetPartyType() const;
    Ranker MakeMyself() const;
    std::function<void()> ShowPopupOf(int64_t uid) const;
    void OnClickRanker(int64_t uid) const;

    Ref<UIListView> _mainListView;
    Ref<RankingEntryUi> _myRankingEntryUi;
    Ref<UILabel> _rankingCaption, _gradeCaption, _scoreCaption;

    RankingPageType _pageType = RankingPageType::Arena;
    std::vector<Ranker> _rankers;    // of the rankings by score
    int _myRank = -1;
    int64_t _myScore = 0;
    FIELDS_ON(ArenaRankingPageUi, UiCtrl, _mainListView, _myRankingEntryUi, _rankingCaption, _gradeCaption, _scoreCaption)
};
