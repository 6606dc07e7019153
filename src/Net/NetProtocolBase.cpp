/*
 * Takes a command from DoRequest to its callbacks along one of two ways. Either the client answers
 * it at once, inside DoRequest, or it goes to the queue of its network and the callbacks run
 * later. Both ways empty the result first, and both read the answer as JSON text in
 * DoResponsePost, which must have applied it before the result callback runs. The waiting overlay
 * shown at the start is taken away just before the caller's callbacks are asked.
 */
#include "Net/NetProtocolBase.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Entity/DefaultParam.h"
#include "Entity/DefaultResult.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"
#include "Net/NetResponseData.h"
#include "Net/NetUtil.h"
#include "Net/Networks.h"
#include "Net/RestUri2.h"
#include "Ports/INetScreens.h"
#include "Ports/ITutorialManager.h"

bool NetProtocolBase::DoRequest(
    IResponseResultProcess resultCallback, IResponseErrorProcess errorCallback, OnlineModeOpt overrideOnlineModeOpt)
{
    if (overrideOnlineModeOpt != OnlineModeOpt::FollowSession)
        onlineModeOpt = overrideOnlineModeOpt;
    if (!IsHttp() && allowTutorialSave)    // before the cursor: it may throw
        ITutorialManager::Get().TrySendSaveTutorial(protocolId, GetParam());
    const NetManager* const queue = Networks::netManagers[_networkIndex];
    if (_showWaitingCursor && !(queue && queue->IsAskingPlayer()))    // else it shows when the request goes out
        NetUtil::ShowWaitingUI(_networkIndex, true);

    if (IsAnsweredLocally()) {
        AnswerLocally(resultCallback, errorCallback);
        return true;
    }
    // A command is refused when the same one waits already. The waiting overlay then stays for that one.
    return SendToServer(std::move(resultCallback), std::move(errorCallback));
}

bool NetProtocolBase::IsAnsweredLocally() const
{
    // Online wins over an offline session, because _offlineTest is asked only under FollowSession.
    return onlineModeOpt == OnlineModeOpt::Offline
        || (onlineModeOpt == OnlineModeOpt::FollowSession && FrontInfo::_offlineTest());
}

// The answer goes through the same reading and applying as one from the server, and the same are told of it.
void NetProtocolBase::AnswerLocally(const IResponseResultProcess& resultCallback, const IResponseErrorProcess& errorCallback)
{
    static int lastReqNo = -1;    // the server's count upwards
    // The first local answer gets -2, the next -3, so none can meet a number of NetManager, which
    // starts at 10000.
    const int reqNo = --lastReqNo;
    // A callback may let go of the last other reference, and members are still read after it.
    const auto kept = shared_from_this();
    if (GetParam().saveTutorialId != 0)
        ITutorialManager::Get().SetWaitingRequest(reqNo);
    try {
        ApplyLocalAnswer();
        // Hidden before the callback, since each network has a single flag: a callback that starts
        // another command shows the overlay again, and hiding it later would undo that.
        NetUtil::ShowWaitingUI(_networkIndex, false);
        if (resultCallback)
            resultCallback();
    } catch (const NetRefusal& refusal) {
        NetUtil::ShowWaitingUI(_networkIndex, false);
        const NetError error{refusal.code, {}, protocolId, reqNo};
        // None means that neither the caller nor the command dealt with the refusal, so the player
        // gets the standard message. After a refusal no listener is told of an answer.
        if (AskCallbacks(errorCallback, error) == NetErrorResult::None)
            NetUtil::ShowRefusal(error);
        return;
    } catch (...) {
        onAnsweredLocally();
        throw;
    }
    onAnsweredLocally();
    if (protocolId == RestUri2::Ping)
        return;
    NetManager::onAfterNetResponse(protocolId);
    ITutorialManager::Get().OnAfterNetResponse(reqNo, protocolId);
}

void NetProtocolBase::ApplyLocalAnswer()
{
    ClearResult();
    try {
        DoRequestOffline();
        const int savedTutorial = GetParam().saveTutorialId;
        // ClearResult has made the record of changes, so it can be used here as long as
        // DoRequestOffline leaves it in place.
        if (const DefaultResult* result = GetDefaultResult(); result && savedTutorial > 0)
            addSavedTutorial(*result->changed, savedTutorial);
        // Written out and read back, so that a local answer loses its empty entries and fails on
        // bad records just as a server's does.
        DoResponsePost({.protocolId = protocolId, .data = WriteReply()});
    } catch (const NetRefusal&) {
        // A refusal is an answer, not a failure: it skips HandleResponseException, and
        // AnswerLocally asks the callbacks about it.
        throw;
    } catch (const std::exception& failure) {
        NetUtil::ShowWaitingUI(_networkIndex, false);
        if (NetManager* queue = Networks::netManagers[_networkIndex])
            queue->HandleResponseException(failure);
        throw;
    }
}

bool NetProtocolBase::SendToServer(IResponseResultProcess resultCallback, IResponseErrorProcess errorCallback)
{
    ClearResult();
    // Both callbacks hold a bare pointer to the command. The shared pointer given to the queue
    // keeps it alive for them.
    const auto onResult = [this, resultCallback = std::move(resultCallback)] {
        NetUtil::ShowWaitingUI(_networkIndex, false);
        if (resultCallback)
            resultCallback();
    };
    const auto onError = [this, errorCallback = std::move(errorCallback)](const NetError& error) {
        NetUtil::ShowWaitingUI(_networkIndex, false);
        return AskCallbacks(errorCallback, error);
    };
    if (IsHttp() && !IsValidUrl(url)) {
        onError({ErrorCode::ClientInternalNetworkError, "url is empty"});
        // True although nothing went out: false would promise that no callback runs, and the error
        // callback just did.
        return true;
    }
    return Networks::GetManager(_networkIndex).Send(shared_from_this(), onResult, onError);
}

// Whoever asked comes first; with HTTP commands it is the command.
NetErrorResult NetProtocolBase::AskCallbacks(const IResponseErrorProcess& errorCallback, const NetError& error)
{
    const auto askCaller = [&] { return errorCallback ? errorCallback(error) : NetErrorResult::None; };
    const NetErrorResult first = IsHttp() ? OnNetError(error) : askCaller();
    // The second is asked only if the first returns None. None from both leaves the error to
    // whoever called this method.
    if (first != NetErrorResult::None)
        return first;
    return IsHttp() ? askCaller() : OnNetError(error);
}

bool NetProtocolBase::DoResponsePost(const NetResponseData& reply)
{
    try {
        ReadReply(reply.data);
    } catch (const JsonError&) {
        NetLog::Warn("Parse exception");
        throw;
    }
    if (!IsHttp())
        PreprocessResult();
    // Null when the result record does not derive from DefaultResult; then there are no changes to
    // apply and no warning to look at.
    const DefaultResult* result = GetDefaultResult();
    if (result)
        applyResult(protocolId, *result);
    HandleResult();
    CheckResult();
    if (!IsHttp()) {
        onReplyApplied();
        if (result && result->warning == WarningCode::ResetContent)
            INetScreens::Get().ShowInstantError(Tr("초기화_알림"), 1);
    }
    return true;
}

// By now the changes are applied: players shall not lose their callback to a reply that merely looks odd.
void NetProtocolBase::CheckResult()
{
    try {
        DoUnitTest();
    } catch (const std::exception& failure) {
        // Outside live mode the failure goes on to whoever applies the reply, so the result
        // callback is not reached.
        if (!QvApplication::IsLiveMode())
            throw;
        NetLog::Error(protocolId + ": " + failure.what());
    }
}

std::string NetProtocolBase::WriteParam(int reqNo, int64_t time, bool ascii)
{
    // Both are written into the command's own parameters, so sending it again replaces the values
    // of the last attempt.
    GetParam()._reqNo_ = reqNo;
    GetParam()._stime_ = time;
    return ParamToJson(ascii);
}
