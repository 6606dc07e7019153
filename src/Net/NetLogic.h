/*
 * Offers one call each for results, their events and the status of player, guild and server; the
 * bodies are empty, so a call has no effect.
 */
#pragma once
#include "Net/Entity/PlayerStatus.h"
#include "Net/Entity/ServerStatus.h"

// Declaring it is enough for a reference.
struct GetGuildStatusResult;

// Hands what the server tells to the managers.
namespace NetLogic {
    inline void DoProcessDefaultResult(std::string_view, const DefaultResult&) {}
    inline void SendModifiedEvents(const DefaultResult&) {}
    inline void DoProcessPlayerStatus(std::string_view, const std::shared_ptr<PlayerStatus>&) {}
    inline void DoProcessGetGuildStatusResult(std::string_view, const GetGuildStatusResult&) {}
    inline void DoProcessServerStatus(std::string_view, const std::shared_ptr<ServerStatus>&) {}
}
