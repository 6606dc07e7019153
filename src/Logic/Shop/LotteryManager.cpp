/*
 * Works out which summons are free, how much discount applies now, and which stone summons each
 * job has. A new player status makes LotteryRedMarker look again, and the marker calls back into
 * CanBuyFreeItem_HeroSummon for its answer. The discount needs a running event, the selected tab
 * and a percent chosen by the number of summons. SetLotteriesByJob sorts the server's products
 * into a grid of jobs and cells, from which the marker and GetLotteryByJobAndIndex read.
 */
#include "Logic/Shop/LotteryManager.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/StockItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>

DATA_MANAGER(LotteryManager)

static constexpr int firstStoneProduct = 1020;

static bool IsIn(std::span<const int> list, int productId) { return std::ranges::find(list, productId) != list.end(); }

LotteryManager::LotteryManager() : EntityDataManager(DataKeeper::LotteryManager) {}
// The marks live in a static object that outlasts this manager, so they are cleared here or they
// would still show after it is gone.
LotteryManager::~LotteryManager() { LotteryRedMarker::Get() = {}; }

void LotteryManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>&)
{
    LotteryRedMarker::Get().CheckHeroStoneLotteryRedMark();
}

// ---- Free summons ----

static bool IsOfKind(int productId, SummonCardType type)
{
    switch (type) {
    case SummonCardType::Normal: return IsIn(ILotteryManager::_normalList, productId);
    case SummonCardType::Advance: return IsIn(ILotteryManager::_advancedList, productId);
    // Other types set no limit, so every product of the summon shop counts.
    default: return true;
    }
}

static bool IsCooling(const ShopProduct& product, const ProductStatus* status)
{
    // Whole minutes only: a repeat time of 90 seconds cools for 60, and one under a minute does
    // not cool at all. A product without a status is not cooling either.
    const int64_t minutes = product.dailyLimit_RepeatTime / DateUtil::MinuteInMillisec;
    return status && minutes > 0
        && ClockManager::serverTime() - ToPast(status->lastRenewTime) < minutes * DateUtil::MinuteInMillisec;
}

bool LotteryManager::CanBuyFreeItem_HeroSummon(SummonCardType type) const
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    return std::ranges::any_of(player.productsInSummonShop, [&](const std::shared_ptr<ShopProduct>& product) {
        // Free means that a first price exists and its quantity is 0; a product with no price
        // entry is not taken for free.
        if (product->priceRewards.empty() || product->priceRewards[0].quantity != 0 || !IsOfKind(product->_id, type))
            return false;
        const ProductStatus* status = ShopProductUtil::FindStatus(player.productStatusesInSummonShop, product->_id);
        // Both must hold: the waiting time is over and the daily count has something left. When
        // GetLeftCount gives no number, it counts as 0.
        return !IsCooling(*product, status)
            && ShopProductUtil::GetLeftCount(*product, status, ShopProductUtil::GetDailyLimitBonus()).value_or(0) > 0;
    });
}

PriceUnitType LotteryManager::GetPriceUnitType_HeroSummon(StockItemUseType useType, PriceUnitType otherwise) const
{
    const bool isTicket = useType >= StockItemUseType::NormalGacha1 && useType <= StockItemUseType::HighGacha10;
    // Shifts one enum onto the other, so NormalGacha1 becomes SummonRightNormalGacha1 and the
    // value after it the next one. This holds only while the ticket kinds stand in the same order,
    // without gaps, in both enums.
    constexpr int distance = int(StockItemUseType::NormalGacha1) - int(PriceUnitType::SummonRightNormalGacha1);
    return isTicket ? PriceUnitType(int(useType) - distance) : otherwise;
}

// ---- The discount ----

bool LotteryManager::IsHeroAdvancedSummonEventTime() const
{
    const int64_t now = ClockManager::serverTime();
    // The begin belongs to the event and the end does not. Without an event the answer is false.
    return _discountEvent && _discountEvent->beginTime <= now && now < _discountEvent->endTime;
}

std::string LotteryManager::GetHeroAdvancedSummonDiscountEventDesc() const { return _discountEvent ? _discountEvent->title : ""; }

void LotteryManager::ApproachAdvancedSummonDiscountPercent(int summons)
{
    const std::vector<int>& percents = MiscDB::Get().useAdvSummonDiscount();
    // The number of summons is the index itself: with five entries, 3 takes percents[3], while 0
    // and 5 give no discount. The percent is fixed at this call, so one made before the event
    // begins leaves 0 until the next call.
    const bool counts = summons > 0 && summons < int(percents.size()) && IsHeroAdvancedSummonEventTime();
    _discountPercent = counts ? percents[size_t(summons)] : 0;
}

bool LotteryManager::IsHeroAdvancedSummonDiscountNow() const
{
    // The time is checked again because the stored percent is not cleared when the event ends.
    return IsHeroAdvancedSummonEventTime() && _isTabSelected && _discountPercent > 0;
}

void LotteryManager::ResetAdvancedSummonDiscount_HeroSummon(std::function<void()> func, std::function<void()> onCancel)
{
    // Either callback may be empty, and calling an empty std::function throws.
    const auto run = [](const std::function<void()>& action) {
        if (action)
            action();
    };
    // There is no discount to lose, so func runs at once, without a question or a request.
    if (!IsHeroAdvancedSummonDiscountNow())
        return run(func);
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"),
        .text = Tr("소환_초기화_경고"),
        .type = MsgBoxType::OkCancel,
        .onClosed = [run, func = std::move(func), onCancel = std::move(onCancel)](bool isOk) {
            if (!isOk)
                return run(onCancel);
            NetSend(
                NetHeroGachaRenew(),
                [run, func](const HeroGachaRenewResult& result) {
                    // The manager is looked up when the answer comes, so the callback holds no
                    // pointer to one that may be gone. The percent is set before func runs, which
                    // can then read the new value.
                    ILotteryManager::Get().ApproachAdvancedSummonDiscountPercent(result.heroGachaCnt);
                    run(func);
                },
                [run, onCancel](const NetError& error) {
                    // When IsSentAgain says yes, neither callback runs at this point.
                    if (!IsSentAgain(error))    // he keeps it
                        run(onCancel);
                    return NetErrorResult::None;
                });
        }});
}

// ---- Summons for stones ----

void LotteryManager::SetLotteriesByJob(const GetShopProductsResult& result)
{
    netLotteriesByJob = result;
    for (int job = 0; job < jobs; job++) {
        for (int cell = 0; cell < maxSummonClassMode; cell++) {
            // Each job has four ids in a row: job 2, cell 1 is 1020 + 4 * 2 + 1 = 1029.
            const int productId = firstStoneProduct + maxSummonClassMode * job + cell;
            const auto product = std::ranges::find(result.products, productId, &ShopProduct::_id);
            if (product == result.products.end())
                continue;
            const auto status = std::ranges::find(result.productStatuses, productId, &ProductStatus::productId);
            // A product without a status is still stored, with null in place of the status.
            lotteriesByJob[size_t(job)][size_t(cell)] = {*product, status == result.productStatuses.end() ? nullptr : *status};
        }
        // Comes after the job's cells are filled, since the marker reads them back through
        // GetLotteryByJobAndIndex.
        LotteryRedMarker::Get().CheckLotteryRedMarkByJob(SummonJob(job));
    }
}

const SummonStoneProduct* LotteryManager::GetLotteryByJobAndIndex(SummonJob job, int cell) const
{
    if (job < SummonJob{} || job >= SummonJob::MaxSummonJob || cell < 0 || cell >= maxSummonClassMode)
        return nullptr;
    const SummonStoneProduct& lottery = lotteriesByJob[size_t(job)][size_t(cell)];
    // A cell that never got a product gives null. Otherwise the pointer leads into the grid: it
    // lasts as long as the manager, but its content changes with the next SetLotteriesByJob.
    return lottery._product ? &lottery : nullptr;
}
