/*
 * Lights or clears the summon marks by comparing what the player owns with what a summon needs.
 * Each check sets its marks anew from the present state, so it has to run again after tickets,
 * items or stones change. Tickets and items are read from the item managers, free summons and job
 * summons from ILotteryManager, which must be in place before the first two kinds of check that
 * use it.
 */
#include "Logic/Shop/LotteryRedMarker.h"

#include "DB/StockItemDB.h"
#include "Logic/Common/PriceUnitType.h"
#include "Logic/Item/CashItemManager.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Ports/IItemManager.h"
#include "Ports/ILotteryManager.h"

LotteryRedMarker& LotteryRedMarker::Get()
{
    static LotteryRedMarker marks;
    return marks;
}

static bool HasTicket(StockItemUseType use)
{
    const auto ticket = IItemManager::Get().FindStackItem(use);
    return ticket && ticket->stack > 0;
}

void LotteryRedMarker::CheckHeroStoneLotteryRedMark()
{
    const ILotteryManager& lotteries = ILotteryManager::Get();
    // A ticket or a free summon is enough. The ticket is looked at first, so the shop is searched
    // only without one.
    hasNormalHeroOnceSummonRedMark =
        HasTicket(StockItemUseType::NormalGacha1) || lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Normal);
    // The tenfold summons are marked for tickets alone; free ones are not looked for.
    hasNormalHeroTenthSummonRedMark = HasTicket(StockItemUseType::NormalGacha10);
    hasAdvancedHeroOnceSummonRedMark =
        HasTicket(StockItemUseType::HighGacha1) || lotteries.CanBuyFreeItem_HeroSummon(SummonCardType::Advance);
    hasAdvancedHeroTenthSummonRedMark = HasTicket(StockItemUseType::HighGacha10);
}

void LotteryRedMarker::CheckItemSummonRedMark()
{
    const auto once = CashItemManager::GetGearGachaFree1(), tenth = CashItemManager::GetGearGachaFree10();
    // The stack has to reach the needed count: with 10 needed, 9 leaves the mark off. No item at
    // all clears it too.
    hasOnceSummonItemRedMark = once && once->stack >= CashItemManager::GetGearGachaFree1NeedCount();
    hasTenthSummonItemRedMark = tenth && tenth->stack >= CashItemManager::GetGearGachaFree10NeedCount();
}

void LotteryRedMarker::CheckLotteryRedMarkByJob(SummonJob job)
{
    bool canPay = false;
    for (int cell = 0; cell < 4; cell++)
        if (const SummonStoneProduct* lottery = ILotteryManager::Get().GetLotteryByJobAndIndex(job, cell)) {
            const auto [unit, amount] = ShopProductUtil::GetPrice(*lottery->_product);
            // One affordable summon of the four lights the mark. A price of 0 counts without a
            // look at the player's amount.
            canPay |= amount == 0 || PlayerUtil::GetPlayerAmount(PriceUnitType(unit)) >= amount;
        }
    SetJobRedMark(job, canPay);
}

void LotteryRedMarker::SetJobRedMark(SummonJob job, bool isOn)
{
    // The index is the job's number, so the order must follow SummonJob, with one entry for each
    // job.
    static constexpr bool LotteryRedMarker::*marks[] = {&LotteryRedMarker::hasExplorerStoneLotteryRedMark,
        &LotteryRedMarker::hasFightStoneLotteryRedMark, &LotteryRedMarker::hasDragonHunterStoneLotteryRedMark,
        &LotteryRedMarker::hasConquerorStoneLotteryRedMark};
    // Keeps a job outside the enum's range from reading past the table; such a call changes
    // nothing.
    if (job >= SummonJob{} && job < SummonJob::MaxSummonJob)
        this->*marks[int(job)] = isOn;
}
