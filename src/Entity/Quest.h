#pragma once
#include "Entity/Reward.h"
#include "Entity/ValueChange.h"

// Missions, achievements, territory quests and the tasks of paid events: all travel in the same few shapes.

namespace QuestState {
    enum : int { NEW, GOING, SUSPEND, RESOLVED, DONE };
}

struct QuestGoal {
    int cnt = 0;     // how much is asked for
    int done = 0;    // how much of it is there
    FIELDS(QuestGoal, cnt, done)
};

struct Quest {
    int sheetId = 0;
    int state = QuestState::NEW;
    std::vector<QuestGoal> goals;
    int64_t completeTime = 0;
    int sortingOrder = 0;    // set by the lists that show it
    FIELDS(Quest, sheetId, state, goals, completeTime, sortingOrder)

    Quest() = default;
    Quest(int sheetId, int state, int cnt, int done) : sheetId(sheetId), state(state), goals{{cnt, done}} {}
};
using Quests = std::vector<std::shared_ptr<Quest>>;

// ---- Changes ----

struct QuestChange {
    int sheetId = 0;
    std::optional<IntChange> state;
    std::vector<IntChangeIndexed> dones, cnts;    // by goal
    std::optional<LongChange> completeTime;
    int exchangeCnt = 0;
    FIELDS(QuestChange, sheetId, state, dones, cnts, completeTime, exchangeCnt)
};

struct UnifiedChanged_Quest {
    Quests add;       // those that are there already stay as they are
    Quests remove;    // only their sheetId counts
    std::vector<QuestChange> changed;
    FIELDS(UnifiedChanged_Quest, add, remove, changed)
};

struct FacebookInviteFriends_Quest : UnifiedChanged_Quest {
    std::optional<IntChange> invitedCount;
    FIELDS_ON(FacebookInviteFriends_Quest, UnifiedChanged_Quest, invitedCount)
};

// ---- Lists, as the player's status brings them ----

struct QuestListStatus {
    Quests quests;
    FIELDS(QuestListStatus, quests)
};

struct OpenQuestListStatus : QuestListStatus {
    int64_t validTime = 0, lrsTime = 0, createTime = 0;
    FIELDS_ON(OpenQuestListStatus, QuestListStatus, validTime, lrsTime, createTime)
};

// What a task of a paid event asks for and gives.
struct QuestInfo {
    int _id = 0;    // the quest's sheetId
    int seq = 0, type = 0;
    std::vector<std::string> descMissionKey;    // text key, then what is put into the text
    std::string icon;
    int repeatDay = 0;
    std::vector<Reward> rewards;
    FIELDS(QuestInfo, _id, seq, type, descMissionKey, icon, repeatDay, rewards)
};

struct QuestRequire {
    int sheetId = 0, lv = 0;
    FIELDS(QuestRequire, sheetId, lv)
};

struct ExchangeQuestInfo : QuestInfo {
    int exchangeCnt = 0;    // how often
    std::shared_ptr<QuestRequire> require;
    std::vector<Reward> goalItems;    // what the player hands in
    FIELDS_ON(ExchangeQuestInfo, QuestInfo, exchangeCnt, require, goalItems)
};

struct FirstChargingQuestStatus : QuestInfo {
    int costPrice = 0;
    FIELDS_ON(FirstChargingQuestStatus, QuestInfo, costPrice)
};

// The tasks of one paid event with their descriptions.
template<class Info> struct EventQuestListStatus : QuestListStatus {
    std::vector<Info> questInfo;
    int type = 0;
    FIELDS_ON(EventQuestListStatus, QuestListStatus, questInfo, type)
};
using ChargingQuestListStatus = EventQuestListStatus<QuestInfo>;
using UsedQuestListStatus = EventQuestListStatus<QuestInfo>;
using ItemExchangeQuestListStatus = EventQuestListStatus<ExchangeQuestInfo>;

struct LevelInvestQuestListStatus : UsedQuestListStatus {
    bool buyWhether = false;    // the event's product was bought
    FIELDS_ON(LevelInvestQuestListStatus, UsedQuestListStatus, buyWhether)
};

struct FacebookInviteFriendsStatus : QuestListStatus {
    int invitedCount = 0;
    std::vector<QuestInfo> questInfo;
    FIELDS_ON(FacebookInviteFriendsStatus, QuestListStatus, invitedCount, questInfo)
};
