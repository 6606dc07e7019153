#pragma once

// The arena without a server.
namespace OfflineLadder {
    void EndDay();    // rewards the player's place by mail
}
