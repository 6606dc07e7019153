#include "Engine/Base/Log.h"

#include <cstdio>
#include <string>

void enginelog::Write(Type type, std::string_view text, std::string_view stack)
{
    if (!onLine.IsEmpty())
        return onLine.Raise(text, stack, type);
    static constexpr const char* names[] = {"error", "assertion", "warning", "info", "exception"};
    const std::string line = std::string(names[int(type)]) + ": " + std::string(text)
        + (stack.empty() ? "" : "\n  at " + std::string(stack)) + "\n";
    std::fputs(line.c_str(), type == Type::Log ? stdout : stderr);
}
