#pragma once
#include "Engine/Base/Delegate.h"

#include <string_view>

// The engine's own log lines. Whoever wants them adds a receiver; without one they go to the console.
namespace enginelog {
    enum class Type { Error, Assert, Warning, Log, Exception };
    void Write(Type type, std::string_view text, std::string_view stack = {});
    inline void Info(std::string_view text) { Write(Type::Log, text); }
    inline void Warn(std::string_view text) { Write(Type::Warning, text); }
    inline void Error(std::string_view text) { Write(Type::Error, text); }
    inline Event<std::string_view, std::string_view, Type> onLine;
    void Print(std::string_view text, std::string_view stack, Type type);    // the receiver for a console
}
