/*
 * Runs connections on one background thread inside the libwebsockets loop, while owners only
 * exchange data with it. The constructor hands a shared Connection to the worker, Send queues a
 * message and the destructor sets a flag; each then wakes the loop, so that CatchUp acts on it on
 * the worker's thread. The library's callbacks arrive in Handle, which turns them into queued
 * events, and TakeEvent takes these out on the owner's side. The Connection's mutex guards both
 * queues.
 */
#include "Engine/Web/WebSocket.h"

#include "Engine/Web/WebRequest.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <deque>
#include <libwebsockets.h>
#include <mutex>
#include <openssl/ssl.h>
#include <thread>
#include <vector>

// Shared by the owner and the worker, so it lives until both have let go. Address and cookie are
// set before Start and not changed afterwards, so they need no lock.
struct WebSocket::Connection {
    std::string url, cookie;
    std::atomic<bool> isOpen = false;
    std::atomic<bool> isUnwanted = false;    // its owner is gone

    // The worker's own.
    lws* wire = nullptr;
    std::string incoming;    // the message that is just coming in
    std::string goodbye;     // what the other side said when it closed

    std::mutex mutex;
    std::deque<Event> events;
    struct Outgoing {
        std::string message;    // behind some free bytes that the library wants in front
        bool isText = false;
    };
    std::deque<Outgoing> outgoing;

    void Add(Happening happening, std::string text)
    {
        std::lock_guard lock(mutex);
        events.push_back({happening, std::move(text)});
    }
};

// The one thread on which all connections live.
class WebSocket::Worker {
public:
    static Worker& Get()
    {
        static Worker worker;
        return worker;
    }

    void Start(std::shared_ptr<Connection> connection)
    {
        {
            std::lock_guard lock(_mutex);
            _started.push_back(std::move(connection));
        }
        Wake();
    }
    void Wake()
    {
        // Without a context there is nothing to interrupt yet, but nothing is lost: Run stores the
        // context first and then calls CatchUp, which finds what was started by then.
        if (lws_context* context = _context)
            lws_cancel_service(context);
    }

private:
    static constexpr size_t maxMessage = 32 << 20;

    Worker()
    {
        // OpenSSL registers its cleanup before the static worker is complete and its destructor
        // registered. Exit runs them in reverse, so the worker can still shut down TLS
        // connections.
        OPENSSL_init_ssl(0, nullptr);    // what begins earlier ends later
        lws_set_log_level(0, nullptr);
        _thread = std::thread([this] { Run(); });
    }
    ~Worker()
    {
        // Set before waking, or the loop could go back to sleep without seeing it. The context is
        // destroyed after the join, while the members that its last callbacks use are still alive.
        _isStopping = true;
        Wake();
        _thread.join();
        lws_context_destroy(_context);
    }

    void Run()
    {
        // Static because the context outlives Run. The receive buffer holds 64 << 10 = 65536
        // bytes, so longer messages reach Receive in pieces.
        static const lws_protocols protocols[] = {{"", &Handle, 0, 64 << 10, 0, nullptr, 0}, {}};
        lws_context_creation_info info{};
        info.port = CONTEXT_PORT_NO_LISTEN;
        info.protocols = protocols;
        info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
        info.ssl_client_options_set = SSL_OP_NO_TLSv1 | SSL_OP_NO_TLSv1_1;
        info.client_ssl_ca_filepath = web::extraCertificates.empty() ? nullptr : web::extraCertificates.c_str();
        info.user = this;
        _context = lws_create_context(&info);
        CatchUp();
        while (!_isStopping)
            lws_service(_context, 0);
    }

    // Does what the owners asked for since the last time.
    void CatchUp()
    {
        std::vector<std::shared_ptr<Connection>> started;
        {
            std::lock_guard lock(_mutex);
            started.swap(_started);
        }
        // The connection enters the list before Open, since End searches there and reports nothing
        // for one it does not find.
        for (auto& connection : started)
            Open(*_connections.emplace_back(std::move(connection)));
        // Who called Wake is not known, so each open connection is asked for a writable callback;
        // SendNext does nothing without messages. One dropped while opening is killed
        // asynchronously, so that End does not erase from this list during the loop.
        for (const auto& connection : _connections) {
            if (connection->isOpen)
                lws_callback_on_writable(connection->wire);
            else if (connection->isUnwanted)
                lws_set_timeout(connection->wire, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_ASYNC);
        }
    }

    void Open(Connection& connection)
    {
        std::string url = connection.url;    // the library cuts it into pieces
        const char *scheme, *address, *path;
        int port;
        if (lws_parse_uri(url.data(), &scheme, &address, &port, &path))
            return End(connection, Happening::Failed, "This is no address.");
        const std::string fullPath = "/" + std::string(path);
        lws_client_connect_info info{};
        info.context = _context;
        info.address = info.host = info.origin = address;
        info.port = port;
        info.path = fullPath.c_str();
        info.ssl_connection = std::strcmp(scheme, "wss") == 0 ? LCCSCF_USE_SSL : 0;
        info.userdata = &connection;
        info.pwsi = &connection.wire;
        if (!lws_client_connect_via_info(&info))
            End(connection, Happening::Failed, "The server was not found.");
    }

    // The first reason counts; the library may tell of one failure twice.
    void End(const Connection& connection, Happening how, std::string why)
    {
        const auto found =
            std::find_if(_connections.begin(), _connections.end(), [&](const auto& each) { return each.get() == &connection; });
        if (found == _connections.end())
            return;
        // Holding the pointer keeps the connection alive past the erase, even if its owner is
        // gone. The flag falls before the event is added, so whoever takes the event already sees
        // IsOpen as false.
        const std::shared_ptr<Connection> ended = std::move(*found);
        _connections.erase(found);
        ended->isOpen = false;
        ended->Add(how, std::move(why));
    }

    // A connection that is dropped while it opens may end without another word.
    int Forget(lws* wire)
    {
        const auto found =
            std::find_if(_connections.begin(), _connections.end(), [&](const auto& each) { return each->wire == wire; });
        if (found != _connections.end())
            End(**found, Happening::Failed, "The connection broke.");
        return 0;
    }

    // The library's entry point. Callbacks without a user pointer belong to no connection and end
    // with 0; for a connection, -1 tells the library to close it.
    static int Handle(lws* wire, lws_callback_reasons reason, void* user, void* data, size_t length)
    {
        Worker& worker = *static_cast<Worker*>(lws_context_user(lws_get_context(wire)));
        if (reason == LWS_CALLBACK_EVENT_WAIT_CANCELLED)
            worker.CatchUp();
        if (reason == LWS_CALLBACK_WSI_DESTROY)
            return worker.Forget(wire);
        return user ? worker.Handle(wire, reason, *static_cast<Connection*>(user), data, length) : 0;
    }

    int Handle(lws* wire, lws_callback_reasons reason, Connection& connection, void* data, size_t length)
    {
        const char* bytes = static_cast<const char*>(data);
        switch (reason) {
        case LWS_CALLBACK_CLIENT_APPEND_HANDSHAKE_HEADER:
            return AddCookie(wire, connection.cookie, static_cast<unsigned char**>(data), length);
        case LWS_CALLBACK_CLIENT_ESTABLISHED:
            connection.isOpen = true;
            connection.Add(Happening::Opened, {});
            return 0;
        case LWS_CALLBACK_CLIENT_RECEIVE: return Receive(wire, connection, {bytes, length});
        case LWS_CALLBACK_CLIENT_WRITEABLE: return connection.isUnwanted ? -1 : SendNext(wire, connection);
        case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
            End(connection, Happening::Failed, FailureText(bytes ? bytes : "The connection was refused."));
            return 0;
        case LWS_CALLBACK_WS_PEER_INITIATED_CLOSE:
            // A text that is not empty makes the later CLOSED callback report Closed instead of
            // Failed. The payload starts with the code, high byte first: 0x03 0xE8 gives 3 * 256 +
            // 232 = 1000.
            connection.goodbye = "no code";
            if (length >= 2)
                connection.goodbye =
                    std::to_string(uint8_t(bytes[0]) << 8 | uint8_t(bytes[1])) + " " + std::string(bytes + 2, length - 2);
            return 0;
        case LWS_CALLBACK_CLIENT_CLOSED:
            if (connection.goodbye.empty())
                End(connection, Happening::Failed, "The connection broke.");
            else
                End(connection, Happening::Closed, connection.goodbye);
            return 0;
        default: return 0;
        }
    }

    static int AddCookie(lws* wire, const std::string& cookie, unsigned char** place, size_t room)
    {
        // The library lends its write position and the room left, and adding the header moves the
        // position on. A cookie that does not fit gives a result other than 0, which ends the
        // attempt.
        if (cookie.empty())
            return 0;
        return lws_add_http_header_by_token(wire, WSI_TOKEN_HTTP_COOKIE, reinterpret_cast<const unsigned char*>(cookie.data()),
            int(cookie.size()), place, *place + room);
    }

    static int Receive(lws* wire, Connection& connection, std::string_view piece)
    {
        // Checked before appending, so at most 32 << 20 = 33554432 bytes are held. Closing from
        // here leaves no goodbye, so the owner is told Failed.
        if (connection.incoming.size() + piece.size() > maxMessage)
            return -1;
        connection.incoming += piece;
        if (lws_is_final_fragment(wire) && !lws_remaining_packet_payload(wire))
            connection.Add(
                lws_frame_is_binary(wire) ? Happening::Binary : Happening::Text, std::exchange(connection.incoming, {}));
        return 0;
    }

    static int SendNext(lws* wire, Connection& connection)
    {
        Connection::Outgoing next;
        {
            std::lock_guard lock(connection.mutex);
            if (connection.outgoing.empty())
                return 0;
            next = std::move(connection.outgoing.front());
            connection.outgoing.pop_front();
        }
        // One message goes out per writable callback, and each asks for the next callback. An
        // empty queue asks for none, and the chain rests until CatchUp starts it again.
        lws_callback_on_writable(wire);
        unsigned char* const start = reinterpret_cast<unsigned char*>(next.message.data()) + LWS_PRE;
        const auto kind = next.isText ? LWS_WRITE_TEXT : LWS_WRITE_BINARY;
        return lws_write(wire, start, next.message.size() - LWS_PRE, kind) < 0 ? -1 : 0;
    }

    static std::string FailureText(std::string_view text)
    {
        const bool isAboutTls = text.find("SSL") != text.npos || text.find("cert") != text.npos;
        return (isAboutTls ? "Internal TLS error: " : "") + std::string(text);
    }

    std::vector<std::shared_ptr<Connection>> _connections;    // the thread's own
    std::mutex _mutex;
    std::vector<std::shared_ptr<Connection>> _started;
    std::atomic<lws_context*> _context = nullptr;
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};

WebSocket::WebSocket(const std::string& url, std::string cookie) : _connection(std::make_shared<Connection>())
{
    _connection->url = url;
    _connection->cookie = std::move(cookie);
    Worker::Get().Start(_connection);
}

WebSocket::~WebSocket()
{
    // The worker still holds the Connection and lets go of it in End, when the wire is finished.
    _connection->isUnwanted = true;
    Worker::Get().Wake();
}

bool WebSocket::IsOpen() const { return _connection->isOpen; }

void WebSocket::Send(std::string_view message, bool isText)
{
    // The library writes the frame header into these LWS_PRE bytes. For a message of 10 bytes the
    // string is LWS_PRE + 10 long, and SendNext passes 10 as the size.
    std::string padded(LWS_PRE, '\0');
    padded += message;
    {
        std::lock_guard lock(_connection->mutex);
        _connection->outgoing.push_back({std::move(padded), isText});
    }
    Worker::Get().Wake();
}

std::optional<WebSocket::Event> WebSocket::TakeEvent()
{
    std::lock_guard lock(_connection->mutex);
    if (_connection->events.empty())
        return std::nullopt;
    Event event = std::move(_connection->events.front());
    _connection->events.pop_front();
    return event;
}
