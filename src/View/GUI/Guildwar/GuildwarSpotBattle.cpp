/*
 * Leads a fight for a spot from the attack button to the loading of the battle scene.
 * OnClick_Attack creates the BattleContext and opens the party screen; on Ok, Begin asks for
 * details of rented heroes if there are any, and Enter announces the fight to the server and turns
 * the reply into a GuildwarBattleCtx through MakeContext. One BattleContext is shared all the way,
 * while the GuildwarSpotBattle is copied into each callback, so that no step depends on a local of
 * the step before. ForceEnd goes round all this and sends the start and the end of a fight one
 * after the other.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Logic/Hero/BattleHeroes.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/GuildwarActionCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/BattleReady/PartyParams.h"
#include "View/GUI/Guildwar/GuildwarSpotCmdUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Util/NetErrorHelper.h"

// The fight for a spot: the party first, then the heroes that others lent, then the server's word, then the battle.

static IGuildwarManager& War() { return IGuildwarManager::Get(); }

void GuildwarSpotCmdUi::OnClick_Attack()
{
    if (!_options.canAttack || !CanPay(_options.battleEnergy))
        return;
    // A stage set on the tile goes before that of the spot's definition, and 0 means none: tile 0
    // and spot 7 give 7, tile 5 and spot 7 give 5.
    const int ofTile = War().GetTileAttrib(_spotData->x, _spotData->y)->stageId, stageId = ofTile ? ofTile : _spotDef->stageId;
    Require(stageId, "StageId is not assigned.");
    const auto battleCtx = std::make_shared<BattleContext>(StageId(stageId));
    const GuildwarSpotBattle battle{_spotData, _spotDef, battleCtx, this};
    const Ref<UiCtrl> party = GuiManager::Get().LoadMainUi(
        PartySettingUiParam{.targetPartyType = CharacterPartyType::GuildWar, .battleCtx = battleCtx}, UiPush::Push);
    // Without a party screen there is no callback, and so no fight.
    if (party)
        party->SetResultCb([battle](const UiResult& result) {
            // Leaving the party screen in another way drops the fight; the request to enter has
            // not been sent by then.
            if (result.btId == ButtonId::Ok)
                battle.Begin();
        });
}

// The owner may have taken a hero back meanwhile, or the war's hours have ended.
static NetErrorResult ShowEntryError(const NetError& error)
{
    // Serves as the error handler of both requests below, for the rented heroes and for entering.
    return NetErrorHelper::ShowErrorMsg(error,
        {{ErrorCode::ERROR_INVALID_RENTED_CHARACTER, Tr("알림"), Tr("임대_등록취소")},
            {ErrorCode::ERROR_GWAR_NOT_OPEN_TIME, Tr("안내"), GuildwarUtil::GetClosedText()}});
}

void GuildwarSpotBattle::Begin() const
{
    const std::vector<int64_t> rented = ICharacterManager::Get().GetRentHeroNoToArray();
    if (rented.empty())
        return Enter({});
    // The numbers are captured along with the battle, so that Enter sends just those whose details
    // were requested.
    NetSend(
        NetGetRentHeroDetailInfo(rented),
        [battle = *this, rented](const GetGuildRentCharacterDetailResult&) { battle.Enter(rented); }, &ShowEntryError);
}

void GuildwarSpotBattle::Enter(std::vector<int64_t> rentCharNos) const
{
    const IntPoint2 player = War().GetMyPosition();
    const GuildwarSpotNode* own = War().GetSpotNode(player.x, player.y);
    // Read once before sending and captured, so that the request and the battle context agree even
    // if the map changes meanwhile. A position without a node counts as cut off.
    const bool isConnected = own && own->isConnectedToBase;
    NetSend(
        NetEnterGuildwarSpotBattle(spot->x, spot->y, true, spot->occupationCount, !isConnected, std::move(rentCharNos)),
        [battle = *this, isConnected](const EnterGuildwarSpotBattleResult& result) {
            // The context has to be complete before LoadScene, because the scene's parameter is
            // built from this same BattleContext.
            battle.battleCtx->guildwarCtx = battle.MakeContext(result, isConnected);
            battle.battleCtx->playTimeoutSec = battle.spotDef->playTimeoutSec;
            // The reply comes later, when the popup may already be gone.
            if (const Ref<UiCtrl> popup = battle.spotPopup)
                popup->Close();
            ISceneLoadingManager::Get().LoadScene(StageDB::Get().GetDef(int(battle.battleCtx->stageId)).scene,
                std::make_shared<BattleSceneParam>(battle.battleCtx), ScenePush::Push);
        },
        &ShowEntryError);
}

std::shared_ptr<GuildwarBattleCtx> GuildwarSpotBattle::MakeContext(
    const EnterGuildwarSpotBattleResult& reply, bool isConnected) const
{
    const auto ctx = std::make_shared<GuildwarBattleCtx>();
    const int myTeam = War().GetMyTeamIdx();
    const IntPoint2 player = War().GetMyPosition();
    const auto defender = War().GetTeamStatus(spot->occuTeam);
    // A null enemy gets an entry too, left uninitialised, so that an index means the same in
    // customEnemies and in the server's list.
    for (const auto& enemy : reply.enemies) {
        const auto info = ctx->customEnemies.emplace_back(std::make_shared<BattlePlayerInfo>());
        if (enemy)
            info->InitWith(BattleHeroes(), *enemy);
    }
    ctx->customEnemiesFromServer = reply.enemies;
    ctx->customEnemyTeamIdx = -1;
    ctx->randomEnemyUserName = reply.randomUserName;
    ctx->gwarRoundSKills = GuildwarUtil::ConvertSkillIDForSenarioCondition(spot->buffs, reply.roundStates);
    ctx->battleBuffs = GuildwarUtil::GatherBattleEffect(*spot, defender ? defender->mobBuffs : std::vector<GuildwarSpotBuff>{});

    ctx->mapId = War().mapId();
    ctx->tileX = spot->x;
    ctx->tileY = spot->y;
    ctx->prevTileX = player.x;
    ctx->prevTileY = player.y;
    ctx->spotId = spotDef->id;
    ctx->spotLv = spot->lv;
    ctx->occuCnt = spot->occupationCount;
    // False on a spot of the player's own team, which can be fought for while others plunder it.
    ctx->isAttackMode = myTeam != spot->occuTeam;
    ctx->isConnectedToBase = isConnected;
    // 0 stands for no weapon, also when the team index is -1 or lies beyond the list.
    ctx->siegeAttackSheetId = myTeam >= 0 && myTeam < int(spot->attackSiegeIds.size()) ? spot->attackSiegeIds[myTeam] : 0;
    ctx->siegeDefenseSheetId = spot->defenseSiegeId;

    ctx->myTeamIdx = myTeam;
    ctx->defenseTeamIdx = spot->occuTeam;
    // A team without a status adds an empty name, so that the position in the list stays the
    // team's index.
    for (int team = 0; team < GwarConst::maxTeams; team++) {
        const auto data = War().GetTeamStatus(team);
        ctx->teamNames.push_back(data ? data->guildName : "");
    }
    // One below the definition's value, but not under 0: 12 gives 11, and 0 stays 0.
    ctx->npcLv = ctx->bossLv = std::max(0, spotDef->npcLv - 1);
    ctx->maxHp = spotDef->hp;
    ctx->oldSpotHP = ctx->currHp = GuildwarSpotDataUtil::GetHP(*spot, myTeam);
    ctx->lastSpotHPs = spot->hps;
    return ctx;
}

// For developers: the fight has ended before it began.
void GuildwarSpotCmdUi::ForceEnd(bool doWin)
{
    // View mode passes this check and is turned down by CanPay, with a message of its own.
    if (!_options.canAttack && !GuildwarSceneManager::Find()->isViewMode())
        return talk::Toast(Tr("공격전투_불가"));
    if (!CanPay(_options.battleEnergy))
        return;
    const IntPoint2 player = War().GetMyPosition();
    const auto party = IPartyManager::Get().GetParty(CharacterPartyType::GuildWar);
    const std::vector<int64_t> heroes =
        party ? std::vector(party->charNos.begin(), party->charNos.end()) : std::vector<int64_t>{};
    // Four equal hits by whole-number division: 1003 HP gives four times 250, and the remainder is
    // dropped.
    const std::vector<int64_t> damages(4, GuildwarSpotDataUtil::GetHP(*_spotData, War().GetMyTeamIdx()) / 4);
    // Copied before sending, since a refresh can replace _spotData while the reply is awaited;
    // both requests then name the same spot and occupation.
    const int x = _spotData->x, y = _spotData->y, occuCnt = _spotData->occupationCount;
    talk::Send(*this, NetEnterGuildwarSpotBattle(x, y, true, occuCnt, !_options.isConnected, {}),
        [=, this, isCutOff = !_options.isConnected](const EnterGuildwarSpotBattleResult&) {
            talk::Send(*this,
                NetExitGuildwarSpotBattle(x, y, player.x, player.y, occuCnt, heroes, damages, doWin, isCutOff, nullptr),
                [this](const ExitGuildwarSpotBattleResult&) { OnRefresh(0); });
        });
}
