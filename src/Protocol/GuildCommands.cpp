/*
 * Checks the replies to guild requests, answers their errors on screen and passes guild status on
 * to NetLogic. The DoUnitTest methods hold a reply against its request with Require, sharing
 * CheckStatus for a full status and CheckNothingElseChanged for the change record. The
 * DefaultErrorProcess methods show a screen for the codes they know and log the others, except
 * that banishing a member only logs. Changing the settings also builds a status from the texts
 * that were sent, as its reply doesn't supply them.
 */
#include "Protocol/GuildCommands.h"

#include "DB/I18N.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/NetLogic.h"
#include "Net/NetLog.h"
#include "Ports/IGuildManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IScreens.h"

#include <algorithm>

template<class Param> void GuildStatusCommand<Param>::Keep(const std::string& path, const GetGuildStatusResult& result)
{
    NetLogic::DoProcessGetGuildStatusResult(path, result);
}

// Keep is defined in this source and not in the header, so each Param that is used elsewhere must
// be instantiated here, or linking fails.
template struct GuildStatusCommand<GetStatusParam>;
template struct GuildStatusCommand<CreateGuildParam>;
template struct GuildStatusCommand<JoinGuildParam>;
template struct GuildStatusCommand<ChangeGuildMemberJobParam>;
template struct GuildStatusCommand<UsurpGuildParam>;
void TellGuildModified() { LogicEvents::onGuildModified(); }

// ---- What replies must have ----

// The screens have words of their own for a refusal, which brings nothing else.
static bool IsRefused(const DefaultResult& result) { return result.result != 0; }

// Call this before reading result.changed->guild, because it is what requires both to be there.
// Beyond the guild part nothing of the player may have changed, save the heroes if canHeroesChange
// is set.
static void CheckNothingElseChanged(const DefaultResult& result, bool canHeroesChange = false)
{
    Require(result.changed && result.changed->guild, "uc.guild");
    const UnifiedChanged& changed = *result.changed;
    Require(!changed.cash && !changed.mileage && !changed.lv && !changed.exp && !changed.statueSlots && !changed.buildings
            && (!changed.characters || canHeroesChange) && !changed.parties && !changed.gearInventorySize
            && !changed.addCharacters && !changed.addItems && !changed.equipItems && !changed.stackItems,
        "uc: the player changed");
}

static void CheckStatus(const std::shared_ptr<GuildStatus>& status)
{
    // Comes first, since all later checks go through this pointer.
    Require(status, "status");
    Require(status->id, "status.id");
    Require(!status->name.empty(), "status.name");
    Require(status->createTime, "status.createTime");
    Require(status->badgeUnits.size() == 4, "status.badgeUnits");
    Require(!status->members.empty(), "status.members");
    for (const std::shared_ptr<GuildMember>& m : status->members) {
        Require(!m->name.empty(), "m.name");
        // Relies on the order of the enum, with NORMAL as the lowest job and LEADER as the
        // highest.
        Require(m->job >= GuildJobType::NORMAL && m->job <= GuildJobType::LEADER, "m.job");
        Require(m->modifiedTime, "m.modifiedTime");
    }
    Require(status->constructions.size() <= 6, "status.constructions.Length <= 6");
    for (const GuildConstruction& part : status->constructions)
        Require(part.itemId > 0 && part.stack > 0, "status.constructions");
    // Only the upper end is tested: 16 passes and 17 fails. Empty lists pass as well.
    const auto isTower = [](int m) { return m <= 16; };
    Require(std::ranges::all_of(status->towerIds, isTower) && std::ranges::all_of(status->buildingTowerIds, isTower), "m <= 16");
}

// ---- In and out ----

void NetGuildGetInfo::DoUnitTest()
{
    CheckStatus(result.status);
    // The settings may be missing. If they are there, the join type and tendency must not be 0,
    // while a level limit of 0 is allowed.
    if (result.settingStatus)
        Require(
            result.settingStatus->joinType && result.settingStatus->tendency && result.settingStatus->lvLimit >= 0, "settings");
}

void NetGuildCreate::DoUnitTest()
{
    if (IsRefused(result))
        return;
    CheckStatus(result.status);
    const GuildStatus& status = *result.status;
    Require(status.name == param.name, "status.name");
    Require(status.badgeUnits == param.badgeUnits, "status.badgeUnits");
    // A new guild has its founder as the only member, and he leads it.
    Require(status.members.size() == 1, "status.members");
    Require(status.members[0]->job == GuildJobType::LEADER, "m.job==LEADER");
    Require(result.settingStatus, "settingStatus");
    const GuildSettingStatus& settings = *result.settingStatus;
    Require(settings.intro == param.intro && settings.joinType == param.joinType && settings.tendency == param.tendency
            && settings.lvLimit == param.lvLimit,
        "settingStatus");
    CheckNothingElseChanged(result);
    // The change record has to agree with the status on id, name and level, and with the request
    // on the badge.
    const GuildChange& guild = *result.changed->guild;
    Require(guild.id && guild.id->now == status.id, "guild.id");
    Require(guild.name == status.name, "guild.name");
    Require(guild.job && guild.job->now == GuildJobType::LEADER, "guild.job");
    Require(guild.badgeUnits == param.badgeUnits, "guild.badgeUnits");
    Require(guild.lv && guild.lv->now == status.lv, "guild.lv");
}

// Too little money leads to the gold shop and a taken name to a message, both with Discard. Other
// codes are logged as a warning and give None.
NetErrorResult NetGuildCreate::DefaultErrorProcess(const NetError& error)
{
    if (error.code == ErrorCode::NotEnoughMoney)
        IScreens::Get().GoToGoldShop();
    else if (error.code == ErrorCode::GuildNameAlreadyExist)
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("왕국_건국"), .text = Tr("이미_사용중입니다")});
    else {
        NetLog::Warn(error.description);
        return NetErrorResult::None;
    }
    return NetErrorResult::Discard;
}

void NetGuildJoin::DoUnitTest()
{
    // A reply without a status passes unchecked, whether it was refused or not; NetGuildCreate, in
    // contrast, requires one unless it was refused.
    if (!result.status)
        return;
    CheckStatus(result.status);
    // A newcomer starts with the NORMAL job and must not be sent the guild's settings.
    Require(!result.settingStatus, "settingStatus");
    CheckNothingElseChanged(result);
    const GuildChange& guild = *result.changed->guild;
    Require(guild.id && guild.id->now == result.status->id, "guild.id");
    Require(guild.name == result.status->name, "guild.name");
    Require(guild.job && guild.job->now == GuildJobType::NORMAL, "guild.job");
    Require(guild.badgeUnits == result.status->badgeUnits, "guild.badgeUnits");
    Require(guild.lv && guild.lv->now == result.status->lv, "guild.lv");
}

void NetGuildExit::DoUnitTest()
{
    // Client types above this one skip the check entirely.
    if (FrontInfo::remotedClientType > ClientType::CLIENT_TYPE_PUBLISHER_QA)
        return;
    CheckNothingElseChanged(result, true);    // those that he had lent are free again
    const GuildChange& guild = *result.changed->guild;
    // Each field must be there and hold 0: a missing field would only say that nothing changed,
    // while 0 says that he belongs to no guild any more.
    Require(guild.id && !guild.id->now, "guild.id");
    Require(guild.job && !guild.job->now, "guild.job");
    Require(guild.lv && !guild.lv->now, "guild.lv");
}

NetErrorResult NetGuildExit::DefaultErrorProcess(const NetError& error, const std::string& title)
{
    // The title is a text key from the caller and is translated here along with the message.
    const auto tell = [&](std::string_view text) {
        INetScreens::Get().ShowSystemMsgBox({.title = Tr(title), .text = Tr(text)});
        return NetErrorResult::Discard;
    };
    if (error.code == ErrorCode::JoinGuildFirst)
        return tell("먼저_연맹에_가입해야_합니다");
    if (error.code == ErrorCode::CannotTerminateGuildLeader)
        return tell("국왕_탈퇴_불가_알림");
    NetLog::Error(error.description);
    return NetErrorResult::None;
}

void NetGuildGetList::DoUnitTest()
{
    for (const GuildIntroStatus& guild : result.guilds) {
        Require(guild.id && !guild.name.empty() && guild.createTime && !guild.leader.empty(), "guild");
        Require(guild.badgeUnits.size() == 4, "guild.badgeUnits");
        Require(guild.member.cur > 0, "guild.member.cur");
        // Must be exactly 50, so another guild size would have to be entered here too.
        Require(guild.member.max == 50, "guild.member.max");
        Require(guild.joinType, "guild.joinType");
    }
}

// ---- For leaders ----

void NetGuildChangeJob::DoUnitTest()
{
    // Handing over the lead is the one appointment that changes the sender as well: he must come
    // back as NORMAL. Other appointments and refusals aren't checked.
    if (param.job != GuildJobType::LEADER || IsRefused(result))
        return;
    CheckNothingElseChanged(result);
    Require(result.changed->guild->job && result.changed->guild->job->now == GuildJobType::NORMAL, "guild.job");
}

NetErrorResult NetGuildChangeJob::DefaultErrorProcess(
    const NetError& error, std::string_view action, const std::string& memberName)
{
    const auto tell = [&](std::string_view text) {
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("임명"), .text = Tr(text, memberName)});
        return NetErrorResult::Discard;
    };
    if (error.code == ErrorCode::ERROR_ELDER_LIMIT_EXCEEDED)
        return tell("제후_임명_인원초과");
    // The same code with another action doesn't mean this, so it falls through to the log.
    if (error.code == ErrorCode::InvalidID && action == "appoint")
        return tell("이미_장로");
    NetLog::Error(error.description);
    return NetErrorResult::None;
}

void NetGuildChangeNotice::DoUnitTest()
{
    // A refusal isn't let through here, unlike in the other checks of what leaders change: both
    // numbers must be 0. A reply without a change record passes, but if there is one, it must
    // repeat the notice that was sent.
    Require(result.result == 0 && result.warning == 0, "result");
    if (result.changed)
        Require(result.changed->guild && result.changed->guild->notice == param.notice, "guild.notice");
}

void NetGuildSetInfo::DoUnitTest()
{
    if (IsRefused(result))
        return;
    Require(result.warning == 0, "warning");
    // A reply may come without any change to the guild, and then there is nothing more to check.
    const std::shared_ptr<GuildChange> guild = result.changed ? result.changed->guild : nullptr;
    if (!guild)
        return;
    Require(!guild->id && guild->name.empty() && !guild->nobility && !guild->pnt && !guild->job && !guild->lv
            && guild->constructions.empty() && !guild->towerIds && !guild->buildingTowerIds,
        "guild: more than its settings changed");
    // A setting may be absent, which means that it stayed as it was. One that is present must not
    // be 0, except for the level limit, which only must not be negative.
    Require(!guild->joinType || guild->joinType->now, "guild.joinType");
    Require(!guild->tendency || guild->tendency->now, "guild.tendency");
    Require(!guild->lvLimit || guild->lvLimit->now >= 0, "guild.lvLimit");
}

// The reply tells the rest. An empty text in a change would be none.
void NetGuildSetInfo::HandleResult()
{
    // After a refusal neither the texts that were sent nor the base class's handling are applied,
    // so the guild stays as it was.
    if (IsRefused(result))
        return;
    GetGuildStatusResult guild;
    // Copies the manager's present status and settings, so that everything except the texts set
    // below goes back to OnGuildStatus with its current value.
    guild.status = std::make_shared<GuildStatus>(IGuildManager::Get().status());
    guild.status->notice = param.notice;
    guild.status->dayNo = 0;    // no new day
    guild.settingStatus = std::make_shared<GuildSettingStatus>(IGuildManager::Get().setting());
    guild.settingStatus->intro = param.intro;
    IGuildManager::Get().OnGuildStatus(guild);
    GuildCommand::HandleResult();
}

// Shows no screen for any code. The name goes into the log, as the error alone may not tell who
// was meant.
NetErrorResult NetGuildBanishMember::DefaultErrorProcess(const NetError& error, const std::string& memberName)
{
    NetLog::Error(memberName + ": " + error.description);
    return NetErrorResult::Discard;
}

NetErrorResult NetGuildInvite::DefaultErrorProcess(const NetError& error)
{
    // Both known codes are shown under the same title and give Discard; the others are logged and
    // give None.
    const auto tell = [](std::string_view text) {
        INetScreens::Get().ShowSystemMsgBox({.title = Tr("알림"), .text = Tr(text)});
        return NetErrorResult::Discard;
    };
    if (error.code == ErrorCode::JoinGuildFirst)
        return tell("초대_불가_알림");
    if (error.code == ErrorCode::JoinedAnotherGuild)
        return tell("왕국_가입_불가");
    NetLog::Error(error.description);
    return NetErrorResult::None;
}
