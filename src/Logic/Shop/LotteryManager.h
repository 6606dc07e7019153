/*
 * Serves two ports with one object: the summon logic, and the question whether any summon mark is
 * lit. The discount is put together from separate calls that set the event, the selected tab and
 * the percent, and the getters combine them when asked. The marks themselves are not kept here but
 * in LotteryRedMarker, which this class refreshes and clears.
 */
#pragma once
#include "Entity/Shop.h"
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Shop/LotteryRedMarker.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IRedMarkManagers.h"

#include <array>

// Keeps the summons for job stones, the discount on advanced summons and the marks of both.
class LotteryManager final : public EntityDataManager, public Fills<ILotteryManager>, public Fills<ILotteryRedMarker> {
public:
    LotteryManager();
    ~LotteryManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;

    bool CanBuyFreeItem_HeroSummon(SummonCardType type) const override;
    PriceUnitType GetPriceUnitType_HeroSummon(StockItemUseType useType, PriceUnitType otherwise) const override;

    void SetAdvancedSummonDiscountEvent_HeroSummon(std::shared_ptr<TimedEvent> event) override
    {
        // Null means no event. The percent is not worked out anew here; that takes a call to
        // ApproachAdvancedSummonDiscountPercent.
        _discountEvent = std::move(event);
    }
    bool IsHeroAdvancedSummonEventTime() const override;
    std::string GetHeroAdvancedSummonDiscountEventDesc() const override;
    // The stored percent as it is, even after the event has ended; IsHeroAdvancedSummonDiscountNow
    // tells whether it applies.
    int _heroAdvancedSummonDiscountPercent() const override { return _discountPercent; }
    void ApproachAdvancedSummonDiscountPercent(int summons) override;
    bool IsHeroAdvancedSummonDiscountNow() const override;
    void SetHeroSummonTabSelected(bool isSelected) override { _isTabSelected = isSelected; }
    bool _isSelect_HeroSummon() const override { return _isTabSelected; }
    void ResetAdvancedSummonDiscount_HeroSummon(std::function<void()> func, std::function<void()> onCancel) override;

    bool HasRedMarkAll() const override { return LotteryRedMarker::Get().hasAnyRedMark(); }

    void SetLotteriesByJob(const GetShopProductsResult& result) override;
    // Never null; before the first SetLotteriesByJob it points to an empty result.
    const GetShopProductsResult* GetNetLotteriesByJob() const override { return &netLotteriesByJob; }
    const SummonStoneProduct* GetLotteryByJobAndIndex(SummonJob job, int cell) const override;

private:
    // Also the step between the product ids of two jobs. LotteryRedMarker counts to the same 4 on
    // its own, so both have to change together.
    static constexpr int maxSummonClassMode = 4;    // two classes, single and tenfold
    // MaxSummonJob has to stay behind the last job, as it sizes the grid.
    static constexpr int jobs = int(SummonJob::MaxSummonJob);

    std::shared_ptr<TimedEvent> _discountEvent;
    int _discountPercent = 0;
    bool _isTabSelected = false;
    GetShopProductsResult netLotteriesByJob;
    std::array<std::array<SummonStoneProduct, maxSummonClassMode>, jobs> lotteriesByJob;
};
