/*
 * Shows the rewards page of the raid, with the ranks of the previous season and the progress of
 * both, and the popup that lists what each place earns. Setup keeps the reward table only to pass
 * it on to the popup, while ranks and counts are read from the raid manager at each refresh.
 * Claiming is a chain in which each step starts from the callback of the one before: reset check,
 * reward request, new status, then refresh and message.
 */
#include "View/GUI/Raid/RaidRewardPageUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IShortcutManager.h"
#include "Ports/IWorldRaidManager.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Raid/RaidParams.h"
#include "View/Util/RankText.h"

COMPONENT(RaidRewardPageUi)

static WorldRaidStatus GetStatus()
{
    // A missing status becomes a default one, so the callers need no check of their own.
    const auto status = IWorldRaidManager::Get().raidStatus();
    return status ? *status : WorldRaidStatus();
}

void RaidRewardPageUi::Setup(std::vector<WorldRaidRewardInfo> rewardInfos)
{
    _rewardInfoes = std::move(rewardInfos);
    Refresh();
}

void RaidRewardPageUi::OnRefresh(int)
{
    const WorldRaidStatus status = GetStatus();
    _prevSeasonRanking->SetText(FormatRank(status.preMyGuildRanking));
    _personalContributionRanking->SetText(FormatRank(status.prevLocalRanking));
    const int needed = MiscDB::Get().getRaidRewardCnt();
    // Bar 0 is the previous season and bar 1 the current one; both are measured against the same
    // needed count.
    _progressBarUi.at(0)->Init(status.prevBattleCnt, needed);
    _progressBarUi.at(1)->Init(status.battleCnt, needed);
}

void RaidRewardPageUi::OnClickRewardInfoBt() { Open(RaidRewardPopupUiParam{.rewardInfos = _rewardInfoes}); }

void RaidRewardPageUi::OnClickRewardBt()
{
    // Keeps a second tap from starting another claim while this page is still waiting.
    if (IsWaiting())
        return;
    // The reset check goes first, and GetStatus is called only inside its callback. The id of the
    // previous raid is thus taken from the status as it stands after the check, not from the
    // moment of the tap.
    ContentResetUtil::CheckRaidReset(true, IfOpen([this](bool, bool) {
        talk::Send(*this, NetGetWorldRaidReward(GetStatus().preWorldRaidUId), [this](const GetWorldRaidRewardResult&) {
            // The status is asked for again before the refresh because OnRefresh reads it from the
            // manager. The message waits for this reply too, so the page and the message change
            // together.
            talk::Send(*this, NetGetWorldRaidStatus(), [this](const WorldRaidStatusResult&) {
                SetNeedRefresh();
                talk::Tell(Tr("보상이_우편함으로_전달되었습니다."));
            });
        });
    }));
}

void RaidRewardPageUi::OnClickGotoGuildShop() { IShortcutManager::Get().GoTo(ShortcutIndexer::kingdomGoodsShop); }

// ---- The table of rewards ----

// What a range of places earns.
class RaidRewardEntryUi : public Component {
public:
    void UpdateWith(const WorldRaidRewardInfo& info)
    {
        const std::vector<int>& rank = info.ranking;
        // {3} shows a single place and {4, 10} a range from 4 to 10. A second number below the
        // first, as in {11, 0}, means an open end and shows 11 followed by "~". An empty list, or
        // one of three or more numbers, leaves the label blank.
        _rank->SetText(rank.size() == 1                  ? I18N::NumberWithFormat(Tr("위"), rank[0])
                : rank.size() != 2                       ? ""
                : rank[1] < rank[0] /* and all behind */ ? I18N::NumberWithFormat(Tr("위") + " ~", rank[0])
                                                         : Tr("순위_랭킹", rank[0], rank[1]));
        missionRewards::ShowIn(_rewardUis, info.rewards);
    }

private:
    Ref<UILabel> _rank;
    std::vector<Ref<RewardEntryUiCtrl>> _rewardUis;
    FIELDS_ON(RaidRewardEntryUi, Component, _rank, _rewardUis)
};
COMPONENT(RaidRewardEntryUi)

// Guilds in one list, players in the other.
class RaidRewardPopupUi : public UiCtrlT<RaidRewardPopupUiParam> {
public:
    void OnTest() override
    {
        RaidRewardPopupUiParam param;
        // Five single places for each list, with amounts that shrink by place: place 1 gets 60000
        // gold and 300 gems, place 5 gets 12000 and 60.
        for (auto type : {WorldRaidRewardType::REWRAD_TYPE_GUILD_RANKING, WorldRaidRewardType::REWRAD_TYPE_LOCAL_RANKING})
            for (int place = 1; place <= 5; place++)
                param.rewardInfos.push_back({.rewardType = type,
                    .ranking = {place},
                    .rewards = {Reward(RewardType::General, 60000 / place, PredefinedItemId::Gold),
                        Reward(RewardType::General, 300 / place, PredefinedItemId::Gem)}});
        SetUiParam(std::move(param));
    }
    void OnInit() override
    {
        Show(*Federation_itemListView, WorldRaidRewardType::REWRAD_TYPE_GUILD_RANKING);
        Show(*Private_itemListView, WorldRaidRewardType::REWRAD_TYPE_LOCAL_RANKING);
    }

private:
    void Show(UIListView& list, WorldRaidRewardType type)
    {
        // Works on a copy, because erase_if removes the other type and the second call still needs
        // the whole table. An entry of neither type appears in no list.
        std::vector<WorldRaidRewardInfo> infos = _uiParam->rewardInfos;
        std::erase_if(infos, [type](const WorldRaidRewardInfo& info) { return info.rewardType != type; });
        list.Rows<RaidRewardEntryUi>(
            infos, [](RaidRewardEntryUi& row, const WorldRaidRewardInfo& info) { row.UpdateWith(info); });
    }

    Ref<UIListView> Federation_itemListView, Private_itemListView;
    FIELDS_ON(RaidRewardPopupUi, UiCtrl, Federation_itemListView, Private_itemListView)
};
COMPONENT(RaidRewardPopupUi)
