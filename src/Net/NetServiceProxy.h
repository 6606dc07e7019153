#pragma once
#include "Net/NetError.h"

struct SendInfo;

// What a request queue needs of its connection. The session is one.
class NetServiceProxy {
public:
    virtual ~NetServiceProxy() = default;

    virtual bool IsConnecting() const = 0;
    virtual bool IsShowingMsgBoxState() const = 0;
    virtual const std::string& GetGoingProtocol() const = 0;    // the step of connecting that is under way
    virtual void CollectReplies() = 0;                          // hands the queue what has arrived
    virtual bool Send(SendInfo& request) = 0;                   // false: it cannot go out now
    virtual void CloseSocket() = 0;

    // For errors that neither the command nor its caller dealt with, and for exceptions from their code.
    virtual NetErrorResult DefaultErrorCallback(SendInfo& request, const NetError& error, ServerErrorHandlingType type) = 0;
    virtual void DefaultExceptionCallback(const std::exception& failure) = 0;
};
