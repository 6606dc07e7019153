/*
 * Accepts connections on one thread and answers each on a thread of its own. A request is noted
 * first, then the next trouble waiting for its path is taken, and the answer is sent whole, cut
 * short, with an error status or, if silent, only when the server stops. The test's thread shares
 * the files, troubles and requests under one mutex, which is not held while an answer waits or is
 * sent.
 */
#include "tests/Bundle/ContentServer.h"

#include <chrono>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>

ContentServer::ContentServer() : _socket(socket(AF_INET, SOCK_STREAM, 0))
{
    // The port stays 0, so the system picks a free one, and getsockname tells which.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
    listen(_socket, 16);
    getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
    _port = ntohs(address.sin_port);
    _thread = std::thread([this] { Accept(); });
}

ContentServer::~ContentServer()
{
    // The flag frees silent answers, and the shutdown makes accept fail. The accepting thread is
    // joined first, because it adds to the list of answers that is walked next.
    _isStopping = true;
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    for (std::thread& answer : _answers)
        answer.join();
    close(_socket);
}

std::string ContentServer::GetAddress() const { return "http://127.0.0.1:" + std::to_string(_port) + "/"; }

void ContentServer::Put(const std::string& path, std::string content)
{
    std::lock_guard lock(_mutex);
    _files[path] = std::move(content);
}

void ContentServer::AddTrouble(const std::string& path, Trouble trouble)
{
    std::lock_guard lock(_mutex);
    _troubles[path].push_back(trouble);
}

std::vector<std::string> ContentServer::TakeRequests()
{
    std::lock_guard lock(_mutex);
    return std::exchange(_requests, {});
}

void ContentServer::Accept()
{
    for (int peer; (peer = accept(_socket, nullptr, nullptr)) >= 0;)
        _answers.emplace_back([this, peer] {
            Answer(peer);
            close(peer);
        });
}

static std::string Between(const std::string& text, const std::string& start, const char* end)
{
    const size_t at = text.find(start);
    // When the end is missing, the length comes out too large and substr stops at the end of the
    // text.
    return at == text.npos ? "" : text.substr(at + start.size(), text.find(end, at + start.size()) - at - start.size());
}

void ContentServer::Answer(int peer)
{
    std::string request;
    char piece[4096];
    while (request.find("\r\n\r\n") == request.npos) {
        const ssize_t count = recv(peer, piece, sizeof piece, 0);
        if (count <= 0)
            return;
        request.append(piece, size_t(count));
    }
    const std::string path = Between(request, "GET /", " "), range = Between(request, "Range: bytes=", "\r");
    Trouble trouble;
    std::string content;
    {
        std::lock_guard lock(_mutex);
        _requests.push_back(range.empty() ? path : path + " " + range);
        // A waiting trouble goes before the check for a missing file.
        if (auto& waiting = _troubles[path]; !waiting.empty()) {
            trouble = waiting.front();
            waiting.pop_front();
        } else if (!_files.contains(path)) {
            trouble.status = 404;
        }
        // For "500-" the number is read up to the dash, so the content starts at byte 500.
        content = _files[path].substr(range.empty() ? 0 : std::stoul(range));
    }
    while (trouble.isSilent && !_isStopping)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    const std::string status = trouble.status != 200 ? std::to_string(trouble.status) : range.empty() ? "200" : "206";
    // The length counts everything that was asked for even when less is sent, which is how the
    // client can tell that the answer broke off.
    const std::string answer = "HTTP/1.1 " + status + " So it is\r\nConnection: close\r\nContent-Length: "
        + std::to_string(content.size()) + "\r\n\r\n" + content.substr(0, trouble.cutAfter);
    // Without the flag, a client that has already hung up would end the whole process with a
    // signal.
    send(peer, answer.data(), answer.size(), MSG_NOSIGNAL);
}
