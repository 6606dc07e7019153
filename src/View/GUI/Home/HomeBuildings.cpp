/*
 * Works out how far the realm's buildings have come and changes the models that stand for them.
 * Levels count from 0 here, while the model names count from 1. The lobby passes the result of
 * GetLevel to LoadBuildingModel to fill the scene and asks CheckBuildingFreeReward for the
 * castle's label. TryLevelUp sends the command, shows a popup and, once that reports its result,
 * has the lobby put up the new model.
 */
#include "View/GUI/Home/HomeBuildings.h"

#include "DB/MiscDB.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Member.h"
#include "Entity/Home.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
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
    // With no activation yet, or the last one on an earlier reward day, got stays 0 and there is
    // no wait, so a reward is ready at once if max is above 0.
    if (last == 0 || day(last) != day(now))
        return {.max = def->rewardCount};
    FreeRewards rewards{.got = status->activatedCount, .max = def->rewardCount};
    const int64_t wait = MiscDB::Get().buildingActivateLimitMinites() * DateUtil::MinuteInMillisec;
    // With a limit of 10 minutes and the last activation 4 minutes ago, 6 minutes remain; after 12
    // minutes the sum is negative and becomes 0. Once all are taken it stays 0 as well, and the
    // count makes IsReady() false.
    if (rewards.got < rewards.max)
        rewards.remainingTime = std::max<int64_t>(last + wait - now, 0);
    return rewards;
}

std::string home::FindModel(std::string_view name, int lv0)
{
    constexpr int highest = 100;
    // For lv0 = 2 it tries the names ending in 3, 2 and 1, and the first that exists wins. The cap
    // bounds the search for very high levels.
    for (int level = std::min(lv0, highest) + 1; level > 0; level--)
        if (const std::string path = Format("GUI/Home/{0}{1}", name, level); assets::Exists(path))
            return path;
    return {};
}

void home::LoadBuildingModel(HomeBuildingAttrib& attrib, int lv0)
{
    if (attrib.buildingInstance)
        world::Destroy(attrib.buildingInstance);
    const std::string model = FindModel(attrib.resNamePrefix, lv0);
    if (model.empty())
        return QvDebug::Error("A building has no model: " + attrib.resNamePrefix);
    attrib.buildingInstance = QvUtil::InstantiatePrefab(model, attrib.buildingPivot, true);
    if (const auto darkened = Member::Find(*attrib.bulidingColliderGo, "UISmartButton.darkenTweenTarget"))
        darkened->set(attrib.buildingInstance);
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
            EstateBuildingLvUpUiParam{.bt = type, .imagePrefix = next->model, .currLv = lv0, .nextLv = nextLv});
        // The lobby is looked up only now, since it may have closed while the popup was open; the
        // cast then yields null.
        popup->SetResultCb([type, nextLv] {
            if (const Ref<HomeMainUi> lobby{dynamic_cast<HomeMainUi*>(GuiManager::Get().FindUi(UiId::HomeMainUi).Get())})
                lobby->ShowBuildingLevel(type, nextLv);
        });
    });
}
