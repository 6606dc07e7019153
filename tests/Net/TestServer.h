#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A game server on the loopback address. It has an answer for every path; tables give the answers their fields, and a
// script bends the next ones: late, lost, failed, cut off. HTTP and WebSocket share one free port, TLS has a second.
//
// It remembers its answers by request number: a request that is sent again under its number gets the same answer and is
// not carried out twice.
class TestServer {
public:
    struct Request {
        std::string path;
        int number = 0;
        std::string param;    // the parameter record as it came
        std::string cookie;
        bool isRepeated = false;    // known by its number
    };

    // What happens to one request.
    struct Answer {
        std::string resp = "{}";    // the result record
        int code = 0;
        std::string description;
        int status = 200;        // HTTP only
        std::string cookie;      // HTTP only: "sessionId=7"
        std::string location;    // HTTP only: where a redirect leads
        double delay = 0;        // seconds
        bool isTwice = false;    // WebSocket only: it comes again
        bool isLost = false;     // carried out, but the answer never leaves
        bool isCut = false;      // carried out, and the connection breaks
        std::string text;        // sent in place of everything above
    };

    // An untrusted server's certificate is another one than GetCertificate tells. Port 0: any free one.
    explicit TestServer(bool isTrusted = true, int port = 0);
    ~TestServer();
    static const std::string& GetCertificate();

    std::string GetAddress() const;          // "http://127.0.0.1:PORT"
    std::string GetSecureAddress() const;    // "https://localhost:PORT"

    void SetAnswer(std::string_view path, Answer answer);    // from now on
    std::string GetAnswer(std::string_view path) const;      // the result record that is set
    void AddAnswer(std::string_view path, Answer answer);    // for the next request only; several wait in line
    // {"/path": {…}, "/path name=value": {…}, …}: the second only for requests with that parameter. ADDRESS is this server's, NOW+5000
    // a time from now. Beside its fields an answer may have "_delay", "_code", "_isTwice" and "_isLost". A second file adds to the first.
    void LoadAnswers(const std::string& file);
    // Whoever is asked first, on the server's thread. Where he has no answer, the tables have.
    void AskFirst(std::function<std::optional<Answer>(const Request&)> respond);
    void CutEvery(int requests);         // breaks the connection at every n-th new WebSocket request
    void Push(std::string_view text);    // to every open WebSocket
    void CloseSockets();                 // properly
    void CutSockets();

    std::vector<Request> TakeRequests();    // what came since the last call, in order

private:
    struct Impl;
    std::unique_ptr<Impl> _impl;
};
