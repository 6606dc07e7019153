#include "Logic/Event/OfflineEvents.h"

#include "DB/I18N.h"
#include "DB/ShopDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

namespace {
    constexpr ShopProducts PlayerStatus::*productLists[] = {&PlayerStatus::productsInPackageShop,
        &PlayerStatus::productsInBeginnerPackageShop, &PlayerStatus::productsInIntermediatePackageShop,
        &PlayerStatus::productsInNewMercenaryShop, &PlayerStatus::productInMonthlyFixedCharge,
        &PlayerStatus::productInStepByPackageShop, &PlayerStatus::productsInNobilityShop};

    void Complete(ShopProduct& product)
    {
        const ShopDef& def = ShopDB::Get().GetDef(product._id);
        product.type = int(def.type);
        product.title = Tr(def.title);
        product.desc = Tr(def.desc);
        product.codeGO = product.entProductId = def.codeGO;
        product.codeAP = def.codeAP;
        product.rewards = def.rewards();
        product.bonusRewards = def.bonusRewards();
        product.nobleShopBonus = def.nobleShopBonusRewards();
        product.priceRewards = def.priceRewards();
        if (!product.priceRewards.empty() && product.priceRewards[0].sheetId == 0)
            product.priceRewards[0].quantity = -product.price;
    }

    void Begin(TimedEvent& event, int64_t begin)
    {
        for (int64_t* time : {&event.endTime, &event.validTime})
            if (*time > 0)    // days
                *time = begin + *time * TimeStampConst::Day;
        event.beginTime += begin;
        for (std::string* text : {&event.title, &event.subTitle, &event.desc, &event.desc1, &event.btLabel})
            if (!text->empty())
                *text = Tr(*text);
    }

    // An event without quests is one whose rewards were all taken.
    template<class List> void KeepProgress(const List& before, List& list)
    {
        if (before.quests.empty())
            list.quests.clear();
        for (auto& quest : list.quests) {
            const auto held = std::ranges::find(before.quests, quest->sheetId, &Quest::sheetId);
            if (held != before.quests.end())
                quest = *held;
        }
        if constexpr (requires { list.buyWhether; })
            list.buyWhether = before.buyWhether;
    }

    void CountLevels(LevelInvestQuestListStatus& list, int level)
    {
        for (const auto& quest : list.quests) {
            QuestGoal& goal = quest->goals.at(0);
            goal.done = std::min(level, goal.cnt);
            if (quest->state == QuestState::GOING && goal.done == goal.cnt)
                quest->state = QuestState::RESOLVED;
        }
    }
}

void OfflineEvents::Renew(PlayerStatus& player)
{
    const auto demo = QvUtil::LoadSettingsByName<DemoEvents>("DemoEvents");    // a copy of its own: the player changes it
    if (!demo || !demo->player)
        return;
    PlayerStatus& fresh = *demo->player;
    OfflineEventOption& option = OfflineEventOption::Get();
    const int64_t now = ClockManager::serverTime();
    const bool isNewRound = now - option.deeds.beginTime >= demo->roundDays * TimeStampConst::Day;
    if (isNewRound) {
        option.deeds = {.beginTime = now};
        option.Save();
    }
    const int64_t begin = option.deeds.beginTime;

    player.eventListStatus = fresh.eventListStatus;
    for (const auto& event : player.eventListStatus)
        Begin(*event, begin);
    eventQuests::ForEach([&](const auto& event) {
        auto& own = player.*event.list;
        const auto& list = fresh.*event.list;
        if (own && list && !isNewRound)
            KeepProgress(*own, *list);
        own = list;
        if constexpr (requires { own->buyWhether; }) {
            if (list)
                CountLevels(*list, player.lv + 1);
            if (event.product && fresh.*event.product)
                Complete(*(player.*event.product = fresh.*event.product));
        }
    });
    for (const auto list : productLists) {
        player.*list = fresh.*list;
        for (const auto& product : player.*list)
            Complete(*product);
    }
    if (isNewRound) {
        player.productStatusesInPackageShop.clear();
        player.productStatusesInNobilityShop.clear();
        player.productStatusesInNewMercenaryShop.clear();
        player.productStatusesInBeginnerPackageShop = fresh.productStatusesInBeginnerPackageShop;
        for (const auto& status : player.productStatusesInBeginnerPackageShop)
            status->validTime = begin + status->validTime * TimeStampConst::Day;
        player.firstChargingQuestStatus = fresh.firstChargingQuestStatus;
        player.privateCrystalBoosterStatus = fresh.privateCrystalBoosterStatus;
        if (player.privateCrystalBoosterStatus)
            player.privateCrystalBoosterStatus->validTime =
                begin + fresh.privateCrystalBoosterStatus->validTime * TimeStampConst::Day;
    }
}

// ---- Purchases ----

static std::shared_ptr<ProductStatus> Count(const ProductStatus* before, int productId)
{
    const auto status = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = productId});
    status->boughtCount = before && ShopProductUtil::IsBoughtToday(*before) ? before->boughtCount + 1 : 1;
    status->boughtCountTotal++;
    status->lastRenewTime = ClockManager::serverTime();
    return status;
}

// Its quest is done, and its mission pays it out from today on.
static void Subscribe(UnifiedChanged& uc, int sortKey)
{
    const auto& list = IPlayerManager::Get().GetPlayerData().chargingCrystalQuestsStatus;
    if (!list)
        return;
    const auto info = std::ranges::find(list->questInfo, sortKey, &QuestInfo::seq);
    const auto subscription = info == list->questInfo.end()
        ? std::end(eventQuests::subscriptions)
        : std::ranges::find(eventQuests::subscriptions, info->_id, &eventQuests::Subscription::quest);
    if (subscription == std::end(eventQuests::subscriptions))
        return;
    uc.chargingCrystalQuestListStatus = std::make_shared<UnifiedChanged_Quest>();
    uc.chargingCrystalQuestListStatus->changed.push_back({.sheetId = subscription->quest,
        .state = IntChange{QuestState::DONE},
        .completeTime = LongChange{ClockManager::serverTime()}});
    uc.dailyQuests = std::make_shared<UnifiedChanged_Quest>();
    uc.dailyQuests->add.push_back(std::make_shared<Quest>(subscription->mission, QuestState::RESOLVED, 1, 1));
}

ProductStatuses OfflineEvents::GetPackageStatuses()
{
    ProductStatuses statuses;
    for (ProductStatus& status : OfflineEventOption::Get().deeds.packages) {
        ShopUtil::AdjustProductStatusBuyCount(PackageResetTime::Weekly, status);
        statuses.push_back(std::make_shared<ProductStatus>(status));
    }
    return statuses;
}

std::vector<BannerInfo> OfflineEvents::GetBanners()
{
    const auto demo = QvUtil::LoadSettingsByName<DemoEvents>("DemoEvents");
    return demo ? demo->banners : std::vector<BannerInfo>();
}

static std::shared_ptr<ProductStatus> CountPackage(int productId)
{
    ProductStatuses statuses = OfflineEvents::GetPackageStatuses();
    const ProductStatus* before = ShopProductUtil::FindStatus(statuses, productId);
    const auto status = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = productId});
    status->boughtCount++;
    status->boughtCountTotal++;
    status->lastRenewTime = ClockManager::serverTime();
    ShopProductUtil::SetStatus(statuses, status);
    OfflineEventOption& option = OfflineEventOption::Get();
    option.deeds.packages.clear();
    for (const auto& each : statuses)
        option.deeds.packages.push_back(*each);
    option.Save();
    return status;
}

std::shared_ptr<ProductStatus> OfflineEvents::OnBought(UnifiedChanged& uc, int productId)
{
    const ShopDef& def = ShopDB::Get().GetDef(productId);
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    switch (def.type) {
    case ShopProductType::MonthlyFixedCharge: Subscribe(uc, def.sortKey); return Count(nullptr, productId);
    case ShopProductType::EventPackage:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInPackageShop, productId), productId);
    case ShopProductType::Nobility:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInNobilityShop, productId), productId);
    case ShopProductType::NewMercenary:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInNewMercenaryShop, productId), productId);
    case ShopProductType::BeginnerPackage: {
        const auto& statuses = player.productStatusesInBeginnerPackageShop;
        return Count(statuses.empty() ? nullptr : statuses[0].get(), productId);
    }
    case ShopProductType::Mileage:
    case ShopProductType::StepPackage: return CountPackage(productId);
    default: return def.type >= ShopProductType::Package_Premium ? CountPackage(productId) : nullptr;
    }
}
