#pragma once
#include <vector>

struct GuildwarBattleCtx;
struct RankingData;

// Who else fights the same boss, or the same spot of the guild war. The screens RaidWorkersGaugeUi and GwarWorkersGaugeUi are one.
class IWorkersGauge {
public:
    virtual ~IWorkersGauge() = default;
    virtual void UpdateWith(const std::vector<RankingData>&) {}
    virtual void UpdateWith(GuildwarBattleCtx&) {}
};
