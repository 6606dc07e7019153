/*
 * Runs the screen of the world raid: the boss portrait, four tabs and the page of the chosen tab.
 * A change of tab goes to RequestPage, which shows the info page at once and for the other three
 * sends a request whose reply calls ShowPage and fills the page. OnRefresh copies the manager's
 * status into _raidStatus, which the portrait, the requests and the search for the next raid read.
 * A modified status asks for a new refresh, and an update once a second looks for a new day and
 * for the next raid.
 */
#include "View/GUI/Raid/RaidMainUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/StageDB.h"
#include "DB/WorldRaidDB.h"
#include "Engine/Data/Preferences.h"
#include "Engine/Scene/Routine.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/ITutorialManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Raid/RaidRankPageUiCtrl.h"
#include "View/GUI/Raid/RaidRewardPageUi.h"

#include <utility>

COMPONENT(RaidMainUiCtrl)

enum Tab { Info, GuildRanking, Contribution, Rewards };

RaidBoss RaidBoss::Of(const WorldRaidStatus& status)
{
    const WorldRaidDef* raid = WorldRaidDB::Get().FindDef(status.raidId);
    // A negative bossIdx turns into a huge size_t here, so the one upper bound check below rejects
    // it as well.
    const size_t idx = size_t(status.bossIdx);
    if (!raid || idx >= raid->stageIds.size() || idx >= raid->bossCharIds.size())
        return {};
    // A raid may name a stage or a boss that the tables lack. Both must be found, or the result is
    // empty, so that nobody gets half a boss.
    const bool isKnown = StageDB::Get().FindDef(raid->stageIds[idx]) && CharacterDB::Get().FindDef(raid->bossCharIds[idx]);
    return isKnown ? RaidBoss{raid, raid->stageIds[idx], raid->bossCharIds[idx]} : RaidBoss();
}

void RaidMainUiCtrl::OnTest() { NetSend(NetGetWorldRaidStatus()); }    // who leads here has done so

void RaidMainUiCtrl::OnInit()
{
    // The order must follow Tab, since the index of a title is also the number that RequestPage
    // switches on: "개인_기여도" at 2 is Contribution.
    static constexpr const char* titles[] = {"정보", "왕국_순위", "개인_기여도", "보상"};
    _tryResetServer = true;
    Refresh();
    _tabCtrl->Clear();
    _tabCtrl->onCustomChangeTab = [this](int tab) { RequestPage(tab); };
    for (int i = 0; i < int(std::size(titles)); i++)
        _tabCtrl->Setup(i, Tr(titles[i]), TabState::Enable, {});
    _tabCtrl->Show(Info);
    ShowHelpOnce();
    Listen(LogicEvents::onRaidStatusModified, [this] { SetNeedRefresh(); });
}

std::optional<DashboardModification> RaidMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("레이드"), .layout = DashboardLayoutType::Inventory};
}

void RaidMainUiCtrl::OnRefresh(int)
{
    const auto status = IWorldRaidManager::Get().raidStatus();
    // Without a status a default one is stored, so the other methods can read _raidStatus without
    // asking whether there is a raid.
    _raidStatus = status ? *status : WorldRaidStatus();
    const RaidBoss boss = RaidBoss::Of(_raidStatus);
    charPortrait->SetActive(boss.raid);
    if (boss.raid)
        charPortrait->SetupForRaidLobby(boss.charId);
    _tabCtrl->buttons.at(Rewards).button->ShowRedMark(IWorldRaidManager::Get().canGetReward());
}

// ---- Pages ----

Ref<UiCtrl> RaidMainUiCtrl::ShowPage(int tab, std::string_view name, std::string_view layout)
{
    _tabCtrl->ChangeTab(tab);
    cm.DisableAllExcept(name);
    return cm.LoadPanel(name, layout);
}

// A tab changes only when its data have come: one that is refused can be tried again.
void RaidMainUiCtrl::RequestPage(int tab)
{
    const WorldRaidStatus& raid = _raidStatus;
    constexpr int first = 0, last = 30;
    switch (tab) {
    case Info: ShowPage(tab, "GuildRaidInfoPage", "GUI/Raid/RaidInfoPageUi")->Refresh(); return;
    case GuildRanking:
        // The id and time are copied into the callback because a refresh may replace _raidStatus
        // before the reply comes. The page then still keeps the raid that the ranking belongs to,
        // and uses it for its later requests.
        talk::Send(*this, NetGetWorldRaidGuildRanking(raid.raidId, raid.targetTime, first, last),
            [=, this, id = raid.raidId, time = raid.targetTime](const GetGuildRankingResult& result) {
                dynamic_cast<RaidRankPageUiCtrl&>(*ShowPage(tab, "GuildRankPage", "GUI/Raid/RaidRankPageUi"))
                    .SetupWithGuilds(result, id, time);
            });
        return;
    case Contribution:
        talk::Send(*this, NetGetWorldRaidLocalRanking(raid.worldRaidUId), [=, this](const GetLocalRankingResult& result) {
            dynamic_cast<RaidRankPageUiCtrl&>(*ShowPage(tab, "ContribRankPage", "GUI/Raid/RaidRankPageUi"))
                .SetupWithPlayers(result);
        });
        return;
    case Rewards:
        talk::Send(*this, NetGetWorldRaidRewardInfo(raid.raidId), [=, this](const GetWorldRaidRewardInfoResult& result) {
            dynamic_cast<RaidRewardPageUi&>(*ShowPage(tab, "RaidRewardPage", "GUI/Raid/RaidRewardPageUi"))
                .Setup(result.worldRaidRewardInfos);
        });
    }
}

// ---- A new day ----

void RaidMainUiCtrl::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    // The flag goes down only when the day has changed and nothing was reset. If the day has not
    // changed, or a reset took place, it is up again for the next check.
    ContentResetUtil::CheckRaidReset(
        _tryResetServer, IfOpen([this](bool hasDayChanged, bool hasReset) { _tryResetServer = hasReset || !hasDayChanged; }));
    LookForNextRaid();
}

// Once this one is over. Whoever hears of none sees that it is.
void RaidMainUiCtrl::LookForNextRaid()
{
    const int64_t end = _raidStatus.endActivityTime;
    // std::exchange runs only once the end has passed, so each end leads to a single request. With
    // an end of 5000, time 4999 returns early; at 5000 the old 0 is swapped out and the request
    // goes; a second later 5000 equals 5000 and it stops. A status with another end makes it ask
    // again when that one has passed.
    if (end == 0 || ClockManager::serverTime() < end || std::exchange(_lastEnd, end) == end)
        return;
    talk::Send(*this, NetGetWorldRaidStatus(), {}, [](const NetError&) { return NetErrorResult::Discard; });
}

// ---- Help ----

void RaidMainUiCtrl::OnHelpBt() { HelpPopupUi::Show(HelpContentPaths::Raid); }

void RaidMainUiCtrl::ShowHelpOnce()
{
    constexpr std::string_view mark = "AutoHelpCnt.Raid";
    if (ITutorialManager::Get().HasActiveTutorial() || preferences::GetInt(mark) != 0)
        return;
    // The mark is written when the help opens, not when it is scheduled, so a help that was never
    // shown does not count as seen.
    routines::After(this, 0.5, [this, mark] {
        preferences::SetInt(mark, 1);
        OnHelpBt();
    });
}
