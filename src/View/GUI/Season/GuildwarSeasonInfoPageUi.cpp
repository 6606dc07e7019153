/*
 * Fills the guild-war season page: the best guild of the previous and of the current season, the
 * player's own guild, and two tabbed lists of past seasons and rounds. OnInit takes the season
 * status from IGuildwarManager, keeps it in _gwSeasonStatus and sorts its lists. It then fills the
 * guild panels and sets up the tabs last. Each tab switch goes through ShowRecords, whose list
 * views ask for rows by index and pass the matching record to an entry class. The status has to be
 * there before the page opens, as nothing here fetches it outside OnTest.
 */
#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/Format.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"
#include "View/GUI/Season/LeagueTier.h"
#include "View/Util/DisplayTexts.h"

#include <algorithm>

using TeamData = std::shared_ptr<GWarGuildRankingData>;

static std::string ToPoints(int64_t points) { return I18N::NumberWithFormat(Tr("{0}_점"), points); }

// A season that the player's guild took part in.
class SeasonRecordEntryUi : public UIListEntry {
public:
    // The season before is what the changes are measured against. Null means there is none, and
    // both change labels then show "-". The pointer is read during the call only and is not kept.
    void UpdateWith(const GuildwarSeasonRanking& season, const GuildwarSeasonRanking* before);

private:
    Ref<UILabel> seasonNO, ranking, rankingIncAndDec, score, scoreIncAndDec;
    Ref<UISprite> leagueClass, leagueIcon;
    FIELDS_ON(
        SeasonRecordEntryUi, UIListEntry, seasonNO, ranking, rankingIncAndDec, score, scoreIncAndDec, leagueClass, leagueIcon)
};
COMPONENT(SeasonRecordEntryUi)

void SeasonRecordEntryUi::UpdateWith(const GuildwarSeasonRanking& season, const GuildwarSeasonRanking* before)
{
    // Ranks count from 0 with the best first, so climbing makes the number smaller and the
    // subtraction runs the other way round than for points. From rank 7 to rank 4 gives climbed =
    // 3 and "(+3)", while the rank label itself shows 5.
    const int climbed = before ? before->rank - season.rank : 0, gained = before ? season.point - before->point : 0;
    seasonNO->SetText(std::to_string(season.season));
    leagueTier::ShowIcons(*leagueIcon, *leagueClass, season.tier);
    ranking->SetText(I18N::NumberWithFormat(Tr("위"), season.rank + 1));
    score->SetText(ToPoints(season.point));
    // A fall is negated before it is formatted, because the minus sign is already part of the
    // text: climbed = -2 becomes "(-2)".
    rankingIncAndDec->SetText(climbed > 0 ? Format("(+{0})", climbed) : climbed < 0 ? Format("(-{0})", -climbed) : "-");
    scoreIncAndDec->SetText(gained > 0 ? "[00ff00]▲[-]" : gained < 0 ? "[ff0000]▼[-]" : "-");
}

// A round, with the guilds that met in it.
class RoundRecordEntryUi : public UIListEntry {
public:
    void UpdateWith(const GuildwarRoundRanking& round);

private:
    Ref<UILabel> roundNO;
    // These lists run in parallel: index i is the same guild in each. The number of names decides
    // how many guilds are drawn, and the ranks and flags must have at least as many entries, since
    // at() throws otherwise.
    std::vector<Ref<UILabel>> guildNames, guildRanks;
    std::vector<Ref<GuildFlagImg2>> guildFlags;
    std::vector<Ref<Object>> vsMarks;    // the first stands before the second guild
    FIELDS_ON(RoundRecordEntryUi, UIListEntry, roundNO, guildNames, guildRanks, guildFlags, vsMarks)
};
COMPONENT(RoundRecordEntryUi)

void RoundRecordEntryUi::UpdateWith(const GuildwarRoundRanking& round)
{
    roundNO->SetText(std::to_string(round.round));
    // Goes over the labels of the layout and not over the guilds, so that places without a guild
    // are emptied. A row may still hold the texts of another round. Guilds beyond the last label
    // are not drawn.
    for (size_t i = 0; i < guildNames.size(); i++) {
        const TeamData team = i < round.teamDataArray.size() ? round.teamDataArray[i] : nullptr;
        guildNames[i]->SetText(team ? PlayerText::ToPlain(team->name) : "");
        guildRanks.at(i)->SetText(team ? Tr("위", team->rank) : "");
        // Without badge units there is no flag to draw, so it is hidden for an empty place as well
        // as for a guild with an empty badge.
        guildFlags.at(i)->SetActive(team && !team->badgeUnits.empty());
        if (team)
            guildFlags[i]->Setup(team->badgeUnits);
        // A mark belongs to the guild on its right, so there is one less than there are names.
        // With three labels and two guilds, mark 0 is shown (1 < 2) and mark 1 is hidden (2 < 2
        // fails).
        if (i > 0)
            vsMarks.at(i - 1)->SetActive(i < round.teamDataArray.size());
    }
}

// The best guild of a season.
class SeasonChampionGuildInfo : public Component {
public:
    void Show(const TeamData& team);    // none: nobody

private:
    Ref<UILabel> guildName, guildMasterName, guildPoint;
    Ref<GuildFlagImg> flag;
    Ref<UISprite> nationalFlag;
    Ref<UISmartButton> infoButton;
    FIELDS_ON(SeasonChampionGuildInfo, Component, guildName, guildMasterName, guildPoint, flag, nationalFlag, infoButton)
};
COMPONENT(SeasonChampionGuildInfo)

// The best guilds, the player's own, and what happened in all seasons and rounds.
class GuildwarSeasonInfoPageUiCtrl : public UiCtrl {
public:
    void OnTest() override { NetSend(NetGetGuildwarSeasonStatus(1, 1, 0)); }
    void OnInit() override;
    // Both click handlers read _gwSeasonStatus without a check and rely on OnInit having set it.
    // The team inside it may be null, which ShowGuild takes care of.
    void OnClick_PrevGuildInfo() { ShowGuild(_gwSeasonStatus->prevSeasonBestTeamData); }
    void OnClick_CurGuildInfo() { ShowGuild(_gwSeasonStatus->currSeasonBestTeamData); }

private:
    // The panel of the player's own guild. OnInit calls either Show or ShowUnranked, and both
    // write the same parts, so a part added to one needs its counterpart in the other.
    struct SeasonMyGuildInfo {
        Ref<UILabel> guildName, guildPoint, count1st, count2nd, count3rd;
        Ref<UISprite> leagueIcon, leagueClass;
        Ref<GuildFlagImg2> flag;
        void Show(const GWarGuildRankingData& team) const;
        void ShowUnranked() const;
        FIELDS(SeasonMyGuildInfo, guildName, guildPoint, count1st, count2nd, count3rd, leagueIcon, leagueClass, flag)
    };
    enum RecordTab { Season, Round };
    void InitTabButtons();
    void ShowRecords(int tab, bool isShown);
    static void ShowGuild(const TeamData& team);

    Ref<SeasonChampionGuildInfo> prevChampionGuildInfo, cur1StGuildInfo;
    SeasonMyGuildInfo myGuildInfo;
    Ref<TabCtrl> recordTab;
    Ref<UIListView> roundListView, seasonListView;
    Ref<Object> seasonRecord, roundRecord;
    std::shared_ptr<GuildwarSeasonStatus> _gwSeasonStatus;
    FIELDS_ON(GuildwarSeasonInfoPageUiCtrl, UiCtrl, prevChampionGuildInfo, cur1StGuildInfo, myGuildInfo, recordTab, roundListView,
        seasonListView, seasonRecord, roundRecord)
    METHODS(GuildwarSeasonInfoPageUiCtrl, OnClick_PrevGuildInfo, OnClick_CurGuildInfo)
};
COMPONENT(GuildwarSeasonInfoPageUiCtrl)

void GuildwarSeasonInfoPageUiCtrl::OnInit()
{
    _gwSeasonStatus = IGuildwarManager::Get().GetGuildwarSeasonStatus();
    Require(_gwSeasonStatus != nullptr, "seasonData is null");
    if (_gwSeasonStatus->myRanking)
        myGuildInfo.Show(*_gwSeasonStatus->myRanking);
    else
        myGuildInfo.ShowUnranked();
    // Latest first. ShowRecords depends on this order: it takes the entry after a season as the
    // one before it in time. The lists are sorted in place inside the status object.
    std::ranges::sort(_gwSeasonStatus->seasonRanking, std::greater(), &GuildwarSeasonRanking::season);
    std::ranges::sort(_gwSeasonStatus->roundRanking, std::greater(), &GuildwarRoundRanking::round);
    prevChampionGuildInfo->Show(_gwSeasonStatus->prevSeasonBestTeamData);
    cur1StGuildInfo->Show(_gwSeasonStatus->currSeasonBestTeamData);
    // Has to come after the sorts, since showing a tab builds its list from the status.
    InitTabButtons();
}

// ---- Guilds ----

void SeasonChampionGuildInfo::Show(const TeamData& team)
{
    // The parts are switched one by one, so the panel itself stays visible when a season has no
    // best guild. Switching them on again matters just as much when a guild is shown after none.
    for (const Ref<Component>& part :
        std::initializer_list<Ref<Component>>{guildName, guildMasterName, guildPoint, flag, nationalFlag, infoButton})
        part->SetActive(team != nullptr);
    if (!team)
        return;
    guildName->SetText(PlayerText::ToPlain(team->name));
    guildMasterName->SetText("(" + PlayerText::ToPlain(team->leaderName) + ")");
    guildPoint->SetText(ToPoints(team->score));
    flag->Setup(team->badgeUnits, GuildFlagImg::none, GuildFlagImg::none, team->tier);
    nationalFlag->SetSpriteName(UiUtil::GetNationFlagName(team->nationCode));
}

void GuildwarSeasonInfoPageUiCtrl::ShowGuild(const TeamData& team)
{
    // A season without a best guild has no members to show, so the click does nothing.
    if (team)
        GuildwarUtil::ShowGuildwarGuildMemberPage(team->guildUId);
}

void GuildwarSeasonInfoPageUiCtrl::SeasonMyGuildInfo::Show(const GWarGuildRankingData& team) const
{
    guildName->SetText(PlayerText::ToPlain(team.name));
    guildPoint->SetText(ToPoints(team.score));
    // The position in matchRecords is the place, starting with the first. Places missing at the
    // end count as 0: records of {2, 1} give 2, 1 and 0.
    const std::array<Ref<UILabel>, 3> counts{count1st, count2nd, count3rd};
    for (size_t i = 0; i < counts.size(); i++)
        counts[i]->SetText(I18N::NumberWithFormat(Tr("회"), i < team.matchRecords.size() ? team.matchRecords[i] : 0));
    flag->Setup(team.badgeUnits);
    leagueTier::ShowIcons(*leagueIcon, *leagueClass, team.tier);
}

void GuildwarSeasonInfoPageUiCtrl::SeasonMyGuildInfo::ShowUnranked() const
{
    // Without a ranking the status tells nothing about the guild, so its name and badge are taken
    // from the guild manager.
    guildName->SetText(PlayerText::ToPlain(IGuildManager::Get().guildName()));
    guildPoint->SetText(ToPoints(0));
    for (const Ref<UILabel>& count : {count1st, count2nd, count3rd})
        count->SetText("-");
    flag->Setup(IGuildManager::Get().status().badgeUnits);
    // There is no tier to look up here, so the sprites are named directly instead of going through
    // leagueTier::ShowIcons.
    leagueIcon->SetSpriteName("LeagueIcon_8");
    leagueClass->SetSpriteName("LeagueClass_8");
}

// ---- Records ----

void GuildwarSeasonInfoPageUiCtrl::InitTabButtons()
{
    // Indexed by RecordTab, so the titles must stay in the order of that enum.
    static constexpr const char* titles[] = {"라운드_시즌_히스토리_라디오버튼1", "라운드_시즌_히스토리_라디오버튼2"};
    recordTab->Clear();
    for (const int tab : {Season, Round}) {
        // Both lists start hidden, whatever the layout has switched on. The tab shown at the end
        // then brings up its own.
        ShowRecords(tab, false);
        // The callback gets each tab's new state: Enable shows its records and any other state
        // hides them.
        recordTab->Setup(tab, Tr(titles[tab]), TabState::Enable,
            [this](int idx, TabState state) { ShowRecords(idx, state == TabState::Enable); });
    }
    recordTab->Show(Season);
}

void GuildwarSeasonInfoPageUiCtrl::ShowRecords(int tab, bool isShown)
{
    (tab == Season ? seasonRecord : roundRecord)->SetActive(isShown);
    // A list is filled when its tab is shown, not when it is hidden.
    if (!isShown)
        return;
    // The row callbacks hold their own share of the status. They may be called long after this
    // method has returned, when the player scrolls, and the data must still be alive then.
    const auto status = _gwSeasonStatus;
    if (tab == Round)
        return roundListView->Init(int(status->roundRanking.size()), 0, [status](Object& entry, int index) {
            layouts::FindPart<RoundRecordEntryUi>(entry)->UpdateWith(status->roundRanking[size_t(index)]);
        });
    seasonListView->Init(int(status->seasonRanking.size()), 0, [status](Object& entry, int index) {
        const auto& seasons = status->seasonRanking;    // the latest first: the one before stands below
        // With seasons 12, 11 and 10 in the list, index 0 is compared with season 11. Index 2 has
        // no successor (3 < 3 fails) and gets null, which also keeps the access below in range.
        const bool hasBefore = size_t(index) + 1 < seasons.size();
        layouts::FindPart<SeasonRecordEntryUi>(entry)->UpdateWith(
            seasons[size_t(index)], hasBefore ? &seasons[size_t(index) + 1] : nullptr);
    });
}
