/*
 * Sends the requests that begin raids, lost tower battles and arena fights, and loads the battle
 * once the server agrees. Each entry method puts what the answer brings into the mode's context
 * and loads the scene last, so the battle finds it there. onEnd tells the caller whether the entry
 * went through. The arena can take a detour: if the opponent's rank has changed, the player is
 * asked and the request is sent a second time.
 */
#include "DB/I18N.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Hero/BattleHeroes.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IArenaDataManager.h"
#include "Protocol/ArenaCommands.h"
#include "Protocol/LostTowerCommands.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartySettingMainUi.h"
#include "View/GUI/Popups/MsgBoxUi.h"

// Battles of raids, the lost tower and the arena begin with requests of their own.

using Buffs = std::vector<std::shared_ptr<const BattleExternalBuff>>;

static BattlePlayerInfos MakeEnemy(ArenaBattlePlayer& player, const Buffs& buffs = {})
{
    const auto enemy = std::make_shared<BattlePlayerInfo>();
    enemy->InitWith(BattleHeroes(), player, buffs);
    return {enemy};
}

// ---- Raids ----

void PartySettingMainUi::EnterRaid(BoolCallback onEnd)
{
    // The handlers hold their own share of the context, so it lives until the answer has come.
    const std::shared_ptr<RaidContext> raid = _uiParam->battleCtx->raidCtx;
    SendEntry(
        NetStartWorldRaid(raid->raidUID, raid->regenCnt, GetCurrPartyType()), onEnd,
        [=, this](const PlayingWorldRaidResult& result) {
            onEnd(true);
            raid->workers = result.workers;
            LoadBattleScene();
        },
        [](const NetError& error) {
            // Both errors are told to the player as the boss being dead, and Discard marks them as
            // dealt with. Other errors get None.
            if (error.code != ErrorCode::ERROR_WORLD_RAID_ALREADY_BOSS_DIE
                && error.code != ErrorCode::ERROR_WORLD_RAID_INVALID_BOSS_REGEN_COUNT)
                return NetErrorResult::None;
            talk::ShowBox("", Tr("보스_사망"));
            return NetErrorResult::Discard;
        });
}

// ---- The lost tower ----

void PartySettingMainUi::EnterLostTower(BoolCallback onEnd)
{
    const std::shared_ptr<LostTowerBattleCtx> tower = _uiParam->battleCtx->lostTowerCtx;
    // A copy taken at the time of the request. The same heroes are sent and later set up for the
    // battle, even if the party on screen changes in between.
    const Party party = GetParty();
    SendEntry(
        NetEnterLostTowerBattle(tower->difficulty, party), onEnd,
        [=, this](EnterLostTowerResult& result) {
            onEnd(true);
            // The server may send no enemy, and then the context keeps the one it has. Unlike in
            // the arena, the tower's buffs for the enemy are added.
            if (result.enemy)
                tower->customEnemy =
                    MakeEnemy(*result.enemy, Buffs(std::begin(tower->enemyExternalBuffs), std::end(tower->enemyExternalBuffs)));
            int64_t charNos[4];
            std::ranges::copy(party.charNos, charNos);
            tower->Initialize2(charNos);    // with what the floors before have left of them
            LoadBattleScene();
        },
        &NetEnterLostTowerBattle::DefaultErrorProcess);
}

// ---- The arena ----

void PartySettingMainUi::EnterArena(BoolCallback onEnd, bool isNewRankKnown)
{
    const std::shared_ptr<ArenaBattleCtx> arena = _uiParam->battleCtx->arenaCtx;
    SendEntry(
        NetEnterArenaBattle(arena->enemyUid, arena->enemyName, GetParty(), isNewRankKnown), onEnd,
        [=, this](EnterArenaResult& result) {
            // A successful answer can still carry a warning. ShowArenaError has told the player by
            // now, so only the entry has to be ended.
            if (ShowArenaError(int(result.warning)) == NetErrorResult::Discard)
                return onEnd(false);
            // An answer without an enemy means that the rank has to be confirmed first. The
            // server's rank starts at 0, so 4 is shown as 5.
            if (!result.enemy)
                return AskAboutNewRank(result.enemyRank + 1, onEnd);
            onEnd(true);
            arena->customEnemy = MakeEnemy(*result.enemy);
            LoadBattleScene();
        },
        [this](const NetError& error) { return ShowArenaError(error.code); });
}

// The opponent has won or lost since the player saw him in the list.
void PartySettingMainUi::AskAboutNewRank(int enemyRank, BoolCallback onEnd)
{
    // A smaller number is the better rank: with the player at 10 and the opponent now at 12, the
    // opponent is below.
    const bool isBelowPlayer = IArenaDataManager::Get().GetRankingValue() < enemyRank;
    const std::string text =
        isBelowPlayer ? Tr("상대순위_낮음") : Tr("상대순위_변경", _uiParam->battleCtx->arenaCtx->enemyRanking, enemyRank);
    // onEnd is still owed while the box is open. Either the second request takes it over, with
    // true for the rank being known, or it gets false, also when this screen has closed in the
    // meantime.
    talk::ShowBox("", text, MsgBoxType::YesNo)->SetResultCb([=, this, life = Opening().GetLife()](const UiResult& result) {
        if (result.btId == ButtonId::Ok && life.IsAlive())
            EnterArena(onEnd, true);
        else
            onEnd(false);
    });
}

// Serves both the warnings in an answer and the errors of a request. Discard means the player has
// been told, None that the code isn't one of these.
NetErrorResult PartySettingMainUi::ShowArenaError(int code)
{
    switch (code) {
    case ErrorCode::TimeLimit: talk::Tell(Tr("대기시간_없음_경고")); return NetErrorResult::Discard;
    case ErrorCode::ERROR_ARENA_SEASON_COOL_TIME: talk::Tell(Tr("아레나_시즌_종료")); return NetErrorResult::Discard;
    case ErrorCode::ERROR_ARENA_ENEMY_RANKING_OVER:
    case ErrorCode::ERROR_ARENA_MY_RANKING_LESS: break;
    default: return NetErrorResult::None;
    }
    // The list of opponents is too old: the arena begins anew.
    talk::Tell(*this, Tr("아레나_검색범위_초과"), [this] {
        // The steps wait for each other: the message is closed, the reset is checked, the new
        // status is fetched and only then does the screen close.
        ContentResetUtil::CheckArenaReset(
            IfOpen([this](bool) { talk::Send(*this, NetGetArenaStatus(), [this](const auto&) { Close(); }); }));
    });
    // Returned while the message is still open, so the entry ends without waiting for the steps
    // above.
    return NetErrorResult::Discard;
}
