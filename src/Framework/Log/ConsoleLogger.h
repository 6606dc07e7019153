#pragma once
#include "Framework/Log/LogService.h"

// Writes to the engine's console, long texts in numbered pieces.
class ConsoleLogger : public ILogger {
public:
    void Log(const LogLine& line) override;

private:
    void WriteConsoleLogWithColor(LogType type, const std::string& prefix, std::string_view color, std::string_view text);
};
