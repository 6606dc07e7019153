#pragma once
#include "Net/NetError.h"

// The overlays and boxes that tell players of waiting and of errors. Each exists once, whichever network wants it.
namespace NetUtil {
    void ShowWaitingUI(int networkIndex, bool isShown);       // a request runs
    void ShowConnectingUI(int networkIndex, bool isShown);    // the session connects, or a purchase runs
    void UnloadWaitingUIAndConnectingUi();

    // Asks whether to try again; the first failures of a connection answer it by themselves after a while.
    // Without an error it speaks of the connection.
    void ShowRetryMsgBox(int networkIndex, const NetError* netError, std::function<void(bool isRetry)> onMsgBoxReturn);
    void CloseRetryMsgBox(int networkIndex);    // that network needs no answer any more
    void ResetAutoRetryCnts();

    // What the client refused without a server and no screen has words for: says so, with the way to where there is more.
    void ShowRefusal(const NetError& netError);
    void ShowNetErrorMsgBox(const NetError& netError, std::function<void()> onOK);
}
