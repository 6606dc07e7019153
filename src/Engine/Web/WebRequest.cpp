/*
 * Runs HTTP requests on one background thread with libcurl's multi interface. Constructing a
 * WebRequest fills a Transfer and hands it to the Worker, which puts it in a Job with a curl
 * handle of its own and lets callbacks collect headers and body. When curl reports the end, Finish
 * settles the reply and sets isDone; from then on the reply is the caller's. Both sides share the
 * Transfer, and the worker cancels it once the caller has let go.
 */
#include "Engine/Web/WebRequest.h"

#include "Engine/Base/Utf.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <curl/curl.h>
#include <list>
#include <mutex>
#include <stdexcept>
#include <thread>

using Clock = std::chrono::steady_clock;
using Headers = std::vector<std::pair<std::string, std::string>>;

std::string web::extraCertificates;

// Only the worker's thread looks into the jar.
class web::CookieJar {
public:
    // No lock callbacks are set, so transfers that use the handle must stay on one thread.
    CookieJar() { curl_share_setopt(share.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_COOKIE); }

    const std::unique_ptr<CURLSH, decltype(&curl_share_cleanup)> share{curl_share_init(), &curl_share_cleanup};
};

std::shared_ptr<web::CookieJar> web::NewCookieJar() { return std::make_shared<CookieJar>(); }

std::string web::Escape(std::string_view text)
{
    const std::unique_ptr<char, decltype(&curl_free)> escaped(
        curl_easy_escape(nullptr, text.data(), int(text.size())), &curl_free);
    return escaped.get();
}

std::string web::EscapePath(std::string_view path)
{
    const size_t slash = path.find('/');
    return slash == path.npos ? Escape(path) : Escape(path.substr(0, slash)) + "/" + EscapePath(path.substr(slash + 1));
}

struct WebRequest::Transfer {
    std::string url;
    std::string body;
    bool isPost = false;
    Options options;

    Reply reply;    // the worker's until `isDone`
    std::atomic<size_t> received = 0;
    std::atomic<Clock::time_point> lastArrival = Clock::now();
    std::atomic<bool> isDone = false;
    bool isTooLong = false;    // the worker's

    // curl takes a return value other than count as a write error, and isTooLong lets Finish tell
    // this case from other failures. Bytes begun earlier count towards maxSize.
    static size_t AddToBody(const char* bytes, size_t, size_t count, void* self)
    {
        Transfer& transfer = *static_cast<Transfer*>(self);
        transfer.isTooLong = transfer.reply.body.size() + count > transfer.options.maxSize;
        if (transfer.isTooLong)
            return 0;    // ends the transfer
        transfer.reply.body.append(bytes, count);
        transfer.received = transfer.reply.body.size();
        transfer.lastArrival = Clock::now();
        return count;
    }

    static size_t AddHeader(const char* bytes, size_t, size_t count, void* self)
    {
        Reply& reply = static_cast<Transfer*>(self)->reply;
        Headers& headers = reply.headers;
        std::string_view line(bytes, count);
        while (line.ends_with('\n') || line.ends_with('\r'))
            line.remove_suffix(1);
        // Each response starts with a status line. A 206 answer to a range request leaves the
        // begun bytes in place, and its body is added to them.
        if (line.starts_with("HTTP/")) {
            headers.clear();    // the earlier ones belong to a redirect
            if (line.find(" 200") != line.npos)
                reply.body.clear();    // the whole file comes, not the rest of what was begun
        }
        const size_t colon = line.find(':');
        if (colon == line.npos)
            return count;
        std::string name = Lower(line.substr(0, colon));
        line.remove_prefix(std::min(line.find_first_not_of(' ', colon + 1), line.size()));
        headers.emplace_back(std::move(name), line);
        return count;
    }
};

// The one thread on which all transfers run.
class WebRequest::Worker {
public:
    static Worker& Get()
    {
        static Worker worker;
        return worker;
    }

    void Start(std::shared_ptr<Transfer> transfer)
    {
        {
            std::lock_guard lock(_mutex);
            _started.push_back(std::move(transfer));
        }
        // The worker may be waiting in curl_multi_poll for up to a second.
        curl_multi_wakeup(_multi);
    }

private:
    // Members are destroyed from the last up: the curl handle goes before the headers, body and
    // cookie jar that it points to.
    struct Job {
        std::shared_ptr<Transfer> transfer;
        std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers{nullptr, &curl_slist_free_all};
        std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl{curl_easy_init(), &curl_easy_cleanup};
    };

    Worker()
    {
        if (curl_global_init(CURL_GLOBAL_DEFAULT) != CURLE_OK || !(_multi = curl_multi_init()))
            throw std::runtime_error("The HTTP library does not start.");
        _thread = std::thread([this] { Run(); });
    }
    ~Worker()
    {
        // The thread leaves its loop and drops its jobs before the join returns, so no transfer is
        // left when _multi is cleaned up.
        _isStopping = true;
        curl_multi_wakeup(_multi);
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    void Run()
    {
        while (!_isStopping) {
            TakeStarted();
            // A count of 1 is the job's own. Letting go of a request does not wake the poll, so
            // this can take up to a second.
            Remove([](const Job& job) { return job.transfer.use_count() == 1; });    // nobody wants it any more
            int running = 0, left = 0;
            curl_multi_perform(_multi, &running);
            // Finish gets copies of both values, as removing the handle makes the message invalid.
            while (const CURLMsg* message = curl_multi_info_read(_multi, &left))
                if (message->msg == CURLMSG_DONE)
                    Finish(message->easy_handle, message->data.result);
            curl_multi_poll(_multi, nullptr, 0, 1000, nullptr);
        }
        Remove([](const Job&) { return true; });
    }

    void TakeStarted()
    {
        std::vector<std::shared_ptr<Transfer>> started;
        {
            std::lock_guard lock(_mutex);
            // Taken in one go, so that Start does not wait while handles are set up.
            started.swap(_started);
        }
        for (auto& transfer : started) {
            Job& job = _jobs.emplace_back();
            job.transfer = std::move(transfer);
            SetUp(job);
            curl_multi_add_handle(_multi, job.curl.get());
        }
    }

    template<class F> void Remove(F isMeant)
    {
        std::erase_if(_jobs, [&](const Job& job) {
            if (!isMeant(job))
                return false;
            // curl wants a handle out of the multi handle before it is cleaned up, which erasing
            // the job does.
            curl_multi_remove_handle(_multi, job.curl.get());
            return true;
        });
    }

    void Finish(CURL* curl, CURLcode result)
    {
        const auto job = std::find_if(_jobs.begin(), _jobs.end(), [&](const Job& each) { return each.curl.get() == curl; });
        // Keeps the transfer alive after Remove has erased its job.
        const std::shared_ptr<Transfer> transfer = job->transfer;
        long status = 0;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        // An HTTP error such as 404 is still CURLE_OK and keeps its status and body. A broken
        // transfer hands back the bytes so far, also when no answer came and the status is 0, but
        // not from 300 up, where they may be a redirect's or an error page's.
        if (result == CURLE_OK)
            transfer->reply.status = int(status);
        else if (transfer->isTooLong)
            transfer->reply = {.error = "The reply is too long"};
        else
            transfer->reply = {.error = curl_easy_strerror(result), .body = status < 300 ? std::move(transfer->reply.body) : ""};
        Remove([&](const Job& each) { return each.curl.get() == curl; });
        // Set last: whoever sees it true may read the reply without a lock.
        transfer->isDone = true;
    }

    static void SetUp(Job& job)
    {
        CURL* curl = job.curl.get();
        Transfer& transfer = *job.transfer;
        curl_easy_setopt(curl, CURLOPT_URL, transfer.url.c_str());
        curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
        // A request that began with https may not be redirected to plain http.
        curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, Lower(transfer.url).starts_with("https:") ? "https" : "http,https");
        curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, long(transfer.options.followRedirects));
        curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(transfer.options.timeout * 1000));
        // Cut to whole seconds, so a value below 1 sets no limit here. With 10, curl gives up
        // after 10 seconds without a connection or below 1 byte a second.
        if (const long seconds = long(transfer.options.stallTimeout)) {
            curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, seconds);
            curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, seconds);
            curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
        }
        // The begun bytes become the start of the body, to which the rest is appended. With 500 of
        // them the range is "500-".
        transfer.reply.body = std::move(transfer.options.begun);
        if (const size_t begun = transfer.reply.body.size())
            curl_easy_setopt(curl, CURLOPT_RANGE, (std::to_string(begun) + "-").c_str());
        // Without it curl may use signals for timeouts of name lookups, which do not go with
        // threads.
        curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(curl, CURLOPT_QUICK_EXIT, 1L);
        curl_easy_setopt(curl, CURLOPT_SSLVERSION, long(CURL_SSLVERSION_TLSv1_2));
        if (!web::extraCertificates.empty())
            curl_easy_setopt(curl, CURLOPT_CAINFO, web::extraCertificates.c_str());    // the system's folder stays trusted
        if (transfer.options.cookies) {
            curl_easy_setopt(curl, CURLOPT_SHARE, transfer.options.cookies->share.get());
            curl_easy_setopt(curl, CURLOPT_COOKIEFILE, "");    // reads none, but turns cookies on
        }
        if (transfer.isPost) {
            job.headers.reset(curl_slist_append(nullptr, "Content-Type: application/json"));
            // An Expect without a value removes that header, so curl does not wait for a 100
            // answer before it sends a large body.
            curl_slist_append(job.headers.get(), "Expect:");
            curl_easy_setopt(curl, CURLOPT_HTTPHEADER, job.headers.get());
            curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer.body.size()));
            // curl does not copy these bytes; they must stay unchanged in the transfer, which the
            // job holds.
            curl_easy_setopt(curl, CURLOPT_POSTFIELDS, transfer.body.data());
        }
        curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Transfer::AddToBody);
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &Transfer::AddHeader);
        curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
    }

    CURLM* _multi = nullptr;
    std::list<Job> _jobs;    // the thread's own. They never move: a job's transfer must outlive its connection
    std::mutex _mutex;
    std::vector<std::shared_ptr<Transfer>> _started;
    std::atomic<bool> _isStopping = false;
    std::thread _thread;
};

std::string WebRequest::Reply::Cookie(std::string_view name) const
{
    // For the name id, "id=5; Path=/" gives 5. Without a semicolon the length stays huge and
    // substr takes all the rest.
    const std::string start = std::string(name) + "=";
    for (const auto& [header, value] : headers)
        if (header == "set-cookie" && value.starts_with(start))
            return value.substr(start.size(), value.find(';') - start.size());
    return {};
}

WebRequest WebRequest::Get(std::string url, Options options) { return WebRequest(std::move(url), std::move(options), nullptr); }

WebRequest WebRequest::PostJson(std::string url, std::string body, Options options)
{
    return WebRequest(std::move(url), std::move(options), &body);
}

WebRequest::WebRequest(std::string url, Options options, std::string* body) : _transfer(std::make_shared<Transfer>())
{
    _transfer->url = std::move(url);
    _transfer->options = std::move(options);
    _transfer->isPost = body;
    if (body)
        _transfer->body = std::move(*body);
    // Handed over last, as the worker reads the transfer from here on.
    Worker::Get().Start(_transfer);
}

bool WebRequest::IsDone() const { return _transfer->isDone; }
size_t WebRequest::GetReceivedSize() const { return _transfer->received; }

double WebRequest::GetSilence() const
{
    // Counts from the last bytes of the body, or from the creation of the request before any came;
    // headers do not reset it.
    return std::chrono::duration<double>(Clock::now() - _transfer->lastArrival.load()).count();
}

const WebRequest::Reply& WebRequest::GetReply() const { return _transfer->reply; }
WebRequest::Reply WebRequest::TakeReply() { return std::move(_transfer->reply); }
