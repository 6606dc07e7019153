/*
 * Holds what the game knows about paid events and answers questions about their quests, products,
 * purchases and marks. State comes in through OnPlayerStatus and OnUnifiedChanged, and
 * OnEverySeconds gives the class a regular turn. The player's records lie in maps keyed by event
 * type, and the short getters below hand out the fields as they are at that moment. Two separate
 * signals tell that something must be redrawn: one plain flag and one bit mask. Other managers
 * raise them too, as LobbyPopUpEventsManager does after a package is bought.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IChargingEventsManager.h"

#include <map>
#include <set>

// The fixed underlying type makes this declaration enough to pass the enum by value in
// RequestProducts. The full definition must name int as well, or the two won't compile together.
enum class ShopProductType : int;

// Keeps the events around what players buy, with their quests and products. Events that have a manager of their own go on to it.
class ChargingEventsManager final : public EntityDataManager, public Fills<IChargingEventsManager> {
public:
    ChargingEventsManager() : EntityDataManager(DataKeeper::ChargingEventsManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnEverySeconds() override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    // This flag and the bit mask below are independent. ResetFlags leaves the flag as it is, and
    // SetUpdateFlag(false) leaves the mask, so code that has handled an update must clear both.
    bool GetUpdateFlag() const override { return _needUpdate; }
    void SetUpdateFlag(bool needUpdate) override { _needUpdate = needUpdate; }
    void ResetFlags() override { updateBtFlags = NeedUpdateEventBtFlags::none; }
    // Bits add up until ResetFlags. If two purchases raise two different flags before anyone
    // looks, both are still there.
    void SetFlags(NeedUpdateEventBtFlags flag) override { updateBtFlags |= flag; }
    NeedUpdateEventBtFlags GetUpdateFlags() const override { return updateBtFlags; }

    void RemoveEventsAtEventsMainUi() override;
    // The vector is a copy, so it stays valid when the list is replaced meanwhile. The events in
    // it are shared, and a change to one is seen by every holder.
    std::vector<std::shared_ptr<TimedEvent>> GetEventList() const override { return _events; }
    std::shared_ptr<TimedEvent> GetEventListByType(CashEventType type) const override;

    int GetQuestCount(CashEventType type) const override;
    std::shared_ptr<Quest> GetQuestByIndex(CashEventType type, int index) const override;
    const QuestInfo* GetQuestInfoById(CashEventType type, int sheetId) const override;
    const ExchangeQuestInfo* GetItemExchangeEventInfoById(CashEventType type, int sheetId) const override;
    void UpdateItemExchangeQuests(CashEventType type) override;
    std::shared_ptr<Quest> GetChargingCrystalEventByIndex(int index) const override;

    void SetLevelInvestEventsBuyWhether(CashEventType type, bool isBought) override;
    bool GetLevelInvestEventBuyWhether(CashEventType type) const override;
    std::shared_ptr<ShopProduct> GetLevelInvestEventsCrystalProduct(CashEventType type) const override;
    ShopProducts GetChargingCrystalEventProducts() const override { return _chargingCrystalEventProducts; }
    ShopProducts GetUrgentIntermediatePackageProducts() const override { return _urgentIntermediatePackageProducts; }
    ProductStatuses GetUrgentIntermediatePackageProductStatues() const override
    {
        return _urgentIntermediatePackageProductStatues;
    }
    ShopProducts GetUrgentBeginnerPackageProducts() const override { return _urgentBeginnerPackageProducts; }
    BeginnerPackageStatuses GetUrgentBeginnerPackageProductStatues() const override
    {
        return _urgentBeginnerPackageProductStatues;
    }
    void OnBeginnerPackageBought(const ProductStatus& status) override;
    bool IsShowStarterPackageBt() const override;
    bool IsShowUrgentIntermediatePackageBt() const override;

    bool IsRedMarker() const override;
    bool IsRedMarkerByEventType(CashEventType type) const override;
    bool HasRedMarkItemExchangeEvent(CashEventType type) const override;
    bool HasSpecialEventsRedMarkable() const override;
    bool HasRedMarkStarterPackage() const override;

    bool HasNewMark() const override;
    bool HasNewMarkByType(CashEventType type) const override;
    void SaveNewEventsViewTime(CashEventType type) override;

private:
    using Changes = std::shared_ptr<UnifiedChanged_Quest>;

    void SetEventsList(const std::vector<std::shared_ptr<TimedEvent>>& events);
    void SetLevelInvestEvents(CashEventType type, const std::shared_ptr<LevelInvestQuestListStatus>& list);
    void CloseLevelInvestEvent(CashEventType type);
    void UpdateLevelInvestEvents(CashEventType type, const UnifiedChanged_Quest& changes);
    void SetItemExchangeEvents(CashEventType type, const std::shared_ptr<ItemExchangeQuestListStatus>& list);
    void ChangeQuestState(CashEventType type, ItemExchangeQuestListStatus& list);
    void ModifyQuests(CashEventType type, Quests& quests, const UnifiedChanged_Quest& changes);
    void RequestProducts(ShopProductType shop, std::function<void()> then);
    void UpdateNewMarks(bool hasNews);
    // Returns a reference, so the result has to live in a place that outlasts the call. Don't keep
    // it across a change of the records.
    const Quests& GetQuests(CashEventType type) const;
    bool IsNoBeginner() const;    // too far for the starter package

    bool _needUpdate = false;
    NeedUpdateEventBtFlags updateBtFlags = NeedUpdateEventBtFlags::none;
    std::vector<std::shared_ptr<TimedEvent>> _events;    // those of the event centre
    std::set<CashEventType> _closedLevelInvestEvents;    // all of their rewards were taken

    // The player's own records
    std::map<CashEventType, std::shared_ptr<LevelInvestQuestListStatus>> _levelInvestEvents;
    // The value types of these three maps match the three tables in EventQuestLists.h: level, goal
    // and exchange events. Const methods must look up with find, since operator[] is not const and
    // would add an empty pointer for an unknown type.
    std::map<CashEventType, std::shared_ptr<UsedQuestListStatus>> _questEvents;
    std::map<CashEventType, std::shared_ptr<ItemExchangeQuestListStatus>> _itemExchangeEvents;
    std::map<CashEventType, Quests> _itemExchangeSuspendList;    // exchanges that don't show

    // Has the same type as the product member that the level rows of EventQuestLists.h point to:
    // one product for each event type.
    std::map<CashEventType, std::shared_ptr<ShopProduct>> _levelProducts;
    ShopProducts _urgentIntermediatePackageProducts, _urgentBeginnerPackageProducts, _chargingCrystalEventProducts;
    ProductStatuses _urgentIntermediatePackageProductStatues;
    BeginnerPackageStatuses _urgentBeginnerPackageProductStatues;

    bool hasNewMark = false;    // on the lobby's button
    std::set<CashEventType> _hasNewMarkByType;
    Tracked _session;
};
