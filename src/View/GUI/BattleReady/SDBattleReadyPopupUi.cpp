/*
 * Shows the levels of one special or boss dungeon before a battle. The lobby id in the parameters
 * decides nearly everything: the party type, the title, the buttons and which stages are gathered.
 * UpdateStageInfo packs these into one description and hands it to the dungeon panel, which does
 * the showing. The boss screen shares this code and differs through IsBoss.
 */
#include "View/GUI/BattleReady/SDBattleReadyPopupUi.h"

#include "DB/I18N.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/StageDB.h"
#include "Entity/Inventory.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Stage/StageUtil.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/RankingBoard/RankingBoardParams.h"

COMPONENT(SDBattleReadyPopupUi)
COMPONENT(BossBattleReadyPopupUi)

static constexpr int monsterRushLobby = 4;

void SDBattleReadyPopupUi::OnTest() { SetUiParam(SDBattleReadyPopupUiParam{._specialLobbyId = monsterRushLobby}); }
void BossBattleReadyPopupUi::OnTest() { SetUiParam(BossBattleReadyPopupUiParam(GameConst::SpecialLobbyBossBeginIdx)); }

void SDBattleReadyPopupUi::OnInit()
{
    const int lobby = _uiParam->_specialLobbyId;
    // Either button may be absent, hence the tests before use.
    if (_rankingBtn)
        _rankingBtn->SetActive(lobby == monsterRushLobby);
    if (_helpBtn)
        _helpBtn->SetActive(!IsBoss());
    UpdateStageInfo();
}

int SDBattleReadyPopupUi::GetPartyType() const
{
    // IsBoss is asked first, so a boss screen never reaches the lobby comparison.
    return IsBoss()                                     ? CharacterPartyType::Boss
        : _uiParam->_specialLobbyId == monsterRushLobby ? CharacterPartyType::MonsterRush
                                                        : CharacterPartyType::Special;
}

static std::string GetLobbyName(int lobbyId)
{
    const SpecialLobbyDef* lobby = SpecialLobbyDB::Get().FindDef(lobbyId);
    std::string name = lobby ? lobby->Name() : "";
    // The name holds a backslash and an n as two characters, not a real line break. Each pair
    // becomes a space, so the title stays on one line.
    for (size_t at; (at = name.find("\\n")) != std::string::npos;)
        name.replace(at, 2, " ");
    return name;
}

void SDBattleReadyPopupUi::UpdateStageInfo()
{
    const int lobby = _uiParam->_specialLobbyId;
    // Bosses and special dungeons remember the last choice in separate lists. The cell counts from
    // the first lobby of its kind, so that one uses cell 0.
    DungeonPanel::Dungeon dungeon{.partyType = GetPartyType(),
        .memory = IsBoss() ? &GeneralOption::recentIdx_BossDungeon : &GeneralOption::recentIdx_SpecialDungeon,
        .memoryCell = lobby - (IsBoss() ? GameConst::SpecialLobbyBossBeginIdx : GameConst::SpecialLobbyBeginIdx),
        .wantedLevel = _uiParam->_level,
        .title = GetLobbyName(lobby)};
    // Stages keep the order of the DB. The type is tested before the id is turned into a lobby, so
    // stages of other kinds are never converted.
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if ((stage->type == StageType::Boss || stage->type == StageType::Special)
            && StageUtil::StageIdToSpecialLobbyId(stage->id) == lobby)
            dungeon.stages.push_back(stage);
    _dungeonPanel->Show(std::move(dungeon));
}

std::optional<DashboardModification> SDBattleReadyPopupUi::OnModifyDashboard()
{
    return DashboardModification{.title = IsBoss() ? Tr<GuideLocalDB>("콘텐츠목표가이드_죽음의땅_제목") : Tr("특수_던전"),
        .layout = DashboardLayoutType::Worldmap,
        .backFrameType = DashboardOpacity::SemiAlpha,
        .goodsTypeC = IsBoss() ? DashboardGoodsType::BossTicket : DashboardGoodsType::Food};
}

void SDBattleReadyPopupUi::OnClickRankingButton() { GoTo(RankingBoardMainUiParam{.tab = RankingTab::MonsterRushRanking}); }

void SDBattleReadyPopupUi::OnClickHelpButton()
{
    static constexpr int tabs[] = {0, 1, 2, 4, 3};    // by lobby
    // A lobby before the first one wraps to a huge number and fails the range test, so no help
    // opens. An offset of 3 opens tab 4.
    const size_t lobby = size_t(_uiParam->_specialLobbyId - GameConst::SpecialLobbyBeginIdx);
    if (lobby < std::size(tabs))
        HelpPopupUi::Show(HelpContentPaths::Challenge, tabs[lobby]);
}
