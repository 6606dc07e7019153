#pragma once
#include "Framework/Log/LogService.h"

#include <fstream>

// Writes a text file per run into "ClientLog" of the data folder, and keeps the newest 100 MiB of them. A file that fails
// is opened again, then replaced by another; when that fails too the logger falls silent.
class FileLogger : public ILogger {
public:
    static constexpr int SizeForAutoFlush = 4'194'304;
    static constexpr uint64_t CapacityForLogFileStorage = 104'857'600;

    FileLogger();
    ~FileLogger() override;
    void Log(const LogLine& line) override;
    void OnUpdate(float deltaTime) override;
    void Flush();
    void Close();

    static void FlushAllFileLoggers();
    static void CloseAllFileLoggers();    // a later line opens its file again
    static void UpdateAllFileLoggers(float deltaTime);

private:
    bool Open(const std::string& path, std::ios::openmode mode);
    bool Reopen();
    bool WriteText(const std::string& text);
    void ReportFailure();
    std::string GetFileName() const;

    std::ofstream _writer;
    std::string _currFileTitleName;
    bool _hasError = false, _isReporting = false;
    int _accumSize = 0, _reopenCnt = 0;
    float _localTime = 0, _lastFlushTime = 0;
};
