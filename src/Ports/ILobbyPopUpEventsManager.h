#pragma once
#include "Entity/Quest.h"
#include "Entity/RewardTables.h"
#include "Entity/Shop.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

#include <functional>

enum class CashEventType : int;

// The events that the lobby offers by buttons and popups of their own. Uses of the crystal booster are counted from 0: the tables
// answer for the next one, and 0 when there is none.
class ILobbyPopUpEventsManager : public Port<ILobbyPopUpEventsManager> {
public:
    virtual ~ILobbyPopUpEventsManager() = default;

    // ---- The events. The manager of paid events hands them over ----

    virtual void ClearEvents() {}
    virtual void AddEvents(std::shared_ptr<TimedEvent>) {}
    virtual std::shared_ptr<TimedEvent> GetEventListByType(CashEventType) const { return nullptr; }

    // ---- The bonus for the first purchase, until it is made; and what the last day of a new player's attendance board brings,
    // while he can tick a day ----

    virtual std::shared_ptr<FirstChargingQuestStatus> GetFirstChargingEvent() const { return nullptr; }
    virtual bool HasRedMarkFirstChargingEvent() const { return false; }
    virtual std::vector<Reward> GetNewUserAttentionGift() const { return {}; }

    // ---- Packages of a limited edition ----

    virtual ShopProducts GetPackageLimitedEditionProducts() const { return {}; }
    virtual ProductStatuses GetPackageLimitedEditionProductsStatuses() const { return {}; }
    // All of them share one number of purchases.
    virtual void OnPackageLimitedEditionBought(std::shared_ptr<ProductStatus>) {}

    // ---- The event of the new hero ----

    virtual ShopProducts GetNewMercenaryEventProducts() const { return {}; }
    virtual ProductStatuses GetNewMercenaryEventProductsStatues() const { return {}; }
    virtual void SetNewMercenaryEventProductsStatues(ProductStatuses) {}
    virtual std::vector<NewMercenaryRankingRewardInfo> GetNewMercenaryEventRewardInfo() const { return {}; }
    virtual bool IsShowNewHeroBt() const { return false; }
    virtual bool HasRedMarkNewHeroEvent() const { return false; }    // a summon is free

    // ---- The crystal booster of everybody ----

    virtual int rubyBoosterBoughtCount() const { return 0; }
    virtual void SetRubyBoosterBoughtCount(int) {}
    virtual int GetRubyBoosterCount() const { return 0; }    // how often it may be used, also the player's own
    virtual int GetRubyBoosterMinCount(int /*use*/) const { return 0; }
    virtual int GetRubyBoosterMaxCount(int /*use*/) const { return 0; }
    virtual int GetRubyBoosterRequireCount(int /*use*/) const { return 0; }
    virtual bool IsShowRubyBoosterBt() const { return false; }
    virtual bool HasRedMarkRubyBoosterEvent() const { return false; }
    using WhenAsked = std::function<void(const std::vector<std::shared_ptr<Chat>>& winners)>;
    virtual void RequestRubyBooster(WhenAsked /*onUpdateUis*/ = {}) {}

    // ---- The player's own crystal booster. None: he has none ----

    virtual std::shared_ptr<PrivateCrystalBoosterStatus> privateRubyBooster() const { return nullptr; }
    virtual int GetRubyBoosterPrivateMinCount(int /*use*/) const { return 0; }
    virtual int GetRubyBoosterPrivateMaxCount(int /*use*/) const { return 0; }
    virtual int GetRubyBoosterPrivateRequireCount(int /*use*/) const { return 0; }
    virtual bool IsShowNewRubyBoosterBt() const { return false; }
    virtual bool HasRedMarkNewRubyBoosterEvent() const { return false; }
};
