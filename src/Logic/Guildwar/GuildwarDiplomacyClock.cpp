/*
 * Counts half-hour periods on the client and reconciles the count with the server's number.
 * OnEverySecond drives it: when the remaining time is used up, DiplomacyAgreementTime calls
 * OnPeriodEnd, which the clock has bound to BeginNextPeriod, and that moves the deadline on.
 * OnChangeDeplomacySeq brings in the server's number and may begin the next period early. Init has
 * to come first, since it sets both the step and the deadline.
 */
#include "Logic/Guildwar/GuildwarDiplomacyClock.h"

#include "Entity/Guildwar.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"

static DateTime GetTimeNow() { return ClockManager::TimestampToServerDateTime(ClockManager::serverTime()); }

int DiplomacyAgreementTime::CalcAgreementStep(int64_t openTime)
{
    const TimeSpan sinceOpening = GetTimeNow() - ClockManager::TimestampToServerDateTime(openTime);
    // The division truncates towards 0: 95 minutes after the opening is step 3, and 29 minutes
    // before it is still step 0.
    return int(sinceOpening.ticks / TimeSpan::minute / TIME_COUNT);
}

DiplomacyAgreementTime::Start DiplomacyAgreementTime::GetStartGuildWarTime(const GuildwarStatus& status) const
{
    const int counted = CalcAgreementStep(status.openTimeMS), step = counted < 0 ? status.deplomacySeq : counted;
    return {ClockManager::TimestampToServerDateTime(status.openTimeMS), step, step == status.deplomacySeq};
}

DiplomacyAgreementTime::Start DiplomacyAgreementTimeForLocal::GetStartGuildWarTime(const GuildwarStatus&) const
{
    return {GetTimeNow(), 0, true};
}

bool DiplomacyAgreementTime::Setup(const GuildwarStatus& status)
{
    const Start start = GetStartGuildWarTime(status);
    _agreementStep = start.step;
    // Step 2 ends 3 * 30 = 90 minutes after the start time.
    _agreementDecidedTime = start.time + TimeSpan::FromMinutes((_agreementStep + 1) * TIME_COUNT);
    if (OnRemainTime)
        OnRemainTime(GetRemainTime());
    _lastSeconds = GetRemainTime().GetSeconds();
    return start.isInStep;
}

void DiplomacyAgreementTime::Resetup()
{
    _agreementDecidedTime = _agreementDecidedTime + TimeSpan::FromMinutes(TIME_COUNT);
    _agreementStep++;
}

TimeSpan DiplomacyAgreementTime::GetRemainTime() const { return _agreementDecidedTime - GetTimeNow(); }

void DiplomacyAgreementTime::OnEverySecond()
{
    const TimeSpan remain = GetRemainTime();
    if (remain.GetSeconds() == _lastSeconds)
        return;
    _lastSeconds = remain.GetSeconds();
    if (remain > TimeSpan()) {
        if (OnRemainTime)
            OnRemainTime(remain);
        return;
    }
    // Each Resetup moves the deadline by 30 minutes, so being 70 minutes overdue takes three
    // rounds. Comparing the steps ends the loop if the handler did not advance the period.
    for (int step = _agreementStep - 1;
         step != _agreementStep && GetRemainTime() <= TimeSpan();) {    // the device may have slept
        step = _agreementStep;
        OnPeriodEnd();
    }
}

// ---- In step with the server ----

GuildwarDiplomacyClock::GuildwarDiplomacyClock()
{
    _agreementTime.OnPeriodEnd = [this] { BeginNextPeriod(); };
    _agreementTime.OnRemainTime = [this](TimeSpan remain) {
        if (onRemainTime)
            onRemainTime(remain);
    };
}

void GuildwarDiplomacyClock::Init(const GuildwarStatus& status) { SetSeqSyncState(_agreementTime.Setup(status)); }

void GuildwarDiplomacyClock::SetSeqSyncState(bool isSynchronised)
{
    if (_seqSyncState == isSynchronised)
        return;
    _seqSyncState = isSynchronised;
    if (onSeqSyncStateChanged)
        onSeqSyncStateChanged(isSynchronised);
}

void GuildwarDiplomacyClock::BeginNextPeriod()
{
    // The step moves first, so that the listeners below get the new number.
    _agreementTime.Resetup();
    SetSeqSyncState(false);
    if (onResetDeplomaciesData)
        onResetDeplomaciesData(step());
    QvDebug::Log(Format("[_HandleDeplomacySeq] - Resetup. Step: {0}", step()));
    if (onResetup)
        onResetup(true);
}

void GuildwarDiplomacyClock::OnChangeDeplomacySeq(int deplomacySeq)
{
    const int oldStep = step();
    if (deplomacySeq < oldStep || (_seqSyncState && deplomacySeq == oldStep))
        return;
    // In step at 3, a 4 from the server begins the next period at once. Out of step at 3, a 3 only
    // restores the sync, and a 5 is reported without advancing.
    if (_seqSyncState) {
        QvDebug::Log(Format("[_HandleDeplomacySeq] Over Synchronized 2. OldStep: {0} NewStep:{1}", oldStep, deplomacySeq));
        BeginNextPeriod();
        // BeginNextPeriod has just cleared the flag, so it must be set afterwards.
        SetSeqSyncState(true);
    } else if (deplomacySeq == oldStep) {
        QvDebug::Log(Format("[_HandleDeplomacySeq] Synchronized. Step: {0}", oldStep));
        SetSeqSyncState(true);
    } else {
        QvDebug::Log(Format("[_HandleDeplomacySeq] Over Synchronized. OldStep: {0} NewStep:{1}", oldStep, deplomacySeq));
        if (onResetup)
            onResetup(false);
    }
}
