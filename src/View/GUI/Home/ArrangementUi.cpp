/*
 * Decides which lobby buttons show, sets their marks and packs the visible ones into the slots.
 * FindRule gives the conditions for a button, Update applies them to its mapper, and Arrange then
 * places whatever is active. Init has to run before the first Arrange, which changes the dimmer's
 * scale that Init records. EnableUis has to run before the partial updates, as it alone loads the
 * priorities. Close takes back the listeners that Init added.
 */
#include "View/GUI/Home/ArrangementUi.h"

#include "DB/MiscDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Shop/ShopUtil.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IOpenEventsManager.h"
#include "Ports/IPlayTimeEventManager.h"
#include "Ports/IRedMarkManagers.h"

#include <algorithm>

COMPONENT(ArrangementUi)

using enum LobbyButtonDBId;

// ---- When a button shows, and when it has news ----

static bool HasSpecialEvents()
{
    using enum CashEventType;
    const IChargingEventsManager& events = IChargingEventsManager::Get();
    // The charging and level types count only if they have quests, while for BurningTime and
    // Facebook an entry is enough.
    return std::ranges::any_of(
               std::initializer_list{LevelInvest, LevelInvest2, LevelGrow, LevelGrow2, CrystalCharging, CrystalUsed},
               [&](CashEventType type) { return events.GetQuestCount(type) > 0; })
        || events.GetEventListByType(BurningTime) || events.GetEventListByType(Facebook);
}

// A board with days left shows until its time is up. At day 7 of 7 it shows only if
// _attentionPassable is set.
static bool IsOpen(const AttentionInfo* board)
{
    return board && ClockManager::serverTime() <= board->_evtValidTime
        && (board->_attentionPassable || board->_curAttentionDay < board->_maxAttentionDay);
}

static bool SellsLimitedPackages()
{
    const ILobbyPopUpEventsManager& events = ILobbyPopUpEventsManager::Get();
    const auto event = events.GetEventListByType(CashEventType::LimitedPackage);
    const auto products = events.GetPackageLimitedEditionProducts();
    const auto statuses = events.GetPackageLimitedEditionProductsStatuses();
    // One product that can still be bought is enough: with a limit of 3, 2 bought keeps the button
    // and 3 doesn't. A product without a status counts as not bought, yet an entirely empty status
    // list hides the button.
    return event && event->endTime > ClockManager::serverTime() && !statuses.empty()
        && std::ranges::any_of(products, [&](const auto& product) {
               const auto status = std::ranges::find(statuses, product->_id, &ProductStatus::productId);
               return status == statuses.end() || (*status)->boughtCountTotal < product->limit;
           });
}

static bool IsADayAgo(int64_t time) { return ClockManager::serverTime() - ToPast(time) >= TimeStampConst::Day; }

static bool HasNewStepPackages()
{
    const int64_t seen = ToPast(GeneralOption::Get().stepPackagePopupTime);
    const MiscDB& misc = MiscDB::Get();
    // News if the popup was never closed before, or was last closed before the latest weekly
    // reset. With a reset on Monday at 5, a visit on Sunday makes the mark return on Monday, and a
    // visit on Tuesday keeps it off until the next Monday.
    return seen <= 0
        || DateUtil::TimestampToServerDateTime(seen)
        < ShopUtil::CalculateLastWeeklyLimitTime(DateUtil::TimestampToServerDateTime(ClockManager::serverTime()),
            misc.resetShopProductWeeklyLimitDay(), misc.resetShopProductDailyLimitHour());
}

struct ArrangementUi::Rule {
    LobbyButtonDBId id{};
    bool (*isShown)() = nullptr;       // none: as the table says
    bool (*hasRedMark)() = nullptr;    // none: somebody else lights it
};

// Null means that only IsAllowed decides about the button. The table is static, so the pointer
// stays valid.
const ArrangementUi::Rule* ArrangementUi::FindRule(LobbyButtonDBId id)
{
    using Lobby = ILobbyPopUpEventsManager;
    // The lambdas capture nothing and so turn into plain function pointers, which a constexpr
    // table needs. The attendance buttons have no hasRedMark because Init registers them with the
    // attendance book's manager. FriendsBt stays hidden whatever its priority.
    static constexpr Rule rules[] = {
        {ChargingEventBt, &HasSpecialEvents, [] { return IChargingEventsManager::Get().IsRedMarker(); }},
        {NewAttentionBt, [] { return IsOpen(IAttentionDataManager::Get().GetNewUsrAttentionInfo()); }},
        {ComebackAttentionBt, [] { return IsOpen(IAttentionDataManager::Get().GetComebackUsrAttentionInfo()); }},
        {OpenEventBt, [] { return IOpenEventsManager::Get().GetValidTime() != 0; },
            [] { return IOpenEventsManager::Get().IsRedMarkButton(); }},
        {FirstChargingEventBt, [] { return Lobby::Get().GetFirstChargingEvent() != nullptr; },
            [] { return Lobby::Get().HasRedMarkFirstChargingEvent(); }},
        {NewUserCrystalBoosterEventBt, [] { return Lobby::Get().IsShowNewRubyBoosterBt(); },
            [] { return Lobby::Get().HasRedMarkNewRubyBoosterEvent(); }},
        {NewHeroEventBt, [] { return Lobby::Get().IsShowNewHeroBt(); }, [] { return Lobby::Get().HasRedMarkNewHeroEvent(); }},
        {RubyBoosterEventBt, [] { return Lobby::Get().IsShowRubyBoosterBt(); },
            [] { return Lobby::Get().HasRedMarkRubyBoosterEvent(); }},
        {FriendsBt, [] { return false; }},
        {LimitedPackageEventBt, &SellsLimitedPackages,
            [] { return IsADayAgo(GeneralOption::Get().packageLimitedEditionPopUpTime); }},
        {Icon_ConnectHours_Event, [] { return IPlayTimeEventManager::Get().IsEventActive(); },
            [] { return IPlayTimeEventManager::Get().HasRewardsToClaim(); }},
        {StarterPackageBt, [] { return IChargingEventsManager::Get().IsShowStarterPackageBt(); },
            [] { return IChargingEventsManager::Get().HasRedMarkStarterPackage(); }},
        {StepPackageBt, nullptr, &HasNewStepPackages}};
    const auto rule = std::ranges::find(rules, id, &Rule::id);
    return rule == std::end(rules) ? nullptr : rule;
}

// ---- Updates ----

void ArrangementUi::Init()
{
    // Arrange scales from this value, so it has to be taken before the dimmer is first resized;
    // later it would be a size already shrunk.
    if (_dimmer)
        fiexedScale = _dimmer->GetLocalScale();
    for (const DBIdToButtonMapper& mapper : _mappers)
        if (mapper.DBId == NewAttentionBt || mapper.DBId == ComebackAttentionBt)
            IAttendanceBookRedMarkManager::Get().AddRedMarkListener(
                mapper.DBId == NewAttentionBt ? RedMarkIndex::attention_new : RedMarkIndex::attention_comeback, *mapper.button);
}

void ArrangementUi::Close()
{
    // Has to name the same buttons and marks as Init, so that each listener added there is
    // removed.
    for (const DBIdToButtonMapper& mapper : _mappers)
        if (mapper.DBId == NewAttentionBt || mapper.DBId == ComebackAttentionBt)
            IAttendanceBookRedMarkManager::Get().RemoveRedMarkListener(
                mapper.DBId == NewAttentionBt ? RedMarkIndex::attention_new : RedMarkIndex::attention_comeback, *mapper.button);
}

static bool IsAllowed(const DBIdToButtonMapper& mapper)
{
    // These conditions come before any rule: an unusable priority, a submission client or an
    // iPhone for PGSBt hides the button even while its event runs.
    return mapper.priority != LobbyButtonDef::unusable
        && !(mapper.isDisableForSubmission && FrontInfo::remotedClientType == ClientType::CLIENT_TYPE_SUBMISSION)
        && !(mapper.DBId == PGSBt && QvApplication::IsMobileIPhone());
}

void ArrangementUi::Update(DBIdToButtonMapper& mapper) const
{
    const Rule* rule = FindRule(mapper.DBId);
    const bool isShown = IsAllowed(mapper) && (!rule || !rule->isShown || rule->isShown());
    // This runs each frame for some buttons, so the object is touched only when its state changes.
    if (mapper.button->GetObject().IsActiveSelf() != isShown)
        mapper.button->SetActive(isShown);
    if (!isShown)
        return;
    // Without hasRedMark the mark is left as it is, since setting it here would overwrite what a
    // listener has shown.
    if (rule && rule->hasRedMark)
        mapper.button->ShowRedMark(rule->hasRedMark());
    if (mapper.newMark)
        mapper.newMark->SetActive(IChargingEventsManager::Get().HasNewMark());
}

void ArrangementUi::Update(std::initializer_list<LobbyButtonDBId> ids)
{
    for (DBIdToButtonMapper& mapper : _mappers)
        if (std::ranges::find(ids, mapper.DBId) != ids.end())
            Update(mapper);
    Arrange();
}

void ArrangementUi::EnableUis()
{
    for (DBIdToButtonMapper& mapper : _mappers) {
        // Read before Update, which hides a button whose priority is unusable.
        mapper.priority = LobbyButtonDB::Get().GetDef(int(mapper.DBId)).priority;
        Update(mapper);
    }
    Arrange();
}

void ArrangementUi::UpdateEveryTimeEventBt()
{
    Update({NewAttentionBt, ComebackAttentionBt, OpenEventBt, FirstChargingEventBt, LimitedPackageEventBt,
        Icon_ConnectHours_Event, StepPackageBt});
}

void ArrangementUi::UpdateEventBt(NeedUpdateEventBtFlags flags)
{
    using enum NeedUpdateEventBtFlags;
    static constexpr std::pair<NeedUpdateEventBtFlags, LobbyButtonDBId> buttons[] = {{special, ChargingEventBt},
        {firstChargingGiftBox, FirstChargingEventBt}, {newRubyBooster, NewUserCrystalBoosterEventBt},
        {highClassMercenary, NewHeroEventBt}, {rubyBooster, RubyBoosterEventBt}, {friends, FriendsBt},
        {packageLimittedEdition, LimitedPackageEventBt}};
    // Several flags can be set at once, and each one refreshes its own button.
    for (const auto& [flag, id] : buttons)
        if (int(flags) & int(flag))
            Update({id});
    IChargingEventsManager::Get().ResetFlags();
    Arrange();
}

void ArrangementUi::Arrange()
{
    size_t placed = 0;
    // Places only priorities from 1 to the number of mappers, and only the first active button of
    // each, so the table's priorities must be distinct and within that range.
    for (int priority = 1; priority <= int(_mappers.size()); priority++) {
        const auto next = std::ranges::find_if(_mappers, [priority](const DBIdToButtonMapper& mapper) {
            return mapper.priority == priority && mapper.button->GetObject().IsActiveSelf();
        });
        // A gap uses up no slot: active priorities 1, 3 and 4 take slots 0, 1 and 2. Once the
        // slots run out, further buttons stay where they are.
        if (next == _mappers.end() || placed == _slots.size())
            continue;
        next->button->GetObject().SetPosition(_slots[placed++]->GetPosition());
    }
    if (!_dimmer)
        return;
    const float count = float(placed);
    // The height grows up to 4 buttons and then stays as laid out. With a laid-out scale of 1, 2
    // buttons give 2 * 0.05 + 2 * 0.25 = 0.6 in height and 2 * 0.1 + 0.15 = 0.35 in width, and 4
    // give the full height of 1.
    const float height = placed > 4 ? fiexedScale.y : (4 - count) * 0.05f + count * 0.25f * fiexedScale.y;
    _dimmer->SetLocalScale({count * 0.1f * fiexedScale.x + 0.15f, height, fiexedScale.z});
}
