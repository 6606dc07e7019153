/*
 * Fills the page about the player's own guild from IGuildManager and sends the two requests made
 * here, leaving and usurping. OnInit subscribes to guild changes and draws once; later changes and
 * a finished usurpation ask for a refresh, so OnRefresh is where the page's labels and buttons are
 * set. A finished leave goes to the owner instead, through cbClickedLeaveButton. The member entry
 * at the start doesn't depend on the panel and shows what it is handed.
 */
#include "View/GUI/Guild/GuildInfoPanelUi.h"

#include "DB/GuildLevelDB.h"
#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guild/GuildLeaguePanelUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Util/ChatTexts.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(GuildInfoEntryUiCtrl)
COMPONENT(GuildInfoPanelUi)

void GuildInfoEntryUiCtrl::UpdateWith(const GuildMember& member, const Color& frameColor)
{
    _bgFrame->SetColor(frameColor);
    _rank->SetText(std::to_string(member.rank));
    _name->SetText(PlayerText::ToPlain(member.name));
    // Levels are stored from 0 and shown from 1, so a stored 0 reads "1".
    _level->SetText(std::to_string(member.lv + 1));
    _title->SetText(GuildUtil::GetStringJob(member.job));
    _connTime->SetText(GuildUtil::GetStringModifiedTime(member.modifiedTime));
    _contribution->SetText(I18N::NumberWithKMG(member.GetAccumPnt()));
}

void GuildInfoPanelUi::OnInit()
{
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

// Places count from 1; 0 or less means there is none and gives "-".
static std::string ToRank(int rank) { return rank > 0 ? Tr("위", rank) : "-"; }

void GuildInfoPanelUi::OnRefresh(int)
{
    const IGuildManager& manager = IGuildManager::Get();
    // Without a guild the page keeps its last contents, and nothing below is read.
    if (!manager.isJoined())
        return;
    const GuildStatus& guild = manager.status();
    const GuildSettingStatus& setting = manager.setting();
    _flag->Setup(guild.badgeUnits, guild.league, GuildFlagImg::none, guild.gwarTier);
    _nationalFlag->SetActive(LeagueNationDB::Get().FindDef(guild.nationId));
    _nationalFlag->SetSpriteName(UiUtil::GetNationFlagName(guild.nationId));
    _guildName->SetText(PlayerText::ToPlain(guild.name));
    _leaderName->SetText(manager.leader() ? PlayerText::ToPlain(manager.leader()->name) : "");
    _memberCnt->SetText(Format("{0} / {1}", guild.members.size(), guild.size));
    _foundation->SetText(GuildUtil::GetStringFoundationDate(guild.createTime));
    _tendency->SetText(GuildUtil::GetStringTendencyType(setting.tendency));
    // A join type of 0 or less leaves the label's text as it was.
    if (setting.joinType > 0)
        _joinType->SetText(GuildUtil::GetStringJoinType(setting.joinType));
    _notice->SetText(UiUtil::GetWrittenText(guild.notice));
    _intro->SetText(UiUtil::GetWrittenText(setting.intro));
    _selectBattleField->SetText(DateUtil::GetGuildBattleFieldTime(guild.gwarTime));
    _limitLevel->SetText(Format("Lv.{0}", setting.lvLimit + 1));
    _raidRank->SetText(ToRank(guild.raidGuildRank));
    _guildWarRankRegion->SetText(ToRank(guild.leagueRank));
    _guildWarRankGolbal->SetText(ToRank(guild.gwarRank));

    const bool isLeader = manager.self()->job == GuildJobType::LEADER;
    // A leader may leave only as the last member: with 2 members he has no button, with 1 he has.
    // Anyone else always gets it.
    _guildLeaveBt->SetActive(!isLeader || guild.members.size() <= 1);
    _usurpationBt->SetActive(!isLeader && CanUsurp());
    InitGuildLevel();
}

void GuildInfoPanelUi::InitGuildLevel()
{
    const GuildStatus& guild = IGuildManager::Get().status();
    // The row for the next stored level holds the exp that fills the gauge. If there is none, the
    // level labels and the gauge stay unchanged.
    const GuildLevelDef* level = GuildLevelDB::Get().FindDef(guild.lv + 1);
    if (!level)
        return;
    // Widened to 64 bits before the multiplication, because 30,000,000 exp times 100 would
    // overflow an int. The division cuts off: 999 of 1000 gives 99. A row that needs 0 exp gives 0
    // instead of a division by zero.
    const int64_t percent = level->exp > 0 ? int64_t(guild.exp) * 100 / level->exp : 0;
    _guildLevel->SetText(Format("Lv.{0}", guild.lv + 1));
    _guildLevelPercent->SetText("(" + Tr("퍼센트", percent) + ")");
    _guildLevelExp->SetText(Format("({0}/{1})", guild.exp, level->exp));
    _guildExpGauge->SetValue(level->exp > 0 ? float(guild.exp) / float(level->exp) : 0);
}

bool GuildInfoPanelUi::CanUsurp() const
{
    // In milliseconds, like the two times compared below. Exactly three days isn't enough yet, and
    // without a known leader the answer is no.
    constexpr int64_t patience = 3 * DateUtil::DayInMillisec;
    const auto leader = IGuildManager::Get().leader();
    return leader && ClockManager::serverTime() - leader->modifiedTime > patience;
}

void GuildInfoPanelUi::OnClick_Usurpation()
{
    talk::Ask(
        *this, Tr("찬탈설명"),
        [this] {
            // Both refusals of the server get the same message. CanUsurp only decides whether the
            // button shows, so the server may still say no.
            const auto refuse = [] { talk::Tell(Tr("찬탈제한")); };
            talk::Send(*this, NetGuildUsurpation(DeveloperConfig::Get().misc.guildUsuspation),
                [this](const GetGuildStatusResult&) { SetNeedRefresh(); },
                {{ErrorCode::ERROR_CANNOT_USURP_GUILD_BY_RANK, refuse}, {ErrorCode::CannotUsurpActiveLeader, refuse}});
        },
        Tr("경고"));
}

void GuildInfoPanelUi::OnClickLeague()
{
    _ctrlManager.LoadPanel<GuildLeaguePanelUi>("LeaguePage", "GUI/Guild/GuildLeaguePanelUi")->cbClickedCloseButton = [this] {
        _ctrlManager.Destroy("LeaguePage");
    };
}

void GuildInfoPanelUi::OnClickGuildLeave()
{
    // Kept in a field so that OnClose can close a question still open.
    _question = talk::ShowBox(Tr("왕국_탈퇴"), Tr("왕국에서_탈퇴하면"), MsgBoxType::OkCancel);
    if (!_question)
        return;
    _question->SetResultCb(*this, [this](const UiResult& answer) {
        if (answer.btId != ButtonId::Ok)
            return;
        // The owner is told from the server's answer, not from the click, so a failed request
        // leaves the page where it is.
        NetSend(NetGuildExit(), IfOpen([this](const DefaultResult&) {
            if (cbClickedLeaveButton)
                cbClickedLeaveButton();
        }),
            [](const NetError& error) { return NetGuildExit::DefaultErrorProcess(error, "왕국_망명"); });
    });
}

// Who was sent away meanwhile isn't asked any more.
void GuildInfoPanelUi::OnClose()
{
    if (_question)
        _question->Close();
}
