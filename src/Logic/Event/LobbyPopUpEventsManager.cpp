/*
 * Decides which offers greet the player at home and which lobby buttons and red marks show. The
 * login status fills the stored products and boosters and may reserve pop-ups with the home event
 * broker. Later changes end the first charging offer or update what was bought. The questions are
 * answered from this state, the server's clock, the saved options and the tables in MiscDB.
 * Purchases are also written to the player's data, and a bought package raises the update flags of
 * the manager of paid events.
 */
#include "Logic/Event/LobbyPopUpEventsManager.h"

#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Shop/ShopProductUtil.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ICacheDataManager.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IWorldManager.h"
#include "Protocol/EventCommands.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(LobbyPopUpEventsManager)

static DateTime GetDay(int64_t timestamp) { return DateUtil::TimestampToServerDateTime(timestamp).GetDate(); }

// Handed to the home broker along with both pop-ups. It keeps the first time noted and ignores
// later calls, until OnPlayerStatus resets the option to 0 on a later day.
static void NoteDailyPopUp()
{
    GeneralOption& option = GeneralOption::Get();
    if (option.firstChargingDailyPopUpTime != 0)
        return;
    option.firstChargingDailyPopUpTime = ClockManager::serverTime();
    option.Save();
}

void LobbyPopUpEventsManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    GeneralOption& option = GeneralOption::Get();
    const int64_t now = ClockManager::serverTime();
    // Calendar days of the server count here, not 24 hours. A pop-up noted at 23:50 is forgotten
    // at 00:10, twenty minutes later.
    if (option.firstChargingDailyPopUpTime != 0 && GetDay(ToPast(option.firstChargingDailyPopUpTime)) < GetDay(now))
        option.firstChargingDailyPopUpTime = 0;
    // 0 means not set yet, so the first login fixes this time and later ones leave it alone.
    if (option.closeFirstChargingAfter7daysTime == 0)
        option.closeFirstChargingAfter7daysTime = now;
    option.Save();
    // Taken after the reset above, so yesterday's pop-up doesn't block today's. It is also taken
    // before the offers below, so noting one of them can't change the answer for the other.
    const bool mayOpenToday = option.firstChargingDailyPopUpTime == 0;

    // Another round of events brings the same offer while he plays. It greets him only once.
    if (status->firstChargingQuestStatus
        && std::exchange(_firstChargingQuestStatus, status->firstChargingQuestStatus) != status->firstChargingQuestStatus)
        OfferFirstCharging();
    if (status->newUserAttention) {
        // The attendance manager must have the status first, because the offer reads its board
        // from there.
        IAttentionDataManager::Get().InitiateNewUsrAttentionStatus(*status->newUserAttention);
        OfferNewUserAttention(mayOpenToday);
    }
    const auto takeOver = [](auto& own, const auto& sent) {    // an empty list means that none was sent
        if (!sent.empty())
            own = sent;
    };
    takeOver(_packageLimitedEditionProducts, status->productsInPackageShop);
    takeOver(_packageLimitedEditionProductsStatuses, status->productStatusesInPackageShop);
    takeOver(_newMercenaryEventProducts, status->productsInNewMercenaryShop);
    takeOver(_newMercenaryEventProductsStatuses, status->productStatusesInNewMercenaryShop);
    // A status without a booster keeps the one already known.
    if (status->privateCrystalBoosterStatus)
        _privateRubyBooster = status->privateCrystalBoosterStatus;
}

void LobbyPopUpEventsManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    const auto& firstCharging = changed.firstChargingQuestCompleteStatus;
    if (firstCharging && !firstCharging->changed.empty()) {
        const auto& state = firstCharging->changed[0].state;
        // Emptying the pointer ends the offer and its red mark. It also keeps the tracking to one
        // event, since a repeated change finds nothing left to exchange.
        if (state && state->now > QuestState::SUSPEND && std::exchange(_firstChargingQuestStatus, nullptr))
            IPortal::Get().SendCustomTracking("first_InAppPurchase");
    }
}

// ---- What opens by itself at home ----

// Unless the player has declined within a day.
void LobbyPopUpEventsManager::OfferFirstCharging()
{
    GeneralOption& option = GeneralOption::Get();
    const int64_t declined = option.newChargingNoThanksTime;
    // The refusal lapses after one full day. Declined at noon, the offer stays away until noon the
    // next day and may return from that moment on. Flag and time are cleared together, so the next
    // refusal starts afresh.
    if (declined != 0 && ClockManager::serverTime() - ToPast(declined) >= TimeStampConst::Day) {
        option.newChargingNoThanksFlag = false;
        option.newChargingNoThanksTime = 0;
        option.Save();
    }
    if (!option.newChargingNoThanksFlag)
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::FirstCharging, UiId::FirstChargingEventPopupUi, {}, &NoteDailyPopUp);
}

void LobbyPopUpEventsManager::OfferNewUserAttention(bool mayOpen)
{
    const AttentionInfo* board = IAttentionDataManager::Get().GetNewUsrAttentionInfo();
    if (mayOpen && board && board->_attentionPassable && board->_evtValidTime > ClockManager::serverTime())
        IHomeEventBroker::Get().ReserveEvent(HomeEventId::ChargingAttend, UiId::ChargingAttendPopUpUi, {}, &NoteDailyPopUp);
    // The local push and the red mark are renewed even when no pop-up may open, because they don't
    // depend on the daily limit.
    PlayerUtil::NotifyNewUserAttendanceBookLocalPush();
    IAttendanceBookRedMarkManager::Get().RequestRedMarkRenew(RedMarkIndex::attention_new);
}

std::vector<Reward> LobbyPopUpEventsManager::GetNewUserAttentionGift() const
{
    const IAttentionDataManager& books = IAttentionDataManager::Get();
    const AttentionInfo* board = books.GetNewUsrAttentionInfo();
    const auto& days = books.GetNewUsrAttentionRewardList();
    // The gift shown is that of the last day in the list. The check for an empty list must come
    // before back(), which is undefined on an empty one.
    return board && board->_attentionPassable && !days.empty() ? days.back().rewards : std::vector<Reward>();
}

bool LobbyPopUpEventsManager::HasRedMarkFirstChargingEvent() const
{
    const int64_t seen = ToPast(GeneralOption::Get().firstChargingPopUpTime);
    // A time of 0 or less counts as never seen, so the mark shows at once. After a look it stays
    // off for a day.
    return _firstChargingQuestStatus && (seen <= 0 || ClockManager::serverTime() - seen >= TimeStampConst::Day);
}

// ---- Events ----

std::shared_ptr<TimedEvent> LobbyPopUpEventsManager::GetEventListByType(CashEventType type) const
{
    // Finds the first event of the type. The projection dereferences every pointer it passes, so
    // the list must not hold an empty one.
    const auto event = std::ranges::find(_popUpEvent, int(type), &TimedEvent::eventType);
    return event == _popUpEvent.end() ? nullptr : *event;
}

// The caller chooses which end counts: the buttons go by endTime, the red mark of the new hero by
// validTime. The end itself still counts as running, and the begin is not looked at.
bool LobbyPopUpEventsManager::IsRunning(CashEventType type, int64_t TimedEvent::*end) const
{
    const auto event = GetEventListByType(type);
    return event && ClockManager::serverTime() <= (*event).*end;
}

// The statuses are the player's own, so that a game without a server keeps them.
void LobbyPopUpEventsManager::OnPackageLimitedEditionBought(std::shared_ptr<ProductStatus> status)
{
    ProductStatuses& statuses = _packageLimitedEditionProductsStatuses;
    for (const auto& product : _packageLimitedEditionProducts) {
        if (product->_id == status->productId)
            continue;
        const ProductStatus* before = ShopProductUtil::FindStatus(statuses, product->_id);
        // The count is raised on a copy, so anyone who still holds the old status doesn't see it
        // change. A product without a status starts from a fresh one that has just its id.
        const auto raised = std::make_shared<ProductStatus>(before ? *before : ProductStatus{.productId = product->_id});
        raised->boughtCountTotal++;
        ShopProductUtil::SetStatus(statuses, raised);
    }
    ShopProductUtil::SetStatus(statuses, std::move(status));
    IPlayerManager::Get().GetPlayerData().productStatusesInPackageShop = statuses;
    // The mask tells which button is concerned, the flag that there is something to update. They
    // are separate, so both are set.
    IChargingEventsManager::Get().SetFlags(NeedUpdateEventBtFlags::packageLimittedEdition);
    IChargingEventsManager::Get().SetUpdateFlag(true);
}

void LobbyPopUpEventsManager::SetNewMercenaryEventProductsStatues(ProductStatuses statuses)
{
    // The copy for the player's data has to come before the move, which leaves the parameter
    // without its content.
    IPlayerManager::Get().GetPlayerData().productStatusesInNewMercenaryShop = statuses;
    _newMercenaryEventProductsStatuses = std::move(statuses);
}

// ---- The new hero ----

std::vector<NewMercenaryRankingRewardInfo> LobbyPopUpEventsManager::GetNewMercenaryEventRewardInfo() const
{
    return FrontInfo::_offlineTest() ? DemoEvents::Get().newHeroRewards : ICacheDataManager::Get().newMercenaryRankingRewardDB();
}

bool LobbyPopUpEventsManager::IsShowNewHeroBt() const { return IsRunning(CashEventType::NewHero, &TimedEvent::endTime); }

bool LobbyPopUpEventsManager::HasRedMarkNewHeroEvent() const
{
    // Lights up for a product without a price that can still be taken: one with no status, with no
    // purchase counted, or for which AdjustProductStatusBuyCount returns true. That last call is
    // made only when a purchase is already counted, and the search ends at the first match.
    return IsRunning(CashEventType::NewHero, &TimedEvent::validTime)
        && std::ranges::any_of(_newMercenaryEventProducts, [this](const std::shared_ptr<ShopProduct>& product) {
               if (ShopProductUtil::GetPrice(*product).amount > 0)
                   return false;
               const auto& statuses = _newMercenaryEventProductsStatuses;
               const auto status = std::ranges::find(statuses, product->_id, &ProductStatus::productId);
               return status == statuses.end() || (*status)->boughtCount < 1
                   || ShopUtil::AdjustProductStatusBuyCount(MiscDB::Get().shopSummonResetTime(), **status);
           });
}

// ---- The crystal boosters ----

int LobbyPopUpEventsManager::GetRubyBoosterCount() const
{
    const std::vector<int>& limits = MiscDB::Get().crystalBoosterVIP();
    // Only the first entry is used. With an empty list the limit is 0, and neither booster gets a
    // red mark.
    return limits.empty() ? 0 : limits[0];
}

int LobbyPopUpEventsManager::GetBoosterValue(const std::vector<int>& byUse, int use) const
{
    // The limit itself is a valid index. With a limit of 3 and a table of five entries, uses 0 to
    // 3 give their value and use 4 gives 0. A table of two entries gives 0 from use 2 on, so a
    // short table is never read past its end.
    return use >= 0 && use <= GetRubyBoosterCount() && use < int(byUse.size()) ? byUse[size_t(use)] : 0;
}

int LobbyPopUpEventsManager::GetRubyBoosterMinCount(int use) const
{
    return GetBoosterValue(MiscDB::Get().crystalBoosterRewardCrystalMin(), use);
}
int LobbyPopUpEventsManager::GetRubyBoosterMaxCount(int use) const
{
    return GetBoosterValue(MiscDB::Get().crystalBoosterRewardCrystalMax(), use);
}
int LobbyPopUpEventsManager::GetRubyBoosterRequireCount(int use) const
{
    return GetBoosterValue(MiscDB::Get().crystalBoosterRequireCrystal(), use);
}
int LobbyPopUpEventsManager::GetRubyBoosterPrivateMinCount(int use) const
{
    // The private booster has its own tables but shares the limit and the bounds of the common
    // one.
    return GetBoosterValue(MiscDB::Get().openevtRubyBoosterRewardCrystalMin(), use);
}
int LobbyPopUpEventsManager::GetRubyBoosterPrivateMaxCount(int use) const
{
    return GetBoosterValue(MiscDB::Get().openevtRubyBoosterRewardCrystalMax(), use);
}
int LobbyPopUpEventsManager::GetRubyBoosterPrivateRequireCount(int use) const
{
    return GetBoosterValue(MiscDB::Get().openevtRubyBoosterRequireCrystal(), use);
}

bool LobbyPopUpEventsManager::IsShowRubyBoosterBt() const { return IsRunning(CashEventType::RubyBooster, &TimedEvent::endTime); }

bool LobbyPopUpEventsManager::HasRedMarkRubyBoosterEvent() const { return GetRubyBoosterCount() > _rubyBoosterBoughtCount; }

bool LobbyPopUpEventsManager::IsShowNewRubyBoosterBt() const
{
    const StageId stage{MiscDB::Get().openevtRubyBoosterFinalRewardPeriod()};
    // The pointer is tested first because the next check reads through it. The stage from MiscDB
    // must be cleared as well.
    return _privateRubyBooster && ClockManager::serverTime() <= _privateRubyBooster->validTime
        && IWorldManager::Get().IsClearedStage(stage);
}

bool LobbyPopUpEventsManager::HasRedMarkNewRubyBoosterEvent() const
{
    // No booster or no status counts as no use. With a limit of 3 the mark shows up to two uses
    // and goes at the third. Whether the offer runs at all is for IsShowNewRubyBoosterBt to say.
    const int used = _privateRubyBooster && _privateRubyBooster->status ? _privateRubyBooster->status->cnt : 0;
    return GetRubyBoosterCount() > used;
}

void LobbyPopUpEventsManager::RequestRubyBooster(WhenAsked onUpdateUis)
{
    // The reply may come much later, so the callback doesn't capture this and asks for the manager
    // anew. The count is stored before the caller's callback, which can then draw from it. That
    // callback also runs when the reply has no status, and then the old count stays.
    NetSend(NetGetCrystalBoosterStatus(), [onUpdateUis = std::move(onUpdateUis)](const GetCrystalBoosterStatus& result) {
        if (result.status)
            ILobbyPopUpEventsManager::Get().SetRubyBoosterBoughtCount(result.status->cnt);
        if (onUpdateUis)
            onUpdateUis(result.chats);
    });
}
