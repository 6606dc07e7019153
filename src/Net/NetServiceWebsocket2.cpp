#include "Net/NetServiceWebsocket2.h"

#include "Engine/Scene/Loop.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"

void NetServiceWebsocket2::Connect(const std::string& url, Callback cbOpenResult)
{
    const std::string& session = FrontInfo::sessionId;
    _cbOpenResult = std::move(cbOpenResult);
    _wasOpened = false;
    _ws = std::make_unique<WebSocket>(url, session.empty() ? "" : "sessionId=" + session);
}

void NetServiceWebsocket2::Send(std::string_view frame) { _ws->Send(frame); }

void NetServiceWebsocket2::CollectReplies(NetManager& queue)
{
    // An event may close the socket or open the next one.
    while (auto event = _ws ? _ws->TakeEvent() : std::nullopt)
        OnEvent(queue, std::move(*event));
}

void NetServiceWebsocket2::OnEvent(NetManager& queue, WebSocket::Event event)
{
    using enum WebSocket::Happening;
    switch (event.happening) {
    case Opened: _wasOpened = true; return _cbOpenResult(EventType::WebsocketOpened, {});
    case Closed:
        // The session finds out when it sends the next request.
        return NetLog::Info("NSWS2 CLOSED " + event.text);
    case Failed:
        if (!loop::IsQuitting())
            _cbOpenResult(_wasOpened ? EventType::ExceptionAfterConnected : EventType::ExceptionOnConnecting, event.text);
        return;
    case Text:
    case Binary:
        _recvTotalBytes += event.text.size();
        if (NetLog::IsDetailed())
            NetLog::Info(" Recv Bytes:" + std::to_string(event.text.size()) + " Total Bytes:" + std::to_string(_recvTotalBytes));
        if (auto data = NetResponseData::Parse(std::move(event.text)))
            queue.Recv(std::move(*data));
        return;
    }
}
