#pragma once
#include "Framework/Port.h"
#include "Framework/Time/DateTime.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

class IRedmarkable;
enum class RedMarkIndex : int;
struct GetGuildStatusResult;
struct GuildMember;
struct GuildNoti;
struct GuildSettingStatus;
struct GuildStatus;
struct GuildTower;
struct NobleShopBonusInfo;
struct PlayerGuild;
struct Quest;
struct TrainingCenterInfo;
struct UnifiedChanged;

// The player's guild and his place in it. The records stand in Entity/Guild.h and GuildTraining.h.
class IGuildManager : public Port<IGuildManager> {
public:
    virtual ~IGuildManager() = default;

    virtual bool isJoined() const { return false; }              // the player is in a guild
    virtual bool hasFullGuildStatus() const { return false; }    // members, settings and towers are known, too
    virtual const GuildStatus& status() const;                   // id 0: in none
    virtual const GuildSettingStatus& setting() const;
    virtual const PlayerGuild& own() const;                 // donations, lent heroes, attendance: what is the player's own
    virtual std::shared_ptr<GuildMember> self() const;      // never null
    virtual std::shared_ptr<GuildMember> leader() const;    // null while unknown

    virtual std::string guildName() const { return {}; }                                // or a text that says that there is none
    virtual std::vector<std::shared_ptr<GuildMember>> members() const { return {}; }    // empty until they have been asked for
    virtual int dayNo() const { return 0; }                                             // 0: not known yet
    virtual int attentionDayNo() const { return 0; }
    virtual int64_t joinTime() const { return 0; }     // when the player last joined one or left it
    virtual int GetMyNobility() const { return 0; }    // the player's rank in it
    int64_t guildId() const;

    // Attendance: once a day. How many members came decides what everybody may take.
    virtual bool IsAttentionPossible() const { return false; }
    virtual bool HasAttendedToday() const { return false; }
    virtual bool IsAttentionRewardPossible() const { return false; }
    virtual bool IsJoinToday() { return false; }    // on the day of joining nothing can be had twice
    virtual void SetJoinTodayUpdate(bool) {}        // true: he has just joined one
    virtual TimeSpan GetRemainingAttentionResetTime() const { return {}; }

    // The noble shop
    virtual const std::map<int, NobleShopBonusInfo>& GetNobleShopBonusInfos() const;    // by product
    virtual void OnNobleShopBonusTaken(int /*productId*/) {}                            // the next one takes a while
    virtual bool IsExistNobleShopBonus() const { return false; }

    // Heroes that are lent and trained
    virtual const TrainingCenterInfo& GetTrainingCenterInfo() const;
    virtual void OnTrainingCenterInfo(const TrainingCenterInfo&) {}    // the whole room
    virtual void OnTrainingHelpCounts(int /*sent*/, int /*received*/) {}
    virtual bool IsExistEmptyLendSlot() const { return false; }
    virtual bool IsTrainingEmptySlot() const { return false; }

    // Towers
    virtual bool IsTowerDonationNever() const { return true; }    // today, though he could
    virtual int64_t GetCurrentDonationQuantity(int /*itemId*/) const { return 0; }
    virtual int64_t GetTotalDonationQuantity(int /*itemId*/) const { return 0; }
    virtual int64_t totalTowerPnt() const { return 0; }    // of all donations
    virtual std::vector<std::shared_ptr<Quest>> GetGuildTowerAchievementInfo() const { return {}; }

    virtual void RemoveMemberManually(const std::shared_ptr<GuildMember>&) {}    // he was banished

    // Red marks: guild_visibleAttention to guildGroup. Listeners must leave before they are destroyed.
    virtual bool IsRedMarkVisibleAttention() { return false; }
    virtual bool HasRedMark() const { return false; }
    virtual void AddRedmarkListener(RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedmarkListener(RedMarkIndex, IRedmarkable&) {}

    virtual void OnGuildNotice(const GuildNoti&) {}    // a member came or went, or something changed
    virtual void OnGuildStatus(const GetGuildStatusResult&) {}
    virtual void OnUnifiedChanged(const UnifiedChanged&) {}
};
