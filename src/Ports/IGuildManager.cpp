/*
 * Defaults for a player without guild data: references lead to shared empty records, so callers
 * can read them without a null check, while the leader may be null.
 */
#include "Ports/IGuildManager.h"

#include "Entity/Guild.h"
#include "Entity/GuildDaily.h"
#include "Entity/GuildTraining.h"

template<class Record> static const Record& None()
{
    // One per type, made at the first call and kept until the program ends.
    static const Record none;
    return none;
}

const GuildStatus& IGuildManager::status() const { return None<GuildStatus>(); }
const GuildSettingStatus& IGuildManager::setting() const { return None<GuildSettingStatus>(); }
const PlayerGuild& IGuildManager::own() const { return None<PlayerGuild>(); }
// A new object at each call, so changes to it are not seen by the next caller.
std::shared_ptr<GuildMember> IGuildManager::self() const { return std::make_shared<GuildMember>(); }
std::shared_ptr<GuildMember> IGuildManager::leader() const { return nullptr; }
int64_t IGuildManager::guildId() const { return status().id; }
const TrainingCenterInfo& IGuildManager::GetTrainingCenterInfo() const { return None<TrainingCenterInfo>(); }
const std::map<int, NobleShopBonusInfo>& IGuildManager::GetNobleShopBonusInfos() const
{
    return None<std::map<int, NobleShopBonusInfo>>();
}
