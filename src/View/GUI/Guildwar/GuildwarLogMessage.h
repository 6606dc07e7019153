#pragma once
#include <string>
#include <vector>

struct GuildwarLog;
struct NetResponseData;

// What has happened in the guild war, in words.
std::string GenerateLogMessage(const GuildwarLog& log);

// What the server has just told of it in a push "noti".
std::vector<GuildwarLog> ReadPushedLogs(const NetResponseData& push);

// The kinds of events between which players choose, and the server's types for them.
namespace GuildwarLogDifinitions {
    enum class GuildwarLogType { Whole, Ranking, Occupation, Diplomacy, Boss, Suppression, MaxRange };

    GuildwarLogType ConvertType(int gwarLogType);
    int ConvertType(GuildwarLogType type);
}
