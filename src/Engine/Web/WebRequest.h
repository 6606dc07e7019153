#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace web {
    // A file of certificates that are trusted besides the system's own.
    extern std::string extraCertificates;

    // Keeps the cookies that replies set and gives them back with later requests to the same host. A new jar is empty.
    class CookieJar;
    std::shared_ptr<CookieJar> NewCookieJar();

    std::string Escape(std::string_view text);        // for a value inside an address
    std::string EscapePath(std::string_view path);    // the same, but slashes stay
}

// One HTTP request that runs in the background; look at it in any frame, drop it to stop it.
// Certificates and host names are always checked.
class WebRequest {
public:
    struct Options {
        double timeout = 30;             // seconds for all of it; 0: none
        double stallTimeout = 0;         // whole seconds without anything arriving; 0: none
        bool followRedirects = false;    // never from https to http
        size_t maxSize = 32 << 20;       // bytes of the body; a longer one is refused
        std::shared_ptr<web::CookieJar> cookies;
        std::string begun;    // the file as far as an earlier request brought it: only the rest is fetched
    };
    struct Reply {
        int status = 0;    // 0: no reply, or it broke off; `error` says why
        std::string error;
        std::string body;                                            // of a file that broke off: its beginning
        std::vector<std::pair<std::string, std::string>> headers;    // names in small letters

        std::string Cookie(std::string_view name) const;    // one that this reply sets, or empty
    };

    static WebRequest Get(std::string url, Options options);
    static WebRequest PostJson(std::string url, std::string body, Options options);

    bool IsDone() const;
    size_t GetReceivedSize() const;    // of the body, so far
    double GetSilence() const;         // seconds since something last arrived
    const Reply& GetReply() const;     // once it is done
    Reply TakeReply();                 // the same without a copy of a large file; only once

private:
    struct Transfer;
    class Worker;
    WebRequest(std::string url, Options options, std::string* body);

    std::shared_ptr<Transfer> _transfer;
};
