/*
 * Holds what the tabbed season screens have in common, and two of those screens: season
 * information and rewards. SeasonRoundInfo writes the header with season and round. InitTabs shows
 * that header, ties each tab to a page and opens the first one. Each screen passes in what opening
 * a tab means: the reward screen loads the page directly, while the records tab may have to ask
 * the server first.
 */
#include "View/GUI/Season/SeasonTabsUi.h"

#include "DB/I18N.h"
#include "Entity/GuildwarSeason.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(SeasonRoundInfo)

static IGuildwarSeasonManager& Season() { return IGuildwarSeasonManager::Get(); }

// A season lasts a month, and each day has a round.
static int GetDaysOfMonth()
{
    const DateTime today = ClockManager::Get().clientDateTime();
    const int year = today.GetYear(), month = today.GetMonth();
    // The length of a month is the distance between its first day and that of the next. In
    // December 2023 the year becomes 2023 + 12 / 12 = 2024 and the month 12 % 12 + 1 = 1, which
    // gives 31 days. In other months month / 12 is 0 and the year stays.
    return (DateTime::Of(year + month / 12, month % 12 + 1, 1) - DateTime::Of(year, month, 1)).GetDays();
}

void SeasonRoundInfo::Show()
{
    constexpr float gap = 10;
    const auto moveTo = [](UILabel& label, float x) {
        Vec3 place = label.GetObject().GetLocalPosition();
        place.x = x;
        label.GetObject().SetLocalPosition(place);
    };
    const auto endOf = [](UILabel& label) { return label.GetObject().GetLocalPosition().x + label.GetPrintedSize().x; };
    const int rounds = Season().GetTotalRoundCnt();
    // A total of 0 means that none is known, and the number of days in the month takes its place.
    const int total = rounds ? rounds : GetDaysOfMonth();
    seasonNO->SetText(std::to_string(Season().GetCurrentSeasonNo()));
    seasonText->SetText(Tr("시즌_및_라운드_정보_(시즌)"));
    roundNO->SetText(std::to_string(Season().GetCurrentRoundNo()));
    maxRound->SetText("/ " + Tr("시즌_라운드_수", total));
    // The labels are lined up from left to right, each starting where the one before ends. All
    // texts must be set by now, as the printed width depends on them, and the order of the calls
    // matters. If seasonText starts at 0 and is 80 wide, seasonNO goes to 85. If that is 20 wide,
    // roundNO goes to 125.
    moveTo(*seasonNO, endOf(*seasonText) + gap / 2);
    moveTo(*roundNO, endOf(*seasonNO) + 2 * gap);
    moveTo(*maxRound, endOf(*roundNO) + gap / 2);
}

void SeasonTabsUi::InitTabs(TabCtrl& tabs, std::array<Page, 2> pages, std::function<void(int tab)> open)
{
    seasonInfo->Show();
    // Removes earlier tabs, so that calling this again doesn't add to them.
    tabs.Clear();
    for (int i = 0; i < int(pages.size()); i++)
        tabs.Setup(
            i, Tr(pages[size_t(i)].title), TabState::Enable, [this, open, page = pages[size_t(i)]](int tab, TabState state) {
                // The tab that is left disables its page, so that two pages don't lie on top of
                // each other. The callback holds its own copy of the page, since the array ends
                // with this call.
                if (state == TabState::Enable)
                    open(tab);
                else
                    _ctrlManager.Disable(page.name);
            });
    tabs.Show(0);
}

// ---- The season: its present round, and all that went before ----

class GuildwarSeasonInfoMainUiCtrl : public SeasonTabsUi {
public:
    void OnInit() override
    {
        InitTabs(*infoTab, pages, [this](int tab) { tab == Record ? OpenRecords() : LoadPage(pages[Battle]); });
    }

private:
    // The values are indexes into pages, so both must keep the same order. The same holds for
    // RewardTab below.
    enum InfoTab { Battle, Record };
    static constexpr std::array<Page, 2> pages{{
        {"리그_서브탭_전장정보", "GuildwarBattleInfoUI", "GUI/Season/GwarSeasonBattlePageUi"},
        {"리그_서브탭_시즌정보", "GuildwarSeasonInfoUI", "GUI/Season/GWarSeasonInfoPageUi"},
    }};
    void OpenRecords();

    Ref<TabCtrl> infoTab;
    FIELDS_ON(GuildwarSeasonInfoMainUiCtrl, SeasonTabsUi, infoTab)
};
COMPONENT(GuildwarSeasonInfoMainUiCtrl)

// The records change with each round only, and with the player's guild.
void GuildwarSeasonInfoMainUiCtrl::OpenRecords()
{
    // Kept for the reply: what gets stored is the round that was asked for, even if a new one
    // begins in the meantime.
    const int round = Season().GetCurrentRoundNo();
    const auto known = IGuildwarManager::Get().GetGuildwarSeasonStatus();
    // A known status counts as another guild's only if it names one. A missing ranking or an id of
    // 0 doesn't, otherwise a guild without a ranking would be asked for at each click.
    const bool isOfOther = known && known->myRanking && known->myRanking->guildUId != 0
        && known->myRanking->guildUId != IGuildManager::Get().guildId();
    if (round == Season().lastRound() && known && !isOfOther)
        return LoadPage(pages[Record]);
    talk::Send(
        *this, NetGetGuildwarSeasonStatus(Season().GetCurrentSeasonNo(), round, IGuildManager::Get().guildId()),
        [this, round](const GetGuildwarSeasonStatusResult&) {
            // Noted only after a reply. After a failed request the round doesn't pass for loaded,
            // and the next click asks again.
            Season().SetLastRound(round);
            // The player may have changed tabs while waiting, and the records would then cover the
            // page he is looking at.
            if (infoTab->GetCurrIdx() == Record)
                LoadPage(pages[Record]);
        },
        [this](const NetError&) {    // else he looks at an empty page
            infoTab->Show(Battle);
            return NetErrorResult::None;
        });
}

// ---- What it brings ----

class GuildwarSeasonRewardMainUiCtrl : public SeasonTabsUi {
public:
    void OnInit() override
    {
        InitTabs(*rewardTab, pages, [this](int tab) { LoadPage(pages[size_t(tab)]); });
    }
    void OnUpdate() override
    {
        // Checked at each update, so the mark goes away soon after the reward is collected.
        // Without a status it is left as it is.
        if (Season().GetGuildwarStatus())
            rewardTab->buttons.at(SeasonReward).button->ShowRedMark(Season().canGetReward());
    }

private:
    enum RewardTab { Mission, SeasonReward };
    static constexpr std::array<Page, 2> pages{{
        {"리그_서브탭_미션보상", "GuildwarRewardMissionUI", "GUI/Season/GwarSeasonMissionPageUi"},
        {"리그_서브탭_시즌보상", "GuildwarRewardSeasonUI", "GUI/Season/GWarSeasonRewardPageUi"},
    }};

    Ref<TabCtrl> rewardTab;
    FIELDS_ON(GuildwarSeasonRewardMainUiCtrl, SeasonTabsUi, rewardTab)
};
COMPONENT(GuildwarSeasonRewardMainUiCtrl)
