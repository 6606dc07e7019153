/*
 * Brings the saved bundles up to a wanted version as a chain of routines on one component. RunAll
 * fetches and parses the master list, compares it with the local one on a thread, asks the player,
 * then starts the download workers and waits until everything is unpacked or something fails. The
 * workers take bundles from a shared Run, let Fetch bring each file with its retries, and hand the
 * data to the unpacker. Whatever ends a run goes through End, which stops the other routines first
 * and saves the new master list only on success.
 */
#include "Bundle/AssetBundleDownloader.h"

#include "Bundle/AssetBundleConfig.h"
#include "Bundle/BundleUnpacker.h"
#include "Engine/Base/Utf.h"
#include "Engine/Web/WebRequest.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Ports/IPatchScreens.h"

#include <algorithm>
#include <filesystem>
#include <future>
#include <list>

COMPONENT(AssetBundleDownloader)

// A file on its way from the content server.
struct AssetBundleDownloader::ABDTransaction {
    std::string url;
    std::string fileName;     // empty for the master list
    double retryDelay = 0;    // seconds
    int bundleIdx = -1;
    int size = 0;    // as the list says
    std::optional<WebRequest> request;
    std::string compressedData;    // what came so far

    // While a request is open the bytes are counted there, otherwise in compressedData, as Fetch
    // moves them from one to the other. 100 of 400 bytes give 0.25. The master list has no size
    // and stays at 0; more bytes than listed are held at 1.
    float GetProgress() const
    {
        const size_t received = request ? request->GetReceivedSize() : compressedData.size();
        return size > 0 ? std::min(1.0f, float(received) / float(size)) : 0;
    }
};

// All that belongs to one run, so that nothing of it is left in the next.
struct AssetBundleDownloader::Run {
    OnABDResult onResult;
    std::string bundleId, masterFile;
    AssetBundleMasterInfo remote;
    std::vector<AssetBundleFileInfo> downloadList;
    // Also the index of the next bundle to take.
    int begunCnt = 0;
    // It must be a list: Fetch and the workers hold references and iterators to their own element
    // while others insert and erase theirs.
    std::list<ABDTransaction> transactions;    // of bundles, the oldest first
    std::optional<bool> mayDownload;           // the player's answer
    bool isShowingNetErrorMsgBox = false;
    std::optional<BundleUnpacker> unpacker;    // until the end
};

ABDResultInfo ABDResultInfo::Failure(ABDErrorType error, const std::exception& failure, std::string fileName)
{
    // A full disk overrides the error type that the caller gives.
    return Failure(QvUtil::IsDiskFullException(failure) ? ABDErrorType::DiskFull : error, failure.what(), std::move(fileName));
}

void AssetBundleDownloader::StartDownload(OnABDResult onComplete)
{
    StartDownload(std::move(onComplete), true, FrontInfo::wantBundleId);
}

void AssetBundleDownloader::StartDownload(OnABDResult onResult, bool useLZMA, std::string BundleId)
{
    // End works on whatever _run is at the time, so a routine left over from an earlier run could
    // end the new one.
    routines::StopAll(this);
    _run = std::make_shared<Run>();
    _run->unpacker.emplace(useLZMA);
    _run->onResult = std::move(onResult);
    _run->bundleId = std::move(BundleId);
    routines::Start(this, RunAll());
}

// What must be fetched, the smallest first. A bundle of which the build says that it is the same as here is not looked at.
static std::vector<AssetBundleFileInfo> BuildDownloadList(const AssetBundleMasterInfo& remote, const AssetBundleMasterInfo& local)
{
    std::vector<AssetBundleFileInfo> list;
    for (const auto& [key, bundle] : remote.bundleEntries) {
        const auto known = local.bundleEntries.find(key);
        // An empty hash proves nothing, so such a bundle is judged by its saved file.
        const bool isSame = known != local.bundleEntries.end() && !bundle.hash.empty() && known->second.hash == bundle.hash;
        // With equal hashes only a changed file name calls for a download. Otherwise the saved
        // file decides by size and checksum, which is how bundles unpacked by an interrupted run
        // are found again.
        if (isSame ? known->second.bundleName != bundle.bundleName : !bundle.CheckFileConsistency(true))
            list.push_back(bundle);
    }
    std::ranges::sort(list, {}, &AssetBundleFileInfo::compressedSize);
    return list;
}

static uintmax_t GetSpace()
{
    if (const int64_t space = IPatchScreens::Get().GetStorageSize())
        return uintmax_t(space);
    std::error_code unknown;    // counts as enough
    // On failure the standard library sets available to the largest uintmax_t, so the comparison
    // in AskToDownload passes.
    return std::filesystem::space(AssetBundleConfig::GetLocalPath(), unknown).available;
}

static void AskToDownload(const std::vector<AssetBundleFileInfo>& list, std::function<void(bool isYes)> answer)
{
    // 50 MiB must stay free on top of the download: 30 MiB to fetch needs more than 80 MiB. The
    // answer callback goes only to the first screen, so after ShowDiskTooSmall RunAll keeps
    // waiting until its routines are stopped.
    constexpr uintmax_t reserve = 50 << 20;
    uintmax_t size = 0;
    for (const AssetBundleFileInfo& bundle : list)
        size += uintmax_t(bundle.GetCompressedSize());
    const uintmax_t space = GetSpace();
    if (space > size + reserve)
        IPatchScreens::Get().AskToDownload(int64_t(size), std::move(answer));
    else
        IPatchScreens::Get().ShowDiskTooSmall(int64_t(size), int64_t(space));
}

Routine AssetBundleDownloader::RunAll()
{
    const std::shared_ptr<Run> run = _run;
    _state = ABDState::DownloadMasterFile;
    ABDTransaction masterFile{.url = AssetBundleConfig::GetUrl(run->bundleId, "masterfile.txt")};
    // Fetch writes into masterFile, which lives in this routine, so it has to be awaited here. If
    // it fails for good it calls End, which stops this routine as well; the lines below therefore
    // see a complete file.
    co_await Ended(routines::Start(this, Fetch(masterFile)));
    try {
        // The text is kept as it came, because End saves it once all bundles are in place.
        run->masterFile = std::move(masterFile.compressedData);
        run->remote = AssetBundleMasterInfo::Read(run->masterFile);
    } catch (const std::exception& failure) {
        co_return End(ABDResultInfo::Failure(ABDErrorType::MasterFileWrong, failure));
    }

    _state = ABDState::CalcDownloadList;    // on a thread of its own: it may read every saved bundle
    // The local list is copied before the thread starts, so the comparison does not depend on
    // later changes to it.
    auto list = std::async(std::launch::async,
        [run, local = AssetBundleConfig::GetMasterFileInfo()] { return BuildDownloadList(run->remote, local); });
    // Asking with a wait of zero keeps the game running meanwhile. An exception from the thread
    // comes out of get() below.
    co_await Until([&] { return list.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
    try {
        run->downloadList = list.get();
    } catch (const std::exception& failure) {
        co_return End(ABDResultInfo::Failure(ABDErrorType::Unknown, failure));
    }

    if (!run->downloadList.empty()) {
        _state = ABDState::ShowConfirmMsg;
        // The callback holds its own Run, so a late answer cannot reach a newer one.
        AskToDownload(run->downloadList, [run](bool isYes) { run->mayDownload = isYes; });
        co_await Until([&] { return run->mayDownload.has_value(); });
        if (!*run->mayDownload)
            co_return End({ABDResultType::UseCancel});
    }

    _state = ABDState::DownloadBundleFiles;
    if (!run->downloadList.empty())
        AssetBundleConfig::ForgetBundles(run->downloadList);    // until the end nobody can tell whether they are old or new
    for (int i = 0; i < CONCURENT_DOWNLOAD_CNT; i++)
        routines::Start(this, DownloadBundles());
    co_await Until([&] {
        // A worker erases its transaction only after the unpacker has accepted the job, so a
        // bundle is at no moment missing from both. With nothing to download, 0 equals 0 and the
        // run ends at once as a success, which still saves the new master list.
        const bool isAllUnpacked =
            run->begunCnt == int(run->downloadList.size()) && run->transactions.empty() && run->unpacker->IsIdle();
        return isAllUnpacked || run->unpacker->GetResult().type != ABDResultType::Success;
    });
    End(run->unpacker->GetResult());
}

// Several of these run at the same time. Each takes the next bundle from the list until there is none.
Routine AssetBundleDownloader::DownloadBundles()
{
    const std::shared_ptr<Run> run = _run;
    while (run->begunCnt < int(run->downloadList.size())) {
        // No wait lies between the test and this step, so two workers cannot take the same bundle.
        // Of five bundles, two workers take 0 and 1, and whichever finishes first takes 2.
        const int index = run->begunCnt++;
        const AssetBundleFileInfo& bundle = run->downloadList[size_t(index)];
        std::string file = bundle.bundleName;
        // The server holds the packed file under another ending: "db.qvab" is fetched as
        // "db.qvzp", but saved under its own name.
        for (size_t ending; (ending = file.find(".qvab")) != file.npos;)
            file.replace(ending, 5, ".qvzp");
        // Adding at the end keeps the oldest in front, which GetBestProgress relies on.
        const auto transaction = run->transactions.insert(run->transactions.end(),
            {.url = AssetBundleConfig::GetUrl(run->remote.bundleVersion, file),
                .fileName = bundle.bundleName,
                .retryDelay = 2,
                .bundleIdx = index,
                .size = bundle.GetCompressedSize()});
        co_await Ended(routines::Start(this, Fetch(*transaction)));
        BundleUnpacker::DecompJob job{index, std::move(transaction->compressedData),
            AssetBundleConfig::GetBundleLocalSaveFilePath(bundle.bundleName), bundle.crc, bundle.size};
        // A refused job keeps its data and is offered again. Until it is accepted this worker
        // starts no further download, which limits how much packed data piles up in memory.
        co_await Until([&] { return run->unpacker->TryToRegisterDecompJob(job); });
        run->transactions.erase(transaction);
    }
}

// Empty when all of the file is here.
static std::string DescribeFailure(const WebRequest::Reply& reply)
{
    // Any value but 0 turns a good reply into a failure, to try out the error path.
    const int forced = DeveloperConfig::Get().network.forceNetError;
    // 206 is the reply to a request for the rest of a file that was begun earlier.
    if (reply.status == 200 || reply.status == 206)
        return forced ? "ForceNetError " + std::to_string(forced) : "";
    if (reply.status != 0)
        return "StatusCode " + std::to_string(reply.status);
    if (reply.error.starts_with("Timeout"))
        return "Timeout";
    return Lower(reply.error).find("resolve host") != std::string::npos ? "Network Unreachable." : reply.error;
}

// Ends when the file is here. The first failure is passed over in silence, after the second the player is asked; other downloads
// that fail meanwhile wait for his answer.
Routine AssetBundleDownloader::Fetch(ABDTransaction& file)
{
    const std::shared_ptr<Run> run = _run;
    if (FrontInfo::isWhite())
        QvDebug::Log("URL: " + file.url, LogColorTag::yellow);
    for (int continuousNetworkErrorCnt = 0;;) {
        WebRequest::Options options{.stallTimeout = NETWORK_TIMEOUT, .followRedirects = true};
        // What an earlier try brought goes into the new request, which continues from there.
        options.begun = std::move(file.compressedData);
        // A listed size of 16,000,000 allows 16,000,000 + 1,000,000 + 1,048,576 = 18,048,576
        // bytes.
        if (file.size > 0)    // packing may add a little to a size that the list gives unpacked; the rest is the checksum's
            options.maxSize = size_t(file.size) + size_t(file.size) / 16 + (1 << 20);
        constexpr double shortest = 60, slowest = 1 << 10;    // seconds; bytes a second. The next try goes on from there
        // Files up to 1 MiB get 60 + 1024 = 1084 seconds, one of 16 MiB gets 16,444. A connection
        // that goes silent is given up much earlier by stallTimeout.
        options.timeout = shortest + std::max(file.size, 1 << 20) / slowest;
        file.request = WebRequest::Get(file.url, std::move(options));
        co_await Until([&] { return file.request->IsDone(); });
        WebRequest::Reply reply = file.request->TakeReply();
        file.request.reset();
        const std::string why = DescribeFailure(reply);
        // Status 0 means that the transfer broke off, so its bytes are a true beginning of the
        // file. The body of an error status is no part of it and is not kept.
        const bool isBegun = reply.status == 0 && file.bundleIdx >= 0;    // the master list has no checksum: only whole
        if (isBegun || why.empty())
            file.compressedData = std::move(reply.body);
        if (why.empty())
            co_return;
        // Without patch screens nobody can be asked, so the first failure ends the run.
        if (!IPatchScreens::IsFilled())
            co_return End(ABDResultInfo::Failure(ABDErrorType::NetworkError, why, file.fileName));

        QvDebug::Log("continuousNetworkErrorCnt: " + std::to_string(++continuousNetworkErrorCnt));
        // The first failure only waits retryDelay: 2 seconds for a bundle, none for the master
        // list. The second opens the box and sets the count back to 0. If another download has
        // already opened it, this one keeps its count, so its next failure opens a box straight
        // away.
        if (continuousNetworkErrorCnt > 1 && !run->isShowingNetErrorMsgBox) {
            continuousNetworkErrorCnt = 0;
            run->isShowingNetErrorMsgBox = true;
            IPatchScreens::Get().ReportError(ABDResultInfo::Failure(ABDErrorType::NetworkError, why, file.fileName));
            IPatchScreens::Get().AskToRetry(why, file.fileName, [run] { run->isShowingNetErrorMsgBox = false; });
        } else {
            co_await RealSeconds(file.retryDelay);
        }
        co_await Until([&] { return !run->isShowingNetErrorMsgBox; });
    }
}

// What still runs is stopped with it.
void AssetBundleDownloader::End(ABDResultInfo result)
{
    // Kept here because onResult may start a new run, which replaces _run.
    const std::shared_ptr<Run> run = _run;
    // The routines must stop before the transactions are cleared, since they hold references into
    // them.
    routines::StopAll(this);
    run->transactions.clear();
    run->unpacker.reset();
    if (result.type == ABDResultType::Success) {
        try {
            // Saved last, as this list declares all its bundles present. If saving fails, the
            // whole run counts as failed.
            AssetBundleConfig::SetMasterFile(run->masterFile);
        } catch (const std::exception& failure) {
            result = ABDResultInfo::Failure(ABDErrorType::MasterFileWrong, failure);
        }
    }
    if (result.type == ABDResultType::ErrorOccur)
        IPatchScreens::Get().ReportError(result);
    _state = ABDState::End;
    // Called after everything is put away, so the receiver may start the next download from here.
    run->onResult(result);
}

int AssetBundleDownloader::GetTotalDownloadCnt() const { return _run ? int(_run->downloadList.size()) : 0; }
int AssetBundleDownloader::GetSavedCount() const { return _run ? _run->begunCnt : 0; }

AssetBundleDownloader::BestProgress AssetBundleDownloader::GetBestProgress() const
{
    // With no bundle on its way, the number of those begun is shown.
    BestProgress best{.nthFile = GetSavedCount(), .isDecompressing = _run && _run->unpacker && _run->unpacker->HasRefused()};
    if (!_run || _run->transactions.empty())
        return best;
    // Index 0 is shown as file 1. The oldest download stays on the bar until the unpacker has
    // taken it, even if a later one is further along.
    best.nthFile = _run->transactions.front().bundleIdx + 1;
    best.progress = _run->transactions.front().GetProgress();
    // A transaction between two tries, or waiting for the unpacker, has no request and adds no
    // silence.
    for (const ABDTransaction& transaction : _run->transactions)
        if (transaction.request)
            best.delayTime = std::max(best.delayTime, float(transaction.request->GetSilence()));
    return best;
}

AssetBundleDownloader::Progress AssetBundleDownloader::GetProgress() const
{
    Progress progress;
    // End drops the unpacker, so after a run the progress is empty.
    if (!_run || !_run->unpacker)
        return progress;
    for (const ABDTransaction& transaction : _run->transactions)
        progress.transactions.emplace_back(transaction.bundleIdx, transaction.GetProgress());
    std::tie(progress.decompJobCnt, progress.decompJobSize) = _run->unpacker->GetQueue();
    return progress;
}
