#pragma once
#include "Logic/GameLogic.h"
#include "Net/Entity/Account.h"
#include "tests/Net/TestServer.h"

#include <functional>
#include <optional>

struct GameStatusData;

// The player whom the server keeps, in memory and until it ends. He begins a new game, and everything that his client asks for changes
// him.
class ServersPlayer {
public:
    ServersPlayer();

    std::string CompleteLogin(const std::string& login) const;    // with the rewards of the books and events that he sees
    std::optional<TestServer::Answer> Answer(const TestServer::Request& request) const;    // none: it has nothing to do with him

private:
    std::string GetStatus() const;

    GameLogic _game;
    std::function<GameStatusData()> _collect;
    LoginResult _rewards;
};
