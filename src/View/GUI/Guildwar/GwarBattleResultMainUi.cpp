/*
 * Fills the screen that follows a fight for a spot from its param: the battle, the war context and
 * the server's reply. OnInit settles the spot's definition, looks up what changed at the spot and
 * passes that change to the methods that need it. The page stays hidden while the crown clip plays
 * and is shown by OnCrownImpact, or at once if no clip runs. Two seconds later the close button
 * appears, and only from then on does Escape close the screen.
 */
#include "View/GUI/Guildwar/GwarBattleResultMainUi.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/I18N.h"
#include "Engine/Scene/Animation.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/ISceneLoadingManager.h"
#include "Protocol/GuildwarActionCommands.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/BattleResult/BattleStatisticsPopupUiParam.h"
#include "View/GUI/Guildwar/GwarTeams.h"
#include "View/GUI/Season/GuildwarSeasonUserEntryUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(GwarBattleResultMainUi)
COMPONENT(GwarResultHpListItem)

static const GuildwarSettings& Settings() { return GuildwarSettings::Get(); }
using gwarTeams::GetFlagColor;

// The war's map is closed during a battle, but its last status is still known.
static std::shared_ptr<GuildwarTeamData> FindTeam(int teamIdx)
{
    // An index of -1 stands for no team. It fails the range check like one beyond the end, so
    // callers test a single null for no war status and no such team alike.
    const auto status = IGuildwarManager::Get().GetGuildwarStatus();
    const bool isThere = status && teamIdx >= 0 && teamIdx < int(status->teamDataArray.size());
    return isThere ? status->teamDataArray[size_t(teamIdx)] : nullptr;
}

static std::string GetGuildName(int teamIdx)
{
    const auto team = FindTeam(teamIdx);
    return team ? PlayerText::ToPlain(team->guildName) : "";
}

// ---- One guild ----

void GwarResultHpListItem::InitItem(int teamIdx, const std::string& guildName, float remainingHp, float hpBefore)
{
    const Color color = GetFlagColor(teamIdx);
    SetActive(true);
    _guildName->SetText(guildName);
    _guildName->SetColor(color);
    // Both gauges take shares of the spot's full HP, from 0 to 1, and only the label turns them
    // into a percentage: 0.256 reads as 25.6.
    _gauge->SetValue(remainingHp);
    _gauge->foreground->SetColor(color);
    // The pale gauge shows the HP before the battle, so the gap between the two is the latest
    // damage. Callers that leave out hpBefore get 0 and thus no pale part.
    _lastDamageGauge->SetValue(hpBefore);
    _lastDamageGauge->foreground->SetColor(color.WithAlpha(0.25f));
    _percent->SetText("(" + Tr("퍼센트", Format("{0:F1}", remainingHp * 100)) + ")");
}

// ---- The screen ----

void GwarBattleResultMainUi::OnTest()
{
    NetSend(NetGetGuildwarStatus(-1, NetGetGuildwarStatus::UsageType::GuildwarPlay));
    const auto battle = std::make_shared<BattleContext>();
    battle->bossTotalHitPnt = 42000;
    const auto war = std::make_shared<GuildwarBattleCtx>();
    war->spotId = 310;
    war->defenseTeamIdx = 1;
    war->oldSpotHP = 250000;
    for (int team = 0; team < 4; team++)
        war->lastSpotHPs.emplace_back(team, 208000 + 30000 * team);
    const auto reply = std::make_shared<ExitGuildwarSpotBattleResult>();
    reply->guildwarChange = std::make_shared<GuildwarStatusChange>();
    reply->guildwarChange->spotDataArray = {
        {.lv = IntChange{2}, .occuTeam = IntChangeOldNow(1, 0), .hps = {{{1, 1}, {2, 1}, {3, 1}}}}};
    *_uiParam = {.victoryType = VictoryType::Win, .battleCtx = battle, .guildwarCtx = war, .netResult = reply};
}

const GuildwarSpotDataChange* GwarBattleResultMainUi::FindSpotChange() const
{
    // The reply to leaving the battle comes first. If it holds nothing for this spot, the change
    // kept in the war context is used, which may be null as well. The pointer leads into data that
    // _uiParam holds, so it must not outlive that.
    const auto& reply = _uiParam->netResult;
    if (reply && reply->guildwarChange && reply->guildwarChange->spotDataArray)
        if (const auto* change = GuildwarUtil::GetCurrentSpotData(*reply->guildwarChange->spotDataArray, reply->x, reply->y))
            return change;
    return _uiParam->guildwarCtx->notiSpotChangeDataOnOccupied.get();
}

static int GetWinner(const GuildwarSpotDataChange* change, VictoryType victory, bool isMonsterSpot)
{
    // -1 means that nobody won. A defeat is not sorted out here, since another team may have taken
    // the spot; the caller compares the result with its own team.
    if (!change || victory == VictoryType::None)
        return -1;
    if (isMonsterSpot)
        return GuildwarUtil::GetMonsterSpotWinnerTeam(*change);
    return change->occuTeam ? change->occuTeam->now : -1;
}

void GwarBattleResultMainUi::OnInit()
{
    const GuildwarBattleCtx& war = *_uiParam->guildwarCtx;
    // The Show methods read _isMonsterSpot and _spotDef, so both must be set before the first of
    // them runs.
    _isMonsterSpot = GuildwarUtil::IsMonsterSpot(war.spotId);
    _spotDef = &GuildwarSpotDB::Get().GetDef(war.spotId);
    const GuildwarSpotDataChange* change = FindSpotChange();
    ShowTitle();
    ShowGuilds();
    ShowSpot(change);
    ShowHps(change);
    _touchCloseBt->SetActive(false);

    // The winners are crowned first.
    const bool hasWon = GetWinner(change, _uiParam->victoryType, _isMonsterSpot) == war.myTeamIdx;
    const Ref<Animation> crowning = GetObject().Get<Animation>();
    _crown->SetActive(hasWon);
    _page->SetActive(false);
    // Only a running clip can call OnCrownImpact. Without a win, an Animation or a successful
    // Play, nothing else would bring up the page, so it is shown here.
    if (!hasWon || !crowning || !crowning->Play())
        ShowPage();
}

void GwarBattleResultMainUi::ShowPage()
{
    constexpr float untilClosable = 2;
    _page->SetActive(true);
    routines::After(this, untilClosable, [this] { _touchCloseBt->SetActive(true); });
}

void GwarBattleResultMainUi::ShowTitle()
{
    struct Title {
        const char *spot, *monster;
        Color top, bottom;
    };
    // The enum's number is the index and is not checked, so the rows must keep the order of
    // VictoryType, and a new value there needs a row here.
    const Title titles[] = {// by VictoryType
        {"정복전_결과창_점령중", "정복전_결과창_공략중", Settings().titleDrawColorTop, Settings().titleDrawColorBottom},
        {"정복전_결과창_점령성공", "정복전_결과창_공략성공", Settings().titleWinColorTop, Settings().titleWinColorBottom},
        {"정복전_결과창_점령실패", "정복전_결과창_공략실패", Settings().titleLoseColorTop, Settings().titleLoseColorBottom}};
    const Title& title = titles[int(_uiParam->victoryType)];
    _resultTitle->SetText(Tr(_isMonsterSpot ? title.monster : title.spot));
    _resultTitle->SetGradient(title.top, title.bottom);
}

static void ShowGuild(GuildwarSeasonUserEntryUi& guild, int teamIdx)
{
    const auto team = FindTeam(teamIdx);
    guild.SetActive(team != nullptr);
    if (team)
        guild.UpdateWith(teamIdx, *team);
}

void GwarBattleResultMainUi::ShowGuilds()
{
    const GuildwarBattleCtx& war = *_uiParam->guildwarCtx;
    // Monsters are no guild. The -1 makes FindTeam return null, which hides the enemy's entry, and
    // the versus sign goes with it.
    const int defender = _isMonsterSpot ? -1 : war.defenseTeamIdx;
    ShowGuild(*_allyUserEntryUi, war.myTeamIdx);
    ShowGuild(*_enemyUserEntryUi, defender);
    _vs->SetActive(defender >= 0);
}

void GwarBattleResultMainUi::ShowSpot(const GuildwarSpotDataChange* change)
{
    const int64_t damage = _uiParam->battleCtx->bossTotalHitPnt;
    // A spot without HP gives 0 instead of a division by zero. With 200000 HP, a damage of 42000
    // makes 21.0 percent.
    const float share = _spotDef->hp ? float(damage) / float(_spotDef->hp) * 100 : 0;
    _totalContribute->SetText(
        I18N::Number(damage) + " / " + I18N::Number(_spotDef->hp) + " (" + Tr("퍼센트", Format("{0:F1}", share)) + ")");
    TextureLoader::Load(*_spotImg, "Images/Places/" + _spotDef->spriteName);
    _spotName->SetText(_spotDef->name());
    // Levels count from 0, so a new level of 2 reads Lv.3. Without a level change, or with -1, the
    // label is emptied.
    _spotLevel->SetText(change && change->lv && change->lv->now != -1 ? "Lv." + std::to_string(change->lv->now + 1) : "");
    // If the change names no new owner, the spot still belongs to its defender and keeps that
    // team's colour.
    const int before = _uiParam->guildwarCtx->defenseTeamIdx, owner = change && change->occuTeam ? change->occuTeam->now : before;
    _spotFrame->SetColor(GetFlagColor(_isMonsterSpot ? -1 : owner));
}

void GwarBattleResultMainUi::ShowHps(const GuildwarSpotDataChange* change)
{
    const GuildwarBattleCtx& war = *_uiParam->guildwarCtx;
    const int winner = GetWinner(change, _uiParam->victoryType, _isMonsterSpot);
    const auto toShare = [this](int64_t hp) { return _spotDef->hp ? float(hp) / float(_spotDef->hp) : 0; };
    // The winner has nothing left before it, whatever the last HP list says. A team that is not in
    // that list gets 0 too.
    const auto getRemaining = [&](int teamIdx) {
        const auto hp = std::ranges::find(war.lastSpotHPs, teamIdx, &GuildwarSpotHpChange::teamIdx);
        return teamIdx == winner || hp == war.lastSpotHPs.end() ? 0 : hp->newHp;
    };
    _myGuildHp->InitItem(
        war.myTeamIdx, GetGuildName(war.myTeamIdx), toShare(getRemaining(war.myTeamIdx)), toShare(war.oldSpotHP));
    size_t shown = 0;
    // Without a change the loop runs over an empty list. The player's guild is left out because it
    // has its own row above, and so is a guild whose remaining HP is still the full value, as it
    // has done no damage. Guilds beyond the number of rows are dropped.
    for (const GuildwarSpotHpChange& hp : change && change->hps ? *change->hps : std::vector<GuildwarSpotHpChange>{})
        if (const int64_t left = getRemaining(hp.teamIdx);
            hp.teamIdx != war.myTeamIdx && left != _spotDef->hp && shown < _otherGuildHPs.size())
            _otherGuildHPs[shown++]->InitItem(hp.teamIdx, GetGuildName(hp.teamIdx), toShare(left));
    // Rows that got no guild are hidden, or they would show whatever they held before.
    for (; shown < _otherGuildHPs.size(); shown++)
        _otherGuildHPs[shown]->SetActive(false);
}

// ---- The way on ----

EscapeKey GwarBattleResultMainUi::OnEscapeKey()
{
    // The key is taken even while the button is hidden, so that it does nothing else during the
    // crowning and the wait.
    if (_touchCloseBt->IsActive())
        OnClickClose();
    return EscapeKey::Taken;
}

void GwarBattleResultMainUi::OnClickStatisticsBt() { Open(BattleStatisticsPopupUiParam{.battleCtx = _uiParam->battleCtx}); }
void GwarBattleResultMainUi::OnClickClose() { ReturnToGuildwar(_uiParam->guildwarCtx->mapId); }
