#pragma once
#include "Net/NetProtocolBase.h"

// A request in the queue, from the call to its last answer.
struct SendInfo {
    std::shared_ptr<NetProtocolBase> command;
    int reqNo = 0;
    std::string textData;    // the parameters, to recognise the same request
    IResponseResultProcess resultCallback;
    IResponseErrorProcess errorCallback;
    bool discardable = false;
    bool isGoingTutorial = false;    // a tutorial ran when it was queued

    bool reserve = false;    // held back until the session is ready
    bool isSent = false;     // waits for its reply
    double sendTime = 0;     // on the queue's clock
    int realSendCount = 0;
    bool hasResponse = false;
    int autoRetryCnt = 0;    // counted by the session

    void SendAgain()
    {
        reserve = true;
        isSent = hasResponse = false;
    }
};
