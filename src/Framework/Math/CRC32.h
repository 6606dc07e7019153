#pragma once
#include <string_view>

// The common CRC-32. It keys named parameters, texts, sounds and effects, and checks downloads.
namespace CRC32 {
    int GetHash(std::string_view text);           // over both bytes of every UTF-16 unit, the high one first
    int GetHashForAnsi(std::string_view text);    // over the low byte of every UTF-16 unit
    int GetHash(std::string_view bytes, size_t startOffset, int length = -1);    // -1: up to the end
}
