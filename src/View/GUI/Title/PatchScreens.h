#pragma once
#include "Ports/IPatchScreens.h"

// The boxes of a download, and its reports to the portal.
class PatchScreens : public IPatchScreens {
public:
    void AskToDownload(int64_t bytes, std::function<void(bool isYes)> answer) override;
    void AskToRetry(const std::string& why, const std::string& fileName, std::function<void()> retry) override;
    void ReportError(const ABDResultInfo& failure) override;
    int64_t GetStorageSize() const override;
    void ShowDiskTooSmall(int64_t neededBytes, int64_t freeBytes) override;
    void ShowNoManifest() override;
};
