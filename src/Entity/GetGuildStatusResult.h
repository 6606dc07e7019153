#pragma once
#include "Entity/DefaultResult.h"
#include "Entity/Guild.h"

// Comes with every command that changes which guild the player is in.
struct GetGuildStatusResult : DefaultResult {
    std::shared_ptr<GuildStatus> status;
    std::shared_ptr<GuildSettingStatus> settingStatus;
    FIELDS_ON(GetGuildStatusResult, DefaultResult, status, settingStatus)
};
