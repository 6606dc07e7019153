#pragma once
#include "Engine/Scene/Component.h"
#include "Net/NetResponseData.h"
#include "Net/NetServiceProxy.h"
#include "Net/SendInfo.h"

#include <deque>

// The request queue of one network. It sends one request at a time, matches replies by number, and tells the command, its
// caller and the listeners, in this order. What fails is asked about and sent again or dropped; nothing gets lost between.
class NetManager : public Component {
public:
    int _networkIndex = 0;    // set it before the object is active

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void SetNetServiceProxy(NetServiceProxy* proxy) { _proxy = proxy; }

    // False when the same request waits already.
    bool Send(
        std::shared_ptr<NetProtocolBase> command, IResponseResultProcess resultCallback, IResponseErrorProcess errorCallback);
    void Recv(NetResponseData reply) { _recvQueue.push_back(std::move(reply)); }
    void HandleResponseException(const std::exception& failure);

    // For the session.
    void OnPrepareReconnection();    // all but the steps of connecting will be sent again
    void RemoveConnectingProtocolsInSendQueue();
    void CloseSocket();                                                                 // forgets everything; no callback runs
    bool IsAskingPlayer() const { return _proxy && _proxy->IsShowingMsgBoxState(); }    // nothing goes out until he answers
    bool IsIdle() const { return _sendQueue.empty(); }
    std::vector<std::string> GetWaitingPaths(size_t maxCnt) const;

    float averageResponseTime = 0;                               // seconds that the last reply took
    static inline Event<std::string_view> onAfterNetResponse;    // path of a command whose callbacks have run

private:
    using Entry = std::shared_ptr<SendInfo>;

    void BeginNumbers();
    void Number(SendInfo& request);
    bool IsWaiting(const NetProtocolBase& command, const std::string& textData) const;

    void HandleRecvQueue();
    void HandleReply(const Entry& request, const NetResponseData& reply);
    template<class F> void Guard(Entry request, F&& handle);
    void HandleSendQueue();
    Entry ChooseNext() const;
    void HandleTimeout();
    void ProcessError(const Entry& request, const NetError& error);
    void Remove(const Entry& request) { std::erase(_sendQueue, request); }

    NetServiceProxy* _proxy = nullptr;
    std::vector<Entry> _sendQueue;
    std::deque<NetResponseData> _recvQueue;
    double _localTime = 0;    // stands nearly still while the application does
    int _nextReqNo = 10000;
    bool _isJoiningFirst = false;    // after a first login, until anything but the join was sent
};
