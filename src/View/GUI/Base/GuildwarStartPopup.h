#pragma once

enum class UiId : int;

// Invites the player to the guild war, once a day while it is open.
namespace GuildwarStartPopup {
    void TryShow(UiId openedMainUi);
}
