#pragma once

// The monster rush without a server.
namespace OfflineRush {
    void EndDay();    // rewards the player's place by mail, and begins a new ranking
}
