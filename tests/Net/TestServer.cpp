/*
 * Runs a scripted game server on a thread of its own, reachable by plain HTTP and by TLS, with
 * POST requests and websocket frames going the same way. What arrives is gathered per connection,
 * turned into a Request and given to Decide, which records it and picks the answer; the answer
 * then waits in the connection's queue until it is due and the socket can take it. The test's
 * thread shares the answers and records with the server under one mutex. Connections belong to the
 * server's thread, so work on them from outside is handed over as a job.
 */
#include "tests/Net/TestServer.h"

#include "Engine/Base/Json.h"
#include "Engine/Data/Files.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <libwebsockets.h>
#include <map>
#include <mutex>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <thread>
#include <utility>

namespace {
    using Clock = std::chrono::steady_clock;

    struct Certificate {
        std::string certificate, key;    // PEM
    };

    std::string PemOf(const std::function<void(BIO*)>& write)
    {
        BIO* memory = BIO_new(BIO_s_mem());
        write(memory);
        char* bytes;
        const long length = BIO_get_mem_data(memory, &bytes);
        std::string text(bytes, size_t(length));
        BIO_free(memory);
        return text;
    }

    // Signed by itself, for "localhost", good for a day.
    Certificate MakeCertificate()
    {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        // The field counts from zero: 2 means version 3, which the extensions below need.
        X509_set_version(certificate, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 86400);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        // Clients compare the host with the alternative name; the CA mark lets the certificate
        // serve as its own root when a client is given it to trust.
        for (const auto& [kind, value] :
            {std::pair(NID_subject_alt_name, "DNS:localhost"), std::pair(NID_basic_constraints, "CA:TRUE")}) {
            X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
            X509_add_ext(certificate, extension, -1);
            X509_EXTENSION_free(extension);
        }
        // Comes last, since the signature covers the fields and extensions set above.
        X509_sign(certificate, key, EVP_sha256());
        const Certificate made{PemOf([&](BIO* out) { PEM_write_bio_X509(out, certificate); }),
            PemOf([&](BIO* out) { PEM_write_bio_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr); })};
        X509_free(certificate);
        EVP_PKEY_free(key);
        return made;
    }

    const Certificate& TrustedCertificate()
    {
        // Made once per process, so the certificate that GetCertificate hands out is the one that
        // trusted servers show.
        static const Certificate certificate = MakeCertificate();
        return certificate;
    }

    struct Head {
        int _reqNo_ = 0;
        FIELDS(Head, _reqNo_)
    };
    struct Frame {
        std::string cmd;
        Head param;
        FIELDS(Frame, cmd, param)
    };

    // What may stand beside the fields of an answer.
    struct Script {
        double _delay = 0;
        int _code = 0;
        bool _isTwice = false, _isLost = false;
        FIELDS(Script, _delay, _code, _isTwice, _isLost)
    };

    // What makes a request the same when it comes again. Other clients use the same numbers; the time differs each time.
    std::string Identify(const TestServer::Request& request)
    {
        // The path and the raw values in their order: /test with {"_reqNo_":4,"_stime_":99}
        // becomes "/test 4".
        std::string identity = request.path;
        for (const JsonPart& part : SplitJson(request.param))
            if (part.key != "_stime_")
                identity.append(" ").append(part.text);
        return identity;
    }

    struct Message {
        // For a websocket an empty text is the order to close it.
        std::string text;
        Clock::time_point due;
        int status = 0;
        std::string cookie, location;
    };
    struct Peer {
        bool isSocket = false;
        bool isCut = false;    // breaks at the next chance
        std::string path, cookie, incoming;
        std::vector<Message> outgoing;
        std::string body;    // of an HTTP answer whose head has left
    };
}

struct TestServer::Impl {
    lws_context* context = nullptr;
    int port = 0, securePort = 0;
    std::atomic<bool> isStopping = false;
    std::thread thread;

    std::mutex mutex;    // for everything below but the peers
    std::map<std::string, Answer, std::less<>> standing;
    std::map<std::string, std::deque<Answer>, std::less<>> next;
    std::map<int, std::pair<std::string, std::string>> answered;    // the last requests and texts by their number
    std::vector<Request> requests;
    std::function<std::optional<Answer>(const Request&)> respond;
    std::vector<std::function<void()>> jobs;    // for the server's thread
    int cutEvery = 0, untilCut = 0;

    std::map<lws*, Peer> peers;    // the thread's own

    // Can be called from other threads: lws_cancel_service wakes the service loop, which then gets
    // LWS_CALLBACK_EVENT_WAIT_CANCELLED and calls RunJobs. The connections themselves must not be
    // touched outside that loop.
    void Do(std::function<void()> job)
    {
        {
            std::lock_guard lock(mutex);
            jobs.push_back(std::move(job));
        }
        lws_cancel_service(context);
    }

    void RunJobs()
    {
        // The list is taken out under the lock and run without it, so a job can lock the mutex or
        // queue another job without a deadlock.
        std::vector<std::function<void()>> due;
        {
            std::lock_guard lock(mutex);
            due.swap(jobs);
        }
        for (const auto& job : due)
            job();
    }

    // A key may name a field's value after the path: "/shop id=3" is preferred for a /shop request
    // with {"id":3}, and "/shop" serves the others. The pointer leads into the map, so the mutex
    // must stay locked while it is used.
    const Answer* FindStanding(const Request& request) const
    {
        // The space keeps /shop from matching /shopping, and the sorted map has the keys with this
        // beginning side by side.
        const std::string begin = request.path + " ";
        for (auto it = standing.lower_bound(begin); it != standing.end() && it->first.starts_with(begin); ++it)
            for (const JsonPart& part : SplitJson(request.param))
                if (it->first.substr(begin.size()) == part.key + "=" + std::string(part.text))
                    return &it->second;
        const auto found = standing.find(request.path);
        return found == standing.end() ? nullptr : &found->second;
    }

    // Notes the request and decides what becomes of it.
    Answer Decide(Request request, bool isSocket)
    {
        std::lock_guard lock(mutex);
        if (request.number == 1 || request.path == "/version/check")
            answered.clear();    // a client begins, or logs in for the first time, and counts anew
        const auto known = answered.find(request.number);
        const std::string identity = Identify(request);
        // Number and content must both agree. A connect is never taken for a repeat, so one that
        // comes back with the same number is carried out anew.
        request.isRepeated = known != answered.end() && known->second.first == identity && request.path != "/websocket/connect";
        requests.push_back(request);
        // Just the text is kept, so the delay or loss scripted for the first answer does not hit
        // the repeat.
        if (request.isRepeated)
            return {.text = known->second.second};

        Answer answer;
        if (const Answer* found = FindStanding(request))
            answer = *found;
        // Runs with the mutex held, so respond must not call the server's own methods that lock
        // it. An empty result keeps the standing answer.
        if (respond)
            answer = respond(request).value_or(answer);
        if (const auto found = next.find(request.path); found != next.end() && !found->second.empty()) {
            answer = found->second.front();
            found->second.pop_front();
        }
        // A ready text goes out as it is; otherwise the frame is built around resp, which is put
        // in raw and has to be valid JSON.
        if (answer.text.empty()) {
            answer.text = "{\"cmd\":\"" + request.path + "\",\"_reqNo_\":" + std::to_string(request.number)
                + ",\"code\":" + std::to_string(answer.code) + ",\"description\":" + ToJson(answer.description)
                + ",\"resp\":" + answer.resp + "}";
        }
        // Failures are not kept, so the same number can be tried again and get another result. Of
        // the successes about a hundred numbers stay: 500 drops what lies below 400.
        if (answer.code == 0 && request.number != 0) {
            answered[request.number] = {identity, answer.text};
            answered.erase(answered.begin(), answered.lower_bound(request.number - 100));
        }
        // Repeats have returned above and do not count. A successful answer is already kept here,
        // so a request whose connection is cut counts as carried out, and its repeat gets that
        // answer.
        if (isSocket && cutEvery && --untilCut == 0) {
            untilCut = cutEvery;
            answer.isCut = true;
        }
        return answer;
    }

    // False breaks the connection.
    bool Respond(lws* wire, Peer& peer, Request request)
    {
        request.cookie = peer.cookie;
        const Answer answer = Decide(std::move(request), peer.isSocket);
        if (answer.isCut)
            return false;
        // Lost goes before twice: nothing is sent, yet the request is recorded and a successful
        // answer kept.
        for (int i = answer.isLost ? 0 : answer.isTwice ? 2 : 1; i > 0; i--)
            Send(wire, peer,
                {answer.text, Clock::now() + std::chrono::microseconds(int64_t(answer.delay * 1e6)), answer.status, answer.cookie,
                    answer.location});
        return true;
    }

    static void Send(lws* wire, Peer& peer, Message message)
    {
        peer.outgoing.push_back(std::move(message));
        lws_callback_on_writable(wire);
    }

    // The next message that is due; asks to be called again when others wait.
    static std::optional<Message> TakeDue(lws* wire, Peer& peer)
    {
        // Among messages due at the same time the first added wins, which keeps their order.
        const auto first =
            std::min_element(peer.outgoing.begin(), peer.outgoing.end(), [](auto& a, auto& b) { return a.due < b.due; });
        if (first == peer.outgoing.end())
            return std::nullopt;
        const auto wait = std::chrono::duration_cast<std::chrono::microseconds>(first->due - Clock::now()).count();
        // Nothing is due yet: the timer's callback asks for a writable one, which leads back here.
        if (wait > 0) {
            lws_set_timer_usecs(wire, wait);
            return std::nullopt;
        }
        Message message = std::move(*first);
        peer.outgoing.erase(first);
        // Asked for even if the queue is now empty, because the body of an HTTP reply goes out in
        // the turn after its head.
        lws_callback_on_writable(wire);
        return message;
    }

    static std::string HeaderOf(lws* wire, lws_token_indexes token)
    {
        std::string value(size_t(lws_hdr_total_length(wire, token)) + 1, '\0');
        lws_hdr_copy(wire, value.data(), int(value.size()), token);
        value.pop_back();
        return value;
    }

    int OnFrame(lws* wire, Peer& peer, std::string_view piece)
    {
        peer.incoming += piece;
        // A frame may come in several pieces and is parsed when the last is there; until then they
        // gather in incoming.
        if (!lws_is_final_fragment(wire) || lws_remaining_packet_payload(wire))
            return 0;
        const std::string text = std::exchange(peer.incoming, {});
        const auto frame = FromJson<Frame>(text);
        Request request{frame.cmd, frame.param._reqNo_, {}, {}};
        // The parameters are kept as raw JSON, for the lookup by field and for tests that parse
        // them with their own types.
        for (const JsonPart& part : SplitJson(text))
            if (part.key == "param")
                request.param = part.text;
        return Respond(wire, peer, std::move(request)) ? 0 : -1;
    }

    int OnPosted(lws* wire, Peer& peer)
    {
        // A posted body is the parameters themselves, so its number stands at the top and the path
        // comes from the URL.
        Request request{peer.path, FromJson<Head>(peer.incoming)._reqNo_, peer.incoming, {}};
        peer.incoming.clear();
        return Respond(wire, peer, std::move(request)) ? 0 : -1;
    }

    static int WriteFrame(lws* wire, Peer& peer)
    {
        const auto message = TakeDue(wire, peer);
        if (!message)
            return 0;
        if (message->text.empty()) {    // the end
            lws_close_reason(wire, LWS_CLOSE_STATUS_GOINGAWAY, nullptr, 0);
            return -1;
        }
        std::string padded = std::string(LWS_PRE, '\0') + message->text;
        return lws_write(wire, reinterpret_cast<unsigned char*>(padded.data()) + LWS_PRE, message->text.size(), LWS_WRITE_BINARY)
                < 0
            ? -1
            : 0;
    }

    static int WriteReply(lws* wire, Peer& peer)
    {
        // A reply takes two turns: the first sends the head and puts the text in body, the second
        // sends body and empties it, ready for the next request.
        if (peer.body.empty()) {
            auto message = TakeDue(wire, peer);
            if (!message)
                return 0;
            peer.body = std::move(message->text);
            return WriteReplyHead(wire, *message, peer.body.size());
        }
        std::string padded = std::string(LWS_PRE, '\0') + std::exchange(peer.body, {});
        const int sent = lws_write(
            wire, reinterpret_cast<unsigned char*>(padded.data()) + LWS_PRE, padded.size() - LWS_PRE, LWS_WRITE_HTTP_FINAL);
        return sent < 0 || lws_http_transaction_completed(wire) ? -1 : 0;
    }

    static int WriteReplyHead(lws* wire, const Message& message, size_t length)
    {
        unsigned char buffer[LWS_PRE + 2048];
        unsigned char *start = buffer + LWS_PRE, *at = start, *end = buffer + sizeof buffer;
        if (lws_add_http_common_headers(wire, unsigned(message.status), "application/json", length, &at, end))
            return -1;
        for (const auto& [name, value] :
            {std::pair(WSI_TOKEN_HTTP_SET_COOKIE, message.cookie), std::pair(WSI_TOKEN_HTTP_LOCATION, message.location)})
            if (!value.empty()
                && lws_add_http_header_by_token(
                    wire, name, reinterpret_cast<const unsigned char*>(value.data()), int(value.size()), &at, end))
                return -1;
        return lws_finalize_write_http_header(wire, start, &at, end) ? -1 : 0;
    }

    int Handle(lws* wire, lws_callback_reasons reason, const char* data, size_t length)
    {
        switch (reason) {
        case LWS_CALLBACK_EVENT_WAIT_CANCELLED: RunJobs(); return 0;
        // A fresh Peer for every request, since a kept-alive connection can carry several; the
        // answer comes when the body is complete.
        case LWS_CALLBACK_HTTP: peers[wire] = {.path = {data, length}, .cookie = HeaderOf(wire, WSI_TOKEN_HTTP_COOKIE)}; return 0;
        case LWS_CALLBACK_ESTABLISHED:
            peers[wire] = {.isSocket = true, .cookie = HeaderOf(wire, WSI_TOKEN_HTTP_COOKIE)};
            return 0;
        case LWS_CALLBACK_HTTP_BODY: peers[wire].incoming.append(data, length); return 0;
        case LWS_CALLBACK_HTTP_BODY_COMPLETION: return OnPosted(wire, peers[wire]);
        case LWS_CALLBACK_RECEIVE: return OnFrame(wire, peers[wire], {data, length});
        case LWS_CALLBACK_TIMER: lws_callback_on_writable(wire); return 0;
        case LWS_CALLBACK_HTTP_WRITEABLE: return WriteReply(wire, peers[wire]);
        case LWS_CALLBACK_SERVER_WRITEABLE: return peers[wire].isCut ? -1 : WriteFrame(wire, peers[wire]);
        case LWS_CALLBACK_WSI_DESTROY: peers.erase(wire); return 0;
        default: return 0;
        }
    }

    static int Callback(lws* wire, lws_callback_reasons reason, void*, void* data, size_t length)
    {
        auto* impl = static_cast<Impl*>(lws_context_user(lws_get_context(wire)));
        return impl->Handle(wire, reason, static_cast<const char*>(data), length);
    }

    int Listen(int wantedPort, lws_context_creation_info info)
    {
        // Static because the library keeps the pointer. The empty entry ends the list, and 64 <<
        // 10 sets a receive buffer of 65536 bytes.
        static const lws_protocols protocols[] = {{"game", &Callback, 0, 64 << 10, 0, nullptr, 0}, {}};
        info.protocols = protocols;
        info.iface = "127.0.0.1";
        // Port 0 lets the system choose a free one, so the real port is read back from the
        // listener.
        info.port = wantedPort;
        return lws_get_vhost_listen_port(lws_create_vhost(context, &info));
    }
};

TestServer::TestServer(bool isTrusted, int port) : _impl(std::make_unique<Impl>())
{
    lws_set_log_level(0, nullptr);
    lws_context_creation_info info{};
    info.options = LWS_SERVER_OPTION_EXPLICIT_VHOSTS | LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
    info.user = _impl.get();
    _impl->context = lws_create_context(&info);
    _impl->port = _impl->Listen(port, {});

    // The pointers in info lead into this, so it has to live until Listen has made the host. A
    // server that is not trusted gets a new one, which differs from GetCertificate's.
    const Certificate certificate = isTrusted ? TrustedCertificate() : MakeCertificate();
    info = {};
    info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT | LWS_SERVER_OPTION_DISABLE_OS_CA_CERTS;
    info.server_ssl_cert_mem = certificate.certificate.data();
    info.server_ssl_cert_mem_len = unsigned(certificate.certificate.size());
    info.server_ssl_private_key_mem = certificate.key.data();
    info.server_ssl_private_key_mem_len = unsigned(certificate.key.size());
    _impl->securePort = _impl->Listen(0, info);

    _impl->thread = std::thread([impl = _impl.get()] {
        while (!impl->isStopping)
            lws_service(impl->context, 0);
    });
}

TestServer::~TestServer()
{
    // The flag is set before the wake-up, or the loop could go back to sleep. The context goes
    // after the join, while Impl still exists, because closing the connections calls Handle once
    // more.
    _impl->isStopping = true;
    lws_cancel_service(_impl->context);
    _impl->thread.join();
    lws_context_destroy(_impl->context);
}

const std::string& TestServer::GetCertificate() { return TrustedCertificate().certificate; }

std::string TestServer::GetAddress() const { return "http://127.0.0.1:" + std::to_string(_impl->port); }
std::string TestServer::GetSecureAddress() const { return "https://localhost:" + std::to_string(_impl->securePort); }

void TestServer::SetAnswer(std::string_view path, Answer answer)
{
    std::lock_guard lock(_impl->mutex);
    _impl->standing.insert_or_assign(std::string(path), std::move(answer));
}

std::string TestServer::GetAnswer(std::string_view path) const
{
    std::lock_guard lock(_impl->mutex);
    return _impl->standing.find(path)->second.resp;
}

void TestServer::AddAnswer(std::string_view path, Answer answer)
{
    std::lock_guard lock(_impl->mutex);
    _impl->next[std::string(path)].push_back(std::move(answer));
}

// NOW, NOW+60000, NOW-5000: as numbers.
static void FillInTimes(std::string& text)
{
    const int64_t now = std::chrono::system_clock::now().time_since_epoch() / std::chrono::milliseconds(1);
    constexpr std::string_view word = "NOW";
    for (size_t at = text.find(word); at != text.npos; at = text.find(word, at)) {
        // strtoll reads the sign with the digits and moves end behind them, so "NOW-5000" is
        // replaced whole by a number 5000 milliseconds back.
        char* end = text.data() + at + word.size();
        const int64_t later = *end == '+' || *end == '-' ? std::strtoll(end, &end, 10) : 0;
        text.replace(at, size_t(end - text.data()) - at, std::to_string(now + later));
    }
}

// Objects field by field, everything else as the second says.
static std::string Merge(std::string_view first, std::string_view second)
{
    // {"a":{"x":1,"y":2}} with {"a":{"y":3},"b":4} gives {"a":{"x":1,"y":3},"b":4}; arrays and
    // plain values are replaced whole.
    if (!first.starts_with('{') || !second.starts_with('{'))
        return std::string(second);
    std::vector<std::pair<std::string, std::string>> fields;
    for (const JsonPart& part : SplitJson(first))
        fields.emplace_back(part.key, part.text);
    for (const JsonPart& part : SplitJson(second)) {
        const auto before = std::ranges::find(fields, part.key, [](const auto& field) { return field.first; });
        if (before == fields.end())
            fields.emplace_back(part.key, part.text);
        else
            before->second = Merge(before->second, part.text);
    }
    std::string merged;
    for (const auto& [key, value] : fields)
        merged += (merged.empty() ? "\"" : ",\"") + key + "\":" + value;
    return "{" + merged + "}";
}

void TestServer::LoadAnswers(const std::string& file)
{
    std::string text = files::Read(file).value();
    const std::string address = GetAddress();
    for (size_t at = text.find("ADDRESS"); at != text.npos; at = text.find("ADDRESS", at))
        text.replace(at, 7, address);
    FillInTimes(text);
    for (const JsonPart& part : SplitJson(text)) {
        std::unique_lock lock(_impl->mutex);
        const auto before = _impl->standing.find(part.key);
        // Adds to what an earlier file gave, so a later one needs to name just the differences.
        // The script fields are read from the merged text and so carry over too.
        const std::string resp = before == _impl->standing.end() ? std::string(part.text) : Merge(before->second.resp, part.text);
        // SetAnswer locks the same mutex.
        lock.unlock();
        const auto script = FromJson<Script>(resp);
        SetAnswer(part.key,
            {.resp = resp, .code = script._code, .delay = script._delay, .isTwice = script._isTwice, .isLost = script._isLost});
    }
}

void TestServer::AskFirst(std::function<std::optional<Answer>(const Request&)> respond)
{
    std::lock_guard lock(_impl->mutex);
    _impl->respond = std::move(respond);
}

void TestServer::CutEvery(int requests)
{
    std::lock_guard lock(_impl->mutex);
    // Both are set, so the counting starts anew: 100 cuts at the hundredth socket request from
    // here, 0 ends the cutting.
    _impl->cutEvery = _impl->untilCut = requests;
}

void TestServer::Push(std::string_view text)
{
    // The job runs later on the server's thread, so it takes a copy of the text the view points
    // to.
    _impl->Do([impl = _impl.get(), text = std::string(text)] {
        for (auto& [wire, peer] : impl->peers)
            if (peer.isSocket)
                Impl::Send(wire, peer, {text, Clock::now()});
    });
}

void TestServer::CloseSockets() { Push({}); }

void TestServer::CutSockets()
{
    _impl->Do([impl = _impl.get()] {
        for (auto& [wire, peer] : impl->peers) {
            peer.isCut = peer.isSocket;
            lws_callback_on_writable(wire);
        }
    });
}

std::vector<TestServer::Request> TestServer::TakeRequests()
{
    std::lock_guard lock(_impl->mutex);
    return std::exchange(_impl->requests, {});
}
