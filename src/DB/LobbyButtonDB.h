#pragma once
#include "DB/DBBase.h"

// The lobby's buttons for events.
ENUM(LobbyButtonDBId, int, None, ChargingEventBt = 301000, NewAttentionBt, ComebackAttentionBt, OpenEventBt, FirstChargingEventBt,
    NewUserCrystalBoosterEventBt, NewHeroEventBt, RubyBoosterEventBt, FriendsBt, LimitedPackageEventBt, SurveyEventBt, PGSBt,
    Icon_ConnectHours_Event, StarterPackageBt, StepPackageBt)

struct LobbyButtonDef {
    static constexpr int unusable = 100;          // a priority: never shown
    static constexpr int notArrangement = 101;    // shown where the layout has it

    int id = 0;
    std::string nameLocalizeDbId, iconSpName;
    int priority = 0;    // 1 stands first
    FIELDS(LobbyButtonDef, id, nameLocalizeDbId, iconSpName, priority)
};

class LobbyButtonDB : public DictionaryDB<LobbyButtonDB, LobbyButtonDef> {};
