#pragma once
#include <memory>
#include <optional>
#include <string>

// A WebSocket connection that lives in the background. What happens on it waits until it is taken, so that nothing of the
// owner's runs on another thread. Destroying it closes the connection without waiting for the other side.
// Certificates and host names are always checked.
class WebSocket {
public:
    enum class Happening {
        Opened,
        Failed,    // it never opened, or it broke; the text says why
        Closed,    // the other side closed it properly; the text has its code and reason
        Text,
        Binary,    // a whole message
    };
    struct Event {
        Happening happening;
        std::string text;
    };

    // "ws://…" or "wss://…"; the cookie ("name=value") goes with the opening request.
    explicit WebSocket(const std::string& url, std::string cookie = {});
    WebSocket(const WebSocket&) = delete;
    ~WebSocket();

    bool IsOpen() const;
    void Send(std::string_view message, bool isText = false);    // as one message, usually a binary one
    std::optional<Event> TakeEvent();                            // in the order in which they happened

private:
    struct Connection;
    class Worker;
    std::shared_ptr<Connection> _connection;
};
