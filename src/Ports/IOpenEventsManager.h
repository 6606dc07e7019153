#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"
#include "Framework/Time/DateTime.h"

// The event that greets new players: missions by category and content, of which one more category opens each day, treasure
// boxes on a gauge, and rewards for how much of it all is done. Names are text keys.

struct OEEvt {
    std::string desc;
    std::shared_ptr<Quest> mission;    // or null
    std::vector<Reward> rewards;
};
struct OEEvtContent {
    std::string name;
    bool isRedMark = false;
    std::vector<OEEvt> events;
};
struct OEEvtCategory {
    std::string name;
    bool isRedMark = false;
    std::vector<OEEvtContent> contents;
};
struct OEGoal {
    int sheetId = 0;
    int state = 0;      // a QuestState
    int percent = 0;    // at which it can be taken
    std::vector<Reward> rewards;
};
struct OETreasureBox : OEGoal {
    static constexpr int treasureBoxType = 105;
};
struct OEFinalReward : OEGoal {
    static constexpr int finalRewardType = 801;
};

class IOpenEventsManager : public Port<IOpenEventsManager> {
public:
    virtual ~IOpenEventsManager() = default;

    // ---- Times ----

    virtual int64_t GetValidTime() const { return 0; }    // when the event ends; 0: never
    virtual void UpdateTime() {}
    virtual TimeSpan GetValidTimeSpan() const { return {}; }    // what was left of it at the last UpdateTime
    int GetValidDay() const { return GetValidTimeSpan().GetDays(); }
    int GetValidHour() const { return GetValidTimeSpan().GetHours(); }
    int GetValidMinute() const { return GetValidTimeSpan().GetMinutes(); }
    int GetValidSecond() const { return GetValidTimeSpan().GetSeconds(); }
    virtual int64_t GetFinalRewardTime() const { return 0; }
    virtual int64_t CategoryOpenTime() const { return 0; }    // when the event began for the player

    // ---- What it holds ----

    virtual const std::vector<OEEvtCategory>& GetEvtCategories() const { return None<OEEvtCategory>(); }
    virtual const std::vector<OETreasureBox>& GetTreasureBoxes() const { return None<OETreasureBox>(); }
    virtual const std::vector<OEFinalReward>& GetFinalRewards() const { return None<OEFinalReward>(); }
    virtual int GetCategoriesCount() const { return 0; }       // how many are open
    virtual bool RefreshCategoryCnt() { return false; }        // true when another one has opened
    virtual int GetFinalRewardPercent() const { return 0; }    // of the missions that are done
    virtual int GetFinalRewardDoneCount() const { return 0; }
    virtual int GetFinalRewardTotalCount() const { return 0; }
    virtual int GetCurrentGauagePoint() const { return 0; }    // of the treasure boxes
    virtual bool IsRedMarkButton() const { return false; }

    // ---- The treasure box that the player looks at ----

    virtual void SetSelectTreasureBoxRewards(int /*sheetId*/, const std::vector<Reward>&) {}
    virtual std::vector<Reward> GetSelectTreasureBoxRewards() const { return {}; }
    virtual int GetSelectTreasureBoxSheetId() const { return 0; }
    virtual void SetNeedUpdateTreasureBox(bool) {}
    virtual bool GetNeedUpdateTreasureBox() const { return false; }

private:
    template<class T> static const std::vector<T>& None()
    {
        static const std::vector<T> none;
        return none;
    }
};
