/*
 * Builds one tab for each raid whose definition is found and asks the server for the guild ranking
 * of the raid chosen. The reply is kept in _result, and OnRefresh draws from it both the list and
 * the row of the player's own guild. Choosing a tab therefore means: empty the result, draw, send,
 * store the reply, draw again.
 */
#include "DB/I18N.h"
#include "DB/WorldRaidDB.h"
#include "Entity/Guild.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Raid/RaidRankPageUiCtrl.h"

// The guilds' ranking in each raid, a tab for every one.
class RankingBoardGuildRaidPageUi : public UiCtrl {
public:
    void SetupRaids(const std::vector<WorldRaidLightStatus>& raids);

    void OnTest() override { _wantsSample = true; }
    void OnInit() override
    {
        if (_wantsSample)
            SetupRaids({{.raidId = 1, .bossLv = 9}});
    }
    void OnRefresh(int flags) override;

private:
    void ProcessWorldRaid(const WorldRaidLightStatus& raid);

    Ref<TabCtrl> RankingBoardCtrl;
    Ref<UIListView> _mainListView;
    Ref<RaidRankEntryUi> _myRankingEntryUi;
    GetGuildRankingResult _result;
    bool _wantsSample = false;
    FIELDS_ON(RankingBoardGuildRaidPageUi, UiCtrl, RankingBoardCtrl, _mainListView, _myRankingEntryUi)
};
COMPONENT(RankingBoardGuildRaidPageUi)

void RankingBoardGuildRaidPageUi::SetupRaids(const std::vector<WorldRaidLightStatus>& raids)
{
    RankingBoardCtrl->Clear();
    // The index of a tab is the raid's place in the list, so a raid without a definition leaves
    // its number unused. Each callback holds a copy of its raid, because it runs after the
    // caller's list may be gone.
    for (size_t i = 0; i < raids.size(); i++)
        if (const WorldRaidDef* def = WorldRaidDB::Get().FindDef(raids[i].raidId))
            RankingBoardCtrl->Setup(int(i), Tr(def->name), TabState::Enable, [this, raid = raids[i]](int, TabState state) {
                if (state == TabState::Enable)
                    ProcessWorldRaid(raid);
            });
    RankingBoardCtrl->Show(0);
}

void RankingBoardGuildRaidPageUi::ProcessWorldRaid(const WorldRaidLightStatus& raid)
{
    constexpr int first = 0, last = 100;
    // Emptied and drawn before anything is sent, so that the rows of the raid shown before don't
    // stand under the new tab while the reply is awaited. With a targetTime of 0 nothing is sent
    // and the page stays empty.
    _result = {};
    Refresh();
    if (raid.targetTime == 0)
        return talk::Toast(Tr("전투_기록이_없습니다."));
    talk::Send(*this, NetGetWorldRaidGuildRanking(raid.raidId, raid.targetTime, first, last),
        [this](const GetGuildRankingResult& result) {
            _result = result;
            Refresh();
        });
}

void RankingBoardGuildRaidPageUi::OnRefresh(int)
{
    const IGuildManager& guild = IGuildManager::Get();
    _myRankingEntryUi->Setup(guild.status().lv, _result.myGuildRanking, guild.guildName(), _result.myGuildScore);
    _mainListView->Rows<RaidRankEntryUi>(
        _result.guildRankings, [](RaidRankEntryUi& row, const RankingData& data) { row.UpdateWith(data); });
}
