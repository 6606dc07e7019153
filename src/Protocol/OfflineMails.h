#pragma once
#include "Entity/Reward.h"

#include <string_view>

// Without a server: letters that come while the player plays.
namespace OfflineMails {
    void Send(std::string_view textKey, std::vector<Reward> gifts);
}
