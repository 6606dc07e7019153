#pragma once

// The raids without a server, as others need them.
namespace OfflineRaids {
    int GetGuildPlace();    // of the player's guild, from 1; 0: he has none
}
