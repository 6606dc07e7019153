#pragma once
#include "Engine/Base/Delegate.h"
#include "Entity/Quest.h"
#include "Entity/Shop.h"
#include "Entity/TimedEvent.h"
#include "Framework/Port.h"

// The kinds of events around what players buy.
ENUM(CashEventType, int, None = -1, LevelUp, LevelInvest, CrystalUsed, CharacterCollection, ItemSwap, LimitedPackage, BurningTime,
    Facebook, CrystalCharging, FirstCharging, NewUserAttention, RubyBooster, NewHero, UrgentBeginnerPackage,
    UrgentIntermediatePackage, ItemAcquisition, ItemUsed, AttainmentReward0, AttainmentReward1, FacebookInvite, CrystalBonus,
    MileageProductBonus, AttainmentReward5, AttainmentReward6, AttainmentReward7, AttainmentReward8, AttainmentReward9,
    AttainmentReward10, ItemSwap2, ItemSwap3, HeroGachaDiscount, GoldBonus, PackageBonus, PlayTimeReward, LevelInvest2, LevelGrow,
    LevelGrow2)

// Buttons of the lobby that are to be refreshed.
ENUM(NeedUpdateEventBtFlags, int, none = 1, special = 2, firstChargingGiftBox = 4, packageLimittedEdition = 8,
    highClassMercenary = 16, rubyBooster = 32, newUser = 64, comebackUser = 128, openEvent = 256, friends = 512,
    newRubyBooster = 1024)
FLAGS(NeedUpdateEventBtFlags)

using BeginnerPackageStatuses = std::vector<std::shared_ptr<BeginnerPackageProductStatus>>;

// The events around what players buy: which ones run, their quests and their products.
class IChargingEventsManager : public Port<IChargingEventsManager> {
public:
    virtual ~IChargingEventsManager() = default;

    // The event centre has other pages: the last reward of a level event was taken, or another round of events has begun.
    static inline Event<> onEventClosed;

    // ---- What the lobby refreshes ----

    virtual bool GetUpdateFlag() const { return false; }
    virtual void SetUpdateFlag(bool) {}
    virtual void ResetFlags() {}
    virtual void SetFlags(NeedUpdateEventBtFlags) {}    // adds one
    virtual NeedUpdateEventBtFlags GetUpdateFlags() const { return NeedUpdateEventBtFlags::none; }

    // ---- The events of the event centre ----

    virtual void RemoveEventsAtEventsMainUi() {}    // those that are over
    virtual std::vector<std::shared_ptr<TimedEvent>> GetEventList() const { return {}; }
    virtual std::shared_ptr<TimedEvent> GetEventListByType(CashEventType) const { return nullptr; }

    // ---- Their quests: rewards that wait come first. None for what isn't there ----

    virtual int GetQuestCount(CashEventType) const { return 0; }
    virtual std::shared_ptr<Quest> GetQuestByIndex(CashEventType, int /*index*/) const { return nullptr; }
    virtual const QuestInfo* GetQuestInfoById(CashEventType, int /*sheetId*/) const { return nullptr; }
    virtual const ExchangeQuestInfo* GetItemExchangeEventInfoById(CashEventType, int /*sheetId*/) const { return nullptr; }
    virtual void UpdateItemExchangeQuests(CashEventType) {}    // the player may have got what one asks for
    // The first or the second subscription, wherever it stands in its list.
    virtual std::shared_ptr<Quest> GetChargingCrystalEventByIndex(int /*index*/) const { return nullptr; }
    std::shared_ptr<Quest> GetItemAcquisitionEventByIndex(int index) const
    {
        return GetQuestByIndex(CashEventType::ItemAcquisition, index);
    }
    const QuestInfo* GetItemAcquisitionEventInfoById(int sheetId) const
    {
        return GetQuestInfoById(CashEventType::ItemAcquisition, sheetId);
    }
    bool HasAcquisitionEvent() const { return GetQuestCount(CashEventType::ItemAcquisition) > 0; }
    bool IsCompleteAcquisitionEvent() const;    // or there is none

    // ---- Products, and what the player bought of them ----

    virtual void SetLevelInvestEventsBuyWhether(CashEventType, bool /*isBought*/) {}
    virtual bool GetLevelInvestEventBuyWhether(CashEventType) const { return false; }
    virtual std::shared_ptr<ShopProduct> GetLevelInvestEventsCrystalProduct(CashEventType) const { return nullptr; }
    virtual ShopProducts GetChargingCrystalEventProducts() const { return {}; }
    virtual ShopProducts GetUrgentIntermediatePackageProducts() const { return {}; }
    virtual ProductStatuses GetUrgentIntermediatePackageProductStatues() const { return {}; }
    virtual ShopProducts GetUrgentBeginnerPackageProducts() const { return {}; }
    virtual BeginnerPackageStatuses GetUrgentBeginnerPackageProductStatues() const { return {}; }
    virtual void OnBeginnerPackageBought(const ProductStatus&) {}
    virtual bool IsShowStarterPackageBt() const { return false; }
    virtual bool IsShowUrgentIntermediatePackageBt() const { return false; }

    // ---- Red marks: a reward can be taken ----

    virtual bool IsRedMarker() const { return false; }                            // on the lobby's button
    virtual bool IsRedMarkerByEventType(CashEventType) const { return false; }    // in the list of events
    virtual bool HasRedMarkItemExchangeEvent(CashEventType) const { return false; }
    virtual bool HasSpecialEventsRedMarkable() const { return false; }    // after a battle: exchanges count, used crystals don't
    virtual bool HasRedMarkStarterPackage() const { return false; }       // not looked at for a day

    // ---- New marks: not looked at since an earlier day ----

    virtual bool HasNewMark() const { return false; }
    virtual bool HasNewMarkByType(CashEventType) const { return false; }
    virtual void SaveNewEventsViewTime(CashEventType) {}
};

inline bool IChargingEventsManager::IsCompleteAcquisitionEvent() const
{
    for (int i = 0; i < GetQuestCount(CashEventType::ItemAcquisition); i++)
        if (GetItemAcquisitionEventByIndex(i)->state != QuestState::DONE)
            return false;
    return true;
}
