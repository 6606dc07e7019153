/*
 * Decompresses a whole LZMA buffer in memory, adding output space piece by piece until the decoder
 * stops or the size limit is passed.
 */
#include "Bundle/Lzma.h"

#include <lzma.h>
#include <memory>

int lzma::QvDecompressBuffer(std::string_view inBuffer, std::string& outbuffer, size_t maxSize)
{
    constexpr uint64_t maxMemory = 256 << 20;    // for the dictionary, whatever the header asks for
    constexpr size_t piece = 1 << 20;
    if (maxSize == 0)
        maxSize = INT32_MAX;
    lzma_stream stream = LZMA_STREAM_INIT;
    const std::unique_ptr<lzma_stream, decltype(&lzma_end)> guard(&stream, &lzma_end);
    lzma_ret result = lzma_alone_decoder(&stream, maxMemory);
    stream.next_in = reinterpret_cast<const uint8_t*>(inBuffer.data());
    stream.avail_in = inBuffer.size();
    outbuffer.clear();
    // Input that ends too early cannot loop forever: liblzma answers repeated calls without
    // progress with LZMA_BUF_ERROR.
    while (result == LZMA_OK && stream.total_out <= maxSize) {    // it grows with what comes, not with what the header says
        outbuffer.resize(outbuffer.size() + piece);
        // Taken anew each time, as the resize may have moved the buffer.
        stream.next_out = reinterpret_cast<uint8_t*>(outbuffer.data()) + stream.total_out;
        stream.avail_out = outbuffer.size() - stream.total_out;
        result = lzma_code(&stream, LZMA_RUN);
    }
    // Cuts off the unfilled rest of the last piece.
    outbuffer.resize(stream.total_out);
    if (stream.total_out > maxSize)
        return LZMA_MEM_ERROR;
    return result == LZMA_STREAM_END ? 0 : result;
}
