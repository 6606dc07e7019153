#pragma once
#include "Entity/Reward.h"

// Reward tables that the server makes. The client keeps them with the hash that came along, and the login reply brings only
// those that changed.
ENUM(InfoType, int, INFO_TYPE_ACHIEVEMENT = 111021, INFO_TYPE_ATTENTION_REWARD = 111701,
    INFO_TYPE_NEW_USER_ATTENTION_REWARD = 111702, INFO_TYPE_COMEBACK_ATTENTION_REWARD = 111703,
    INFO_TYPE_WORLD_RAID_REWARD = 9911501, INFO_TYPE_EVENT = 9912201, INFO_TYPE_ATTENTION_ACC_REWARD = 9914001,
    INFO_TYPE_NEWMERCENARY_RANKING_REWARD = 9925001, INFO_TYPE_EVENTPLAYTIME_REWARD = 9939001)

struct AttentionRewardBaseInfo {
    int _id = 0;    // day or entry
    std::vector<Reward> rewards;
    FIELDS(AttentionRewardBaseInfo, _id, rewards)
};
struct AttentionRewardInfo : AttentionRewardBaseInfo {
    int vipLv = 0, vipRatio = 0;
    FIELDS_ON(AttentionRewardInfo, AttentionRewardBaseInfo, vipLv, vipRatio)
};
struct AttentionAccRewardInfo {
    int _id = 0, cnt = 0;    // days needed
    std::vector<Reward> rewards;
    FIELDS(AttentionAccRewardInfo, _id, cnt, rewards)
};
struct NewMercenaryRankingRewardInfo {
    int _id = 0;
    std::vector<int> ranking;
    std::vector<Reward> rewards;
    int limitPoint = 0;
    FIELDS(NewMercenaryRankingRewardInfo, _id, ranking, rewards, limitPoint)
};
struct EventPlayTimeRewardInfo {
    int _id = 0, playTime = 0;    // minutes needed
    std::vector<Reward> rewards;
    FIELDS(EventPlayTimeRewardInfo, _id, playTime, rewards)
};

// A calendar time on the device's clock.
struct QVDateTime {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    FIELDS(QVDateTime, year, month, day, hour, minute, second)
    int64_t convertToTimeStamp() const;
};

// Something that begins at a time, lasts a while and may come again. All answers are server times in milliseconds; the
// largest number stands for "not yet".
struct EventInfo {
    int id = 0;
    std::string name;
    int type = 0;
    QVDateTime startDateTime;
    int durationTimeSec = 0, repeatTimeSec = 0;
    std::vector<int> values;
    FIELDS(EventInfo, id, name, type, startDateTime, durationTimeSec, repeatTimeSec, values)

    int64_t GetStartTime(int64_t now) const;              // of this round; before the first, that one's
    int64_t GetLastTargetStartTime(int64_t now) const;    // of this round
    int64_t GetLastTargetEndTime(int64_t now) const;
    int64_t GetNextTargetStartTime(int64_t now) const;
};
