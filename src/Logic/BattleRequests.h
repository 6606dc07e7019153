#pragma once
#include "Logic/Battle/BattlePorts.h"

// Tells the server what the player deals in a raid or in a fight for a spot, while it goes on.
class BattleRequests : public IBattleRequests {
public:
    int GetRaidSendPeriodSec() const override;
    int GetGwarSendPeriodSec() const override;
    void SendRaidDamage(const RaidContext& raid, int64_t damage, std::function<void(const RaidReply&)> onDone,
        std::function<bool(int)> onError) override;
    void SendGuildwarDamage(const GuildwarBattleCtx& war, int64_t damage,
        std::function<void(const GuildwarSpotDataChange*)> onDone, std::function<bool(int)> onError) override;
};
