#pragma once
#include "Engine/Web/WebRequest.h"
#include "Entity/Account.h"

#include <optional>

// Asks any game server which player the present account has there.
namespace ServerPlayerQueryMgr {
    WebRequest DoRequest(const std::string& serverDomain);
    std::optional<SearchAccountResult> ReadReply(const WebRequest::Reply& reply);    // none: the server did not answer
}
