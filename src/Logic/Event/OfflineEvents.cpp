/*
 * Runs timed events, their shops and their rewards for a game without a server. Renew loads a
 * private copy of DemoEvents, starts a new round when the old one's days are over, and merges
 * progress or lasting purchases into the fresh lists before the player gets them. IsSoldOut and
 * IsHeld then read those lists to decide what can be bought, and OnBought counts a purchase and
 * records what follows from it in UnifiedChanged. The round's start, hero points and package
 * counts are kept in OfflineBook. Renew has to come before the checks, which look up its offers
 * and statuses.
 */
#include "Logic/Event/OfflineEvents.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PackageDB.h"
#include "DB/ShopDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/OfflineMails.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <utility>

namespace {
    // Lists that Renew replaces as a whole and then completes from the shop's table. Products that
    // open a level fund are not among them; Renew completes those together with their event.
    constexpr ShopProducts PlayerStatus::*productLists[] = {&PlayerStatus::productsInPackageShop,
        &PlayerStatus::productsInBeginnerPackageShop, &PlayerStatus::productsInIntermediatePackageShop,
        &PlayerStatus::productsInNewMercenaryShop, &PlayerStatus::productInMonthlyFixedCharge,
        &PlayerStatus::productInStepByPackageShop, &PlayerStatus::productsInNobilityShop};

    // Fills a product from its row in the shop's table, found by _id. The price is not taken from
    // there, so it must be set in the product beforehand.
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
        // A first price with sheetId 0 is money, and its quantity becomes the negated price: a
        // price of 5 gives -5. Any other first price with quantity 0 makes the product free, so it
        // gets a daily limit of 1, which IsSoldOut checks through IsTakenToday.
        if (!product.priceRewards.empty() && product.priceRewards[0].sheetId == 0)
            product.priceRewards[0].quantity = -product.price;
        else if (!product.priceRewards.empty() && product.priceRewards[0].quantity == 0)
            product.dailyLimit = 1;
    }

    // Turns an event's relative times into timestamps and its text keys into texts. It may run
    // only once on the same object, because a second pass would take the finished timestamps for
    // days.
    void Begin(TimedEvent& event, int64_t begin)
    {
        // With a value of 7 the event ends seven days after begin. Zero or less is left as it is
        // and gets no date.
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
        // Without this, the fresh quests would bring back rewards that the player has already
        // taken.
        if (before.quests.empty())
            list.quests.clear();
        // Held quests replace fresh ones with the same sheetId, by pointer. Quests that are new in
        // the list stay fresh, and held ones that the list no longer has are dropped.
        for (auto& quest : list.quests) {
            const auto held = std::ranges::find(before.quests, quest->sheetId, &Quest::sheetId);
            if (held != before.quests.end())
                quest = *held;
        }
        // Not each list type has this field, so the check happens at compile time and one template
        // serves them all.
        if constexpr (requires { list.buyWhether; })
            list.buyWhether = before.buyWhether;
    }

    // Sets the progress of a level fund from the player's level. Each quest needs at least one
    // goal, as at(0) throws without one.
    void CountLevels(LevelInvestQuestListStatus& list, int level)
    {
        for (const auto& quest : list.quests) {
            QuestGoal& goal = quest->goals.at(0);
            // Progress is capped at the goal. At level 10 a goal of 10 shows 10 and its quest
            // becomes RESOLVED, while a goal of 20 shows 10 and stays GOING.
            goal.done = std::min(level, goal.cnt);
            // Only GOING quests move on. One that is DONE must stay so, or its reward could be
            // taken again after the next Renew.
            if (quest->state == QuestState::GOING && goal.done == goal.cnt)
                quest->state = QuestState::RESOLVED;
        }
    }
}

// Bought for a number of days, which are not over.
static bool IsRunning(const UsedQuestListStatus& list, const Quest& subscription)
{
    // The number of days is in the list's questInfo, not in the quest. Without an entry, or with
    // repeatDay 0, the subscription does not count as running.
    const auto info = std::ranges::find(list.questInfo, subscription.sheetId, &QuestInfo::_id);
    // With repeatDay 30, a quest completed at time T runs until just before T plus 30 days; at
    // that very moment it is over.
    return info != list.questInfo.end() && info->repeatDay > 0 && subscription.state == QuestState::DONE
        && subscription.completeTime + info->repeatDay * TimeStampConst::Day > ClockManager::serverTime();
}

// Some things last longer than the round in which they were bought: a fund until its last reward, a subscription for its days.
static void KeepPurchases(const LevelInvestQuestListStatus& before, LevelInvestQuestListStatus& list)
{
    // For an empty list all_of is true, so a fund whose quests were cleared after the last reward
    // counts as finished. It is then not carried over and can be bought again in the new round.
    const auto isDone = [](const auto& quest) { return quest->state == QuestState::DONE; };
    if (before.buyWhether && !std::ranges::all_of(before.quests, isDone))
        KeepProgress(before, list);
}
static void KeepPurchases(const UsedQuestListStatus& before, UsedQuestListStatus& list)
{
    // Only running subscriptions pass into the new round, and the days come from the new list's
    // questInfo. The rest keep their fresh quest.
    for (auto& quest : list.quests)
        for (const auto& held : before.quests)
            if (held->sheetId == quest->sheetId && IsRunning(list, *held))
                quest = held;
}
// Exchanges carry nothing into a new round. The empty overload is there because Renew calls
// KeepPurchases for each kind of list.
static void KeepPurchases(const ItemExchangeQuestListStatus&, ItemExchangeQuestListStatus&) {}

// The round in which the player summoned the new hero is over.
static void RewardNewHeroPlace(const std::vector<NewMercenaryRankingRewardInfo>& rewards, int points)
{
    // The rank is the number of rivals with at least as many points, so it starts at 0 and a tie
    // goes to the rival. With 100 points, the rivals at 140, 120 and 100 are ahead and the rank is
    // 3; with 150 it is 0, with none it is 7.
    const auto rank = int(std::ranges::count_if(OfflineEvents::newHeroRivals, [=](int rival) { return rival >= points; }));
    // Both ends of a band's ranking are included, and limitPoint must be reached as well. Each
    // band that fits sends its own mail, so overlapping bands would pay twice.
    for (const NewMercenaryRankingRewardInfo& band : rewards)
        if (points >= band.limitPoint && rank >= band.ranking.front() && rank <= band.ranking.back())
            OfflineMails::Send("견본우편_새영웅", band.rewards);
}

// What the player bought in the last round, and offers with a time of their own.
static void BeginRoundOfShops(PlayerStatus& player, const PlayerStatus& fresh, int64_t begin)
{
    // Cleared counts make the offers of these two shops available again.
    player.productStatusesInNobilityShop.clear();
    player.productStatusesInNewMercenaryShop.clear();
    // The statuses are shared with the caller's private copy of the settings, so turning their
    // days into timestamps here does not touch what the next load returns.
    player.productStatusesInBeginnerPackageShop = fresh.productStatusesInBeginnerPackageShop;
    for (const auto& status : player.productStatusesInBeginnerPackageShop)
        status->validTime = begin + status->validTime * TimeStampConst::Day;
    // The booster starts anew in each round, and its validTime goes from days to a timestamp in
    // the same way. It may be missing.
    player.privateCrystalBoosterStatus = fresh.privateCrystalBoosterStatus;
    if (const auto& booster = player.privateCrystalBoosterStatus)
        booster->validTime = begin + booster->validTime * TimeStampConst::Day;
}

bool OfflineEvents::IsRoundOver()
{
    // Without settings for a round's length (roundDays 0) no round ever ends. With 7 days, the
    // round is over as soon as exactly seven days have passed.
    const int64_t begin = ToPast(OfflineBook::Get().events.beginTime), days = DemoEvents::Get().roundDays;
    return days > 0 && ClockManager::serverTime() - begin >= days * TimeStampConst::Day;
}

// Merges in one direction: what the player keeps is copied into the fresh lists, which then
// replace his own. Without settings or a player in them nothing changes.
void OfflineEvents::Renew(PlayerStatus& player)
{
    const auto demo = QvUtil::LoadSettingsByName<DemoEvents>("DemoEvents");    // a copy of its own: the player changes it
    if (!demo || !demo->player)
        return;
    PlayerStatus& fresh = *demo->player;
    EventDeeds& deeds = OfflineBook::Get().events;
    const int64_t now = ClockManager::serverTime();
    // Both are read before deeds is replaced below, because deeds refers to the stored record and
    // its beginTime changes there.
    const bool isNewRound = IsRoundOver(), isFirstRound = deeds.beginTime == 0;
    if (isNewRound) {
        // This local record hides the outer fresh inside the block. Fields that are not named,
        // such as newHeroPoints, start from their defaults.
        EventDeeds fresh{.beginTime = now, .packages = deeds.packages};    // packages begin anew with the week
        // std::exchange stores the new record and returns the old one, so the mail is worked out
        // from the points of the round that has just ended.
        RewardNewHeroPlace(demo->newHeroRewards, std::exchange(deeds, std::move(fresh)).newHeroPoints);
    }
    // Read after the exchange, so that a new round's events count their days from now and a
    // running round's from its old start.
    const int64_t begin = deeds.beginTime;

    // Events hold no progress of the player, so they are taken over whole in each call and dated
    // again from the same begin.
    player.eventListStatus = fresh.eventListStatus;
    for (const auto& event : player.eventListStatus)
        Begin(*event, begin);
    // Goes through the quest lists of different types; the generic lambda is compiled for each of
    // them, which is why the checks for buyWhether are made at compile time.
    eventQuests::ForEach([&](const auto& event) {
        auto& own = player.*event.list;
        const auto& list = fresh.*event.list;
        // Within a round all progress stays; across rounds only what KeepPurchases lets through.
        // If either side is missing there is nothing to merge, and a missing fresh list takes the
        // event from the player.
        if (own && list)
            isNewRound ? KeepPurchases(*own, *list) : KeepProgress(*own, *list);
        own = list;
        if constexpr (requires { own->buyWhether; }) {
            // Comes after the merge, so that kept quests also follow the present level. The stored
            // level counts from 0, hence the 1.
            if (list)
                CountLevels(*list, player.lv + 1);
            // The fund's product is assigned first and completed through the player's pointer.
            // FindFund later matches a purchase against this product's id.
            if (event.product && fresh.*event.product)
                Complete(*(player.*event.product = fresh.*event.product));
        }
    });
    // Products carry no counts of purchases, those are in the statuses, so replacing them loses
    // nothing.
    for (const auto list : productLists) {
        player.*list = fresh.*list;
        for (const auto& product : player.*list)
            Complete(*product);
    }
    // Counts stay during a round. An empty list is filled from the settings even then.
    if (isNewRound || player.productStatusesInPackageShop.empty())
        player.productStatusesInPackageShop = fresh.productStatusesInPackageShop;
    if (isNewRound)
        BeginRoundOfShops(player, fresh, begin);
    // GiveFirstGift sets the player's pointer to null once the gift is given. Later rounds only
    // refresh the rewards of an offer that is still there, so a gift that was given does not
    // return.
    if (isFirstRound)    // its gift comes once
        player.firstChargingQuestStatus = fresh.firstChargingQuestStatus;
    else if (player.firstChargingQuestStatus && fresh.firstChargingQuestStatus)    // the same offer, which may bring other things
        player.firstChargingQuestStatus->rewards = fresh.firstChargingQuestStatus->rewards;
}

// ---- Purchases ----

static std::shared_ptr<ProductStatus> Count(const ProductStatus* before, int productId)
{
    // Works on a copy, so the player's present status stays as it was and the caller gets the new
    // one.
    const auto status = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = productId});
    // The daily count goes on only if the last purchase was today, while the total always grows.
    // From 2 today and 4 in total come 3 and 5; if the 2 were from an earlier day, 1 and 5.
    status->boughtCount = before && ShopProductUtil::IsBoughtToday(*before) ? before->boughtCount + 1 : 1;
    status->boughtCountTotal++;
    status->lastRenewTime = ClockManager::serverTime();
    return status;
}

void OfflineEvents::EndSubscriptions(UnifiedChanged& uc)
{
    // The list is only read here. What is to change goes into uc.
    const auto& list = IPlayerManager::Get().GetPlayerData().chargingCrystalQuestsStatus;
    // Creates the record at the first change, so that uc stays without one if no subscription has
    // ended, and adds to one that is already there.
    const auto changesOf = [](std::shared_ptr<UnifiedChanged_Quest> & changes) -> auto&
    {
        if (!changes)
            changes = std::make_shared<UnifiedChanged_Quest>();
        return *changes;
    };
    for (const auto& [questId, missionId] : eventQuests::subscriptions) {
        // The empty iterator merely fills the other branch. The next condition tests list first,
        // so it is not compared or followed.
        const auto quest = list ? std::ranges::find(list->quests, questId, &Quest::sheetId) : Quests::iterator();
        if (!list || quest == list->quests.end() || IsRunning(*list, **quest))
            continue;
        // Only a subscription that was bought has to go back to GOING with its count at 0. One
        // that is GOING already needs no change.
        if ((*quest)->state == QuestState::DONE)
            changesOf(uc.chargingCrystalQuestListStatus)
                .changed.push_back({.sheetId = questId, .state = IntChange{QuestState::GOING}, .dones = {{.now = 0}}});
        // The daily mission goes as well, otherwise it would pay on after the last day. This also
        // clears a mission left over from a subscription that is not running.
        for (const auto& mission : IMissionManager::Get().GetQuests())
            if (mission->sheetId == missionId)
                changesOf(uc.dailyQuests).remove.push_back(mission);
    }
}

static const QuestInfo* FindInfo(const UsedQuestListStatus& list, int sortKey)
{
    // A product and its subscription are linked by the shop's sortKey and the info's seq, not by
    // their ids.
    const auto info = std::ranges::find(list.questInfo, sortKey, &QuestInfo::seq);
    return info == list.questInfo.end() ? nullptr : &*info;
}

// Its quest is done, and its mission pays it out from today on.
static void Subscribe(UnifiedChanged& uc, int sortKey)
{
    const auto& list = IPlayerManager::Get().GetPlayerData().chargingCrystalQuestsStatus;
    if (!list)
        return;
    const QuestInfo* info = FindInfo(*list, sortKey);
    // The way goes from sortKey to the info, from its _id to the pair of quest and mission. If any
    // link is missing, the purchase brings no subscription.
    const auto subscription = info ? std::ranges::find(eventQuests::subscriptions, info->_id, &eventQuests::Subscription::quest)
                                   : std::end(eventQuests::subscriptions);
    if (subscription == std::end(eventQuests::subscriptions))
        return;
    uc.chargingCrystalQuestListStatus = std::make_shared<UnifiedChanged_Quest>();
    // completeTime is the start of the subscription's days. IsRunning adds repeatDay to it, so it
    // has to be set together with DONE.
    uc.chargingCrystalQuestListStatus->changed.push_back({.sheetId = subscription->quest,
        .state = IntChange{QuestState::DONE},
        .completeTime = LongChange{ClockManager::serverTime()}});
    uc.dailyQuests = std::make_shared<UnifiedChanged_Quest>();
    // The mission is added with 1 of 1 done and RESOLVED, so its first reward can be collected at
    // once.
    uc.dailyQuests->add.push_back(std::make_shared<Quest>(subscription->mission, QuestState::RESOLVED, 1, 1));
}

// Has to agree with GetPackagePeriod: the single purchase of a costume has no reset, the three of
// other packages count by the week.
int OfflineEvents::GetPackageLimit(const ShopDef& package) { return package.type == ShopProductType::Package_Costume ? 1 : 3; }

PackageResetTime OfflineEvents::GetPackagePeriod(const ShopDef& package)
{
    return package.type == ShopProductType::Package_Costume ? PackageResetTime::None : PackageResetTime::Weekly;
}

static bool HasCostumeOf(const ShopDef& product)
{
    const std::vector<Reward> rewards = product.rewards();
    // The product's first reward names the package, whose contents are then searched. Without
    // rewards or a known package the answer is no.
    const PackageDef* package = rewards.empty() ? nullptr : PackageDB::Get().FindDef(rewards[0].sheetId);
    const auto isHeld = [](const Reward& reward) {
        return reward.type == int(RewardType::Costume)
            && std::ranges::count(IItemManager::Get().GetItems(ItemType::Costume), reward.sheetId, &Item::itemId) > 0;
    };
    // One held costume is enough, even if the package has other things in it.
    return package && std::ranges::any_of(package->rewards(), isHeld);
}

// A costume that the player has already counts as bought.
ProductStatuses OfflineEvents::GetPackageStatuses()
{
    ProductStatuses statuses;
    // Taken by reference, so the reset of old counts also reaches the stored record. The list
    // returned holds copies, which callers can change freely.
    for (ProductStatus& status : OfflineBook::Get().events.packages) {
        const ShopDef* def = ShopDB::Get().FindDef(status.productId);
        // A product that the shop's table no longer has is treated as weekly.
        ShopUtil::AdjustProductStatusBuyCount(def ? GetPackagePeriod(*def) : PackageResetTime::Weekly, status);
        statuses.push_back(std::make_shared<ProductStatus>(status));
    }
    // Comes after the stored counts, so an owned costume is marked as bought even if it came from
    // somewhere else. With a limit of 1 that makes it sold out.
    for (const ShopDef* costume : ShopDB::Get().GetAllShopDefsForProductType(ShopProductType::Package_Costume))
        if (HasCostumeOf(*costume))
            ShopProductUtil::SetStatus(
                statuses, std::make_shared<ProductStatus>(ProductStatus{costume->id, 1, 1, ClockManager::serverTime()}));
    return statuses;
}

std::vector<BannerInfo> OfflineEvents::GetBanners()
{
    const auto demo = QvUtil::LoadSettingsByName<DemoEvents>("DemoEvents");
    return demo ? demo->banners : std::vector<BannerInfo>();
}

static std::shared_ptr<ProductStatus> CountPackage(int productId)
{
    // These counts have been through the reset of their period already, so a plain increment is
    // right here, unlike in Count, which checks the day itself.
    ProductStatuses statuses = OfflineEvents::GetPackageStatuses();
    const ProductStatus* before = ShopProductUtil::FindStatus(statuses, productId);
    const auto status = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = productId});
    status->boughtCount++;
    status->boughtCountTotal++;
    status->lastRenewTime = ClockManager::serverTime();
    ShopProductUtil::SetStatus(statuses, status);
    std::vector<ProductStatus>& packages = OfflineBook::Get().events.packages;
    // The stored list is rewritten from the copies, the new status included. Clearing it is
    // possible because statuses does not point into it.
    packages.clear();
    for (const auto& each : statuses)
        packages.push_back(*each);
    return status;
}

namespace {
    // Products of events, and how often the player bought them.
    constexpr struct {
        // IsSoldOut looks up a product's type here. BeginnerPackage is missing on purpose of its
        // own rule there, and types that are not listed are checked as packages or not limited.
        ShopProductType shop;
        ShopProducts PlayerStatus::*products;
        ProductStatuses PlayerStatus::*statuses;    // none: counted with the packages
    } eventShops[] = {
        {ShopProductType::EventPackage, &PlayerStatus::productsInPackageShop, &PlayerStatus::productStatusesInPackageShop},
        {ShopProductType::Nobility, &PlayerStatus::productsInNobilityShop, &PlayerStatus::productStatusesInNobilityShop},
        {ShopProductType::NewMercenary, &PlayerStatus::productsInNewMercenaryShop,
            &PlayerStatus::productStatusesInNewMercenaryShop},
        {ShopProductType::StepPackage, &PlayerStatus::productInStepByPackageShop, nullptr},
    };

    bool IsTakenToday(const ProductStatuses& statuses, const ShopProduct& product)
    {
        const ProductStatus* held = ShopProductUtil::FindStatus(statuses, product._id);
        // A copy, because the reset below changes the status it is given and a mere check must not
        // alter the player's counts. A product never bought starts from an empty status.
        ProductStatus status = held ? *held : ProductStatus();
        ShopUtil::AdjustProductStatusBuyCount(MiscDB::Get().shopSummonResetTime(), status);
        return status.boughtCount >= product.dailyLimit;
    }

    // The boxes of one event share their purchases.
    int CountPurchases(const ProductStatuses& statuses, const ShopDef& product)
    {
        // Takes the highest count, not the sum: for event packages with 2 purchases of one box and
        // 1 of another, the result is 2 for each box. Other types look only at their own status.
        int most = 0;
        for (const auto& status : statuses)
            if (status->productId == product.id || product.type == ShopProductType::EventPackage)
                most = std::max(most, std::max(status->boughtCount, status->boughtCountTotal));
        return most;
    }

    // CreateRewards enters the gifts into uc and returns them; they are added behind what given
    // already holds, so several gifts of one purchase can be shown together.
    void Give(UnifiedChanged& uc, const std::vector<Reward>& gifts, std::vector<Reward>& given)
    {
        const std::vector<Reward> rewards = UnifiedChangedUtil::CreateRewards(uc, gifts);
        given.insert(given.end(), rewards.begin(), rewards.end());
    }

    // What comes with the first purchase for money, once for each account.
    void GiveFirstGift(UnifiedChanged& uc, std::vector<Reward>& given)
    {
        // A reference to the player's own pointer, so that setting it to null below ends the offer
        // itself and not a copy.
        std::shared_ptr<FirstChargingQuestStatus>& gift = IPlayerManager::Get().GetPlayerData().firstChargingQuestStatus;
        if (!gift)
            return;
        Give(uc, gift->rewards, given);
        uc.firstChargingQuestCompleteStatus = std::make_shared<UnifiedChanged_Quest>();
        uc.firstChargingQuestCompleteStatus->changed = {{.sheetId = gift->_id, .state = IntChange{QuestState::DONE}}};
        // Must come last, since the rewards and the id are read through this pointer.
        gift = nullptr;
    }

    // The rewards for levels that a product opens. None for other products.
    LevelInvestQuestListStatus* FindFund(int productId)
    {
        const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
        // The pointer returned belongs to the player's list and is good only until Renew replaces
        // that list. It is also null if the product fits but its list is missing.
        for (const auto& event : eventQuests::levelEvents)
            if (const auto& product = player.*event.product; product && product->_id == productId)
                return (player.*event.list).get();
        return nullptr;
    }

    bool IsSoldForMoney(const ShopDef& product)
    {
        // Looks at the table's price, not at the one that Complete worked out. A quantity of 0
        // means no payment, so such a product does not release the first gift.
        const std::vector<Reward> prices = product.priceRewards();
        return !prices.empty() && prices[0].sheetId == 0 && prices[0].quantity != 0;
    }
}

bool OfflineEvents::IsAboveLevel(int productId)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const auto offer = std::ranges::find(player.productsInBeginnerPackageShop, productId, &ShopProduct::_id);
    // Levels count from 0 in the status: with maxLevel 30, a stored 29 is level 30 and still
    // allowed, 30 is level 31 and too high. A maxLevel of 0 sets no limit, and products outside
    // the beginner shop are not above it.
    return offer != player.productsInBeginnerPackageShop.end() && (*offer)->maxLevel > 0 && player.lv + 1 > (*offer)->maxLevel;
}

bool OfflineEvents::IsHeld(const ShopDef& product)
{
    // A fund is decided by its flag alone and does not reach the subscription check.
    if (const LevelInvestQuestListStatus* fund = FindFund(product.id))
        return fund->buyWhether;
    const auto& list = IPlayerManager::Get().GetPlayerData().chargingCrystalQuestsStatus;
    const bool isSubscription = product.type == ShopProductType::MonthlyFixedCharge;
    const QuestInfo* info = isSubscription && list ? FindInfo(*list, product.sortKey) : nullptr;
    // info is null for anything but a known subscription, which gives false before list is
    // followed.
    return info && std::ranges::any_of(list->quests, [&](const auto& quest) {
        return quest->sheetId == info->_id && IsRunning(*list, *quest);
    });
}

bool OfflineEvents::IsSoldOut(const ShopDef& product)
{
    // Comes first, because a fund or subscription in use is blocked whatever its counts say.
    if (IsHeld(product))
        return true;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    const auto shop = std::ranges::find(eventShops, product.type, [](const auto& each) { return each.shop; });
    if (product.type == ShopProductType::BeginnerPackage) {    // once, and for a few days
        const auto& statuses = player.productStatusesInBeginnerPackageShop;
        // The shop has one status for all its products, the first. Without it there is no offer,
        // and validTime is the timestamp set by BeginRoundOfShops.
        return statuses.empty() || statuses[0]->boughtCountTotal > 0 || statuses[0]->validTime < ClockManager::serverTime();
    }
    if (shop == std::end(eventShops)) {
        // Relies on the order of the enum: types from Package_Premium on are packages. Any other
        // type that is not listed has no limit here.
        const bool isPackage = product.type >= ShopProductType::Package_Premium || product.type == ShopProductType::Mileage;
        return isPackage && CountPurchases(GetPackageStatuses(), product) >= GetPackageLimit(product);
    }
    const ShopProducts& products = player.*shop->products;
    const auto offer = std::ranges::find(products, product.id, &ShopProduct::_id);
    // Step packages have no list of their own, so their counts come from the packages, where
    // OnBought also puts them.
    const ProductStatuses statuses = shop->statuses ? player.*shop->statuses : GetPackageStatuses();
    if (offer == products.end())
        return true;
    // A daily limit goes before the overall one, which is then not looked at. With both at 0 the
    // product can be bought without end; with limit 3 it is sold out at a count of 3.
    return (*offer)->dailyLimit > 0 ? IsTakenToday(statuses, **offer)
                                    : (*offer)->limit > 0 && CountPurchases(statuses, product) >= (*offer)->limit;
}

// Call it once for each completed purchase, as it counts and gives without checking IsSoldOut. For
// packages the new count is stored here; for the other shops it is only returned.
std::shared_ptr<ProductStatus> OfflineEvents::OnBought(UnifiedChanged& uc, int productId, std::vector<Reward>& given)
{
    const ShopDef& def = ShopDB::Get().GetDef(productId);
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    if (IsSoldForMoney(def))
        GiveFirstGift(uc, given);
    // Opens the fund on the player's list directly, not through uc. IsHeld is true from then on.
    if (LevelInvestQuestListStatus* fund = FindFund(productId))
        fund->buyWhether = true;
    if (def.type == ShopProductType::EventPackage)
        Give(uc, MiscDB::Get().limitedPackageRewards(), given);
    switch (def.type) {
    // Counted from 1 each time, as IsRunning and not a count decides when the next one can be
    // bought.
    case ShopProductType::MonthlyFixedCharge: Subscribe(uc, def.sortKey); return Count(nullptr, productId);
    case ShopProductType::EventPackage:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInPackageShop, productId), productId);
    case ShopProductType::Nobility:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInNobilityShop, productId), productId);
    case ShopProductType::NewMercenary:
        return Count(ShopProductUtil::FindStatus(player.productStatusesInNewMercenaryShop, productId), productId);
    case ShopProductType::BeginnerPackage: {
        const auto& statuses = player.productStatusesInBeginnerPackageShop;
        // Uses the shared first status, the same that IsSoldOut reads, but Count keeps that
        // status's productId when one exists.
        return Count(statuses.empty() ? nullptr : statuses[0].get(), productId);
    }
    case ShopProductType::Mileage:
    case ShopProductType::StepPackage: return CountPackage(productId);
    // The same boundary in the enum as in IsSoldOut, so that what is limited as a package is also
    // counted as one.
    default: return def.type >= ShopProductType::Package_Premium ? CountPackage(productId) : nullptr;
    }
}
