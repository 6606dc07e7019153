#pragma once
#include "Engine/Base/Registry.h"

// A game server that the player can choose, as the version check lists it.
struct Server {
    int locType = 0, region = 0;
    std::string loginDomain, domain;    // addresses of the login and the game server
    std::string name;
    int state = 0;       // 2: a new server
    int timezone = 0;    // hours from UTC
    FIELDS(Server, locType, region, loginDomain, domain, name, state, timezone)
};
