#pragma once
#include <string>
#include <string_view>

// The single-stream format of the LZMA SDK: 13 bytes of header, then the stream.
namespace lzma {
    // 0, or the decoder's error code. What grows beyond `maxSize` bytes is an error, too; 0: as much as a file may have.
    int QvDecompressBuffer(std::string_view inBuffer, std::string& outbuffer, size_t maxSize = 0);
}
