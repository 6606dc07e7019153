/*
 * Searches guilds by tab, text and page, shows the selected one in detail and sends the request to
 * join. A tab sets the two filters and asks for page 0; the answer replaces _guildPage, selects
 * its first guild and redraws list and card. _guildPage and _selected belong together, since the
 * selection is an index into that page. The join button and the automatic choice both end in
 * CallJoinGuild, which holds the checks they share.
 */
#include "View/GUI/Guild/GuildJoinPanelUi.h"

#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/Guild/GuildUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/ChatTexts.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/GuildJoinCoolTime.h"

#include <algorithm>

COMPONENT(GuildJoinEntryUiCtrl)
COMPONENT(GuildJoinPanelUi)

static constexpr struct {
    // Keys of the tab's name and of the header over the one column whose content changes with the
    // tab.
    std::string_view title, column;
    // The filters sent with a search. The second tab fixes the join type to OPEN, so its column
    // shows the tendency instead.
    int joinType, tendency;
} tabs[] = {{"전체", "가입방식", GuildJoinType::NONE, GuildTendencyType::NONE},
    {"자동가입", "성향", GuildJoinType::OPEN, GuildTendencyType::NONE},
    {"전쟁", "가입방식", GuildJoinType::NONE, GuildTendencyType::WAR},
    {"친목", "가입방식", GuildJoinType::NONE, GuildTendencyType::FRIENDSHIP},
    {"탐험", "가입방식", GuildJoinType::NONE, GuildTendencyType::EXPLORATION}};

// Counted from 0, as lvLimit is, so the two are compared without adding 1.
static int GetPlayerLevel() { return IPlayerManager::Get().GetPlayerData().lv; }

// ---- The list ----

void GuildJoinEntryUiCtrl::UpdateWith(const GuildIntroStatus& guild, int index, bool isSelected, bool showTendency)
{
    const auto& colors = ListSettings::Get().uiAttrib;
    _bgFrame->SetColor(index % 2 ? colors.listRowColorB : colors.listRowColorA);
    _selected->SetActive(isSelected);
    _flag->Setup(guild.badgeUnits);
    _name->SetText(PlayerText::ToPlain(guild.name));
    _cntDesc->SetText(Format("{0} / {1}", guild.member.cur, guild.member.max));
    // One label serves both tabs' columns; showTendency has to agree with the header ShowTab has
    // set.
    _joinType->SetText(
        showTendency ? GuildUtil::GetStringTendencyType(guild.tendency) : GuildUtil::GetStringJoinType(guild.joinType));
    _league->SetText(GuildUtil::GetStringLeague(guild.league));
    // Shows the guild's level, counted from 1, not a place in a ranking.
    _ranking->SetText(std::to_string(guild.lv + 1));
}

void GuildJoinPanelUi::OnTest()
{
    // Pages count from 0, so this reads "2 / 7" and both page buttons have somewhere to go.
    _guildPage.page = {.cur = 1, .total = 7};
    for (int i = 0; i < 9; i++) {
        GuildIntroStatus guild;
        guild.id = i + 1;
        guild.name = i == 1 ? "Wanderers of the Far Shore" : Format("Knights {0}", i + 1);
        // The step is in milliseconds, about 104 days, so each sample is that much older than the
        // one before.
        guild.createTime = ClockManager::serverTime() - i * 9'000'000'000;
        guild.badgeUnits = {i + 1, 1000 + i, (i * 5) % 12, (i * 7 + 3) % 12};
        guild.league = i;
        guild.lv = 9 - i;
        guild.nationId = i + 1;
        guild.gwarTime = 1;
        guild.gwarTier = i % 5;
        guild.intro = "We fight every evening and help each other in the towers. New heroes are welcome.";
        guild.leader = "Maelis";
        // From 50 of 50 down to 18 of 50, so the first sample is a full guild.
        guild.member = {.cur = 50 - i * 4, .max = 50};
        guild.joinType = i % 3 + 1;
        guild.tendency = i % 3 + 1;
        guild.lvLimit = i * 3;
        _guildPage.guilds.push_back(guild);
    }
    _selected = 0;
}

void GuildJoinPanelUi::OnInit()
{
    _tabCtrl->Clear();
    // The callback captures the index by value, because it runs after the loop variable is gone.
    for (int tab = 0; tab < int(std::size(tabs)); tab++)
        _tabCtrl->Setup(tab, Tr(tabs[tab].title), TabState::Enable, [this, tab](int, TabState state) {
            if (state == TabState::Enable)
                ShowTab(tab);
        });
    // Draws the empty page before any answer has come. The first search is sent by ShowTab, so the
    // tabs have to be set up before one is shown.
    Refresh();
    _tabCtrl->Show(0);
}

void GuildJoinPanelUi::ShowTab(int tab)
{
    _headerCol->SetText(Tr(tabs[tab].column));
    _joinTypeFilter = tabs[tab].joinType;
    _tendencyFilter = tabs[tab].tendency;
    // With samples nothing is requested, so no answer can replace what OnTest made.
    if (!wantsSamples)
        RequestPage(0);
}

void GuildJoinPanelUi::RequestPage(int page)
{
    // The filters are copied into the callback as they were when the request went out. If the
    // player has changed tabs before the answer comes, the pairs differ and the old answer is
    // dropped, so guilds of one tab don't appear under another.
    talk::Send(*this, NetGuildGetList(page, _searchInput->GetValue(), _joinTypeFilter, _tendencyFilter),
        [this, filters = std::pair(_joinTypeFilter, _tendencyFilter)](FindGuildResult& result) {
            if (filters != std::pair(_joinTypeFilter, _tendencyFilter))
                return;    // the player looks for others by now
            _guildPage = std::move(result);
            // The old index means nothing on the new page, so it is set together with the page; -1
            // stands for no selection.
            _selected = _guildPage.guilds.empty() ? -1 : 0;
            _mainListView->ResetPosition();
            Refresh();
        });
}

void GuildJoinPanelUi::GetGuildPrevPage()
{
    // On page 0 nothing is sent; on page 1 this asks for page 0.
    if (_guildPage.page.cur >= 1)
        RequestPage(_guildPage.page.cur - 1);
}

void GuildJoinPanelUi::GetGuildNextPage()
{
    // With 7 pages the last is 6: from 5 this asks for 6, from 6 for nothing. A total of 0 sends
    // nothing either.
    if (_guildPage.page.cur < _guildPage.page.total - 1)
        RequestPage(_guildPage.page.cur + 1);
}

void GuildJoinPanelUi::OnRefresh(int)
{
    UpdateGuildDetail();
    UpdateGuildList();
}

void GuildJoinPanelUi::UpdateGuildList()
{
    _emptyMark->SetActive(_guildPage.guilds.empty());
    // An answer with no pages has a total of 0 and still reads "1 / 1" on page 0.
    _pageLb->SetText(Format("{0} / {1}", _guildPage.page.cur + 1, std::max(_guildPage.page.total, 1)));
    _mainListView->Init(
        int(_guildPage.guilds.size()),
        [this](Object& entry, int index) {
            // The 1 is the place of the OPEN tab in tabs, so reordering that table means changing
            // it here too.
            layouts::FindPart<GuildJoinEntryUiCtrl>(entry)->UpdateWith(
                _guildPage.guilds.at(size_t(index)), index, index == _selected, _tabCtrl->GetCurrIdx() == 1);
        },
        {},
        [this](Object&, int index) {
            // Selecting redraws the entries and the card only, without another Init of the list.
            _selected = index;
            _mainListView->Refresh();
            UpdateGuildDetail();
        },
        true);
}

const GuildIntroStatus* GuildJoinPanelUi::GetSelected() const
{
    // Covers both -1 and an index past the end. The pointer leads into _guildPage, so it mustn't
    // be kept beyond the next answer, which replaces that page.
    return _selected >= 0 && size_t(_selected) < _guildPage.guilds.size() ? &_guildPage.guilds[size_t(_selected)] : nullptr;
}

void GuildJoinPanelUi::UpdateGuildDetail()
{
    const GuildIntroStatus* guild = GetSelected();
    _joinBt->SetButtonEnabled(guild);
    // Hidden without a selection; the labels are emptied as well, so that no earlier guild's texts
    // remain.
    _joinBt->GetObject().GetParent()->SetActive(guild);    // the whole card
    _nationalFlag->SetActive(guild && LeagueNationDB::Get().FindDef(guild->nationId));
    if (!guild) {
        _flag->Setup({}, 0, 0, 0);
        for (const Ref<UILabel>& label : {_guildName, _memberCnt, _foundation, _leaderName, _description, _tendency, _joinType,
                 _limitLevel, _selectBattleField})
            label->SetText("");
        return;
    }
    _flag->Setup(guild->badgeUnits, guild->league, GuildFlagImg::none, guild->gwarTier);
    _nationalFlag->SetSpriteName(UiUtil::GetNationFlagName(guild->nationId));
    _guildName->SetText(PlayerText::ToPlain(guild->name));
    _memberCnt->SetText(Format("{0} / {1}", guild->member.cur, guild->member.max));
    _foundation->SetText(GuildUtil::GetStringFoundationDate(guild->createTime));
    _leaderName->SetText(PlayerText::ToPlain(guild->leader));
    _description->SetText(UiUtil::GetWrittenText(guild->intro));
    _tendency->SetText(GuildUtil::GetStringTendencyType(guild->tendency));
    _joinType->SetText(GuildUtil::GetStringJoinType(guild->joinType));
    _limitLevel->SetText(Format("{0}Lv.", guild->lvLimit + 1));
    _selectBattleField->SetText(DateUtil::GetGuildBattleFieldTime(guild->gwarTime));
}

// ---- Joining ----

void GuildJoinPanelUi::OnClickJoinButton()
{
    const GuildIntroStatus* guild = GetSelected();
    if (!guild)
        return talk::Toast(Tr("왕국_선택실패"));
    // Both levels are stored from 0: a limit shown as "10Lv." is 9 here, and a player at 9 passes.
    // The developer switch skips this check alone; the server's own refusal is still handled in
    // CallJoinGuild.
    if (GetPlayerLevel() < guild->lvLimit && !DeveloperConfig::Get().misc.contentsUnlock)
        return talk::Toast(Tr("왕국_레벨미달"));
    CallJoinGuild(*guild);
}

// The first that takes him without asking.
void GuildJoinPanelUi::AutoJoinGuild()
{
    // Looks through the loaded page in its order and ignores the selection. A maximum of 0 doesn't
    // count as full. A guild with 50 of 50 is passed over, while one with 46 of 50 is taken if it
    // is open and its limit fits.
    const auto guild = std::ranges::find_if(_guildPage.guilds, [](const GuildIntroStatus& each) {
        const bool isFull = each.member.max > 0 && each.member.cur >= each.member.max;
        return each.joinType == GuildJoinType::OPEN && each.lvLimit <= GetPlayerLevel() && !isFull;
    });
    if (guild == _guildPage.guilds.end())
        talk::Tell(Tr("왕국_조건미충족"), Tr("바로_가입"));
    else
        CallJoinGuild(*guild);
}

void GuildJoinPanelUi::CallJoinGuild(const GuildIntroStatus& guild)
{
    if (IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Guild))
        return talk::Toast(Tr("왕국_가입실패3"));
    // Waiting is tested first, so a second touch during a request does nothing and shows no
    // message about the cooldown.
    if (IsWaiting() || UiUtil::CheckGuildJoinCoolTimeAndShowMsg(GameConst::GuildJoinLimitMsg))
        return;
    // Only the id goes along. The guild lies in _guildPage, which may be replaced before the
    // answer, so the callback doesn't use it.
    talk::Send(*this, NetGuildJoin(guild.id),
        [this](const GetGuildStatusResult& result) {
            if (result.result != 0)
                return talk::Tell(Tr("왕국_가입실패"), Tr("왕국_합류"));
            // A status comes only if he was taken in at once. Without it he has merely applied:
            // the message differs and the join isn't noted for today.
            if (result.status)
                IGuildManager::Get().SetJoinTodayUpdate(true);
            talk::Tell(
                *this, Tr(result.status ? "왕국에_정상적으로_가입되었습니다" : "왕국에_가입_신청을_하였습니다"),
                [this] {
                    // Runs once the message is dismissed, after an application as well as after a
                    // join.
                    if (cbClickedGuildJoinButton)
                        cbClickedGuildJoinButton();
                },
                Tr("가입하기"));
        },
        {{ErrorCode::PlayerLevelLow, Tr("왕국_레벨미달")}, {ErrorCode::ClosedGuild, Tr("비공개_왕국_가입")},
            {ErrorCode::GuildMemberFull, Tr("왕국_가입불가_정원")},
            {ErrorCode::NewGuildLimit24Hour, Tr("에러_왕국재가입시간제한")}});
}
