#pragma once
#include "Entity/RewardTables.h"
#include "Framework/Port.h"

#include <memory>

struct NewUserAttention;

// The attendance board of a new player, or of one who came back: a reward for each of its days. Times are the server's.
struct AttentionInfo {
    int64_t _evtValidTime = 0;    // when the board ends
    int64_t _lastChkTime = 0;
    int _maxAttentionDay = 0;            // how many days it has
    int _curAttentionDay = 0;            // the day that the player has reached
    bool _attentionPassable = false;     // a day can be ticked now
    std::vector<int> _attentionCheck;    // by day; -1: not ticked yet
};

// The player's attendance books.
class IAttentionDataManager : public Port<IAttentionDataManager> {
public:
    virtual ~IAttentionDataManager() = default;

    // ---- The daily book, and the rewards for days in all ----

    virtual const std::vector<AttentionRewardInfo>& GetDailyAttentionRewardList() const { return None<AttentionRewardInfo>(); }
    virtual const std::vector<AttentionAccRewardInfo>& GetAccmulateAttentionRewardList() const
    {
        return None<AttentionAccRewardInfo>();
    }
    virtual int GetAttentionCount() const { return 0; }        // days ticked in this book
    virtual int GetAccAttentionCount() const { return 0; }     // and in all
    virtual int GetAccAttentionDoneId() const { return 0; }    // the reward for days in all that comes next
    virtual int64_t GetLastCheckTime() const { return 0; }
    virtual bool IsNextDay() const { return false; }       // a day has begun since the last tick
    virtual bool IsDailyPoint() const { return false; }    // today can be ticked
    virtual bool IsAccActive() const { return false; }     // the reward for days in all can be taken

    // ---- The boards. None while nobody keeps them. ----

    virtual const AttentionInfo* GetNewUsrAttentionInfo() const { return nullptr; }
    virtual const AttentionInfo* GetComebackUsrAttentionInfo() const { return nullptr; }
    virtual const std::vector<AttentionRewardBaseInfo>& GetNewUsrAttentionRewardList() const
    {
        return None<AttentionRewardBaseInfo>();
    }
    virtual const std::vector<AttentionRewardBaseInfo>& GetComebackUsrAttentionRewardList() const
    {
        return None<AttentionRewardBaseInfo>();
    }
    virtual void InitiateNewUsrAttentionStatus(const NewUserAttention&) {}
    virtual void UpdateNewUsrAttentionList() {}    // whether a day can be ticked
    virtual void UpdateComebackUsrAttentionList() {}

private:
    template<class T> static const std::vector<T>& None()
    {
        static const std::vector<T> none;
        return none;
    }
};
