#pragma once
#include "Ports/ABDResult.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

// Unpacks downloaded bundles on a thread of its own, in the order in which they come, and saves them. What is damaged never
// replaces a saved bundle, and nothing is unpacked after the first failure.
class BundleUnpacker {
public:
    struct DecompJob {
        int bundleIdx = -1;
        std::string compressedData, savePath;
        int crc = 0, size = 0;    // of the unpacked file
    };
    static constexpr int64_t DECOMP_QUEUE_DATA_SIZE_MAX = 15 << 20;

    explicit BundleUnpacker(bool useLZMA);    // otherwise the bundles are zips of any files, without a checksum

    // False while too much waits already: ask again later. Whoever was refused first also gets in first.
    bool TryToRegisterDecompJob(DecompJob& job);
    bool HasRefused() const { return _decompQueueWaitingIdx != -1; }

    bool IsIdle() const;                         // nothing waits and nothing is being unpacked
    ABDResultInfo GetResult() const;             // the failure, or success so far
    std::pair<int, int64_t> GetQueue() const;    // how many jobs wait, and their bytes

private:
    void DecompressThreadLoop(const std::stop_token& quit);
    ABDResultInfo DecompressBundleAndSave(const DecompJob& job);

    const bool _useLZMA;
    int _decompQueueWaitingIdx = -1;    // the bundle that was refused
    std::string _decompOutBuf;          // the thread's own

    mutable std::mutex _mutex;    // for what follows
    std::condition_variable_any _hasJob;
    std::deque<DecompJob> _decompQueue;
    int64_t _decompQueueDataSize = 0;
    bool _isDecompressing = false;
    ABDResultInfo _decompResult{ABDResultType::Success};

    std::jthread _decompressThread;    // last: it ends before the others go
};
