#pragma once
#include "Engine/Scene/Routine.h"
#include "Ports/ABDResult.h"

ENUM(ABDState, int, None, DownloadMasterFile, CalcDownloadList, ShowConfirmMsg, DownloadBundleFiles, End)

// Brings the bundles of this device up to a version: fetches the content server's master list, finds out what changed, asks the
// player, downloads two bundles at a time and has them unpacked. Every run ends with one result.
//
// A run that was cut short loses nothing that was unpacked: the next one finds it and goes on.
class AssetBundleDownloader : public Component {
public:
    static inline int CONCURENT_DOWNLOAD_CNT = 2;
    static inline float NETWORK_TIMEOUT = 20;    // seconds without anything arriving

    void StartDownload(OnABDResult onComplete);    // the version that the version check asked for
    void StartDownload(OnABDResult onResult, bool useLZMA, std::string BundleId);

    ABDState GetState() const { return _state; }
    int GetTotalDownloadCnt() const;    // bundles of this run
    int GetSavedCount() const;          // those that were begun

    // For the bar of the bundle that is shown.
    struct BestProgress {
        int nthFile = 0;    // counted from 1
        float progress = 0;
        bool isDecompressing = false;    // downloads wait for the unpacking
        float delayTime = 0;             // the longest silence of a download, in seconds
    };
    BestProgress GetBestProgress() const;

    struct Progress {
        std::vector<std::pair<int, float>> transactions;    // the bundles on their way, and how far they are
        int decompJobCnt = 0;
        int64_t decompJobSize = 0;    // bytes
    };
    Progress GetProgress() const;

private:
    struct ABDTransaction;
    struct Run;

    Routine RunAll();
    Routine DownloadBundles();
    Routine Fetch(ABDTransaction& file);
    void End(ABDResultInfo result);

    ABDState _state = ABDState::None;
    std::shared_ptr<Run> _run;    // the present one or the last
    FIELDS_ON(AssetBundleDownloader, Component)
};
