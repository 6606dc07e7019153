/*
 * Queues requests, sends them from the head of the queue and matches replies to them by number.
 * Each frame advances a local clock, works off the replies, then sends the next request and looks
 * for a timeout. A request stays in the queue until it is answered or dropped, so one that failed
 * can go out again from its old place. Bad replies, failed processing and timeouts meet in
 * ProcessError, which asks the request's own callback first and the session after it.
 */
#include "Net/NetManager.h"

#include "Engine/Scene/Clocks.h"
#include "Entity/DefaultParam.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Net/NetEventBroker.h"
#include "Net/NetLog.h"
#include "Net/NetServiceProxy.h"
#include "Net/NetUtil.h"
#include "Net/Networks.h"
#include "Net/RestUri2.h"
#include "Ports/ITutorialManager.h"

#include <algorithm>
#include <utility>

namespace {
    // Nothing that the client does helps against these.
    constexpr int fatalCodes[] = {
        ErrorCode::Accountkick,
        ErrorCode::CooldownTimeCreatePlayer,
        ErrorCode::IdBlocked,
        ErrorCode::InspectingServer,
    };

    // The order is the priority: a fatal code such as IdBlocked means Quit even if the callback
    // answered Retry, and a request made during a tutorial leads to the title before a retry is
    // considered.
    ServerErrorHandlingType ChooseHandling(const SendInfo& request, const NetError& error, NetErrorResult answer)
    {
        if (std::ranges::count(fatalCodes, error.code))
            return ServerErrorHandlingType::Quit;
        if (request.isGoingTutorial)
            return ServerErrorHandlingType::GoToTitle;
        return answer == NetErrorResult::Retry ? ServerErrorHandlingType::SoftRetry : ServerErrorHandlingType::Default;
    }

    std::string Describe(const SendInfo& request)
    {
        return "[" + request.command->protocolId + "," + std::to_string(request.reqNo) + "]";
    }
}

void NetManager::OnCreated()
{
    Require(!Networks::netManagers[_networkIndex], "NetManager: Instance alreay exists.");
    Networks::netManagers[_networkIndex] = this;
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::NetManager);
}

void NetManager::OnDestroyed()
{
    // A second manager that OnCreated refused must not clear the slot of the first.
    if (Networks::netManagers[_networkIndex] == this)
        Networks::netManagers[_networkIndex] = nullptr;
}

void NetManager::OnFrame()
{
    if (!_proxy)
        return;
    // A hitch of ten seconds counts as half a second, so it cannot time out a request by itself. A
    // frame without any delta still moves the clock.
    _localTime += std::clamp(clocks.unscaledDelta, 0.001f, 0.5f);
    // Replies come before the timeout check, so an answer that arrived in this frame still counts.
    _proxy->CollectReplies();
    HandleRecvQueue();
    HandleSendQueue();
}

bool NetManager::Send(
    std::shared_ptr<NetProtocolBase> command, IResponseResultProcess resultCallback, IResponseErrorProcess errorCallback)
{
    // A ping in the queue gives way to whatever is sent now, even to another ping. If it was
    // already out, its reply finds no entry and is dropped with a warning.
    const auto ping =
        std::ranges::find(_sendQueue, RestUri2::Ping, [](const Entry& entry) { return entry->command->protocolId; });
    Entry dropped;    // until the queue is in order: who waited for it may send something, too
    if (ping != _sendQueue.end()) {
        dropped = *ping;
        _sendQueue.erase(ping);
    }
    if (command->isFirstLogin)
        BeginNumbers();
    // Written before a number is given, because duplicates are recognised by this text and a
    // skipped request should use up no number.
    std::string textData = command->WriteParam(0, 0, false);
    if (IsWaiting(*command, textData)) {
        NetLog::Warn("동일한 request로 판단되어져 스킵합니다. " + command->protocolId);
        return false;
    }

    const auto request = std::make_shared<SendInfo>();
    // A request that saves tutorial progress cannot be discardable, whatever its command says.
    request->discardable = command->_discardable && command->GetParam().saveTutorialId == 0;
    request->isGoingTutorial = ITutorialManager::Get().HasActiveTutorial();
    // Requests from outside the login are held back while the session connects; ChooseNext passes
    // over them. This has to be read before the command is moved away below.
    request->reserve = _proxy && _proxy->IsConnecting() && !command->byLoginProcess;
    request->command = std::move(command);
    Number(*request);
    request->textData = std::move(textData);
    request->resultCallback = std::move(resultCallback);
    request->errorCallback = std::move(errorCallback);
    NetLog::Info(Describe(*request) + " into SendQueue.");
    _sendQueue.push_back(request);
    return true;
}

bool NetManager::IsWaiting(const NetProtocolBase& command, const std::string& textData) const
{
    // A request that has its response no longer counts, so its result callback may ask for the
    // same thing again.
    return std::ranges::any_of(_sendQueue, [&](const Entry& entry) {
        const NetProtocolBase& other = *entry->command;
        return !entry->hasResponse && other.protocolId == command.protocolId && other.method == command.method
            && other.url == command.url && entry->textData == textData;
    });
}

// A first login is number 1 and the join that follows it number 2. What waits meanwhile comes after them, as if it were new.
void NetManager::BeginNumbers()
{
    _nextReqNo = 3;
    _isJoiningFirst = true;
    for (const Entry& waiting : _sendQueue)
        Number(*waiting);
}

void NetManager::Number(SendInfo& request)
{
    NetProtocolBase& command = *request.command;
    if (command.isFirstLogin)
        request.reqNo = 1;
    else if (_isJoiningFirst && command.protocolId == RestUri2::Join)
        request.reqNo = 2;    // however often it is tried
    else
        request.reqNo = _nextReqNo++;
    // The tutorial waits for a reply by its number, so it has to hear of the new one also when
    // BeginNumbers renumbers the queue.
    if (command.GetParam().saveTutorialId != 0)
        ITutorialManager::Get().SetWaitingRequest(request.reqNo);
}

// An exception while a reply is handled ends its request and goes on to the caller. Other requests stay in the queue.
template<class F> void NetManager::Guard(Entry request, F&& handle)
{
    // The entry was taken by value, so the request lives on even if handling it empties the queue.
    try {
        handle(request);
    } catch (const std::exception& failure) {
        HandleResponseException(failure);
        // Left in the queue, it would still be marked as sent and hold up those behind it.
        Remove(request);
        throw;
    }
}

void NetManager::HandleRecvQueue()
{
    while (!_recvQueue.empty()) {
        // Taken out before it is handled: a callback may close the socket, which clears this
        // queue, and an exception must not leave the reply to be handled twice.
        const NetResponseData reply = std::move(_recvQueue.front());
        _recvQueue.pop_front();
        // Number 0 belongs to no request: this is a push, meant for listeners only.
        if (reply.reqNo == 0) {
            if (!reply.protocolId.empty())
                NetEventBroker::Distribute(reply.protocolId, reply);
            continue;
        }
        const auto found = std::ranges::find(_sendQueue, reply.reqNo, [](const Entry& entry) { return entry->reqNo; });
        // An entry not marked as sent is about to go out again, so a late reply to the earlier try
        // is not accepted for it.
        if (found != _sendQueue.end() && (*found)->isSent)
            Guard(*found, [&](const Entry& request) { HandleReply(request, reply); });
        else
            NetLog::Warn("RecvData dropped!! "
                + std::string(
                    found == _sendQueue.end() ? "No Corresponding SendData" : "the Corresponding SendData will be resend")
                + "[protoId:" + reply.protocolId + ",reqNo:" + std::to_string(reply.reqNo) + "]");
    }
}

void NetManager::HandleReply(const Entry& request, const NetResponseData& reply)
{
    averageResponseTime = float(_localTime - request->sendTime);
    request->hasResponse = true;
    const std::string& path = request->command->protocolId;
    if (reply.result != ErrorCode::None)
        return ProcessError(request, {reply.result, reply.desc, reply.protocolId, reply.reqNo});
    // The command takes in the data before anyone is told, so callbacks and listeners find it
    // processed. If that fails, nobody hears of a success.
    if (!request->command->DoResponsePost(reply))
        return ProcessError(request, {ErrorCode::ClientInternalNetworkError, "Error while to post process", path, reply.reqNo});
    if (request->resultCallback)
        request->resultCallback();
    // Pings are kept from the general observers and the tutorial, but listeners of their path
    // still get them.
    if (path != RestUri2::Ping) {
        onAfterNetResponse(path);
        ITutorialManager::Get().OnAfterNetResponse(request->reqNo, path);
    }
    NetEventBroker::Distribute(path, reply);
    Remove(request);
}

void NetManager::HandleSendQueue()
{
    // While a message box is up, nothing goes out and no timeout is raised. A head that is already
    // sent blocks the rest, which keeps requests in order.
    const Entry next = _proxy->IsShowingMsgBoxState() ? nullptr : ChooseNext();
    if (next && !next->isSent) {
        if (next->command->_showWaitingCursor)
            NetUtil::ShowWaitingUI(_networkIndex, true);
        if (_proxy->Send(*next)) {
            next->isSent = true;
            next->reserve = next->hasResponse = false;
            next->sendTime = _localTime;
            next->realSendCount++;
            // Once any other request has gone out, the first join is over and a later Join gets an
            // ordinary number.
            if (!next->command->isFirstLogin && next->command->protocolId != RestUri2::Join)
                _isJoiningFirst = false;
        } else if (next->command->protocolId == RestUri2::Ping) {
            // A ping is not worth another try; other requests stay and are tried again in the next
            // frame.
            Remove(next);
        }
    }
    if (!_proxy->IsConnecting() && !_proxy->IsShowingMsgBoxState())
        HandleTimeout();
}

// The head of the queue; while the session connects, only the step that it is at.
NetManager::Entry NetManager::ChooseNext() const
{
    const bool isConnecting = _proxy->IsConnecting();
    const auto found = std::ranges::find_if(_sendQueue, [&](const Entry& entry) {
        const std::string& path = entry->command->protocolId;
        // A held-back request may have the same path as the current step, so the path alone does
        // not decide.
        const bool isStep = !entry->reserve || entry->command->byLoginProcess;
        return !isConnecting || path == RestUri2::Join || (isStep && path == _proxy->GetGoingProtocol());
    });
    return found == _sendQueue.end() ? nullptr : *found;
}

void NetManager::HandleTimeout()
{
    const auto& settings = DeveloperConfig::Get().network;
    if (settings.bluntMode)
        return;
    const auto found = std::ranges::find_if(_sendQueue, [&](const Entry& entry) {
        // A positive override replaces the limit of each command: with 5 set, one that allows 30
        // times out after 5.
        const float limit = settings.overrideNetworkTimeout > 0 ? settings.overrideNetworkTimeout : entry->command->timeout;
        return entry->isSent && !entry->reserve && _localTime - entry->sendTime >= limit;
    });
    if (found == _sendQueue.end())
        return;
    Guard(*found, [this](const Entry& request) {
        const NetProtocolBase& command = *request->command;
        NetLog::Warn("지정된 타임아웃 값(" + std::to_string(command.timeout) + ")을 초과하였습니다: " + Describe(*request));
        ProcessError(request, {ErrorCode::Timeout, "timeout", command.protocolId, request->reqNo});
    });
}

void NetManager::ProcessError(const Entry& request, const NetError& error)
{
    NetErrorResult answer = request->errorCallback ? request->errorCallback(error) : NetErrorResult::None;
    // Only Discard from the callback settles the matter. Retry merely turns the proposed handling
    // into SoftRetry, and the session may still discard the request; any other answer of the
    // session sends it again.
    if (answer != NetErrorResult::Discard)
        answer = _proxy->DefaultErrorCallback(*request, error, ChooseHandling(*request, error, answer));
    if (answer == NetErrorResult::Discard)
        Remove(request);
    else
        request->SendAgain();
}

void NetManager::HandleResponseException(const std::exception& failure)
{
    if (_proxy)
        _proxy->DefaultExceptionCallback(failure);
}

void NetManager::OnPrepareReconnection()
{
    // Steps of the broken login are dropped, while the other requests keep their order and go out
    // anew.
    std::erase_if(_sendQueue, [](const Entry& entry) { return entry->command->byLoginProcess; });
    for (const Entry& entry : _sendQueue)
        entry->SendAgain();
}

void NetManager::RemoveConnectingProtocolsInSendQueue()
{
    std::erase_if(_sendQueue, [](const Entry& entry) {
        return entry->command->protocolId == RestUri2::Join || entry->command->protocolId == RestUri2::Login;
    });
}

// Who waits for an answer hears now that there is none, and may ask for something else: that is dropped, too.
void NetManager::CloseSocket()
{
    // The queue is swapped out first, so that requests made while the old ones are destroyed land
    // in a fresh one. The limit of rounds stops a caller that asks again each time.
    for (int round = 0; round < 3 && !_sendQueue.empty(); round++)
        const std::vector<Entry> dropped = std::exchange(_sendQueue, {});
    _recvQueue.clear();
    if (_proxy)
        _proxy->CloseSocket();
}

std::vector<std::string> NetManager::GetWaitingPaths(size_t maxCnt) const
{
    // From the head on, including a request that is already out.
    std::vector<std::string> paths;
    for (size_t i = 0; i < std::min(maxCnt, _sendQueue.size()); i++)
        paths.push_back(_sendQueue[i]->command->protocolId);
    return paths;
}
