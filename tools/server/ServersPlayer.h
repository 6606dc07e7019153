#pragma once
#include "Entity/Account.h"
#include "Logic/GameLogic.h"
#include "tests/Net/TestServer.h"
#include "tools/server/GuildwarDay.h"

#include <functional>
#include <mutex>
#include <optional>

struct GameStatusData;

// The player whom the server keeps, in memory and until it ends. He begins a new game, and everything that his client asks for changes
// him.
class ServersPlayer {
public:
    ServersPlayer();
    ~ServersPlayer();

    std::string CompleteLogin(const std::string& login) const;    // with the rewards of the books and events that he sees
    std::optional<TestServer::Answer> Answer(const TestServer::Request& request) const;    // none: it has nothing to do with him
    std::vector<std::string> OnEverySecond();    // what his client is told without asking

private:
    std::string GetStatus() const;

    mutable std::mutex _lock;    // answers are made on the server's thread
    GameLogic _game;
    GuildwarDay _guildwarDay;
    std::function<GameStatusData()> _collect;
    LoginResult _rewards;
};
