#pragma once
#include "Engine/Web/WebSocket.h"

#include <functional>
#include <memory>

class NetManager;

// Carries all other commands, and the pushes, over one WebSocket. It opens and closes when the session says so, and tells
// the session how that went; it never reconnects by itself.
class NetServiceWebsocket2 {
public:
    enum class EventType { WebsocketOpened, ExceptionOnConnecting, ExceptionAfterConnected };
    static inline int64_t recvTotalBytes = 0, sendTotalBytes = 0;    // for the log
    using Callback = std::function<void(EventType event, const std::string& failure)>;

    void Connect(const std::string& url, Callback cbOpenResult);
    void ForceClose() { _ws = nullptr; }    // with all that has not been collected
    bool IsOpened() const { return _ws && _ws->IsOpen(); }
    void Send(std::string_view frame);
    bool SendText(std::string_view text);    // as a text frame, which no command needs; false for an empty one
    void CollectReplies(NetManager& queue);

private:
    void OnEvent(NetManager& queue, WebSocket::Event event);
    void Send_(std::string_view frame, bool isText);

    std::unique_ptr<WebSocket> _ws;
    bool _wasOpened = false;
    Callback _cbOpenResult;
};
