#pragma once
#include "Engine/Web/WebRequest.h"
#include "Net/NetResponseData.h"

#include <optional>

class NetManager;

// Carries the commands that go by HTTP, and keeps the cookies of the login.
class NetServiceHttp {
public:
    void DoPost(int reqNo, const std::string& url, std::string data);
    void DoGet(int reqNo, const std::string& url, std::string_view data);
    void CollectReplies(NetManager& queue);
    void Reset();    // forgets the cookies and what is under way

private:
    struct RequestProcessor {
        int reqNo;
        std::string url;
        WebRequest request;
    };
    static std::optional<NetResponseData> ReadReply(const RequestProcessor& processor);

    std::vector<RequestProcessor> _processors;
    std::shared_ptr<web::CookieJar> _cookies = web::NewCookieJar();
};
