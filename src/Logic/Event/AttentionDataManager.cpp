/*
 * Keeps three kinds of attendance: the daily book with its sums, the board of new players and the
 * board of those who return. The first player status loads the reward tables, each status then
 * fills the books, and replies change them in place. Without a server this code also plays the
 * server's part: it begins the boards, counts their days and turns the page when a day ends.
 * Whatever changes a book here also asks for its red mark to be renewed.
 */
#include "Logic/Event/AttentionDataManager.h"

#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/PastTime.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Event/AttentionUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Player/PlayerUtil.h"
#include "Logic/TakeChanges.h"
#include "Ports/ICacheDataManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Protocol/OfflineAttendance.h"
#include "View/GUI/Attention/DailyAttentionBookUiParam.h"

#include <algorithm>
#include <utility>

DATA_MANAGER(AttentionDataManager)

static void Renew(RedMarkIndex mark) { IAttendanceBookRedMarkManager::Get().RequestRedMarkRenew(mark); }

// ---- Rewards ----

template<class Row> static std::map<int, std::vector<Row>> SortIntoBooks(const std::vector<Row>& rows)
{
    // The thousands of an id are the number of its book: 2003 / 1000 puts that row into book 2.
    // Sorting by id afterwards makes a row's place in the book follow its id.
    std::map<int, std::vector<Row>> books;
    for (const Row& row : rows)
        books[row._id / 1000].push_back(row);
    for (auto& [_, days] : books)
        std::ranges::stable_sort(days, {}, &Row::_id);
    return books;
}

void AttentionDataManager::LoadRewards()
{
    // Without a server both boards get the same rewards, and the tables of the cache are not
    // touched.
    if (FrontInfo::_offlineTest()) {
        _dailyRewards = SortIntoBooks(OfflineAttendance::MakeDays());
        _accRewards = SortIntoBooks(OfflineAttendance::MakeSums());
        _newUser.SetRewards(OfflineAttendance::MakeWelcome());
        return _comeback.SetRewards(OfflineAttendance::MakeWelcome());
    }
    ICacheDataManager& tables = ICacheDataManager::Get();
    _dailyRewards = SortIntoBooks(tables.attentionRewardDB());
    _accRewards = SortIntoBooks(tables.attentionAccRewardDB());
    _newUser.SetRewards(tables.newAttentionRewardDB());
    _comeback.SetRewards(tables.comebackAttentionRewardDB());
}

// The number of the day that a moment belongs to. Days of attendance begin at an hour of their own.
static int GetAttendanceDay(int64_t time)
{
    const int resetHour = IPlayerManager::Get().GetServerStatus().resetAttentionHour;
    // Moving the time back by the reset hour makes the day change at that hour. With 5, a moment
    // at 04:59 still belongs to the day before, and 05:00 begins the new one.
    return int(
        DateUtil::TimestampToServerDateTime(time - resetHour * TimeStampConst::Hour).GetMilliseconds() / TimeStampConst::Day);
}

// Two weeks to tick the seven days of a board.
static constexpr int64_t boardLasts = 2 * OfflineAttendance::daysOfWelcome * TimeStampConst::Day;

static std::shared_ptr<NewUserAttention> BeginBoard()
{
    const auto board = std::make_shared<NewUserAttention>();
    // -1 marks a day that is not ticked; UpdatePassable searches for it.
    board->attentionCheck.assign(OfflineAttendance::daysOfWelcome, -1);
    board->validTime = ClockManager::serverTime() + boardLasts;
    return board;
}

// Each day since the first one can be ticked.
static void CountDays(NewUserAttention& board)
{
    const int64_t now = ClockManager::serverTime();
    // A board stores only its end, so its beginning is always worked out as validTime -
    // boardLasts. The two must keep using the same length.
    if (ToPast(board.validTime - boardLasts) == 0)    // begun while the date was wrong
        board.validTime = now + boardLasts;
    // The first day counts as 1: begun on day 100 and seen on day 102, the board is at 3. The
    // clamp stops it at the last day, so late visitors can still tick what they missed.
    const int day = GetAttendanceDay(now) - GetAttendanceDay(board.validTime - boardLasts) + 1;
    board.cnt = std::clamp(day, 1, OfflineAttendance::daysOfWelcome);
}

// A new player has a board, and so has who returns after a month.
static void OfferBoards(PlayerStatus& player)
{
    constexpr int daysAway = 30;
    if (!player.newUserAttention) {
        player.newUserAttention = BeginBoard();
        GeneralOption::Get().createAccountTime = ClockManager::serverTime();
    }
    const int today = ClockManager::Get().GetDayNo(MiscDB::Get().resetDailyLimitHour());
    // A day number of 0 tells nothing about an absence. With 100 stored, day 130 is the first to
    // bring a comeback board.
    if (player.dailyQuestDayNo != 0 && today - player.dailyQuestDayNo >= daysAway)
        player.comebackAttention = BeginBoard();
    // The list copies the pointers, not the boards, so the days are counted in the player's own
    // status.
    for (const auto& board : {player.newUserAttention, player.comebackAttention})
        if (board)
            CountDays(*board);
}

// Without a server nobody else tells of the next day.
void AttentionDataManager::OnEverySeconds()
{
    if (!FrontInfo::_offlineTest())
        return;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // The board still holds the day it was last loaded with, so comparing it with the new count
    // shows when a day has passed. Ticks are reloaded and the mark renewed only then, not every
    // second.
    const auto turnPage = [](const std::shared_ptr<NewUserAttention>& status, Board& board, RedMarkIndex mark) {
        if (!status)
            return;
        CountDays(*status);
        if (status->cnt == board.info._curAttentionDay)
            return;
        board.Load(*status);
        Renew(mark);
    };
    turnPage(player.newUserAttention, _newUser, RedMarkIndex::attention_new);
    turnPage(player.comebackAttention, _comeback, RedMarkIndex::attention_comeback);
}

// The manager of the greetings is told of the player earlier than this one and asks for today's day.
void AttentionDataManager::InitiateNewUsrAttentionStatus(const NewUserAttention& status)
{
    // The status is const and belongs to the caller, so the days are counted in a copy.
    NewUserAttention board = status;
    if (FrontInfo::_offlineTest())
        CountDays(board);
    _newUser.Load(board);
}

template<class Row> static const std::vector<Row>& FindBook(const std::map<int, std::vector<Row>>& books, int number)
{
    // Static, because a reference to it is returned for a number that has no book.
    static const std::vector<Row> none;
    const auto found = books.find(number);
    return found == books.end() ? none : found->second;
}

const std::vector<AttentionRewardInfo>& AttentionDataManager::GetDailyAttentionRewardList() const
{
    return FindBook(_dailyRewards, _daily->groupNo);
}
const std::vector<AttentionAccRewardInfo>& AttentionDataManager::GetAccmulateAttentionRewardList() const
{
    return FindBook(_accRewards, _daily->groupNo);
}

// ---- The player's books ----

void AttentionDataManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    const bool isOffline = FrontInfo::_offlineTest();
    // This comes before all else, as the steps below look into the reward lists. Later logins keep
    // the tables that were read first.
    if (!std::exchange(_hasRewards, true))
        LoadRewards();
    // The id 1001 lies in book 1, so the sum to reach and the group agree.
    if (isOffline && !status->attention)
        status->attention = std::make_shared<AttentionStatus>(AttentionStatus{.doneAcc = 1001, .groupNo = 1});
    if (isOffline) {
        OfferBoards(*status);
        // OfferBoards has just made this board if it was missing, so the pointer is not null here.
        _newUser.Load(*status->newUserAttention);
        Renew(RedMarkIndex::attention_new);
    }
    if (status->attention) {
        // Shared with the player's status, not copied: what OnUnifiedChanged writes into _daily
        // later shows there too.
        _daily = status->attention;
        // IsAccActive looks for the row whose id is doneAcc. A 0 is therefore replaced by the id
        // of the first row, which an empty book cannot give.
        if (GetAccmulateAttentionRewardList().empty())
            QvDebug::Warning(Format("The attendance book {0} has no rewards.", _daily->groupNo));
        else if (_daily->doneAcc == 0)
            _daily->doneAcc = GetAccmulateAttentionRewardList()[0]._id;
        LogicEvents::onAttentionDataModified();
        Renew(RedMarkIndex::attention_daily);
        if (DailyAttentionUtil::HasRedMarkable())
            OpenDailyBook();
    }
    if (status->comebackAttention) {
        _comeback.Load(*status->comebackAttention);
        Renew(RedMarkIndex::attention_comeback);
    }
}

// At home, unless the player has declined within a day.
void AttentionDataManager::OpenDailyBook() const
{
    GeneralOption& option = GeneralOption::Get();
    const int64_t declined = option.dailyAttentionNoThanksTime;
    // A refusal with a time lapses after a day, and the lapse is saved at once. With a time of 0
    // the flag is left as it is.
    if (declined != 0 && ClockManager::serverTime() - ToPast(declined) >= TimeStampConst::Day) {
        option.dailyAttentionNoThanksFlag = false;
        option.dailyAttentionNoThanksTime = 0;
        option.Save();
    }
    if (!option.dailyAttentionNoThanksFlag)
        IHomeEventBroker::Get().ReserveEvent(
            HomeEventId::DailyAttentionBookUi, DailyAttentionBookUiParam::screen, DailyAttentionBookUiParam());
}

void AttentionDataManager::OnUnifiedChanged(const UnifiedChanged& changed)
{
    if (changed.attention) {
        TakeChanges(*_daily, *changed.attention);
        LogicEvents::onAttentionDataModified();
        Renew(RedMarkIndex::attention_daily);
    }
    if (changed.newUserAttention) {
        // Only the board's own copy is changed here, unlike the daily book, whose status is
        // shared.
        _newUser.Change(*changed.newUserAttention);
        PlayerUtil::NotifyNewUserAttendanceBookLocalPush();
        Renew(RedMarkIndex::attention_new);
    }
    if (changed.comebackAttention) {
        _comeback.Change(*changed.comebackAttention);
        Renew(RedMarkIndex::attention_comeback);
    }
}

bool AttentionDataManager::IsNextDay() const
{
    // Asks for a different day, not a later one, so a last check dated ahead of the clock counts
    // as well.
    return GetAttendanceDay(ClockManager::serverTime()) != GetAttendanceDay(_daily->lastCheckTime);
}

// Once every row of the book is taken there is no further point, even on a new day. The cast keeps
// the comparison signed.
bool AttentionDataManager::IsDailyPoint() const { return IsNextDay() && _daily->cnt < int(GetDailyAttentionRewardList().size()); }

bool AttentionDataManager::IsAccActive() const
{
    // Despite its name, doneAcc is used as the id of the sum to be claimed next. If that row asks
    // for 5 days, an accCnt of 4 gives false and 5 gives true. An id that is not in the book gives
    // false.
    const auto& rewards = GetAccmulateAttentionRewardList();
    const auto next = std::ranges::find(rewards, _daily->doneAcc, &AttentionAccRewardInfo::_id);
    return next != rewards.end() && _daily->accCnt >= next->cnt;
}

// ---- The boards ----

void AttentionDataManager::Board::SetRewards(std::vector<AttentionRewardBaseInfo> rows)
{
    rewards = std::move(rows);
    // The length of a board follows from its rewards, so Load does not touch it.
    info._maxAttentionDay = int(rewards.size());
}

void AttentionDataManager::Board::Load(const NewUserAttention& status)
{
    info._curAttentionDay = status.cnt;
    info._lastChkTime = status.lastCheckTime;
    info._attentionCheck = status.attentionCheck;
    info._evtValidTime = status.validTime;
    UpdatePassable();
}

void AttentionDataManager::Board::Change(const NewUserAttentionChange& change)
{
    // Each part of a change is optional, and what is absent keeps its value.
    if (change.cnt)
        info._curAttentionDay = change.cnt->now;
    if (change.lastCheckTime)
        info._lastChkTime = change.lastCheckTime->now;
    // An index outside the ticks is ignored, which also covers a change that comes before the
    // board was loaded.
    if (const auto& day = change.attentionCheck; day && day->idx >= 0 && day->idx < int(info._attentionCheck.size()))
        info._attentionCheck[size_t(day->idx)] = day->now;
    UpdatePassable();
}

// A day up to today that is not ticked yet.
void AttentionDataManager::Board::UpdatePassable()
{
    const auto& days = info._attentionCheck;
    // Only days that have begun are searched: at day 3 of 7 these are the indices 0 to 2. The
    // clamp keeps the end inside the ticks when the day is negative or larger than their number.
    const auto end = days.begin() + std::clamp(info._curAttentionDay, 0, int(days.size()));
    info._attentionPassable = std::find(days.begin(), end, -1) != end;
}
