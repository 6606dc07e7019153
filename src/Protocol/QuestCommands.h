/*
 * Declares the requests that take quest and attendance rewards or begin a new day. Each
 * constructor hands a path to NetProtocolGeneric and puts its arguments, if it has any, into
 * param; the answer is read from result. A request that overrides DoRequestOffline can fill result
 * on the spot. Quest requests carry a list of ids in sheetId, while the survey and attendance
 * requests carry at most one id or day.
 */
#pragma once
#include "Entity/CompleteQuest.h"
#include "Net/NetProtocolGeneric.h"

// The underlying type is given so that the enum can be passed by value without its full
// definition.
enum class CashEventType : int;

// Missions, achievements and attendance books: taking their rewards, and asking for a new day.

// ---- Quests ----

struct NetMissionReward : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    NetMissionReward(std::vector<int> missionIds, bool sendDailyQuestDayNo, bool getAll);
    // Also moves the boxes of the day and week forward by the points of the missions completed
    // here.
    void DoRequestOffline() override;
    NetErrorResult OnNetError(const NetError& error) override;
};

// Offline, the same ids are also looked for among the treasure boxes of the guild's towers, so one
// request can serve both kinds.
struct NetAchievementReward : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    NetAchievementReward(std::vector<int> missionIds, bool getAll) : NetProtocolGeneric(RestUri2::CompleteAchievement)
    {
        param.sheetId = std::move(missionIds);
        param.getAll = getAll;
    }
    void DoRequestOffline() override;
};

// The reward for what a paid event asks for: using crystals, getting items.
struct NetCrystalUseReward : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    explicit NetCrystalUseReward(std::vector<int> questIds) : NetProtocolGeneric(RestUri2::CompleteCrystalUseReward)
    {
        param.sheetId = std::move(questIds);
    }
    // The param names no event, so the quest ids alone decide which event's list is used.
    void DoRequestOffline() override;
};

struct LevelInvestCompleteQuestParam : CompleteQuestParam {
    int eventType = 0;
    FIELDS_ON(LevelInvestCompleteQuestParam, CompleteQuestParam, eventType)
};

// The reward for a level, of an event whose product the player has bought.
struct NetCompleteLevelInvestReward : NetProtocolGeneric<LevelInvestCompleteQuestParam, DefaultResult> {
    // The event only goes out in eventType; the offline handler finds the list through the quest
    // ids.
    NetCompleteLevelInvestReward(CashEventType event, std::vector<int> questIds)
        : NetProtocolGeneric(RestUri2::CompleteLevelInvestReward)
    {
        param.eventType = int(event);
        param.sheetId = std::move(questIds);
    }
    void DoRequestOffline() override;
};

// Hands in what an exchange asks for.
struct NetExchangeItem : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    explicit NetExchangeItem(std::vector<int> questIds) : NetProtocolGeneric(RestUri2::ExchangeItem)
    {
        param.sheetId = std::move(questIds);
    }
    // Takes the cost only for exchanges that are RESOLVED, and takes it before completing them.
    void DoRequestOffline() override;
};

// Unlike NetAchievementReward, this one fills no box offline.
struct NetCharAchievementReward : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    NetCharAchievementReward(std::vector<int> missionIds, bool getAll)
        : NetProtocolGeneric(RestUri2::CompleteCharacterAchievement)
    {
        param.sheetId = std::move(missionIds);
        param.getAll = getAll;
    }
    void DoRequestOffline() override;
};

struct NetCompleteOpenEvent : NetProtocolGeneric<CompleteQuestParam, DefaultResult> {
    explicit NetCompleteOpenEvent(std::vector<int> questIds) : NetProtocolGeneric(RestUri2::CompleteOpenQuest)
    {
        param.sheetId = std::move(questIds);
    }
    // Drops the reward list that CompleteQuests returns, so what is given is recorded only in
    // result.changed.
    void DoRequestOffline() override;
    NetErrorResult OnNetError(const NetError& error) override;
};

struct SurveyJoinParam : DefaultParam {
    // A single id, not a list as in CompleteQuestParam.
    int sheetId = 0;
    FIELDS_ON(SurveyJoinParam, DefaultParam, sheetId)
};

struct NetSurveyJoin : NetProtocolGeneric<SurveyJoinParam, DefaultResult> {
    explicit NetSurveyJoin(int questId) : NetProtocolGeneric(RestUri2::SurveyJoin) { param.sheetId = questId; }
};

// ---- Attendance ----

struct checkAttentionResult : DefaultResult {
    // Offline this stays empty once the count has run past the last day of the reward list.
    std::vector<Reward> basicRewards;
    FIELDS_ON(checkAttentionResult, DefaultResult, basicRewards)
};

// Ticks today in the daily book.
struct NetAttentionCheck : NetProtocolGeneric<DefaultParam, checkAttentionResult> {
    NetAttentionCheck() : NetProtocolGeneric(RestUri2::CheckAttention) {}
    void DoRequestOffline() override;
};

struct AttentionCheckAccParam : DefaultParam {
    // Offline this must be the very next sum in line, or the request is refused.
    int sheetId = 0;
    FIELDS_ON(AttentionCheckAccParam, DefaultParam, sheetId)
};

// Takes a reward for days in all.
struct NetAttentionCheckAcc : NetProtocolGeneric<AttentionCheckAccParam, DefaultResult> {
    explicit NetAttentionCheckAcc(int accRewardId) : NetProtocolGeneric(RestUri2::CheckAttentionAcc)
    {
        param.sheetId = accRewardId;
    }
    void DoRequestOffline() override;
};

// Carries no id or day: the path alone says what is asked.
struct NetAttentionCheckAll : NetProtocolGeneric<DefaultParam, DefaultResult> {
    NetAttentionCheckAll() : NetProtocolGeneric(RestUri2::CheckAttentionAll) {}
};

struct NetCheckAttentionAdditionAll : NetProtocolGeneric<DefaultParam, DefaultResult> {
    NetCheckAttentionAdditionAll() : NetProtocolGeneric(RestUri2::CheckAttentionAdditionAll) {}
};

struct AttentionParam : DefaultParam {
    int index = 0;    // the day, counted from 0
    FIELDS_ON(AttentionParam, DefaultParam, index)
};

// Ticks a day on the board of a new player, or of one who came back.
struct NetCheckNewAttention : NetProtocolGeneric<AttentionParam, DefaultResult> {
    // The day must be open and not yet ticked. Index 0 brings the rewards whose _id is 1.
    explicit NetCheckNewAttention(int index) : NetProtocolGeneric(RestUri2::CheckNewUserAttention) { param.index = index; }
    void DoRequestOffline() override;
};

struct NetCheckComebackAttention : NetProtocolGeneric<AttentionParam, DefaultResult> {
    explicit NetCheckComebackAttention(int index) : NetProtocolGeneric(RestUri2::CheckComebackAttention) { param.index = index; }
    // Follows the same rules as NetCheckNewAttention, but on its own board and reward list.
    void DoRequestOffline() override;
};

// ---- New days ----

struct NetDailyLimitReset : NetProtocolGeneric<DefaultParam, DefaultResult> {
    NetDailyLimitReset() : NetProtocolGeneric(RestUri2::dailyReset) {}
};

// Begins the day of one content: its path says which.
struct NetDailyReset : NetProtocolGeneric<DefaultParam, DefaultResult> {
    explicit NetDailyReset(std::string_view path) : NetProtocolGeneric(path) {}
    // Knows four paths, for daily missions, guild war missions, arena and guild; with any other it
    // changes nothing.
    void DoRequestOffline() override;
};
