#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"

struct DailyMissionDef;

// The daily and weekly missions.
class IMissionManager : public Port<IMissionManager> {
public:
    virtual ~IMissionManager() = default;

    virtual Quests GetQuests() const { return {}; }    // without suspended ones
    // With the hours at which the mission can be done, by the device's clock.
    virtual std::string GetDailyMissionDesc(const DailyMissionDef&) const { return {}; }
};

// The achievements, and those of single heroes.
class IAchievementManager : public Port<IAchievementManager> {
public:
    virtual ~IAchievementManager() = default;

    virtual Quests GetQuests() const { return {}; }    // without suspended ones
    virtual Quests GetHeroQuests() const { return {}; }
};
