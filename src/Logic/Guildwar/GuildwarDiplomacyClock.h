#pragma once
#include "Framework/Time/DateTime.h"

#include <functional>

struct GuildwarStatus;

// The periods in which the diplomacy of the guild war is decided: one every half hour from the war's opening on.
class DiplomacyAgreementTime {
public:
    virtual ~DiplomacyAgreementTime() = default;

    static constexpr int TIME_COUNT = 30;    // minutes

    // Begins with the period that is running. True: the server counts the same one, or the war is not open yet.
    bool Setup(const GuildwarStatus& status);
    void Resetup();    // the next period
    void OnEverySecond();

    int AgreementStep() const { return _agreementStep; }
    TimeSpan GetRemainTime() const;

    std::function<void()> OnPeriodEnd;
    std::function<void(TimeSpan)> OnRemainTime;

    static int CalcAgreementStep(int64_t openTime);    // below 0: half an hour or more before the opening

protected:
    struct Start {
        DateTime time;    // of the first period
        int step;         // the period that is running
        bool isInStep;
    };
    virtual Start GetStartGuildWarTime(const GuildwarStatus& status) const;

private:
    int _agreementStep = 0;
    int _lastSeconds = 0;    // of the time that was told last
    DateTime _agreementDecidedTime;
};

// Begins to count when it is set up, for a war that no server counts.
class DiplomacyAgreementTimeForLocal : public DiplomacyAgreementTime {
    Start GetStartGuildWarTime(const GuildwarStatus& status) const override;
};

// Follows the server through these periods. It counts them, too: client and server are in step while both numbers are the same.
class GuildwarDiplomacyClock {
public:
    GuildwarDiplomacyClock();
    GuildwarDiplomacyClock(const GuildwarDiplomacyClock&) = delete;

    void Init(const GuildwarStatus& status);
    void OnEverySecond() { _agreementTime.OnEverySecond(); }
    void OnChangeDeplomacySeq(int deplomacySeq);    // never more than one period at once
    void ForceResetForDebuging() { BeginNextPeriod(); }

    bool seqSyncState() const { return _seqSyncState; }
    TimeSpan remainTime() const { return _agreementTime.GetRemainTime(); }
    int step() const { return _agreementTime.AgreementStep(); }

    std::function<void(int /*step*/)> onResetDeplomaciesData;    // a period has begun
    std::function<void(bool /*hasAdvanced*/)> onResetup;         // false: the client is far behind
    std::function<void(TimeSpan)> onRemainTime;
    std::function<void(bool)> onSeqSyncStateChanged;

private:
    void SetSeqSyncState(bool isSynchronised);
    void BeginNextPeriod();

    DiplomacyAgreementTime _agreementTime;
    bool _seqSyncState = false;
};
