#pragma once
#include "View/GUI/Binding/ViewModel.h"

#include <functional>

struct GuildwarLog;
struct NetResponseData;

// The kinds of events between which players choose, and the server's types (GWarLogType) for them.
namespace GuildwarLogDifinitions {
    enum class GuildwarLogType { Whole, Ranking, Occupation, Diplomacy, Boss, Suppression, MaxRange };

    namespace Helper {
        // The text of such an event. `isNeutrality`: nobody held the spot before.
        std::string_view GetLogMessaggeId(int gwarLogType, bool isNeutrality);
        GuildwarLogType ConvertType(int gwarLogType);
        int ConvertType(GuildwarLogType type);
    }
}

// Puts what has happened in the guild war into words: GenerateLogMessage()[GuildwarLogType::Whole](log). Those for one kind of
// event want logs of that kind.
class GenerateLogMessage {
public:
    using Generator = std::string (*)(const GuildwarLog& log);
    Generator operator[](GuildwarLogDifinitions::GuildwarLogType type) const;
};

// What the server has just told of the war in a push "noti".
std::vector<GuildwarLog> ReadPushedLogs(const NetResponseData& push);

// The lines that are shown for one kind of event, the newest last.
class GuildwarLogData : public Tracked {
public:
    struct LogData {
        int64_t id = 0, time = 0;
        std::string msg;
        GuildwarLogDifinitions::GuildwarLogType type{};    // for its picture
    };

    GuildwarLogDifinitions::GuildwarLogType LogType{};
    const std::vector<LogData>& LogDatas() const { return _logDatas; }
    void AddLogData(LogData line) { _logDatas.push_back(std::move(line)); }
    void InsertLogDatas(const std::vector<LogData>& lines) { _logDatas.insert(_logDatas.begin(), lines.begin(), lines.end()); }
    void ClearDatas() { _logDatas.clear(); }

private:
    std::vector<LogData> _logDatas;
    FIELDS(GuildwarLogData)
};

// The history of the war, of which one kind of event is shown at a time.
class GuildwarLogModel : public ModelOf<GuildwarLogModel> {
public:
    using GuildwarLogType = GuildwarLogDifinitions::GuildwarLogType;

    GuildwarLogModel();
    GuildwarLogType GetSelectedType() const { return LogDatas->LogType; }
    void SetSelectedLogData(GuildwarLogType type);    // begins without lines
    void AddLogData(const GuildwarLog& log);
    void InsertLogDatas(const std::vector<GuildwarLog>& logs);    // before all others

    // The page before that line, or the newest for 0. `onActionListView` learns how many lines came. Neither is called when the
    // request fails, or when another kind has been chosen meanwhile.
    void DoRequestNet(
        int64_t lastId, std::function<void(int lines)> onActionListView, std::function<void()> onActionFinished = {});

    Ref<GuildwarLogData> LogDatas;    // of the chosen kind
    FIELDS(GuildwarLogModel, LogDatas)

private:
    GuildwarLogData::LogData ConvertLogData(const GuildwarLog& log) const;
    void UpdateChanged() { Changed("LogDatas"); }

    GuildwarLogData _logDatas[int(GuildwarLogType::MaxRange)];
    int _selections = 0;
};
