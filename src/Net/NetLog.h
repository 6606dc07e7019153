#pragma once
#include <string>
#include <string_view>

// Log lines of the network. Whatever a line is made of, passwords, keys and receipts in it are blotted out.
namespace NetLog {
    bool IsDetailed();    // whole requests and replies are logged too; never for players
    void Info(std::string_view text);
    void Warn(std::string_view text);
    void Error(std::string_view text);

    std::string Redact(std::string_view text);
    std::string UndoEscapes(std::string_view text);    // \uXXXX to letters, for people to read
}
