/*
 * Unpacks downloaded bundles on a thread of its own, one at a time in the order of arrival, and
 * saves them. Callers put jobs into a queue limited by bytes and poll IsIdle and GetResult; queue,
 * busy flag and result are shared under _mutex. The first failure ends the thread's loop, and its
 * result stays.
 */
#include "Bundle/BundleUnpacker.h"

#include "Bundle/Lzma.h"
#include "Bundle/ZipArchive.h"
#include "Framework/Files/FileManager.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Session/QvUtilClient.h"

#include <algorithm>
#include <filesystem>

// The thread runs as soon as it is made, so the members it uses must be declared before it.
BundleUnpacker::BundleUnpacker(bool useLZMA)
    : _useLZMA(useLZMA),
      _decompressThread([this](const std::stop_token& quit) { DecompressThreadLoop(quit); })
{
}

bool BundleUnpacker::TryToRegisterDecompJob(DecompJob& job)
{
    // After a refusal only the refused bundle may come next; otherwise smaller ones could keep
    // taking the room it waits for.
    if (HasRefused() && _decompQueueWaitingIdx != job.bundleIdx)
        return false;
    std::lock_guard lock(_mutex);
    const int64_t size = int64_t(job.compressedData.size());
    // An empty queue takes a job of any size, or one above the limit would wait forever.
    const bool hasRoom = _decompQueue.empty() || _decompQueueDataSize + size <= DECOMP_QUEUE_DATA_SIZE_MAX;
    _decompQueueWaitingIdx = hasRoom ? -1 : job.bundleIdx;
    if (!hasRoom)
        return false;
    _decompQueueDataSize += size;
    _decompQueue.push_back(std::move(job));
    _hasJob.notify_one();
    return true;
}

bool BundleUnpacker::IsIdle() const
{
    std::lock_guard lock(_mutex);
    // A job leaves the queue before it is unpacked, so an empty queue alone does not mean that the
    // work is done.
    return _decompQueue.empty() && !_isDecompressing;
}

ABDResultInfo BundleUnpacker::GetResult() const
{
    std::lock_guard lock(_mutex);
    return _decompResult;
}

std::pair<int, int64_t> BundleUnpacker::GetQueue() const
{
    std::lock_guard lock(_mutex);
    return {int(_decompQueue.size()), _decompQueueDataSize};
}

void BundleUnpacker::DecompressThreadLoop(const std::stop_token& quit)
{
    std::unique_lock lock(_mutex);
    // When a stop is asked for while jobs are queued, the wait still returns true, hence the
    // second test.
    while (_hasJob.wait(lock, quit, [this] { return !_decompQueue.empty(); }) && !quit.stop_requested()) {
        const DecompJob job = std::move(_decompQueue.front());
        _decompQueue.pop_front();
        _decompQueueDataSize -= int64_t(job.compressedData.size());
        _isDecompressing = true;
        // Unpacking takes long; without the lock, jobs can be added and the state polled
        // meanwhile.
        lock.unlock();
        const ABDResultInfo result = DecompressBundleAndSave(job);
        lock.lock();
        // Flag and result change under one lock, so whoever sees the unpacker idle also sees the
        // last result.
        _isDecompressing = false;
        _decompResult = result;
        if (result.type != ABDResultType::Success)
            return;
    }
}

ABDResultInfo BundleUnpacker::DecompressBundleAndSave(const DecompJob& job)
{
    const std::filesystem::path place(job.savePath);
    const auto fail = [&](const auto& why) {
        return ABDResultInfo::Failure(ABDErrorType::BundleFileWrong, why, place.filename());
    };
    try {
        if (!_useLZMA) {
            const ZipArchive files(std::string_view(job.compressedData));
            // The files share one allowance: of 1000 bytes, a first file of 300 leaves 700 for the
            // rest.
            size_t left = size_t(std::max(job.size, 0));    // for all of them
            for (const std::string& name : files.GetNames()) {
                const std::string content = files.Read(name, left);
                left -= content.size();
                FileManager::SaveBytes(place.parent_path() / name, content);
            }
            return {ABDResultType::Success};
        }
        if (const int code = lzma::QvDecompressBuffer(job.compressedData, _decompOutBuf, size_t(std::max(job.size, 1))))
            return fail("decompress error " + std::to_string(code));
        // Tested before saving, so damaged data does not replace a saved bundle.
        if (CRC32::GetHash(_decompOutBuf, 0) != job.crc)
            return fail("CRC mismatch");
        FileManager::SaveBytes(job.savePath, _decompOutBuf);
        return {ABDResultType::Success};
    } catch (const std::exception& failure) {
        // An exception goes to the Failure overload that recognises a full disk.
        return fail(failure);
    }
}
