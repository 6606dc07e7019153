#pragma once
#include "Engine/Base/Registry.h"
#include "Net/ErrorCode.h"

#include <functional>
#include <stdexcept>

// What went wrong with a request. The server sends it with every reply (code 0: nothing); the client makes its own.
struct NetError {
    int code = 0;    // an ErrorCode
    std::string description;
    std::string cmd;    // path of the command
    int _reqNo_ = 0;
    FIELDS(NetError, code, description, cmd, _reqNo_)
};

// No answer yet: the session asks once more by itself, and the outcome is open. Anything else is final.
inline bool IsSentAgain(const NetError& error)
{
    return error.code <= 0 || error.code == ErrorCode::RetryRequest || error.code == ErrorCode::SessionExpired;
}

// An answer without a server says no, as a server does:  Refuse(ErrorCode::NotEnoughCash);
// Whoever asked hears of it in the same callback. Refuse before anything is counted: a refusal changes nothing.
struct NetRefusal : std::runtime_error {
    int code;
    explicit NetRefusal(int code) : std::runtime_error("refused with code " + std::to_string(code)), code(code) {}
};
[[noreturn]] inline void Refuse(int code) { throw NetRefusal(code); }

// The short form of an error. No reply of today's servers has it.
struct ServerErrorData {
    int code = 0;
    std::string description;
    FIELDS(ServerErrorData, code, description)
};

// Bits of `warning` in a result.
namespace WarningCode {
    enum : int64_t {
        InventoryFull = 1,
        ReceiveMailBoxFull = 2,
        SendMailBoxFull = 4,
        PartialMsgSent = 8,
        PartialMsgAccepted = 16,
        PartialStageCleared = 32,
        AlreadyExistCharacter = 64,
        ResetContent = 128,
    };
}

// What an error callback answers.
enum class NetErrorResult {
    None,       // undecided: the next one in line decides, at last the session
    Discard,    // the error is dealt with, the request is dropped
    Retry,      // send the request again
};

// What the session is to do with an error that nobody else dealt with.
enum class ServerErrorHandlingType { Default, SoftRetry, Quit, GoToTitle };

using IResponseResultProcess = std::function<void()>;
using IResponseErrorProcess = std::function<NetErrorResult(const NetError&)>;
