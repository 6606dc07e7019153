/*
 * Keeps a battle for a guild war spot in step with what others do to that spot, and opens the
 * result screen. Changes enter through TakeGuildwarChange, which picks out this battle's spot and
 * drops stale news; OnSpotChange then applies the hit points and, if the spot has changed hands,
 * ends the battle as a victory, a defeat or a cancellation. The flags _hasGuildwarEndedBattle and
 * _dontSendEndBattleRequest keep that from happening twice and from being reported to the server.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Net/Outcome.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IStateView.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/Guildwar/GuildwarSceneManager.h"

#include <algorithm>

// A fight for a spot of the guild war. Others fight for it at the same time, and may decide it first.

void BattleSceneManager::ShowSpotResult(std::shared_ptr<ExitGuildwarSpotBattleResult> reply)
{
    // Anything but a win is shown as None here; Lose is left to OnSpotChange, where the spot went
    // to others.
    const VictoryType victory = GetBattleCtx()->victory == VictoryType::Win ? VictoryType::Win : VictoryType::None;
    GuildwarBattleCtx& war = *GetBattleCtx()->guildwarCtx;
    const auto& change = reply->guildwarChange;
    const GuildwarSpotDataChange* spot =
        change && change->spotDataArray ? GuildwarUtil::GetCurrentSpotData(*change->spotDataArray, reply->x, reply->y) : nullptr;
    // A different occupation count would mean hit points from another occupation of the spot, so
    // those are not taken over.
    if (spot && spot->hps && spot->occupationCount == war.occuCnt)
        war.lastSpotHPs = *spot->hps;    // with the last blows
    ShowGuildwarResult(victory, std::move(reply));
}

void BattleSceneManager::ShowGuildwarResult(VictoryType victory, std::shared_ptr<ExitGuildwarSpotBattleResult> reply)
{
    GuiManager::Get().LoadMainUi(GwarBattleResultUiParam{.victoryType = victory,
        .battleCtx = GetBattleCtx(),
        .guildwarCtx = GetBattleCtx()->guildwarCtx,
        .netResult = std::move(reply)});
}

// ---- What the others do ----

// They come as pushes and with replies. What came both ways counts once.
void BattleSceneManager::TakeGuildwarChange(const GuildwarStatusChange& change, bool isPush)
{
    // News can arrive when no guild war battle is running, and then has nothing to act on.
    if (_state == State::NoUse || !IBattleSimulator_::Instance || !GetBattleCtx() || !GetBattleCtx()->guildwarCtx
        || !change.spotDataArray)
        return;
    const GuildwarBattleCtx& war = *GetBattleCtx()->guildwarCtx;
    const auto spot =
        std::ranges::find_if(*change.spotDataArray, [&](const auto& each) { return each.x == war.tileX && each.y == war.tileY; });
    if (spot != change.spotDataArray->end() && IGuildwarManager::Get().IsGreaterThanLastSeqNo_Spot(spot->x, spot->y, spot->seqNo))
        OnSpotChange(*spot, change, isPush);
}

static void TellWhyCancelled(std::string_view reason)
{
    constexpr float seconds = 2;
    talk::Toast(Tr(reason), seconds);
}

void BattleSceneManager::OnSpotChange(const GuildwarSpotDataChange& spot, const GuildwarStatusChange& change, bool isPush)
{
    GuildwarBattleCtx& war = *GetBattleCtx()->guildwarCtx;
    IBattleSimulator& battle = *IBattleSimulator_::Instance;
    battle.ApplyGuildwarSpotHpChange(spot, isPush);
    // Hit points alone do not end the fight. With occuCnt 3, a change that carries 3 stops here,
    // while one with 4 means the spot was taken.
    if (spot.occupationCount <= war.occuCnt)
        return;
    IStateView::Get().SetFlag("battle", 1);    // the spot is somebody else's now
    // The first change of holder is kept; later ones do not overwrite it.
    if (!war.notiSpotChangeDataOnOccupied)
        war.notiSpotChangeDataOnOccupied = std::make_shared<GuildwarSpotDataChange>(spot);
    // The first change to get here ends the battle and sets the flag, so the next one turns back.
    // If the end request is already out, the flag stays untouched.
    if (_endBattleRequestHasSent || std::exchange(_hasGuildwarEndedBattle, true))
        return;
    CloseWhatCoversHud();

    const GwarSpotCategory category = GuildwarSpotDB::Get().GetDef(war.spotId).category;
    const bool belongsToNobody = category == GwarSpotCategory::Monster || category == GwarSpotCategory::Potal;
    if (belongsToNobody && !spot.winnerTeam) {    // it begins anew
        CancelSpotBattle();
        return ReturnToGuildwar(war.mapId, [] { TellWhyCancelled("거점이_초기화되어_전투가_취소되었습니다"); });
    }
    // Spots that belong to nobody are decided by the winner, others by the occupier; -1 stands for
    // no occupier.
    const int holder = belongsToNobody ? spot.winnerTeam->now : spot.occuTeam ? spot.occuTeam->now : -1;
    if (holder == war.myTeamIdx) {
        // The spot went to the player's own team, so the flag set above is taken back.
        IStateView::Get().SetFlag("battle", 0);
        QvDebug::Log("거점의 점령상태가 바뀌어 전투를 승리로 종료시킵니다");
        return battle.EndBattle(TS::SuccessType::Success, TS::EndScenarioPostOp::None, true);
    }
    CancelSpotBattle();
    TellWhyCancelled("거점_점령상태가_바뀌어_전투가_취소되었습니다");
    // No exit request is sent for a cancelled battle, so its result is put together by hand. The
    // change is copied because the answer below arrives after this call has ended.
    const auto reply = std::make_shared<ExitGuildwarSpotBattleResult>();
    reply->x = spot.x;
    reply->y = spot.y;
    reply->guildwarChange = std::make_shared<GuildwarStatusChange>(change);
    // A failure only sets the flag; OnUpdate leaves the scene later, when no popup is open and
    // nothing is loading.
    const auto answer = std::make_shared<Outcome>([self = Ref<BattleSceneManager>(this), reply](bool isOk) {
        if (self && isOk)
            self->ShowGuildwarResult(VictoryType::Lose, reply);
        else if (self)
            self->_isEndRequestLost = true;
    });
    // The content of the answer is not read here, its arrival is enough to open the result.
    NetSend(NetGetGuildwarStatus(war.mapId, NetGetGuildwarStatus::UsageType::GuildwarPlay),
        [answer](const GetGuildwarStatusResult&) { answer->Tell(true); });
}

void BattleSceneManager::CancelSpotBattle()
{
    // Set before the cancellation, so that whatever CancelBattle triggers already finds it.
    _dontSendEndBattleRequest = true;
    IBattleSimulator_::Get().CancelBattle();
}

// Somebody else has decided the fight for the spot: this battle ends without a report.
void BattleSceneManager::OnGuildwarSyncProblem()
{
    // With the first flag set, later changes of the spot no longer end the battle in OnSpotChange.
    _hasGuildwarEndedBattle = _dontSendEndBattleRequest = true;
    INetScreens::Get().ShowSystemMsgBox({.text = Tr("정복전_동기화_오류_메시지"),
        .onClosed = [mapId = IGuildwarManager::Get().mapId()](bool) { ReturnToGuildwar(mapId); }});
}

void BattleSceneManager::OnGuildwarClosed()
{
    // The exchange stands last, so the flag is used up only when there is a guild war battle to
    // leave. A second closing message then opens no second box.
    if (_sceneParam && GetBattleCtx() && GetBattleCtx()->guildwarCtx && !std::exchange(_gotGuildwarClosedMsg, true))
        INetScreens::Get().ShowSystemMsgBox({.text = Tr("정복전_종료"), .onClosed = [](bool) { LeaveGuildwar(); }});
}
