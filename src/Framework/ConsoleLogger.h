#pragma once
#include "Framework/LogService.h"

// Writes to the engine's console, long texts in numbered pieces.
class ConsoleLogger : public ILogger {
public:
    void Log(const LogLine& line) override;

private:
    void WriteConsoleLogWithColor_(LogType type, const std::string& prefix, std::string_view color, std::string_view text);
};
