/*
 * Shows the outcome of a raid fight from two sources: the BattleContext, with the party and its
 * damage, and the server's reply, with the accumulated score and the ranks. OnInit reads both
 * once, writes the labels and lets ShowHeroes fill an entry for each party slot. Either source may
 * be null; defaults then take its place, so the screen still opens. Leaving it, by button or by
 * escape, loads the home scene.
 */
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Scene/Tween.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/Guild.h"
#include "Logic/Battle/BattleContext.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/Party.h"
#include "Ports/SceneId.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/BattleResult/BattleStatisticsPopupUi.h"
#include "View/GUI/Raid/RaidResultMainUiParam.h"

#include <algorithm>

// A hero of the player with its share of the damage.
class RaidResultHeroEntryUiCtrl : public BattleStatisticsHeroEntryUi {
public:
    void UpdateWith(int64_t charNo, int64_t score, int64_t totalScore, float animDurTime)
    {
        // A charNo of 0 stands for an empty slot and is not looked up. An entry without a hero is
        // hidden and keeps its old contents.
        const auto hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        SetActive(bool(hero));
        if (!hero)
            return;
        BattleStatisticsHeroEntryUi::UpdateWith(*hero->charDefCache(), hero->lv, score, totalScore, false, animDurTime);
        // Comes after the base call so that this text is the one that stays if the base writes the
        // label too.
        _scoreDesc->SetText("+0");
    }
};
COMPONENT(RaidResultHeroEntryUiCtrl)

// After a fight against the boss of the raid: the damage, and where it brought the player and his guild.
class RaidResultMainUi : public UiCtrlT<RaidResultMainUiParam> {
public:
    void OnClickStatisticsBt() { Open(BattleStatisticsPopupUiParam{.battleCtx = _uiParam->battleCtx}); }
    void OnClickHomeBt() { ISceneLoadingManager::Get().LoadScene(SceneNames::Home); }

    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override    // nothing stands behind this screen
    {
        OnClickHomeBt();
        return EscapeKey::Taken;
    }

private:
    void ShowHeroes(const BattleContext& ctx);

    Ref<UILabel> _score, _accScore, _guildRank, _localRank, _guildPntGet;
    std::vector<Ref<RaidResultHeroEntryUiCtrl>> _heroes;
    FIELDS_ON(RaidResultMainUi, UiCtrl, _score, _accScore, _guildRank, _localRank, _guildPntGet, _heroes)
    METHODS(RaidResultMainUi, OnClickStatisticsBt, OnClickHomeBt)
};
COMPONENT(RaidResultMainUi)

void RaidResultMainUi::OnTest()
{
    const auto ctx = std::make_shared<BattleContext>();
    const auto party = std::make_shared<Party>();
    const auto heroes = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(int(party->charNos.size()));
    constexpr int64_t damages[] = {100, 500, 1000, 5000};
    // Bounded by both lists, as there may be fewer heroes than damages or the other way round.
    for (size_t i = 0; i < std::min(heroes.size(), std::size(damages)); i++) {
        party->charNos[i] = heroes[i]->charNo;
        ctx->allyPartyDmgs[i] = damages[i];
    }
    // The sum of the four damages above, so that the shares add up: the fourth hero's 5000 is
    // about 76 percent.
    ctx->totalDmg = 6600;
    ctx->allyParty = party;
    SetUiParam(RaidResultMainUiParam{.battleCtx = ctx});
}

// "+0" until the first step of the count, then all of it.
static void ShowScore(const Ref<UILabel>& label, int64_t score)
{
    label->SetText("+0");
    // The callback ignores the running value and writes the full score at every step, so the label
    // never shows a number in between.
    tweens::Number(label, 0, 1, [=](float) { label->SetText(I18N::NumberWithFormat("+{0}", score)); }, {.isUnscaled = true});
}

void RaidResultMainUi::OnInit()
{
    // Ranks count from 0 and a negative one means no rank: 0 is shown as 1, and -1 as "순위없음".
    const auto formatRank = [](int rank) { return rank < 0 ? Tr("순위없음") : I18N::Number(rank + 1); };
    // The conditional yields a temporary, a copy of the context or an empty one, and the const
    // reference keeps it alive until the end of OnInit.
    const BattleContext& ctx = _uiParam->battleCtx ? *_uiParam->battleCtx : BattleContext();
    const auto& reply = _uiParam->netResult;
    const WorldRaidStatus status = reply && reply->worldRaidStatus ? *reply->worldRaidStatus : WorldRaidStatus();
    ShowScore(_score, ctx.totalDmg);
    // Without a status from the server the accumulated score falls back to the damage of this
    // fight, and does not show the default of an empty status.
    ShowScore(_accScore, reply && reply->worldRaidStatus ? status.myAccScore : ctx.totalDmg);
    _guildRank->SetText(formatRank(status.myGuildRanking));
    _localRank->SetText(formatRank(status.localRanking));
    constexpr auto raid = PlayerGuildNobilityPntIdx::Raid;
    const std::vector<int>& today = IGuildManager::Get().own().todayPnts;
    // The list of today's points may be too short to have an entry for the raid; that counts as 0
    // points.
    _guildPntGet->SetText(
        Format("{0}/{1}", size_t(raid) < today.size() ? today[size_t(raid)] : 0, MiscDB::Get().GetDailyMaxNobilityPnt(raid)));
    ShowHeroes(ctx);
}

void RaidResultMainUi::ShowHeroes(const BattleContext& ctx)
{
    constexpr float countingTime = 1;
    for (size_t i = 0; i < _heroes.size(); i++) {
        // No party, or more entries than party slots, gives 0, which hides the entry.
        const int64_t charNo = ctx.allyParty && i < ctx.allyParty->charNos.size() ? ctx.allyParty->charNos[i] : 0;
        _heroes[i]->UpdateWith(charNo, ctx.allyPartyDmgs[i], ctx.totalDmg, countingTime);
    }
}
