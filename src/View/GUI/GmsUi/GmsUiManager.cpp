/*
 * Keeps the list of running notices and shows those that are due, one at a time, in a strip. Login
 * fills the list and starts the work; after that, pushes from the server add, change or delete
 * entries, and a tick each second looks for one to show. The client adds a notice of its own while
 * a guild war is open, known by _insertedGuildwarTickerUid, where 0 means none. _gmsUi tells
 * whether a strip is up, and _deferedServerTime is the time against which notices are checked.
 */
#include "View/GUI/GmsUi/GmsUiManager.h"

#include "DB/I18N.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/LogicEvents.h"
#include "Net/NetEventBroker.h"
#include "Net/NetResponseData.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/INetScreens.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/GmsUi/GmsUiParam.h"
#include "View/Util/ChatTexts.h"

#include <algorithm>
#include <random>
#include <utility>

COMPONENT(GmsUiManager)

void GmsUiManager::OnCreated()
{
    Instance = this;
    ContentReset::parts[ContentReset::Notices].Add<&GmsUiManager::ResetContent>(this);
}

void GmsUiManager::OnDestroyed()
{
    // The handlers are bound to this object, so they must be taken off before it goes.
    StopRunning();
    Instance = nullptr;
}

// ---- Notices that come and go ----

// The server's notices come anew with each login. The one about the guild war is the client's own and stays.
void GmsUiManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    // With no war notice held, uid 0, everything goes; otherwise all but that one.
    std::erase_if(_tickerList, [this](const TickerContext& held) {
        return _insertedGuildwarTickerUid == 0 || held.ticker->noticeUid != _insertedGuildwarTickerUid;
    });
    for (const auto& notice : status->tickerNoticeListStatus)
        AddTickerData(notice);
    StartRunning();
    _deferedServerTime = ClockManager::serverTime();
}

void GmsUiManager::ResetContent()
{
    _tickerList.clear();
    // The war notice went with the list, so its uid must go too, or UpdateGuildwarTicker would
    // never insert another.
    _insertedGuildwarTickerUid = 0;
    if (_gmsUi)
        _gmsUi->Close();
    StopRunning();
}

void GmsUiManager::StartRunning()
{
    // The exchange gives the old value, so a second login doesn't register the handlers twice.
    // StopRunning does the same in reverse and may be called when nothing runs.
    if (std::exchange(_isRunning, true))
        return;
    NetEventBroker::Add("ticker", IResponseProcess::Bind<&GmsUiManager::OnTickerHandler>(this));
    LogicEvents::onLazyUpdate.Add<&GmsUiManager::OnLazyUpdate>(this);
}

void GmsUiManager::StopRunning()
{
    if (!std::exchange(_isRunning, false))
        return;
    NetEventBroker::Remove("ticker", IResponseProcess::Bind<&GmsUiManager::OnTickerHandler>(this));
    LogicEvents::onLazyUpdate.Remove<&GmsUiManager::OnLazyUpdate>(this);
}

TickerContext* GmsUiManager::Find(int64_t noticeUid)
{
    // The pointer leads into the vector, so it is good only until the list next changes.
    const auto found =
        std::ranges::find_if(_tickerList, [=](const TickerContext& held) { return held.ticker->noticeUid == noticeUid; });
    return found == _tickerList.end() ? nullptr : &*found;
}

void GmsUiManager::OnTickerHandler(const NetResponseData& push)
{
    const auto ticker = push.ToObj<TickerProto>();
    DoProcessTicker(ticker.state, ticker.ticker);
}

void GmsUiManager::DoProcessTicker(std::string_view cmd, const std::shared_ptr<TickerNotice>& notice)
{
    if (!notice)
        return;
    TickerContext* held = Find(notice->noticeUid);
    // An add for a known uid is ignored, and so is a delete or change for an unknown one. A change
    // swaps the notice alone and leaves the rest of its context as it is.
    if (cmd == "noticeAdd" && !held)
        _tickerList.emplace_back(notice, ClockManager::serverTime());
    else if (cmd == "noticeDelete" && held)
        _tickerList.erase(_tickerList.begin() + (held - _tickerList.data()));
    else if (cmd == "noticeChanged" && held)
        held->ticker = notice;
}

// ---- Showing ----

void GmsUiManager::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        DoSchedule();
}

void GmsUiManager::DoSchedule()
{
    if (ISceneLoadingManager::Get().IsLoading() || INetScreens::Get().IsOnTitleScene())
        return;
    const bool isFighting = ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::BattleScene;
    // This comes before the test for a strip, so that a war notice can be withdrawn even while it
    // is being shown.
    if (IGuildManager::IsFilled() && !isFighting)
        UpdateGuildwarTicker();
    if (_gmsUi)
        return;
    // The pass both shows and removes. Once a strip is up, the remaining entries are kept
    // unchecked. A due notice that has no text opens none, so the pass goes on to the next. The
    // predicate must not change the list itself.
    std::erase_if(_tickerList, [this](TickerContext& held) {
        using enum TickerContext::CheckTimeResult;
        if (_gmsUi)    // the others wait for their turn
            return false;
        const auto due = held.ticker->forcedTermination ? HasExpired : held.CheckTime(_deferedServerTime);
        if (due == ItsFireTime)
            ActiveTickerUi(*held.ticker);
        return due == HasExpired;
    });
    // The time moves on only after a pass that leaves no strip up. If one opens, it stands still
    // until then, so those that waited are checked against the same time and don't miss their
    // turn.
    if (!_gmsUi)
        _deferedServerTime = ClockManager::serverTime();
}

// A notice without a text in the player's language counts as shown.
void GmsUiManager::ActiveTickerUi(const TickerNotice& notice)
{
    const std::string text = notice.body ? UiUtil::GetLocalString(*notice.body) : std::string();
    if (text.empty())
        return;
    // Kept so that RemoveGuildwarTicker can tell whether the strip is showing the war notice.
    _shownTickerUid = notice.noticeUid;
    _gmsUi = GuiManager::Get().LoadStaticUi(UiId::GMSNoticeUi, GmsUiParam{.text = text, .tickerId = notice.noticeUid});
}

// ---- The guild war ----

static std::shared_ptr<TickerNotice> MakeWarNotice(int64_t timeLeft)
{
    // In milliseconds. With an hour left, the notice begins in 10 seconds and ends 55 minutes
    // after that, which is 4 minutes 50 seconds before the war does.
    constexpr int64_t delay = 10'000, quietAtTheEnd = 300'000;
    const auto notice = std::make_shared<TickerNotice>();
    // The mask keeps the number from being negative, and the lower bound of 1 keeps it off 0,
    // which stands for no war notice.
    notice->noticeUid = std::max(1, int(std::random_device()() & 0x7fffffff));
    notice->beginTime = ClockManager::serverTime() + delay;
    notice->endTime = notice->beginTime + timeLeft - quietAtTheEnd;
    notice->repeatMin = 10;
    notice->repeatCnt = 12;
    notice->body = std::make_shared<NoticeBody>();
    const std::string hours = DateUtil::GetGuildBattleFieldTime(IGuildManager::Get().status().gwarTime);
    UiUtil::SetLocalString(*notice->body, Tr("연맹전_티커", hours));
    return notice;
}

void GmsUiManager::UpdateGuildwarTicker()
{
    const auto [time, isOpen, deltaRound] = GuildwarUtil::GetGuildWarRemainTime();
    const bool mayJoin = !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_War);
    // A closed war and a locked one both count as no time left, so either withdraws the notice.
    const int64_t timeLeft = isOpen && mayJoin ? time.GetTotalMilliseconds() : 0;
    // The uid doubles as a flag: the notice is made once and not again at each tick.
    if (timeLeft > 0 && _insertedGuildwarTickerUid == 0) {
        const auto notice = MakeWarNotice(timeLeft);
        _insertedGuildwarTickerUid = notice->noticeUid;
        AddTickerData(notice);
    } else if (timeLeft == 0 && _insertedGuildwarTickerUid != 0) {
        RemoveGuildwarTicker();
        // Cleared only after the removal, which needs the uid to find the notice and its strip.
        _insertedGuildwarTickerUid = 0;
    }
}

void GmsUiManager::RemoveGuildwarTicker()
{
    if (_insertedGuildwarTickerUid == 0)
        return;
    std::erase_if(
        _tickerList, [this](const TickerContext& held) { return held.ticker->noticeUid == _insertedGuildwarTickerUid; });
    // Taking the notice off the list doesn't stop its strip. One that shows another notice runs
    // on.
    if (_gmsUi && _shownTickerUid == _insertedGuildwarTickerUid)
        _gmsUi->Close();
}
