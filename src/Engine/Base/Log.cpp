/*
 * Sends a log line to the receivers of onLine or, when there are none, to the console, where
 * colour marks are taken out of the text but not out of the stack.
 */
#include "Engine/Base/Log.h"

#include <algorithm>
#include <cstdio>
#include <string>

void enginelog::Write(Type type, std::string_view text, std::string_view stack)
{
    if (onLine.IsEmpty())
        Print(text, stack, type);
    else
        onLine.Raise(text, stack, type);
}

// Colour marks are for consoles that know them.
static std::string WithoutColors(std::string_view text)
{
    std::string plain(text);
    // npos is the largest size_t, so min picks the nearer mark and the loop ends when neither is
    // left: "<color=red>Hi</color>" becomes "Hi".
    for (size_t mark; (mark = std::min(plain.find("<color="), plain.find("</color>"))) != plain.npos;) {
        const size_t end = plain.find('>', mark);
        if (end == plain.npos)
            break;
        plain.erase(mark, end - mark + 1);
    }
    return plain;
}

void enginelog::Print(std::string_view text, std::string_view stack, Type type)
{
    // Indexed by Type, so the order must match the enumeration's.
    static constexpr const char* names[] = {"error", "assertion", "warning", "info", "exception"};
    const std::string line =
        std::string(names[int(type)]) + ": " + WithoutColors(text) + (stack.empty() ? "" : "\n  at " + std::string(stack)) + "\n";
    std::fputs(line.c_str(), type == Type::Log ? stdout : stderr);
}
