/*
 * Compares the day number stored for each content with today's, counted from that content's reset
 * hour, and asks the server for a reset when they differ. Most checks go through ResetIf, which
 * either sends the request or answers false at once. The guild check instead confirms the day with
 * a ping and then fetches the guild's status. The lost tower is only compared, and
 * BeginDaysForOffline fills in missing day numbers.
 */
#include "Logic/Player/ContentResetUtil.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameConst.h"
#include "Net/Outcome.h"
#include "Ports/IArenaDataManager.h"
#include "Ports/IAttentionDataManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/ILostTowerManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/AccountCommands.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/QuestCommands.h"

#include <utility>

using namespace ContentResetUtil;

namespace {
    const PlayerStatus& Player_() { return IPlayerManager::Get().GetPlayerData(); }

    int Today(const MiscParam<int>& resetHour) { return ClockManager::Get().GetDayNo(resetHour()); }

    // 0: not known yet.
    bool HasDayChanged(int today, int stored) { return today != stored && today != 0 && stored != 0; }

    void SendResetRequest(std::string_view path, OnReset onEnd)
    {
        // Shared, so that copies of the reply handler still refer to one Outcome and onEnd has a
        // single owner.
        const auto answer = std::make_shared<Outcome>(std::move(onEnd));
        NetSend(NetDailyReset(path), [answer](const DefaultResult& result) {
            // Either sign counts as a reset: the warning that content was reset, or a reported
            // change.
            answer->Tell(result.warning == WarningCode::ResetContent || result.changed);
        });
    }

    // With an unchanged day onEnd runs before this returns, so callers must be ready for an answer
    // during their own call.
    void ResetIf(bool hasDayChanged, std::string_view path, OnReset onEnd)
    {
        if (hasDayChanged)
            SendResetRequest(path, std::move(onEnd));
        else
            onEnd(false);
    }

    // Two stored numbers are compared, the content's own and that of the entrance fees, and one
    // difference is enough. With today 120, content 120 and fees 119 the day has changed; with
    // content 0 and fees 120 it has not. A missing fee list counts as 0.
    bool HasArenaDayChanged(int contentDayNo)
    {
        const int today = Today(MiscDB::Get().resetArenaHour);
        const auto& fees = Player_().entranceFeeListStatus;
        return HasDayChanged(today, contentDayNo) || HasDayChanged(today, fees ? fees->dayNo : 0);
    }

    void CheckArenaDay(int contentDayNo, bool resetServer, OnChecked onEnd)
    {
        // Decided before the request and passed on as it was. A changed day thus gives true and
        // false when resetServer is off or the server reset nothing.
        const bool hasChanged = HasArenaDayChanged(contentDayNo);
        ResetIf(hasChanged && resetServer, RestUri2::DailyResetArena,
            [hasChanged, onEnd = std::move(onEnd)](bool hasReset) { onEnd(hasChanged, hasReset); });
    }
}

// ---- Missions ----

void ContentResetUtil::CheckDailyMissionReset(OnReset onEnd)
{
    // With 41 stored and 42 today a request goes out; with 0 stored the answer is false.
    const bool hasChanged = HasDayChanged(Today(MiscDB::Get().resetDailyLimitHour), Player_().dailyQuestDayNo);
    ResetIf(hasChanged, RestUri2::DailyResetDailyQuest, std::move(onEnd));
}

void ContentResetUtil::CheckDailyMissionResetWithResetMsg(OnReset onEnd)
{
    CheckDailyMissionReset([onEnd = std::move(onEnd)](bool hasReset) {
        // After a reset the caller hears of it only once the player has closed the message.
        if (hasReset)
            INetScreens::Get().ShowSystemMsgBox({.text = Tr("초기화_알림"), .onClosed = [onEnd](bool) { onEnd(true); }});
        else
            onEnd(false);
    });
}

void ContentResetUtil::CheckGwarDailyMissionReset(OnReset onEnd)
{
    // This day is counted by GetDayNo_WithKor, so the stored number may only be compared with that
    // count, not with the one from Today.
    const int today = ClockManager::Get().GetDayNo_WithKor(MiscDB::Get().resetGwarDailyQuestHour());
    ResetIf(HasDayChanged(today, Player_().gwarDailyQuestDayNo), RestUri2::DailyResetGwarDailyQuest, std::move(onEnd));
}

void ContentResetUtil::CheckDailyAttentionBookReset(OnReset onEnd)
{
    const IAttentionDataManager& book = IAttentionDataManager::Get();
    const bool isFull = book.GetAccAttentionCount() >= GameConst::attentionMaxCnt;
    ResetIf(isFull && book.IsNextDay(), RestUri2::DailyResetGuild, std::move(onEnd));
}

// ---- Arena, raids, tower ----

void ContentResetUtil::CheckArenaReset(OnReset onEnd)
{
    ResetIf(HasArenaDayChanged(IArenaDataManager::Get().GetArenaDayNo()), RestUri2::DailyResetArena, std::move(onEnd));
}

void ContentResetUtil::CheckArenaReset(bool resetServer, OnChecked onEnd)
{
    CheckArenaDay(IArenaDataManager::Get().GetArenaDayNo(), resetServer, std::move(onEnd));
}

void ContentResetUtil::CheckRaidReset(bool resetServer, OnChecked onEnd)
{
    // Raids bring only their own stored day. The reset hour, the fee list and the request are the
    // arena's.
    CheckArenaDay(IWorldRaidManager::Get().dayNo(), resetServer, std::move(onEnd));
}

bool ContentResetUtil::CheckLostTowerReset()
{
    return HasDayChanged(Today(MiscDB::Get().resetLostTowerHour), ILostTowerManager::Get().GetDayNo());
}

// ---- The guild ----

static bool HasGuildDayChanged()
{
    return IGuildManager::Get().isJoined() && HasDayChanged(Today(MiscDB::Get().guildResetHour), IGuildManager::Get().dayNo());
}

static void FetchGuild(const std::shared_ptr<Outcome>& answer)
{
    NetSend(
        NetGuildGetInfo(), [answer](const GetGuildStatusResult&) { answer->Tell(true); },
        [answer](const NetError& error) {
            // The server says the player is in no guild. He is told here, and the error is
            // returned as Discard; other errors return None. In both cases the answer is false.
            const bool hasLeft = error.code == ErrorCode::JoinGuildFirst;
            if (hasLeft)
                INetScreens::Get().ShowSystemMsgBox({.text = Tr("먼저_연맹에_가입해야_합니다")});
            answer->Tell(false);
            return hasLeft ? NetErrorResult::Discard : NetErrorResult::None;
        });
}

// The reply to the ping sets the clock, which may have been wrong. Another request may take its place; the day has changed all the same.
void ContentResetUtil::CheckGuildReset(OnReset onEnd)
{
    // A first look by the clock as it stands, which spares the ping when the day seems unchanged.
    if (!HasGuildDayChanged())
        return onEnd(false);
    const auto answer = std::make_shared<Outcome>(std::move(onEnd));
    // The bool is ignored, since the outcome of the ping does not matter here: the day is compared
    // again with the clock as it is now, and only a day that still differs fetches the guild.
    const auto ping = std::make_shared<Outcome>([answer](bool) {
        if (HasGuildDayChanged())
            FetchGuild(answer);
        else
            answer->Tell(false);
    });
    NetSend(NetPing(), [ping](const CheckClockResult&) { ping->Tell(true); });
}

// ---- Without a server ----

void ContentResetUtil::BeginDaysForOffline(PlayerStatus& player)
{
    // Fills in only a 0: with today 42, 0 becomes 42, but 41 stays and is later found to be a
    // changed day.
    const auto begin = [](int& dayNo, int today) { dayNo = dayNo == 0 ? today : dayNo; };
    begin(player.dailyQuestDayNo, Today(MiscDB::Get().resetDailyLimitHour));
    begin(player.gwarDailyQuestDayNo, ClockManager::Get().GetDayNo_WithKor(MiscDB::Get().resetGwarDailyQuestHour()));
    // The player must already have a fee list, because it is dereferenced here without a check.
    begin(player.entranceFeeListStatus->dayNo, Today(MiscDB::Get().resetArenaHour));
}
