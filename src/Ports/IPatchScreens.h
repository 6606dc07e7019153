#pragma once
#include "Framework/Port.h"
#include "Ports/ABDResult.h"

// What bundles ask the player, and whom they tell of trouble. Until somebody answers, downloads begin unasked and end with their
// first network error.
class IPatchScreens : public Port<IPatchScreens> {
public:
    virtual ~IPatchScreens() = default;

    virtual void AskToDownload(int64_t /*bytes*/, std::function<void(bool isYes)> answer) { answer(true); }
    virtual void AskToRetry(const std::string& /*why*/, const std::string& /*fileName*/, std::function<void()> /*retry*/) {}
    virtual void ReportError(const ABDResultInfo&) {}       // to the portal
    virtual int64_t GetStorageSize() const { return 0; }    // in bytes, as the phone counts it; 0: it doesn't

    // These leave the game.
    virtual void ShowDiskTooSmall(int64_t /*neededBytes*/, int64_t /*freeBytes*/) {}
    virtual void ShowNoManifest() {}
};
