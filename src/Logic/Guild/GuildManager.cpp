/*
 * Keeps all that the player knows of his guild: its status and members, his own record,
 * attendance, donations, training and lending slots, shop bonuses and red marks. A player status
 * fills in his part and a full guild status replaces the shared one. After that, unified changes
 * and notices go through OnGuildChange, which writes just the fields that came. Two day changes
 * are tracked: UpdateAttentionReset clears the attendance and BeginDay clears the day's donations.
 * The one-second tick does the attendance reset first and then sets the red marks from the result.
 */
#include "Logic/Guild/GuildManager.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/GetGuildStatusResult.h"
#include "Entity/GuildNoti.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/BitFlags.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Platform/Achievements.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "View/GUI/GmsUi/GmsUiParam.h"
#include "View/GUI/Guild/GuildNobilityLvUpPopupUiParam.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(GuildManager)

static constexpr int trainingSlotCount = 5;

// The status and the own record exist from the start and are never set to null here, so the
// methods below use them without a check.
GuildManager::GuildManager()
    : EntityDataManager(DataKeeper::GuildManager),
      _status(std::make_shared<GuildStatus>()),
      _self(std::make_shared<GuildMember>())
{
    // Each slot holds a value from the start, which is why later code may reach into the optionals
    // without testing them.
    _trainingCenterInfo.slotInfo.assign(trainingSlotCount, TrainingSlotInfo());
    if (FrontInfo::_offlineTest())
        InitOffline();
}

std::string GuildManager::guildName() const { return isJoined() ? _status->name : Tr("왕국없음"); }

// Gives a pointer to the entry itself, or null. It must not be used after the list has grown or
// lost entries.
template<class List, class Key, class Value> static auto* FindBy(List& list, Key key, const Value& value)
{
    const auto found = std::ranges::find(list, value, key);
    return found == list.end() ? nullptr : &*found;
}

// A place in a list, when there is one. The server counts them, too.
template<class List> static auto* At(List& list, int index, std::string_view what)
{
    // A bad index is logged and gives null, and callers then skip that one change and go on with
    // the rest.
    if (index >= 0 && size_t(index) < list.size())
        return &list[index];
    QvDebug::Warning(Format("The guild has no {0} {1}.", what, index));
    // The cast gives both returns the same type, which the deduced return type needs.
    return static_cast<typename List::value_type*>(nullptr);
}

// ---- After a login ----

void GuildManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // The hour comes first, because the day number below is counted from it.
    _attentionResetHour = IPlayerManager::Get().GetServerStatus().resetAttentionHour;
    // The day is noted at login, so that the next UpdateAttentionReset does not take the fresh
    // counts for yesterday's and clear them.
    if (ClockManager::Instance)
        _attentionDayNo = ClockManager::Get().GetDayNo(_attentionResetHour);
    if (status->guild)
        TakeStatusOfPlayer(*status->guild);
    else if (isJoined() && !FrontInfo::_offlineTest())    // he was removed while he was away
        LeaveGuild();
    if (FrontInfo::_offlineTest())
        TakeOfflinePlayer(*status);
    if (status->guildTowerAchievementListStatus)
        _towerAchievements = status->guildTowerAchievementListStatus->quests;
}

void GuildManager::TakeStatusOfPlayer(const PlayerGuild& guild)
{
    _own = guild;
    _totalTowerPnt = guild.totalTowerPnt;
    // The own record may also stand in the member list, and then these values show there too.
    _self->job = guild.job;
    _self->pnt = guild.pnt;
    _self->nobility = guild.nobility;

    _status->id = guild.id;
    _status->nationId = guild.nationId;
    _status->gwarTime = guild.gwarTime;
    _status->name = guild.name;
    _status->badgeUnits = guild.badgeUnits;
    _status->league = guild.league;
    _status->lv = guild.lv;
    _status->gwarRoundCount = guild.gwarRoundCount;
    _status->gwarTier = guild.gwarTier;
    _status->gwarRank = guild.gwarRank;
    for (const PlayerGuildNobilityBonus& bonus : guild.nobilityBonuses) {
        // A login brings the time of a bonus and the full guild status brings its count; both meet
        // in one entry by product id.
        NobleShopBonusInfo& info = _nobleShopBonusInfos[bonus.productId];
        info.productID = bonus.productId;
        info.remainTime = ToPast(bonus.lastTime);
    }
}

void GuildManager::OnGuildStatus(const GetGuildStatusResult& result)
{
    _status = result.status;
    _hasFullGuildStatus = true;
    // If the change in the same result has a day number, that one counts and this one is left out.
    // A day number below 1 means none was given.
    const bool isDayHandled = result.changed && result.changed->guild && result.changed->guild->dayNo;
    if (!isDayHandled && _status->dayNo >= 1)
        BeginDay(_status->dayNo);
    // Missing settings go back to the defaults here, whereas OnGuildChange leaves them as they
    // are.
    _setting = result.settingStatus ? *result.settingStatus : GuildSettingStatus();
    // Both checks just log; the status is used either way.
    if (_status->members.empty())
        QvDebug::Error("g.member.cur > 0");
    else if (int(_status->members.size()) > _status->size)
        QvDebug::Error("g.member.max >= g.member.cur");

    // The new status has new member records. Without this search _self would remain an old one,
    // and later changes to it would not show in the list.
    FindSelfAndLeader(IPlayerManager::Get().GetPlayerData());
    for (const GuildNobilityBonus& bonus : _status->nobilityBonuses) {
        NobleShopBonusInfo& info = _nobleShopBonusInfos[bonus.productId];
        info.productID = bonus.productId;
        info.remainCount = bonus.remainCnt;
    }
}

// Others may have taken his name.
void GuildManager::FindSelfAndLeader(const PlayerStatus& player)
{
    // The number is tried first and the name serves when no member has it. If neither is found,
    // the record held so far stays.
    const auto* self = FindBy(_status->members, &GuildMember::uid, player.playerNo);
    if (!self)
        self = FindBy(_status->members, &GuildMember::name, player.name);
    if (self)
        _self = *self;
    if (const auto* leader = FindBy(_status->members, &GuildMember::job, int(GuildJobType::LEADER)))
        _leader = *leader;
}

// ---- Changes ----

void GuildManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    // These quests come apart from the guild's change and are handled even when there is none.
    if (changed.guildTowerAchievements)
        QuestUtil::ModifyQuestList(_towerAchievements, *changed.guildTowerAchievements);
    if (!changed.guild)
        return;
    OnGuildChange(*changed.guild);
    // A change that carries a name is reported as joining.
    if (!changed.guild->name.empty())
        ReportDeed(Deed::JoinedKingdom);
}

// This and the overloads below write a value when the change has one and otherwise leave it alone.
// The conversion lets a plain number fill a field of another type.
template<class T, class Change> static void Take(T& value, const std::optional<Change>& change)
{
    if (change)
        value = T(change->now);
}
// A list that came replaces the whole old one, even when it is empty.
template<class T> static void Take(std::vector<T>& list, const std::optional<std::vector<T>>& change)
{
    if (change)
        list = *change;
}
// An empty text means no change, so a text can be emptied only directly, as LeaveGuild does with
// the name.
static void Take(std::string& text, const std::string& change)
{
    if (!change.empty())
        text = change;
}
// Donations are matched by sheet id, and one not yet in the list is added. The change holds the
// new amount, not the difference: with 5 held, a change to 8 gives 8.
static void Take(std::vector<TowerDonation>& donations, const std::vector<TowerDonationChange>& changes)
{
    for (const TowerDonationChange& change : changes) {
        TowerDonation* donation = FindBy(donations, &TowerDonation::sheetId, change.sheetId);
        if (!donation)
            donation = &donations.emplace_back(TowerDonation{.sheetId = change.sheetId});
        Take(donation->quantity, change.quantity);
    }
}

void GuildManager::OnGuildChange(const GuildChange& change)
{
    UpdateAttentionReset();    // a new day's count may be below yesterday's
    Take(_status->id, change.id);
    // An id of zero means that he is out of the guild. The rest of the change is then ignored,
    // since it would fill the cleared state again.
    if (change.id && change.id->now == 0) {
        if (FrontInfo::_offlineTest()) {    // a server tells it with the next login
            _own.joinTime = ClockManager::serverTime();
            _own.totalTowerDonation.clear();
            _totalTowerPnt = 0;
        }
        return LeaveGuild();
    }

    Take(_status->name, change.name);
    if (change.nobility)
        TakeNobility(change.nobility->now);
    Take(_self->pnt, change.pnt);
    for (const IntChangeIndexed& points : change.todayPnts)
        if (int* today = At(_own.todayPnts, points.idx, "source of points"))
            *today = points.now;
    Take(_self->job, change.job);
    Take(_status->badgeUnits, change.badgeUnits);
    Take(_status->league, change.league);
    Take(_status->lv, change.lv);

    Take(_status->notice, change.notice);
    Take(_setting.joinType, change.joinType);
    Take(_setting.intro, change.intro);
    Take(_setting.tendency, change.tendency);
    Take(_setting.lvLimit, change.lvLimit);

    Take(_status->nationId, change.nationId);
    Take(_status->gwarTime, change.gwarTime);
    Take(_status->gwarRank, change.gwarRank);
    Take(_status->gwarTier, change.gwarTier);
    Take(_status->gwarRoundCount, change.gwarRoundCount);

    Take(_own.joinTime, change.joinTime);
    // Within a day the count can only rise, so a late message does no harm: with 12 held, a change
    // to 10 leaves 12.
    if (change.attentionCnt)
        _status->attentionCnt = std::max(_status->attentionCnt, change.attentionCnt->now);
    Take(_own.lastAttentionDayNo, change.lastAttentionDayNo);
    Take(_own.acceptedAttentionRewardIdxes, change.acceptedAttentionRewardIdxes);

    if (change.nobilityBonus)
        TakeNobleShopBonus(*change.nobilityBonus);
    for (const RentCharacterChange& rent : change.rents)
        if (RentCharacter* slot = At(_own.rents, rent.idx, "lending slot")) {
            *slot = {.charNo = slot->charNo, .rentTime = slot->rentTime};
            Take(slot->charNo, rent.charNo);
            Take(slot->rentTime, rent.rentTime);
        }
    TakeTraining(change.trainingCenterRegResult.get());
    TakeTraining(change.trainingCenterChangeResult.get());
    TakeTowers(change.towers);
    Take(_own.curTowerDonation, change.curTowerDonation);
    Take(_own.totalTowerDonation, change.totalTowerDonation);
    // This must come before the total is taken, for the growth is the difference: from 100 to 130
    // it is 30.
    if (change.totalTowerPnt && FrontInfo::_offlineTest())
        GrowOffline(change.totalTowerPnt->now - _totalTowerPnt);
    Take(_totalTowerPnt, change.totalTowerPnt);
    if (change.dayNo)
        BeginDay(change.dayNo->now);
}

// The status object is kept and cleared field by field, so whoever holds it sees the change as
// well.
void GuildManager::LeaveGuild()
{
    _status->id = 0;
    _status->name.clear();
    _self = std::make_shared<GuildMember>(*_self);    // the old one may still be shown in a list
    _self->nobility = GuildNobilityType::KNIGHT;
    _self->pnt = _self->job = 0;
    _status->badgeUnits = {1, 1000, 0, 0};
    _status->league = _status->lv = 0;
    _status->attentionCnt = 0;
    _status->gwarTime = GuildWarTimeType::GuildWarTimeTypeNone;
    _status->members.clear();
    _status->towers.clear();
    // The slots are emptied but their number stays, so the indexes of later changes still fit.
    std::ranges::fill(_own.rents, RentCharacter());
    // The member list is gone, so the full status has to come again.
    _hasFullGuildStatus = false;
}

void GuildManager::TakeNobility(int nobility)
{
    _self->nobility = nobility;
    IHomeEventBroker::Get().ReserveEvent(
        HomeEventId::GuildNobilityLvUp, UiId::GuildNobilityLvUpPopupUi, GuildNobilityLvUpPopupUiParam{.nowLv1B = nobility});
}

void GuildManager::TakeTraining(const TrainingCenterRegCharacterResult* result)
{
    if (!result)
        return;
    if (auto* slot = At(_trainingCenterInfo.slotInfo, result->slotNum, "training slot")) {
        // The time starts anew when another hero takes the slot. The comparison must therefore
        // stand before the id is overwritten.
        if ((*slot)->characterId != result->characterId)
            (*slot)->time = ClockManager::serverTime();
        (*slot)->slotNum = result->slotNum;
        (*slot)->characterId = result->characterId;
        (*slot)->sheetId = result->sheetId;
    }
}

void GuildManager::TakeTowers(const std::vector<GuildTowerChange>& towers)
{
    for (const GuildTowerChange& change : towers) {
        GuildTower* tower = FindBy(_status->towers, &GuildTower::type, change.type);
        // A tower not seen before starts with the sheet id of its type times 100: type 3 gives
        // 300. A sheet id in the change then replaces it.
        if (!tower)
            tower = &_status->towers.emplace_back(GuildTower{.type = change.type, .sheetId = change.type * 100});
        Take(tower->donatePnt, change.donatePnt);
        Take(tower->sheetId, change.sheetId);
    }
}

// With a name it is news: that member bought something, and everybody gets a share.
void GuildManager::TakeNobleShopBonus(const GuildNobilityBonusChange& bonus)
{
    if (!bonus.name.empty()) {
        // The notice of an earlier purchase is closed first, so that the new text can take its
        // place.
        IScreens::Get().CloseUi(UiId::GuildNobleShopNotiUi);
        const ShopProducts products = IPlayerManager::Get().GetPlayerData().productsInNobilityShop;
        // For a product missing from the player's shop there is no notice, but the bonus below is
        // still counted.
        if (const auto* product = FindBy(products, &ShopProduct::_id, bonus.productId))
            IScreens::Get().LoadStaticUi(UiId::GuildNobleShopNotiUi,
                GmsUiParam{.text = Tr("특별상점_티커", PlayerText::ToPlain(bonus.name), (*product)->title)});
    }
    NobleShopBonusInfo& info = _nobleShopBonusInfos[bonus.productId];
    info.productID = bonus.productId;
    Take(info.remainCount, bonus.remainCnt);
}

void GuildManager::OnNobleShopBonusTaken(int productId)
{
    // A product without an entry is passed over, and no entry is made for it. The time set here
    // starts the pause that IsExistNobleShopBonus waits for.
    if (const auto info = _nobleShopBonusInfos.find(productId); info != _nobleShopBonusInfos.end())
        info->second.remainTime = ClockManager::serverTime();
}

void GuildManager::BeginDay(int dayNo)
{
    // The exchange stores the new day and gives back the old one, so repeated calls for the same
    // day do not clear the donations again.
    if (std::exchange(_own.dayNo, dayNo) == dayNo)
        return;
    _own.curTowerDonation.clear();
    if (FrontInfo::_offlineTest())
        BeginOfflineDay();
}

void GuildManager::OnGuildNotice(const GuildNoti& noti)
{
    auto& members = _status->members;
    // An empty list means that no full status is held, and a single member added to it would look
    // like the whole guild.
    if (!members.empty()) {
        if (noti.joinMember) {
            QvDebug::Log("g_noti.noti.joinMember : " + noti.joinMember->name);
            // His own record is not added, and neither is a member who is already in the list.
            if (noti.joinMember->uid != _self->uid && !FindBy(members, &GuildMember::uid, noti.joinMember->uid))
                members.push_back(noti.joinMember);
        }
        const auto remove = [&](auto key, const auto& value) {
            if (const auto gone = std::ranges::find(members, value, key); gone != members.end())
                members.erase(gone);
        };
        // The number decides who leaves; the name is used when the number is zero.
        if (noti.terminateMemberUid) {
            QvDebug::Log(Format("g_noti.noti.terminateMemberId : {0}", noti.terminateMemberUid));
            remove(&GuildMember::uid, noti.terminateMemberUid);
        } else if (!noti.terminateMemberName.empty()) {
            QvDebug::Log("g_noti.noti.terminateMemberName : " + noti.terminateMemberName);
            remove(&GuildMember::name, noti.terminateMemberName);
        }
    }
    // The notice is itself a guild change, so its other fields take the same way as any other.
    // Listeners are told last, when the state is complete.
    OnGuildChange(noti);
    LogicEvents::onGuildModified();
}

void GuildManager::RemoveMemberManually(const std::shared_ptr<GuildMember>& member)
{
    std::erase_if(_status->members, [&](const auto& one) { return one->uid == member->uid; });    // a new status has new records
}

// ---- Donations ----

static int64_t QuantityOf(const std::vector<TowerDonation>& donations, int itemId)
{
    const TowerDonation* donation = FindBy(donations, &TowerDonation::sheetId, itemId);
    return donation ? donation->quantity : 0;
}
int64_t GuildManager::GetCurrentDonationQuantity(int itemId) const { return QuantityOf(_own.curTowerDonation, itemId); }
int64_t GuildManager::GetTotalDonationQuantity(int itemId) const { return QuantityOf(_own.totalTowerDonation, itemId); }

bool GuildManager::IsTowerDonationNever() const
{
    // The list holds the current day's donations and BeginDay empties it, so the answer can become
    // true again each day, provided that some tower can take a donation.
    return _own.curTowerDonation.empty() && std::ranges::any_of(MiscDB::Get().sortTower(), GuildUtil::CanDonateForTower);
}

// ---- Heroes in training, heroes that are lent ----

void GuildManager::OnTrainingCenterInfo(const TrainingCenterInfo& info)
{
    OnTrainingHelpCounts(info.helpSendCount, info.helpReceiveCount);
    // The slot's own number decides its place, not its position in this list. Entries without a
    // value leave the slot held here as it was.
    for (const std::optional<TrainingSlotInfo>& slot : info.slotInfo)
        if (slot)
            if (auto* own = At(_trainingCenterInfo.slotInfo, slot->slotNum, "training slot"))
                *own = slot;
}

void GuildManager::OnTrainingHelpCounts(int sent, int received)
{
    _trainingCenterInfo.helpSendCount = sent;
    _trainingCenterInfo.helpReceiveCount = received;
}

bool GuildManager::IsTrainingEmptySlot() const
{
    const auto& slots = _trainingCenterInfo.slotInfo;
    // The open slots are the first ones, and their number is limited to those held: with 3 open of
    // 5, the last two are not looked at.
    const int open = std::min(GuildUtil::GetGrowthSlotCount(), int(slots.size()));
    return std::any_of(slots.begin(), slots.begin() + open, [](const auto& slot) { return slot->characterId == 0; });
}

bool GuildManager::IsExistEmptyLendSlot() const
{
    // The nobility serves as the number of open lending slots: at 2, the first two are checked. If
    // fewer slots are held than that, the answer is no, which also keeps the range below within
    // the list.
    const int open = _self->nobility;
    return isJoined() && open >= 0 && int(_own.rents.size()) >= open
        && std::any_of(_own.rents.begin(), _own.rents.begin() + open, [](const auto& slot) { return slot.charNo == 0; });
}

// ---- Attendance. Its day begins at an hour of its own. ----

void GuildManager::UpdateAttentionReset()
{
    if (!ClockManager::Instance)
        return;
    const int today = ClockManager::Get().GetDayNo(_attentionResetHour);
    // The new day is stored at once, so the clearing below happens a single time for it, although
    // the tick calls this each second.
    if (std::exchange(_attentionDayNo, today) == today)
        return;
    _own.lastAttentionDayNo = 0;
    _status->attentionCnt = 0;
    // The marks are set to zero rather than removed, because IsAttentionRewardPossible looks no
    // further than this list is long.
    std::ranges::fill(_own.acceptedAttentionRewardIdxes, 0);
    // With a server the day number comes in its messages; without one this is where the new day
    // begins.
    if (FrontInfo::_offlineTest())
        BeginDay(today);
}

bool GuildManager::HasAttendedToday() const
{
    // A day number of 0 means no attendance, so it is ruled out before the days are compared.
    return isJoined() && _own.lastAttentionDayNo != 0 && ClockManager::Instance
        && _own.lastAttentionDayNo == ClockManager::Get().GetDayNo(_attentionResetHour);
}

bool GuildManager::IsAttentionRewardPossible() const
{
    if (_status->attentionCnt <= 0)
        return false;
    const auto& taken = _own.acceptedAttentionRewardIdxes;
    const auto& needed = MiscDB::Get().guildAttentionCount();
    // The loop ends at the first step above the count, so the steps must be in rising order. With
    // steps 5, 10, 20, a count of 12 and only the first taken, the second gives true.
    for (size_t i = 0; i < std::min(needed.size(), taken.size()) && needed[i] <= _status->attentionCnt; i++)
        if (taken[i] == 0)
            return true;
    return false;
}

// The day of joining ends at the reset hour of the next date.
bool GuildManager::IsJoinToday()
{
    // Once the day is over the flag stays false, and later calls end here without any date work.
    if (!_isJoinTodayUpdate)
        return false;
    // With a reset hour of 5, someone who joined on the 3rd at 15:00 counts as new until the 4th
    // at 05:00.
    const DateTime end = DateUtil::TimestampToServerDateTime(joinTime()).GetDate() + TimeSpanConst::OneDay
        + TimeSpan::FromMilliseconds(_attentionResetHour * DateUtil::HourInMillisec);
    _isJoinTodayUpdate = DateUtil::TimestampToServerDateTime(ClockManager::serverTime()) <= end;
    return _isJoinTodayUpdate;
}

TimeSpan GuildManager::GetRemainingAttentionResetTime() const
{
    if (!ClockManager::Instance)
        return {};
    // Shifting the time back by the reset hour makes the attendance day start at midnight. With a
    // reset at 5, 03:00 becomes 22:00 of the day before, and 2 hours remain.
    const DateTime now =
        ClockManager::TimestampToServerDateTime(ClockManager::serverTime() - _attentionResetHour * DateUtil::HourInMillisec);
    return now.GetDate() + TimeSpanConst::OneDay - now;
}

bool GuildManager::IsExistNobleShopBonus() const
{
    // Despite its name, remainTime holds a moment in the past, and more than 30 minutes must have
    // gone by since then.
    constexpr int64_t pause = 30 * DateUtil::MinuteInMillisec;
    return isJoined() && std::ranges::any_of(_nobleShopBonusInfos, [](const auto& entry) {
        return entry.second.remainCount > 0 && ClockManager::serverTime() - entry.second.remainTime > pause;
    });
}

// ---- Red marks ----

using enum RedMarkIndex;

void GuildManager::OnEverySeconds()
{
    // The reset comes first, so that no mark is set from yesterday's attendance.
    UpdateAttentionReset();
    UpdateRedmark(guild_visibleAttention, IsRedMarkVisibleAttention());
    UpdateRedmark(guild_existNobleShopBonus, IsExistNobleShopBonus());
    UpdateRedmark(guild_existEmptyLendSlot, IsExistEmptyLendSlot());
}

bool GuildManager::IsRedMarkVisibleAttention()
{
    // The mark stands for two things: he can still attend, or a reward for the guild's attendance
    // waits.
    return GuildUtil::CanUseAttentionContent() && (IsAttentionPossible() || IsAttentionRewardPossible());
}

bool GuildManager::HasRedMark() const { return _redmarkFlags != 0; }

void GuildManager::UpdateRedmark(RedMarkIndex index, bool hasRedmark)
{
    // While the guild button is locked no mark is lit, whatever the state says.
    const bool isLit = hasRedmark && !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Guild);
    // The enum's value is the bit's position, so a mark's number must fit into the flags.
    isLit ? LongBitFlags::SetFlagIndex(_redmarkFlags, int(index)) : LongBitFlags::ClearFlagIndex(_redmarkFlags, int(index));
    const auto tell = [this](RedMarkIndex about, bool state) {
        // The loop goes over a copy, so a listener that removes itself while it is told does not
        // upset it.
        if (const auto listeners = _listeners.find(about); listeners != _listeners.end())
            for (IRedmarkable* listener : std::vector(listeners->second))
                listener->SetRedmark(about, state);
    };
    tell(index, isLit);
    // The group's mark is lit while any flag is set, so it is told after the flag above has
    // changed.
    tell(guildGroup, HasRedMark());
}

void GuildManager::RemoveRedmarkListener(RedMarkIndex index, IRedmarkable& listener)
{
    // Listeners are held as plain pointers and compared by address, so each must be removed before
    // it is destroyed. Removing one that is not in the list does nothing.
    auto& listeners = _listeners[index];
    if (const auto found = std::ranges::find(listeners, &listener); found != listeners.end())
        listeners.erase(found);
}
