/*
 * Gives each guild request a type whose constructor picks the address and fills param, and whose
 * DoRequestOffline fills result when the game plays offline. Two base templates decide what
 * follows: one hands the result to Keep, the other calls TellGuildModified. Either way result has
 * to be filled before HandleResult runs. The param and result structs name their own fields in
 * FIELDS_ON together with the struct they extend. NetGuildInvite stands on neither of the two
 * bases.
 */
#pragma once
#include "Entity/GetGuildStatusResult.h"
#include "Entity/Ranking.h"
#include "Net/NetProtocolGeneric.h"

// Founding, joining, leading and leaving a guild.

// The base of those that bring the guild's whole status.
template<class Param> struct GuildStatusCommand : NetProtocolGeneric<Param, GetGuildStatusResult> {
    // Being final, this holds for every derived command, so none of them can skip Keep. It also
    // runs for results without a status, such as a join that waits for the leader or a job change
    // that leaves the leader as he is.
    void HandleResult() final { Keep(this->protocolId, this->result); }

protected:
    using NetProtocolGeneric<Param, GetGuildStatusResult>::NetProtocolGeneric;

private:
    // Only declared here, so each Param in use needs an instantiation from a source file that sees
    // the definition, or the program does not link.
    static void Keep(const std::string& path, const GetGuildStatusResult& result);
};

// The base of those after which the guild's screens look again.
void TellGuildModified();
template<class Param, class Result = DefaultResult> struct GuildCommand : NetProtocolGeneric<Param, Result> {
    // Not final: a command that overrides this no longer tells the screens unless it calls
    // TellGuildModified itself.
    void HandleResult() override { TellGuildModified(); }

protected:
    using NetProtocolGeneric<Param, Result>::NetProtocolGeneric;
};

// ---- In and out ----

struct NetGuildGetInfo : GuildStatusCommand<GetStatusParam> {
    NetGuildGetInfo() : GuildStatusCommand(RestUri2::GetGuildStatus) {}
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// Shared by NetGuildSetInfo and, through CreateGuildParam, by NetGuildCreate, so a field added
// here becomes part of both requests.
struct ChangeGuildSettingParam : DefaultParam {
    std::string notice;
    int joinType = 0;    // a GuildJoinType
    std::string intro;
    int tendency = 0, gwarTime = 0, nationId = 0, lvLimit = 0;
    std::vector<int> badgeUnits;
    FIELDS_ON(ChangeGuildSettingParam, DefaultParam, notice, joinType, intro, tendency, gwarTime, nationId, lvLimit, badgeUnits)
};

// Adds the name, which is chosen at the founding; the change of settings has no field for it.
struct CreateGuildParam : ChangeGuildSettingParam {
    std::string name;
    FIELDS_ON(CreateGuildParam, ChangeGuildSettingParam, name)
};

struct NetGuildCreate : GuildStatusCommand<CreateGuildParam> {
    // Replaces the whole of param, its DefaultParam part included, so whatever the caller left at
    // its default is sent that way.
    explicit NetGuildCreate(CreateGuildParam guild) : GuildStatusCommand(RestUri2::CreateGuild) { param = std::move(guild); }
    void DoRequestOffline() override;
    void DoUnitTest() override;
    // Static and no override: whoever sends the command passes the error in. The variants further
    // down also take a title or a member's name, which the error alone is not asked for.
    static NetErrorResult DefaultErrorProcess(const NetError& error);
};

struct CheckGuildNameParam : DefaultParam {
    std::string name;
    FIELDS_ON(CheckGuildNameParam, DefaultParam, name)
};

// The result is 0 while the name is free.
struct NetGuildCheckName : GuildCommand<CheckGuildNameParam> {
    // Names its address directly, where the other commands here take theirs from RestUri2.
    explicit NetGuildCheckName(std::string name) : GuildCommand("/guild/checkName") { param.name = std::move(name); }
    void DoRequestOffline() override;
};

struct JoinGuildParam : DefaultParam {
    int64_t id = 0;
    FIELDS_ON(JoinGuildParam, DefaultParam, id)
};

// Without a status in the reply the guild's leader is to decide.
struct NetGuildJoin : GuildStatusCommand<JoinGuildParam> {
    explicit NetGuildJoin(int64_t guildId) : GuildStatusCommand(RestUri2::JoinGuild) { param.id = guildId; }
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// Derives from GuildCommand because after leaving there is no guild status to bring; the change in
// the result carries the news.
struct NetGuildExit : GuildCommand<DefaultParam> {
    NetGuildExit() : GuildCommand(RestUri2::TerminateGuild) {}
    void DoRequestOffline() override;
    void DoUnitTest() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error, const std::string& title);
};

struct FindGuildParam : DefaultParam {
    std::string name;
    int page = 0, tendency = 0, joinType = 0;    // the filters: 0 for any
    FIELDS_ON(FindGuildParam, DefaultParam, name, page, tendency, joinType)
};

// One page of guilds, with the current page and the number of pages beside it.
struct FindGuildResult : DefaultResult {
    FindPage page;
    std::vector<GuildIntroStatus> guilds;
    FIELDS_ON(FindGuildResult, DefaultResult, page, guilds)
};

struct NetGuildGetList : GuildCommand<FindGuildParam, FindGuildResult> {
    // Pages count from 0. An empty text and zeros for both types leave the list unfiltered.
    NetGuildGetList(int page, std::string searchText, int joinType, int tendencyType) : GuildCommand(RestUri2::FindGuild)
    {
        param.name = std::move(searchText);
        param.page = page;
        param.joinType = joinType;
        param.tendency = tendencyType;
    }
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// ---- For leaders ----

struct ChangeGuildMemberJobParam : DefaultParam {
    std::string name;
    int64_t uid = 0;
    int job = 0;    // a GuildJobType
    FIELDS_ON(ChangeGuildMemberJobParam, DefaultParam, name, uid, job)
};

struct NetGuildChangeJob : GuildStatusCommand<ChangeGuildMemberJobParam> {
    // Members are found by uid offline; the name only travels along in the request.
    NetGuildChangeJob(int64_t uid, std::string name, int job) : GuildStatusCommand(RestUri2::ChangeGuildMemberJob)
    {
        param.name = std::move(name);
        param.uid = uid;
        param.job = job;
    }
    void DoRequestOffline() override;
    void DoUnitTest() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error, std::string_view action, const std::string& memberName);
};

struct ChangeGuildNoticeParam : DefaultParam {
    std::string notice;
    FIELDS_ON(ChangeGuildNoticeParam, DefaultParam, notice)
};

struct NetGuildChangeNotice : GuildCommand<ChangeGuildNoticeParam> {
    explicit NetGuildChangeNotice(std::string notice) : GuildCommand(RestUri2::ChangeGuildNotice)
    {
        param.notice = std::move(notice);
    }
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

struct NetGuildSetInfo : GuildCommand<ChangeGuildSettingParam> {
    // Takes all settings at once, so the caller should start from the present ones and alter what
    // he wants; fields left out go as 0 or empty.
    explicit NetGuildSetInfo(ChangeGuildSettingParam settings) : GuildCommand(RestUri2::ChangeGuildSetting)
    {
        param = std::move(settings);
    }
    void DoRequestOffline() override;
    // Takes the place of the base's handler, since settings need handling of their own after the
    // reply.
    void HandleResult() override;
    void DoUnitTest() override;
};

struct BanishGuildMemberParam : DefaultParam {
    std::string name;
    int64_t uid = 0;
    FIELDS_ON(BanishGuildMemberParam, DefaultParam, name, uid)
};

struct NetGuildBanishMember : GuildCommand<BanishGuildMemberParam> {
    NetGuildBanishMember(int64_t uid, std::string name) : GuildCommand(RestUri2::BanishGuildMember)
    {
        param.name = std::move(name);
        param.uid = uid;
    }
    void DoRequestOffline() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error, const std::string& memberName);
};

struct InviteGuildParam : DefaultParam {
    std::string receiver;
    int64_t uid = 0;
    FIELDS_ON(InviteGuildParam, DefaultParam, receiver, uid)
};

// An invitation changes neither the status nor the members at once, so it goes without the bases
// that report a changed guild.
struct NetGuildInvite : NetProtocolGeneric<InviteGuildParam, DefaultResult> {
    NetGuildInvite(int64_t uid, std::string name) : NetProtocolGeneric(RestUri2::InviteGuild)
    {
        param.receiver = std::move(name);
        param.uid = uid;
    }
    void DoRequestOffline() override;
    static NetErrorResult DefaultErrorProcess(const NetError& error);
};

struct UsurpGuildParam : DefaultParam {
    // Passed on as the caller gives it; the offline answer does not look at it.
    bool noCheckRequire = false;
    FIELDS_ON(UsurpGuildParam, DefaultParam, noCheckRequire)
};

// Takes the place of a leader who has been away for long.
struct NetGuildUsurpation : GuildStatusCommand<UsurpGuildParam> {
    explicit NetGuildUsurpation(bool noCheckRequire) : GuildStatusCommand(RestUri2::UsurpGuild)
    {
        param.noCheckRequire = noCheckRequire;
    }
    void DoRequestOffline() override;
};
