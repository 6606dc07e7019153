/*
 * Fills the popup that compares the damage of the heroes in a battle. OnInit hides the rows, takes
 * the highest damage on either side as the common scale, and lets InitAlly and InitEnemy turn on
 * the rows whose hero can be found. From there each row runs by itself: UpdateWith stores its
 * target and resets its clock, and OnUpdate moves gauge and number towards it until countingTime
 * is over.
 */
#include "View/GUI/BattleResult/BattleStatisticsPopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Logic/Battle/ModeContexts.h"
#include "Ports/ICharacterManager.h"
#include "Ports/Party.h"

#include <algorithm>

COMPONENT(BattleStatisticsPopupUi)
COMPONENT(BattleStatisticsHeroEntryUi)

static constexpr float countingTime = 1;

// ---- A hero ----

void BattleStatisticsHeroEntryUi::UpdateWith(
    const CharacterDef& charDef, int lv, int64_t score, int64_t totalScore, bool isLeader, float animDurTime)
{
    _charThumbUi->UpdateWith(&charDef, {.lv = lv});
    _charThumbUi->ShowLeaderMark(isLeader);
    _charThumbUi->EnableTouch(false);
    if (_name)
        _name->SetText(charDef.Name());
    _score = score;
    _totalScore = totalScore;
    _animDurTime = animDurTime;
    _localTime = 0;
    // A duration of 0 shows the end state at once. OnUpdate then leaves at its first test, which
    // also keeps it from dividing by 0.
    ShowShare(animDurTime == 0 ? 1 : 0);
    _scoreDesc->SetText(I18N::Number(animDurTime == 0 ? score : 0));
}

void BattleStatisticsHeroEntryUi::ShowShare(float share)
{
    // The popup passes the highest damage as the total, not a sum. With 500 of 2000 and half the
    // time gone, the gauge is at 0.5 * 500 / 2000 = 0.125.
    _scoreGauge->SetValue(_totalScore > 0 ? share * float(_score) / float(_totalScore) : 0);
}

void BattleStatisticsHeroEntryUi::OnUpdate()
{
    if (_localTime >= _animDurTime || _score <= 0)
        return;
    // Clamped, so the last step gives a share of exactly 1 and the full number.
    _localTime = std::min(_localTime + clocks.unscaledDelta, _animDurTime);
    const float share = _localTime / _animDurTime;
    ShowShare(share);
    // In double, because a float has only 24 bits of precision and would round large damage.
    _scoreDesc->SetText(I18N::NumberWithFormat("+{0}", int64_t(double(share) * double(_score))));
}

// ---- The popup ----

void BattleStatisticsPopupUi::OnTest()
{
    auto ctx = std::make_shared<BattleContext>();
    auto party = std::make_shared<Party>();
    auto arena = std::make_shared<ArenaBattleCtx>();
    arena->customEnemy = {std::make_shared<BattlePlayerInfo>()};
    const auto heroes = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(int(party->charNos.size()));
    for (size_t i = 0; i < std::min(heroes.size(), party->charNos.size()); i++) {
        party->charNos[i] = heroes[i]->charNo;
        ctx->allyPartyDmgs[i] = int64_t(12'345'678 / (i + 1));
        // The first enemy gets 0 and the second 2,345,678, so the test also has a row without
        // damage.
        ctx->enemyPartyDmgs[i] = int64_t(2'345'678 * i);
        arena->customEnemy[0]->chars.push_back(std::make_shared<BattleCharacterInfo>(BattleCharacterInfo{
            .charId = heroes[i]->charId, .lv = heroes[i]->lv, .externalStat = {}, .skillLvs = {}, .externalBuff = {}}));
    }
    party->leaderNo = party->charNos[0];
    ctx->allyParty = party;
    ctx->arenaCtx = arena;
    SetUiParam(BattleStatisticsPopupUiParam{.battleCtx = ctx});
}

void BattleStatisticsPopupUi::OnInit()
{
    for (const Rows& rows : {_allyHeros, _enemyHeros})
        for (const Ref<BattleStatisticsHeroEntryUi>& row : rows)
            row->SetActive(false);
    if (!_uiParam->battleCtx)
        return;
    const BattleContext& ctx = *_uiParam->battleCtx;
    // With allies at 300 and 900 and an enemy at 1200 the scale is 1200, and the best ally fills
    // 0.75 of the gauge.
    _maxAttackValue =
        std::max({int64_t{}, *std::ranges::max_element(ctx.allyPartyDmgs), *std::ranges::max_element(ctx.enemyPartyDmgs)});
    InitAlly(ctx);
    InitEnemy(ctx);
}

// Rented heroes may have gone home already.
void BattleStatisticsPopupUi::InitAlly(const BattleContext& ctx)
{
    // Row, party slot and damage share the index, so an empty slot leaves a gap instead of moving
    // the later heroes up.
    for (size_t i = 0; ctx.allyParty && i < std::min(_allyHeros.size(), ctx.allyParty->charNos.size()); i++) {
        const int64_t charNo = ctx.allyParty->charNos[i];
        const std::shared_ptr<Character> hero = charNo ? ICharacterManager::Get().FindPartyMember(charNo) : nullptr;
        _allyHeros[i]->SetActive(bool(hero));
        if (hero)
            _allyHeros[i]->UpdateWith(*hero->charDefCache(), hero->lv, ctx.allyPartyDmgs[i], _maxAttackValue,
                charNo == ctx.allyParty->leaderNo, countingTime);
    }
}

void BattleStatisticsPopupUi::InitEnemy(const BattleContext& ctx)
{
    const BattlePlayerInfos* enemies = ctx.GetCustomEnemyList();
    // The last entry of the list is the one whose heroes are matched with enemyPartyDmgs.
    if (!enemies || enemies->empty() || !enemies->back())
        return;
    const BattlePlayerInfo& enemy = *enemies->back();
    for (size_t i = 0; i < std::min({_enemyHeros.size(), enemy.chars.size(), std::size(ctx.enemyPartyDmgs)}); i++) {
        const CharacterDef* def = enemy.chars[i] ? CharacterDB::Get().FindDef(enemy.chars[i]->charId) : nullptr;
        _enemyHeros[i]->SetActive(def);
        // The enemy's leader is known by position, the ally's by charNo.
        if (def)
            _enemyHeros[i]->UpdateWith(
                *def, enemy.chars[i]->lv, ctx.enemyPartyDmgs[i], _maxAttackValue, int(i) == enemy.leaderIdx, countingTime);
    }
}
