#pragma once
#include <string>
#include <string_view>

// The single-stream format of the LZMA SDK: 13 bytes of header, then the stream.
namespace lzma {
    int QvDecompressBuffer(std::string_view inBuffer, std::string& outbuffer);    // 0, or the decoder's error code
}
