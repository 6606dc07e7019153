/*
 * Answers what the lobby needs to know about its own offers: the events, their products, what was
 * bought, and which buttons and red marks to show. The event list is filled from outside through
 * ClearEvents and AddEvents, while products and boosters come with the player's status. The count
 * of the common booster takes a path of its own, as RequestRubyBooster asks the server and stores
 * the answer.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"

// Keeps the events that the lobby offers by itself, and opens some of them at home after the login. The manager of paid events hands
// over the events and the player's status.
class LobbyPopUpEventsManager final : public EntityDataManager, public Fills<ILobbyPopUpEventsManager> {
public:
    LobbyPopUpEventsManager() : EntityDataManager(DataKeeper::LobbyPopUpEventsManager) {}

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;

    void ClearEvents() override { _popUpEvent.clear(); }
    // The event must not be null, since the search by type reads every entry. Events of the same
    // type are not merged, and the search returns the one added first.
    void AddEvents(std::shared_ptr<TimedEvent> event) override { _popUpEvent.push_back(std::move(event)); }
    std::shared_ptr<TimedEvent> GetEventListByType(CashEventType type) const override;

    // Empty when there is no such offer, and again once its quest has moved on after a purchase.
    std::shared_ptr<FirstChargingQuestStatus> GetFirstChargingEvent() const override { return _firstChargingQuestStatus; }
    bool HasRedMarkFirstChargingEvent() const override;
    std::vector<Reward> GetNewUserAttentionGift() const override;

    // Lists are returned as copies, but their entries are shared with this manager.
    ShopProducts GetPackageLimitedEditionProducts() const override { return _packageLimitedEditionProducts; }
    ProductStatuses GetPackageLimitedEditionProductsStatuses() const override { return _packageLimitedEditionProductsStatuses; }
    void SetPackageLimitedEditionProductsStatuses(ProductStatuses statuses) override;

    ShopProducts GetNewMercenaryEventProducts() const override { return _newMercenaryEventProducts; }
    ProductStatuses GetNewMercenaryEventProductsStatues() const override { return _newMercenaryEventProductsStatuses; }
    void SetNewMercenaryEventProductsStatues(ProductStatuses statuses) override;
    std::vector<NewMercenaryRankingRewardInfo> GetNewMercenaryEventRewardInfo() const override;
    bool IsShowNewHeroBt() const override;
    bool HasRedMarkNewHeroEvent() const override;

    int rubyBoosterBoughtCount() const override { return _rubyBoosterBoughtCount; }
    void SetRubyBoosterBoughtCount(int count) override { _rubyBoosterBoughtCount = count; }
    int GetRubyBoosterCount() const override;
    int GetRubyBoosterMinCount(int use) const override;
    int GetRubyBoosterMaxCount(int use) const override;
    int GetRubyBoosterRequireCount(int use) const override;
    // Button and mark are separate questions. The button depends on the event's time, the mark
    // only on the uses left.
    bool IsShowRubyBoosterBt() const override;
    bool HasRedMarkRubyBoosterEvent() const override;
    void RequestRubyBooster(WhenAsked onUpdateUis) override;

    std::shared_ptr<PrivateCrystalBoosterStatus> privateRubyBooster() const override { return _privateRubyBooster; }
    int GetRubyBoosterPrivateMinCount(int use) const override;
    int GetRubyBoosterPrivateMaxCount(int use) const override;
    int GetRubyBoosterPrivateRequireCount(int use) const override;
    bool IsShowNewRubyBoosterBt() const override;
    bool HasRedMarkNewRubyBoosterEvent() const override;

private:
    // False when no event of that type is in the list.
    bool IsRunning(CashEventType type, int64_t TimedEvent::*end) const;
    void OfferFirstCharging();
    void OfferNewUserAttention(bool mayOpen);
    // Returns 0 for any use outside the limit or the table, so callers need no check of their own.
    int GetBoosterValue(const std::vector<int>& byUse, int use) const;

    std::vector<std::shared_ptr<TimedEvent>> _popUpEvent;
    std::shared_ptr<FirstChargingQuestStatus> _firstChargingQuestStatus;
    ShopProducts _packageLimitedEditionProducts, _newMercenaryEventProducts;
    ProductStatuses _packageLimitedEditionProductsStatuses, _newMercenaryEventProductsStatuses;
    std::shared_ptr<PrivateCrystalBoosterStatus> _privateRubyBooster;
    // Stays 0 until a reply or a caller sets it, so until then all uses count as left.
    int _rubyBoosterBoughtCount = 0;
};
