#pragma once

struct GameStatusData;

// Games that were saved before the content changed keep what their players have.
namespace older_games {
    void BringUpToDate(GameStatusData& data);
}
