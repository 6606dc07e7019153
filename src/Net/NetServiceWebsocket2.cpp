/*
 * Moves frames between one WebSocket and the queue. Connect replaces the socket and stores a
 * callback. From then on CollectReplies must be called regularly: only there are events taken,
 * with openings and failures going to the callback and replies to the queue.
 */
#include "Net/NetServiceWebsocket2.h"

#include "Engine/Scene/Loop.h"
#include "Framework/Session/FrontInfo.h"
#include "Net/NetLog.h"
#include "Net/NetManager.h"

void NetServiceWebsocket2::Connect(const std::string& url, Callback cbOpenResult)
{
    const std::string& session = FrontInfo::sessionId;
    _cbOpenResult = std::move(cbOpenResult);
    // Reset for each socket, so that a failure before the new one opens counts as one on
    // connecting.
    _wasOpened = false;
    _ws = std::make_unique<WebSocket>(url, session.empty() ? "" : "sessionId=" + session);
}

static void Count(std::string_view what, size_t size, int64_t& total)
{
    total += int64_t(size);
    if (NetLog::IsDetailed())
        NetLog::Info(" " + std::string(what) + " Bytes:" + std::to_string(size) + " Total Bytes:" + std::to_string(total));
}

void NetServiceWebsocket2::Send_(std::string_view frame, bool isText)
{
    // Needs a socket: Connect must have come before, with no ForceClose since.
    Count("Send", frame.size(), sendTotalBytes);
    _ws->Send(frame, isText);
}
void NetServiceWebsocket2::Send(std::string_view frame) { Send_(frame, false); }
bool NetServiceWebsocket2::SendText(std::string_view text)
{
    if (!text.empty())
        Send_(text, true);
    return !text.empty();
}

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
        // During shutdown the callback is not told of a failure, so it cannot start anything new.
        if (!loop::IsQuitting())
            _cbOpenResult(_wasOpened ? EventType::ExceptionAfterConnected : EventType::ExceptionOnConnecting, event.text);
        return;
    case Text:
    case Binary:
        Count("Recv", event.text.size(), recvTotalBytes);
        // Text that cannot be parsed adds to the byte count but never reaches the queue.
        if (auto data = NetResponseData::Parse(std::move(event.text)))
            queue.Recv(std::move(*data));
        return;
    }
}
