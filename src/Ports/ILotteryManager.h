#pragma once
#include "Engine/Base/Registry.h"
#include "Framework/Port.h"

#include <functional>
#include <memory>
#include <string>

enum class PriceUnitType : int;
enum class StockItemUseType : int;
struct GetShopProductsResult;
struct ProductStatus;
struct ShopProduct;
struct TimedEvent;

ENUM(SummonCardType, int, All = -1, Normal, Advance, Max)
ENUM(SummonClass, int, Summon_HighClass, Summon_LegendClass, MaxSummonClass)
ENUM(SummonJob, int, SummonJob_Explorer, SummonJob_Fighter, SummonJob_DragonHunter, SummonJob_Conqueror, MaxSummonJob)
ENUM(SummonMode, int, Summon_Once, Summon_Tenth, Summon_None)

// A summon that is paid with the stones of a job.
struct SummonStoneProduct {
    std::shared_ptr<ShopProduct> _product;
    std::shared_ptr<ProductStatus> _state;    // or null
};

// Summons, and the discount that a player may have gathered for the next one.
class ILotteryManager : public Port<ILotteryManager> {
public:
    // The products of the summon shop.
    static constexpr int _onceList[] = {1003, 1004, 1006, 1007, 1008, 1009}, _tenthList[] = {1001, 1002, 1005},
                         _normalList[] = {1005, 1006, 1007}, _equipList[] = {1002, 1004, 1009},
                         _advancedList[] = {1001, 1003, 1008};

    virtual ~ILotteryManager() = default;

    virtual bool CanBuyFreeItem_HeroSummon(SummonCardType) const { return false; }
    // What a summon costs for whom holds a ticket of that use; `otherwise` for all other uses.
    virtual PriceUnitType GetPriceUnitType_HeroSummon(StockItemUseType, PriceUnitType otherwise) const { return otherwise; }

    // ---- The discount: while its event runs, it grows with each advanced summon and ends when the player leaves the page ----

    virtual void SetAdvancedSummonDiscountEvent_HeroSummon(std::shared_ptr<TimedEvent>) {}
    virtual bool IsHeroAdvancedSummonEventTime() const { return false; }
    virtual std::string GetHeroAdvancedSummonDiscountEventDesc() const { return {}; }
    virtual int _heroAdvancedSummonDiscountPercent() const { return 0; }
    virtual void ApproachAdvancedSummonDiscountPercent(int /*summons*/) {}
    virtual bool IsHeroAdvancedSummonDiscountNow() const { return false; }
    virtual void SetHeroSummonTabSelected(bool) {}
    virtual bool _isSelect_HeroSummon() const { return false; }
    // Before the player leaves: asks first when he would lose his discount.
    virtual void ResetAdvancedSummonDiscount_HeroSummon(std::function<void()> func, std::function<void()> /*onCancel*/ = {})
    {
        if (func)
            func();
    }

    // ---- Summons for the stones of a job. None: the shop doesn't have it ----

    virtual void SetLotteriesByJob(const GetShopProductsResult&) {}
    virtual const GetShopProductsResult* GetNetLotteriesByJob() const { return nullptr; }    // the shop's last answer
    virtual const SummonStoneProduct* GetLotteryByJobAndIndex(SummonJob, int /*class × 2 + mode*/) const { return nullptr; }
    const SummonStoneProduct* GetHighClassLotteryByJob(SummonJob job, SummonMode mode) const
    {
        return GetLotteryByJobAndIndex(job, int(mode));
    }
    const SummonStoneProduct* GetLegendClassLotteryByJob(SummonJob job, SummonMode mode) const
    {
        return GetLotteryByJobAndIndex(job, int(mode) + 2);
    }
};
