/*
 * Keeps the player's events with their quests, products and marks. OnPlayerStatus fills the lists,
 * OnUnifiedChanged edits them in place, and the queries for buttons and marks read them. Quests
 * lie in three maps by event type: rewards for levels, goals and exchanges; GetQuests searches
 * them in that order. Most of the lists are shared with the player's status, so an edit here shows
 * there too. Without a server, OnEverySeconds runs OnPlayerStatus again when a round of events
 * ends.
 */
#include "Logic/Event/ChargingEventsManager.h"

#include "DB/I18N.h"
#include "DB/ShopDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Event/EventQuestLists.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IInAppProductsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IShopBonusEventsManager.h"
#include "Protocol/ShopCommands.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(ChargingEventsManager)

using namespace eventQuests;

namespace {
    // Events that show as new. The general options keep when each was looked at, in this order.
    constexpr CashEventType newMarkEvents[] = {CrystalUsed, ItemSwap, ItemSwap2, ItemSwap3, ItemAcquisition, ItemUsed,
        AttainmentReward0, AttainmentReward1, AttainmentReward5, AttainmentReward6, AttainmentReward7, AttainmentReward8,
        AttainmentReward9, AttainmentReward10};

    // A range over the enum's values without FacebookInvite, so the numbers of these types matter
    // here.
    bool IsAttainment(CashEventType type)
    {
        return type >= AttainmentReward0 && type != FacebookInvite && type <= AttainmentReward10;
    }

    // Null means either that the type has no entry or that its entry is null, as
    // CloseLevelInvestEvent leaves it. Members must write ::Find, since EntityDataManager::Find
    // hides this one.
    template<class Lists> auto Find(const Lists& lists, CashEventType type)
    {
        const auto found = lists.find(type);
        return found == lists.end() ? nullptr : found->second.get();
    }

    auto FindQuest(const Quests& quests, int sheetId) { return std::ranges::find(quests, sheetId, &Quest::sheetId); }

    // The pointer leads into the list itself and is valid only until that list changes.
    template<class Infos> auto FindInfo(const Infos& infos, int sheetId)
    {
        const auto found = std::ranges::find(infos, sheetId, &QuestInfo::_id);
        return found == infos.end() ? nullptr : &*found;
    }

    bool AreAllDone(const Quests& quests)
    {
        // True for an empty list too, so rewards for levels that arrive without quests are closed
        // at once.
        return std::ranges::all_of(quests, [](const auto& quest) { return quest->state == QuestState::DONE; });
    }

    template<class List> void TakeOver(List& own, const List& sent)    // an empty list means that none was sent
    {
        if (!sent.empty())
            own = sent;
    }
}

// ---- The whole state ----

void ChargingEventsManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (FrontInfo::_offlineTest()) {
        OfflineEvents::Renew(*status);
        // Both would hold back the new round: attainment lists that are already held are not
        // replaced below, and SetEventsList leaves out closed events.
        _questEvents.clear();
        _closedLevelInvestEvents.clear();
    }
    // This comes before SetEventsList, because it closes the events whose rewards are all taken,
    // and those must not be listed.
    for (const auto& event : levelEvents) {
        if ((*status).*event.list)
            SetLevelInvestEvents(event.type, (*status).*event.list);
        if ((*status).*event.product)
            _levelProducts[event.type] = (*status).*event.product;
    }
    TakeOver(_chargingCrystalEventProducts, status->productInMonthlyFixedCharge);
    TakeOver(_urgentIntermediatePackageProducts, status->productsInIntermediatePackageShop);
    IInAppProductsManager::Get().AddProducts(status->productsInIntermediatePackageShop);
    TakeOver(_urgentIntermediatePackageProductStatues, status->productStatusesInIntermediatePackageShop);
    TakeOver(_urgentBeginnerPackageProducts, status->productsInBeginnerPackageShop);
    IInAppProductsManager::Get().AddProducts(status->productsInBeginnerPackageShop);
    TakeOver(_urgentBeginnerPackageProductStatues, status->productStatusesInBeginnerPackageShop);
    SetEventsList(status->eventListStatus);
    for (const auto& event : goalEvents) {
        const auto& list = (*status).*event.list;
        // An attainment list that is already held outlives later logins with the changes made to
        // it. The other goals take the list that was sent.
        if (!list || (IsAttainment(event.type) && _questEvents.contains(event.type)))
            continue;
        _questEvents[event.type] = list;
        QuestUtil::Sort(list->quests);
    }
    for (const auto& event : exchangeEvents)
        if ((*status).*event.list)
            SetItemExchangeEvents(event.type, (*status).*event.list);
    // SetEventsList has emptied and refilled the pop-up events by now, so their manager sees the
    // current ones.
    if (EntityDataManager* popups = EntityDataManager::Find(DataKeeper::LobbyPopUpEventsManager))
        popups->OnPlayerStatus(status);
    // One after the other: packages are asked for once the gems have arrived, and the end is
    // reported after both.
    if (!FrontInfo::_offlineTest())
        RequestProducts(ShopProductType::Gem,
            [this] { RequestProducts(ShopProductType::Package, [] { IInAppProductsManager::Get().FinishGameItemInfo(); }); });
    UpdateNewMarks(status->packageShopNewIcon);
}

// A game without a server may stay open when a round of events ends.
void ChargingEventsManager::OnEverySeconds()
{
    if (!FrontInfo::_offlineTest() || !OfflineEvents::IsRoundOver())
        return;
    // Owns nothing: the pointer only fits the parameter, and letting it go does not delete the
    // player's data. Whoever keeps it does not prolong the life of that data.
    const std::shared_ptr<PlayerStatus> player(std::shared_ptr<void>(), &IPlayerManager::Get().GetPlayerData());
    OnPlayerStatus(player);
    // They follow this manager's own turn, because OfflineEvents::Renew runs on the player's
    // status in there.
    for (const DataKeeper keeper : {DataKeeper::PlayTimeEventManager, DataKeeper::StepPackageManager})
        if (EntityDataManager* manager = EntityDataManager::Find(keeper))
            manager->OnPlayerStatus(player);
    SetUpdateFlag(true);
    onEventClosed();
}

void ChargingEventsManager::SetEventsList(const std::vector<std::shared_ptr<TimedEvent>>& events)
{
    ILobbyPopUpEventsManager& popups = ILobbyPopUpEventsManager::Get();
    IShopBonusEventsManager& bonuses = IShopBonusEventsManager::Get();
    // Everything is emptied first, so a second status does not list an event twice.
    _events.clear();
    popups.ClearEvents();
    bonuses.ClearEvents();
    for (const auto& event : events) {
        const auto type = CashEventType(event->eventType);
        // A closed event stays away even if a later status still names it.
        if (_closedLevelInvestEvents.contains(type))
            continue;
        // Only the types that reach the default are kept in _events. For the others
        // GetEventListByType finds nothing, as they are handed on or passed over here.
        switch (type) {
        case RubyBooster: popups.RequestRubyBooster(); [[fallthrough]];
        case LimitedPackage:
        case FirstCharging:
        case CashEventType::NewUserAttention:
        case NewHero: popups.AddEvents(event); break;
        case CrystalBonus:
        case MileageProductBonus:
        case GoldBonus:
        case PackageBonus: bonuses.AddEvents(event); break;
        case HeroGachaDiscount: ILotteryManager::Get().SetAdvancedSummonDiscountEvent_HeroSummon(event); break;
        case PlayTimeReward: break;
        default: _events.push_back(event);
        }
    }
}

// The stores' names of the products, for whoever asks them for prices.
void ChargingEventsManager::RequestProducts(ShopProductType shop, std::function<void()> then)
{
    // The products are stored whenever the reply comes. What follows may use this manager, so it
    // runs only while the session's life lasts.
    NetSend(NetGetShopProducts(shop, 0, false), [life = _session.GetLife(), then](const GetShopProductsResult& result) {
        IInAppProductsManager::Get().AddProducts(result.products);
        if (life.IsAlive())
            then();
    });
}

// ---- Changes ----

void ChargingEventsManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // A change for rewards of levels needs a list that is already there. Goals and exchanges get
    // an empty one below if the change comes first.
    for (const auto& event : levelEvents)
        if (changed.*event.changes)
            UpdateLevelInvestEvents(event.type, *(changed.*event.changes));
    for (const auto& event : goalEvents) {
        const Changes& changes = changed.*event.changes;
        if (!changes)
            continue;
        auto& list = _questEvents[event.type];
        if (!list)
            list = std::make_shared<UsedQuestListStatus>();
        ModifyQuests(event.type, list->quests, *changes);
    }
    for (const auto& event : exchangeEvents) {
        const Changes& changes = changed.*event.changes;
        if (!changes)
            continue;
        auto& list = _itemExchangeEvents[event.type];
        if (!list)
            list = std::make_shared<ItemExchangeQuestListStatus>();
        ModifyQuests(event.type, list->quests, *changes);
        // After the change a quest may be suspended, or the player may hold what an exchange asks
        // for, so both are checked anew.
        ChangeQuestState(event.type, *list);
    }
    // Set after every reply, even one that touches no event.
    _needUpdate = true;
}

void ChargingEventsManager::ModifyQuests(CashEventType type, Quests& quests, const UnifiedChanged_Quest& changes)
{
    // The suspended quests get only the changes to existing ones. Whatever else the reply carries
    // goes to the open list alone, so no quest is entered in both.
    const UnifiedChanged_Quest onlyChanged{.changed = changes.changed};
    Quests& suspended = _itemExchangeSuspendList[type];
    QuestUtil::ModifyQuestList(quests, changes);
    QuestUtil::ModifyQuestList(suspended, onlyChanged);
    // The times are written separately from ModifyQuestList. The braces copy both lists, but the
    // copies point to the same quests, so the time reaches the real ones.
    for (const QuestChange& change : changes.changed)
        for (const Quests& list : {quests, suspended})
            if (const auto quest = FindQuest(list, change.sheetId); quest != list.end() && change.completeTime)
                (*quest)->completeTime = change.completeTime->now;
    QuestUtil::Sort(quests);
    SetFlags(NeedUpdateEventBtFlags::special);
}

// ---- Rewards for levels, which the player buys once ----

void ChargingEventsManager::SetLevelInvestEvents(CashEventType type, const std::shared_ptr<LevelInvestQuestListStatus>& list)
{
    // Stored before the check, because closing takes the list out of the map and empties it.
    _levelInvestEvents[type] = list;
    if (AreAllDone(list->quests))
        CloseLevelInvestEvent(type);
    else
        QuestUtil::Sort(list->quests);
}

void ChargingEventsManager::CloseLevelInvestEvent(CashEventType type)
{
    // The entry stays as null, so later changes and questions about this type find no list.
    // Clearing the quests also empties the list in the player's status, which is the same object.
    if (const auto list = std::exchange(_levelInvestEvents[type], nullptr))
        list->quests.clear();
    // Keeps SetEventsList from listing the event again; the lines below remove it from the current
    // list.
    _closedLevelInvestEvents.insert(type);
    const auto event = std::ranges::find(_events, int(type), &TimedEvent::eventType);
    if (event != _events.end())
        _events.erase(event);
}

void ChargingEventsManager::UpdateLevelInvestEvents(CashEventType type, const UnifiedChanged_Quest& changes)
{
    LevelInvestQuestListStatus* list = ::Find(_levelInvestEvents, type);
    if (!list)    // it is closed, or was never there
        return;
    ModifyQuests(type, list->quests, changes);
    SetFlags(NeedUpdateEventBtFlags::highClassMercenary);
    if (!AreAllDone(list->quests))
        return;
    // The event is closed only when the player confirms while the main screen of these events is
    // open. Otherwise the finished list stays, and the next status that brings it with all quests
    // done closes it.
    INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"),
        .text = Tr("모든_보상을_획득하였습니다."),
        .onClosed = [this, type, life = _session.GetLife()](bool isOk) {
            // The life is tested before any member is used, since the box may outlast this
            // manager.
            if (!isOk || !life.IsAlive() || IScreens::Get().GetCurrMainUiId() != UiId::ChargingEventsMainUi)
                return;
            CloseLevelInvestEvent(type);
            onEventClosed();
        }});
}

void ChargingEventsManager::SetLevelInvestEventsBuyWhether(CashEventType type, bool isBought)
{
    // A closed event has no list, so the purchase is not noted there.
    if (LevelInvestQuestListStatus* list = ::Find(_levelInvestEvents, type))
        list->buyWhether = isBought;
}

bool ChargingEventsManager::GetLevelInvestEventBuyWhether(CashEventType type) const
{
    const LevelInvestQuestListStatus* list = ::Find(_levelInvestEvents, type);
    // False for a closed or unknown event as well, which IsRedMarkerByEventType relies on.
    return list && list->buyWhether;
}

std::shared_ptr<ShopProduct> ChargingEventsManager::GetLevelInvestEventsCrystalProduct(CashEventType type) const
{
    // Closing an event does not remove its product.
    const auto product = _levelProducts.find(type);
    return product == _levelProducts.end() ? nullptr : product->second;
}

// ---- Exchanges ----

void ChargingEventsManager::SetItemExchangeEvents(CashEventType type, const std::shared_ptr<ItemExchangeQuestListStatus>& list)
{
    // The sign must go before the amounts are compared: a cost left at -5 would count as held by a
    // player who has none.
    for (ExchangeQuestInfo& info : list->questInfo)
        for (Reward& cost : info.goalItems)
            cost.quantity = std::abs(cost.quantity);    // some come as prices do
    _itemExchangeEvents[type] = list;
    // Emptied before ChangeQuestState fills it from the new list, or the suspended quests of the
    // previous status would remain beside the new ones.
    _itemExchangeSuspendList[type].clear();
    ChangeQuestState(type, *list);
}

// An exchange opens once the player has what it asks for.
void ChargingEventsManager::ChangeQuestState(CashEventType type, ItemExchangeQuestListStatus& list)
{
    const auto isHeld = [](const Reward& cost) { return PlayerUtil::GetPlayerAmount(cost) >= cost.quantity; };
    Quests& suspended = _itemExchangeSuspendList[type];
    // One pass does two things: it moves suspended quests to their own list, and it raises a quest
    // to RESOLVED when every cost is held. With costs of 3 and 10, holding 3 and 9 is not enough.
    std::erase_if(list.quests, [&](const std::shared_ptr<Quest>& quest) {
        // Noted before the state may change below, so a suspended quest leaves the open list even
        // if it is raised in the same pass.
        const bool isSuspended = quest->state == QuestState::SUSPEND;
        const ExchangeQuestInfo* info = FindInfo(list.questInfo, quest->sheetId);
        if (isSuspended)
            suspended.push_back(quest);
        // A quest without an info keeps its state, and one whose info asks for nothing is resolved
        // at once. States are only raised here: spending the items does not take RESOLVED back.
        if (info && quest->state < QuestState::RESOLVED && std::ranges::all_of(info->goalItems, isHeld))
            quest->state = QuestState::RESOLVED;
        return isSuspended;
    });
    QuestUtil::Sort(list.quests);
}

void ChargingEventsManager::UpdateItemExchangeQuests(CashEventType type)
{
    // Checks the costs again without a reply from the server; a type without exchanges is ignored.
    if (ItemExchangeQuestListStatus* list = ::Find(_itemExchangeEvents, type))
        ChangeQuestState(type, *list);
}

const ExchangeQuestInfo* ChargingEventsManager::GetItemExchangeEventInfoById(CashEventType type, int sheetId) const
{
    const ItemExchangeQuestListStatus* list = ::Find(_itemExchangeEvents, type);
    return list ? FindInfo(list->questInfo, sheetId) : nullptr;
}

// ---- Events and quests ----

// A server takes back most of the events that are over.
void ChargingEventsManager::RemoveEventsAtEventsMainUi()
{
    const int64_t now = ClockManager::serverTime();
    std::erase_if(_events, [=, this, isOffline = FrontInfo::_offlineTest()](const auto& event) {
        // The later of the two times counts, and 0 in both means that the event has no end.
        const int64_t end = std::max(event->endTime, event->validTime);
        if (event->eventType == int(UrgentBeginnerPackage) && IsNoBeginner())
            return true;
        // CrystalUsed goes by endTime alone, with or without a server. At now = 100, an endTime of
        // 90 and a validTime of 120 remove it, while another event stays until 120 has passed, and
        // with a server it is not removed here at all.
        return event->eventType == int(CrystalUsed) ? event->endTime > 0 && event->endTime < now
                                                    : isOffline && end > 0 && end < now;
    });
}

std::shared_ptr<TimedEvent> ChargingEventsManager::GetEventListByType(CashEventType type) const
{
    const auto event = std::ranges::find(_events, int(type), &TimedEvent::eventType);
    return event == _events.end() ? nullptr : *event;
}

const Quests& ChargingEventsManager::GetQuests(CashEventType type) const
{
    // Static, because the function returns a reference. Otherwise callers get the live list, which
    // later changes and sorting affect.
    static const Quests none;
    // A closed event has a null entry, so the search goes on to the other maps.
    if (const auto* list = ::Find(_levelInvestEvents, type))
        return list->quests;
    if (const auto* list = ::Find(_questEvents, type))
        return list->quests;
    if (const auto* list = ::Find(_itemExchangeEvents, type))
        return list->quests;
    return none;
}

int ChargingEventsManager::GetQuestCount(CashEventType type) const { return int(GetQuests(type).size()); }

std::shared_ptr<Quest> ChargingEventsManager::GetQuestByIndex(CashEventType type, int index) const
{
    const Quests& quests = GetQuests(type);
    // An index outside the list, negative ones included, gives null.
    return index >= 0 && index < int(quests.size()) ? quests[size_t(index)] : nullptr;
}

const QuestInfo* ChargingEventsManager::GetQuestInfoById(CashEventType type, int sheetId) const
{
    // The first map with a list for this type decides: an id missing there gives null, and the
    // other maps are not searched.
    if (const auto* list = ::Find(_levelInvestEvents, type))
        return FindInfo(list->questInfo, sheetId);
    if (const auto* list = ::Find(_questEvents, type))
        return FindInfo(list->questInfo, sheetId);
    return GetItemExchangeEventInfoById(type, sheetId);
}

std::shared_ptr<Quest> ChargingEventsManager::GetChargingCrystalEventByIndex(int index) const
{
    const Quests& quests = GetQuests(CrystalCharging);
    // The index chooses the subscription, 0 for the first and any other for the second, and its
    // quest is found by id, wherever sorting has put it. The index must also be below the number
    // of quests, so with a single quest index 1 gives null.
    const auto quest = FindQuest(quests, subscriptions[index == 0 ? 0 : 1].quest);
    return index < int(quests.size()) && quest != quests.end() ? *quest : nullptr;
}

// ---- Packages ----

void ChargingEventsManager::OnBeginnerPackageBought(const ProductStatus& status)
{
    // The cast assigns only the part that the entry inherits from ProductStatus. Without an entry
    // there is nothing to update.
    if (!_urgentBeginnerPackageProductStatues.empty())
        static_cast<ProductStatus&>(*_urgentBeginnerPackageProductStatues[0]) = status;    // the end of the offer stays
}

bool ChargingEventsManager::IsNoBeginner() const
{
    const auto& statuses = _urgentBeginnerPackageProductStatues;
    // With a server this is always false, so the level ends the offer only in a game without one.
    return FrontInfo::_offlineTest() && !statuses.empty() && OfflineEvents::IsAboveLevel(statuses[0]->productId);
}

bool ChargingEventsManager::IsShowStarterPackageBt() const
{
    const auto& statuses = _urgentBeginnerPackageProductStatues;
    // The offer needs an entry that is not bought yet, and it still shows at the very moment of
    // validTime.
    return !statuses.empty() && !IsNoBeginner() && statuses[0]->boughtCountTotal <= 0
        && ClockManager::serverTime() <= statuses[0]->validTime;
}

bool ChargingEventsManager::IsShowUrgentIntermediatePackageBt() const
{
    // This type of client shows the button whatever the products or the player's level are.
    if (FrontInfo::remotedClientType == ClientType::CLIENT_TYPE_SUBMISSION)
        return true;
    const ShopProducts& products = _urgentIntermediatePackageProducts;
    // The button appears one level early: a minLevel of 20 is met from level 19 on. Only the first
    // product is looked at.
    return !products.empty() && IPlayerManager::Get().GetPlayerData().lv + 1 >= products[0]->minLevel;
}

bool ChargingEventsManager::HasRedMarkStarterPackage() const
{
    const int64_t seen = ToPast(GeneralOption::Get().StarterPackagePopUpTime);
    // The mark returns a full day after the pop-up was last seen. A time of 0 counts as not seen
    // yet.
    return !_urgentBeginnerPackageProductStatues.empty()
        && (seen <= 0 || ClockManager::serverTime() - seen >= TimeStampConst::Day);
}

// ---- Red marks ----

bool ChargingEventsManager::IsRedMarkerByEventType(CashEventType type) const
{
    const Quests& quests = GetQuests(type);
    if (type == CrystalCharging) {
        const Quests missions = IMissionManager::Get().GetQuests();
        // A subscription joins a quest, which is DONE once bought, with the mission that pays it
        // out. A mission that is missing counts as not paid, so the mark shows.
        return std::ranges::any_of(subscriptions, [&](const Subscription& subscription) {    // bought, and not paid out today
            const auto quest = FindQuest(quests, subscription.quest), mission = FindQuest(missions, subscription.mission);
            return quest != quests.end() && (*quest)->state == QuestState::DONE
                && (mission == missions.end() || (*mission)->state != QuestState::DONE);
        });
    }
    // Exchanges are left to HasRedMarkItemExchangeEvent. Rewards for levels give no mark before
    // the purchase, even if their quests are resolved, and neither does a closed event, whose null
    // entry counts as not bought.
    if (_itemExchangeEvents.contains(type) || (_levelInvestEvents.contains(type) && !GetLevelInvestEventBuyWhether(type)))
        return false;
    return QuestUtil::ContainsResolvedQuests(quests);
}

bool ChargingEventsManager::HasRedMarkItemExchangeEvent(CashEventType type) const
{
    // Suspended exchanges are not in this list and so cannot cause a mark.
    return _itemExchangeEvents.contains(type) && QuestUtil::ContainsResolvedQuests(GetQuests(type));
}

bool ChargingEventsManager::IsRedMarker() const
{
    // Exchanges never count here, unlike in HasSpecialEventsRedMarkable.
    const auto isMarked = [this](const auto& event) { return IsRedMarkerByEventType(event.type); };
    return std::ranges::any_of(levelEvents, isMarked) || std::ranges::any_of(goalEvents, isMarked);
}

bool ChargingEventsManager::HasSpecialEventsRedMarkable() const
{
    const auto isMarked = [this](const auto& event) {
        // CrystalUsed is left out of this mark but still counts in IsRedMarker. The two tests
        // complement each other, as the first is false for exchanges.
        return event.type != CrystalUsed && (IsRedMarkerByEventType(event.type) || HasRedMarkItemExchangeEvent(event.type));
    };
    return std::ranges::any_of(levelEvents, isMarked) || std::ranges::any_of(goalEvents, isMarked)
        || std::ranges::any_of(exchangeEvents, isMarked);
}

// ---- New marks ----

// What was looked at is news again from the next day of the server on, if the server says so.
void ChargingEventsManager::UpdateNewMarks(bool hasNews)
{
    const DateTime today = DateUtil::TimestampToServerDateTime(ClockManager::serverTime()).GetDate();
    // A time of 0 or less means never looked at, which is new whatever the server says. Otherwise
    // only dates count: seen at 23:50 and asked at 00:10 is already the next day, but without news
    // it stays old.
    const auto isNew = [&](int64_t seen) {
        return seen <= 0 || (hasNews && DateUtil::TimestampToServerDateTime(seen).GetDate() < today);
    };
    const GeneralOption& option = GeneralOption::Get();
    hasNewMark = isNew(option.clickedTime_SpecialEventBt);
    _hasNewMarkByType.clear();
    // The place in newMarkEvents is also the place of the saved time. Inserting or moving a type
    // there would give saved times to other events, and at() throws if the options hold fewer
    // times than there are types.
    for (size_t i = 0; i < std::size(newMarkEvents); i++)
        if (isNew(option.clickedTime_ByEvents.at(i)))
            _hasNewMarkByType.insert(newMarkEvents[i]);
}

bool ChargingEventsManager::HasNewMarkByType(CashEventType type) const
{
    // The mark stays hidden while the event has no quests, but it is kept and shows once there are
    // some.
    return _hasNewMarkByType.contains(type) && GetQuestCount(type) > 0;
}

bool ChargingEventsManager::HasNewMark() const
{
    return std::ranges::any_of(newMarkEvents, [this](CashEventType type) { return HasNewMarkByType(type); });
}

void ChargingEventsManager::SaveNewEventsViewTime(CashEventType type)
{
    const auto place = std::ranges::find(newMarkEvents, type);
    // Types that never show as new have no place for a time.
    if (place == std::end(newMarkEvents))
        return;
    GeneralOption& option = GeneralOption::Get();
    // The time is written only when a mark is really taken away, so looking again on the same day
    // keeps the first time.
    if (_hasNewMarkByType.erase(type) > 0)
        option.clickedTime_ByEvents.at(size_t(place - newMarkEvents)) = ClockManager::serverTime();
    // Looking at any one of these events also clears the mark of the button for all of them, with
    // a time of its own.
    if (std::exchange(hasNewMark, false))
        option.clickedTime_SpecialEventBt = ClockManager::serverTime();
}
