/*
 * Both text hashes turn a text into bytes, unit by unit, and hand them to the byte overload, which
 * runs zlib's CRC-32 from a start value of 0.
 */
#include "Framework/Math/CRC32.h"

#include "Engine/Base/Utf.h"

#include <algorithm>
#include <zlib.h>

int CRC32::GetHash(std::string_view bytes, size_t startOffset, int length)
{
    // A length that reaches past the end is cut there, while a startOffset beyond the size makes
    // substr throw.
    const std::string_view part = bytes.substr(startOffset, length < 0 ? bytes.npos : size_t(length));
    return int(crc32_z(0, reinterpret_cast<const Bytef*>(part.data()), part.size()));
}

int CRC32::GetHash(std::string_view text)
{
    std::string bytes;
    bytes.reserve(text.size() * 2);
    for (char16_t unit : ToUtf16(text))
        (bytes += char(unit >> 8)) += char(unit);
    return GetHash(bytes, 0);
}

int CRC32::GetHashForAnsi(std::string_view text)
{
    if (std::ranges::all_of(text, [](char byte) { return uint8_t(byte) < 0x80; }))
        return GetHash(text, 0);    // its bytes are its units
    std::string bytes;
    bytes.reserve(text.size());
    for (char16_t unit : ToUtf16(text))
        bytes += char(unit);
    return GetHash(bytes, 0);
}
