#pragma once
#include "Engine/Base/Registry.h"

enum class PriceUnitType : int;
struct EntranceFeeStorageStatus;
struct Reward;

ENUM(ProgressLevel, int, Unknown, Beginner, Novice, Intermediate, Advanced, Expert)

// What follows from the player's status.
namespace PlayerUtil {
    // What is there by now of Food, BloodCrystal or EvilCrystal (see EntranceFeeType).
    struct Stamina {
        int now = 0;
        int64_t timeLeftToNext = 0;    // milliseconds
    };
    Stamina GetStamina(int feeType);
    inline int CalcCurrentSteminaForFeeType(int feeType) { return GetStamina(feeType).now; }

    int GetPlayerAmount(PriceUnitType unit);        // what he can pay with; throws for units that he cannot hold
    int GetPlayerAmount(const Reward& reward);      // what he has of it already
    float GetExpGauge(int curLevel, int newExp);    // 0 to 1. Experience in thousandths, as gauges count it
    // The picture of a player's portrait: below 100 one of the list, 100 the game master's, above that a hero's.
    const std::string& GetPlayerPortraitSpName(int portraitId);
    ProgressLevel GetProgressLevel();    // how far he got in the campaign

    // ---- Notifications while nobody plays, as the device's settings want them ----

    void CheckSteminaLocalPush(const EntranceFeeStorageStatus& stamina);    // when it will be full
    void NotifyNewUserAttendanceBookLocalPush();                            // tomorrow's reward of a new player
    void TurnOffNewUserAttendanceBookLocalPush();
    void SetDailyMissionPush();
}
