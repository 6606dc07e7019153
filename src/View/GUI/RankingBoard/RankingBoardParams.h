#pragma once
#include "Engine/Base/Registry.h"
#include "Ports/UiParam.h"

#include <functional>

// The rankings of the game, one under each tab.
ENUM(RankingTab, int, ExploreRanking, ArenaRanking, RaidRanking, GuildwarRanking, LostTowerRanking, HeroPowerRanking,
    MonsterRushRanking)

struct RankingBoardMainUiParam : UiParam {
    static constexpr UiId screen = UiId::RankingBoardUi;
    RankingTab tab{};
};

// A page with tabs of its own. The board shows it once its data have come.
class IRankingBoardPage {
public:
    virtual ~IRankingBoardPage() = default;

    virtual void PreRequest(std::function<void()> onEnd) = 0;    // not answered when the request fails
    virtual void DoInit() = 0;                                   // it is shown
};
