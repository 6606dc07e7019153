#pragma once
#include "Net/NetProtocolGeneric.h"

// What the player pays for more entries.

struct ChargeParam : DefaultParam {
    bool noCheckRequire = false;    // also beyond the day's limit
    FIELDS_ON(ChargeParam, DefaultParam, noCheckRequire)
};

// One portion of stamina for gems.
struct NetChargeStamina : NetProtocolGeneric<ChargeParam, DefaultResult> {
    explicit NetChargeStamina(bool ignoreMaxChargeCount) : NetProtocolGeneric(RestUri2::ChargeStamina)
    {
        param.noCheckRequire = ignoreMaxChargeCount;
    }
    void DoRequestOffline() override;

    static int GetChargeCount();    // of today
    static int GetPrice();          // in gems, of the next one
};

// One more fight in the arena, for gems.
struct NetChargeArenaEnergy : NetProtocolGeneric<ChargeParam, DefaultResult> {
    NetChargeArenaEnergy() : NetProtocolGeneric(RestUri2::ChargeArena) {}
    void DoRequestOffline() override;

    static int GetPrice();
};

// One more fight in the raid, for gems.
struct NetChargeGuildRaidEnergy : NetProtocolGeneric<ChargeParam, DefaultResult> {
    NetChargeGuildRaidEnergy() : NetProtocolGeneric(RestUri2::ChargeGuildRaid) {}
    void DoRequestOffline() override;

    static int GetPrice();
};
