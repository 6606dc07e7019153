#include "View/GUI/Home/HomeBuildings.h"

#include "DB/MiscDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Member.h"
#include "Entity/Home.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Player/BuildingUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Protocol/HomeCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Home/EstateBuildingParams.h"
#include "View/GUI/Home/HomeBuildingAttrib.h"
#include "View/GUI/Home/HomeMainUi.h"

#include <algorithm>

int home::GetLevel(BuildingType type)
{
    const BuildingStatus* status = BuildingUtil::FindBuildingStatus(type);
    return status ? status->level : 0;
}

home::FreeRewards home::CheckBuildingFreeReward(const BuildingStatus* status)
{
    const BuildingDef* def =
        status ? BuildingDB::Get().FindDefByTypeAndLv(BuildingType(status->buildingType), status->level) : nullptr;
    if (!def)
        return {};
    const int64_t now = ClockManager::serverTime(), last = status->lastActivatedTime;
    const int resetHour = MiscDB::Get().resetBuildingActivateTime();
    const auto day = [=](int64_t time) { return DateUtil::GetDaySequenceForRenewTime(time, resetHour, 0); };
    if (last == 0 || day(last) != day(now))
        return {.max = def->rewardCount};
    FreeRewards rewards{.got = status->activatedCount, .max = def->rewardCount};
    const int64_t wait = MiscDB::Get().buildingActivateLimitMinites() * DateUtil::MinuteInMillisec;
    if (rewards.got < rewards.max)
        rewards.remainingTime = std::max<int64_t>(last + wait - now, 0);
    return rewards;
}

void home::LoadBuildingModel(HomeBuildingAttrib& attrib, int lv0)
{
    if (attrib.buildingInstance)
        world::Destroy(attrib.buildingInstance);
    constexpr int highest = 100;
    const std::string path = "GUI/Home/" + attrib.resNamePrefix;
    for (int level = std::min(lv0, highest) + 1; level > 0; level--)
        if (assets::Exists(path + std::to_string(level))) {
            attrib.buildingInstance = QvUtil::InstantiatePrefab(path + std::to_string(level), attrib.buildingPivot, true);
            if (const auto darkened = Member::Find(*attrib.bulidingColliderGo, "UISmartButton.darkenTweenTarget"))
                darkened->set(attrib.buildingInstance);
            return;
        }
    QvDebug::Error("A building has no model: " + path);
}

static std::string GetImagePrefix(BuildingType type)
{
    return type == BuildingType::LordCastle ? "Castle" : std::string(EnumName(type));
}

void home::TryLevelUp(BuildingType type, std::function<void()> then)
{
    const int lv0 = GetLevel(type), nextLv = lv0 + 1;    // the reply changes the level
    const BuildingDef* next = BuildingDB::Get().FindDefByTypeAndLv(type, nextLv);
    if (!next)
        return;
    if (IPlayerManager::Get().GetPlayerData().gold < next->upgradeCost)
        return IScreens::Get().GoToGoldShop();
    NetSend(NetBuildingLvUp(int(type)), [=, then = std::move(then)](const DefaultResult&) {
        ITerritoryQuestsManager::Get().RefreshBuildingLvUpCapableFlags();
        if (then)
            then();
        const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(
            EstateBuildingLvUpUiParam{.bt = type, .imagePrefix = GetImagePrefix(type), .currLv = lv0, .nextLv = nextLv});
        popup->SetResultCb([type, nextLv] {
            if (const Ref<HomeMainUi> lobby{dynamic_cast<HomeMainUi*>(GuiManager::Get().FindUi(UiId::HomeMainUi).Get())})
                lobby->ShowBuildingLevel(type, nextLv);
        });
    });
}
