#include "View/GUI/Home/HomeBuildings.h"

#include "DB/MiscDB.h"
#include "Engine/Data/Assets.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Net/Entity/Home.h"
#include "View/GUI/Home/HomeBuildingAttrib.h"

#include <algorithm>

home::FreeRewards home::CheckBuildingFreeReward(const BuildingStatus* status)
{
    const BuildingDef* def =
        status ? BuildingDB::Inst().FindDefByTypeAndLv(BuildingType(status->buildingType), status->level) : nullptr;
    if (!def)
        return {};
    const int64_t now = ClockManager::serverTime(), last = status->lastActivatedTime;
    const int resetHour = MiscDB::Inst().resetBuildingActivateTime();
    const auto day = [=](int64_t time) { return DateUtil::GetDaySequenceForRenewTime(time, resetHour, 0); };
    if (last == 0 || day(last) != day(now))
        return {.max = def->rewardCount};
    FreeRewards rewards{.got = status->activatedCount, .max = def->rewardCount};
    const int64_t wait = MiscDB::Inst().buildingActivateLimitMinites() * DateUtil::MinuteInMillisec;
    if (rewards.got < rewards.max)
        rewards.remainingTime = std::max<int64_t>(last + wait - now, 0);
    return rewards;
}

void home::LoadBuildingModel(HomeBuildingAttrib& attrib, int lv0)
{
    if (attrib.buildingInstance)
        world::Destroy(attrib.buildingInstance);
    const std::string path = "GUI/Home/" + attrib.resNamePrefix;
    for (int level = lv0 + 1; level > 0; level--)
        if (assets::Exists(path + std::to_string(level))) {
            attrib.buildingInstance = QvUtil::InstantiatePrefab(path + std::to_string(level), attrib.buildingPivot, true);
            return;
        }
    QvDebug::Error("A building has no model: " + path);
}
