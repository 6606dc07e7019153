/*
 * Shows how many battles the player has fought today, in this season and in the last one, and lets
 * him collect the reward for the last season. A popup lists the rewards of all tiers. The page
 * draws from the guild-war status held by IGuildwarSeasonManager and from the tier table. After a
 * reward is collected, it fetches the status anew and draws itself again.
 */
#include "DB/I18N.h"
#include "DB/LeagueTierDB.h"
#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/IGuildwarSeasonManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/ProgressBarUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Season/SeasonParams.h"

static std::vector<Reward> GetRewardsOfMonth(const LeagueTierDef& tier)
{
    // The rewards differ by month, and the month comes from the client's clock. The page and the
    // popup both go through here, so they agree on it.
    return tier.GetRewardsByMonth(ClockManager::Get().clientDateTime().GetMonth());
}

// How often the player has fought in this season, and what the last one brought his guild.
class GuildwarSeasonRewardPageUiCtrl : public UiCtrl {
public:
    void OnTest() override
    {
        RequestStatus([] {});
    }
    void OnInit() override { Refresh(); }
    void OnRefresh(int flags) override;

    void OnClickGWarSeasonReward();
    void OnClickGwarSeasonRewardInfo() { Open(GuildwarSeasonRewardPopupUiParam{}); }

private:
    struct PreSeasonGuildRewardInfo {
        Ref<UISprite> _classSprite, _LeagueSprite;
        Ref<UILabel> _guildNameLabel, _guildRankingLabel;
        Ref<UISmartButton> _rankbutton;
        std::vector<Ref<RewardEntryUiCtrl>> _rewardEntryUiCtrls;
        // Either pointer may be null: without a status there is neither, and a status can carry a
        // tier that the table doesn't know. Every part is still written, so nothing remains from
        // an earlier refresh.
        void UpdateGuildInfo(const LeagueTierDef* tier, const GuildwarStatus* status) const;
        FIELDS(PreSeasonGuildRewardInfo, _classSprite, _LeagueSprite, _guildNameLabel, _guildRankingLabel, _rankbutton,
            _rewardEntryUiCtrls)
    };
    // Fetches the guild-war status and runs the given function once the reply has come. What
    // depends on the new status belongs in that function, not after the call.
    void RequestStatus(std::function<void()> then);

    Ref<ProgressBarUi> _dailyProgressBarUi, _seasonProgressBarUi, _preSeasonProgressBarUi;
    PreSeasonGuildRewardInfo _preSeasonGuildRewardInfo;
    FIELDS_ON(GuildwarSeasonRewardPageUiCtrl, UiCtrl, _dailyProgressBarUi, _seasonProgressBarUi, _preSeasonProgressBarUi,
        _preSeasonGuildRewardInfo)
    METHODS(GuildwarSeasonRewardPageUiCtrl, OnClickGWarSeasonReward, OnClickGwarSeasonRewardInfo)
};
COMPONENT(GuildwarSeasonRewardPageUiCtrl)

void GuildwarSeasonRewardPageUiCtrl::OnRefresh(int)
{
    // The goals for the bars. The bar of the last season uses the same goal as that of the present
    // one.
    const int inSeason = MiscDB::Get().getGWarRewardCnt(), inDay = MiscDB::Get().getGWarDailyCnt();
    const auto status = IGuildwarSeasonManager::Get().GetGuildwarStatus();
    // As long as there is no status, the bars stand at 0 but still show their goals.
    _dailyProgressBarUi->Init(status ? status->todayBattleCnt : 0, inDay);
    _seasonProgressBarUi->Init(status ? status->seasonBattleCnt : 0, inSeason);
    _preSeasonProgressBarUi->Init(status ? status->prevBattleCnt : 0, inSeason);
    _preSeasonGuildRewardInfo.UpdateGuildInfo(status ? LeagueTierDB::Get().FindDef(status->prevTier) : nullptr, status.get());
}

void GuildwarSeasonRewardPageUiCtrl::PreSeasonGuildRewardInfo::UpdateGuildInfo(
    const LeagueTierDef* tier, const GuildwarStatus* status) const
{
    // prevRanking is -1 for a guild that had no rank. Real ranks count from 0, so 0 is shown as
    // "1" and 1233 as "1,234".
    const bool hasRank = tier && status && status->prevRanking != -1;
    _guildNameLabel->SetText(tier ? Tr(tier->name) : "");
    _guildRankingLabel->SetText(hasRank ? Format("{0:#,##0}", status->prevRanking + 1) : "-");
    _LeagueSprite->SetSpriteName(tier ? tier->tierIcon : "");
    _classSprite->SetSpriteName(tier ? tier->tierClass : "");
    // Whether there is something to collect is decided by the server's status alone, not by the
    // tier or the rank.
    _rankbutton->SetButtonEnabled(status && status->canGetReward);
    // Without a tier an empty list is passed on, so that the reward entries are updated in this
    // case too.
    missionRewards::ShowIn(_rewardEntryUiCtrls, tier ? GetRewardsOfMonth(*tier) : std::vector<Reward>());
}

void GuildwarSeasonRewardPageUiCtrl::RequestStatus(std::function<void()> then)
{
    talk::Send(*this, NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::LobbyUI),
        [then = std::move(then)](const GetGuildwarStatusResult&) { then(); });
}

void GuildwarSeasonRewardPageUiCtrl::OnClickGWarSeasonReward()
{
    // Without a status it isn't known whether there is a reward, so nothing is sent.
    if (!IGuildwarSeasonManager::Get().GetGuildwarStatus())
        return;
    // The steps are chained: collect, tell the player, fetch the status, redraw. Refresh reads
    // canGetReward from the status, so redrawing before the new one has arrived could leave the
    // button enabled after the reward was taken.
    talk::Send(*this, NetGuildwarSeasonReward(), [this](const GetGWarRewardResult&) {
        talk::Tell(*this, Tr("보상이_우편함으로_전달되었습니다."), [this] { RequestStatus([this] { Refresh(); }); });
    });
}

// ---- What each tier is given ----

class GuildWarSeasonRewardEntryUi : public UIListEntry {
public:
    void UpdateWith(const LeagueTierDef& tier);

private:
    Ref<UILabel> className, percent;
    Ref<UISprite> leagueIcon, classIcon;
    std::vector<Ref<RewardEntryUiCtrl>> rewardsUI;
    FIELDS_ON(GuildWarSeasonRewardEntryUi, UIListEntry, className, percent, leagueIcon, classIcon, rewardsUI)
};
COMPONENT(GuildWarSeasonRewardEntryUi)

void GuildWarSeasonRewardEntryUi::UpdateWith(const LeagueTierDef& tier)
{
    className->SetText(Tr(tier.name));
    // A tier is bounded either by a share of the guilds or by a number, and the share goes first
    // if both are set. A rate of 12.5 gives "12.500%", a rate of 0 with a range_num of 10 gives
    // "10", and two zeros leave the label empty.
    percent->SetText(tier.acc_range_rate != 0 ? Format("{0:F3}%", tier.acc_range_rate)
            : tier.range_num != 0             ? std::to_string(tier.range_num)
                                              : "");
    leagueIcon->SetSpriteName(tier.tierIcon);
    classIcon->SetSpriteName(tier.tierClass);
    missionRewards::ShowIn(rewardsUI, GetRewardsOfMonth(tier));
}

// Lists the rewards of each tier for the current month. It reads the tier table only, so it needs
// no status from the server.
class GuildwarSeasonRewardPopupUiCtrl : public UiCtrlT<GuildwarSeasonRewardPopupUiParam> {
public:
    void OnInit() override
    {
        // One row for each tier, in the order of the table.
        ItemListView->Rows<GuildWarSeasonRewardEntryUi>(LeagueTierDB::Get().GetAllDefs(),
            [](GuildWarSeasonRewardEntryUi& row, const LeagueTierDef* tier) { row.UpdateWith(*tier); });
    }

private:
    Ref<UIListView> ItemListView;
    FIELDS_ON(GuildwarSeasonRewardPopupUiCtrl, UiCtrl, ItemListView)
};
COMPONENT(GuildwarSeasonRewardPopupUiCtrl)
