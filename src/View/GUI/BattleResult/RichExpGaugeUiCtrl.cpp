/*
 * Plays the gain of experience as a bar that fills from the state before the reward. InitWith
 * counts back from the present level and limits the reward to what there was room for. After
 * StartAnim, OnUpdate lets Fill move a part of the remaining reward into the bar each frame, and
 * Refresh_ draws it, until the state is Done. An init call has to come before StartAnim, since it
 * sets the state back to None.
 */
#include "View/GUI/BattleResult/RichExpGaugeUiCtrl.h"

#include "DB/CharLevelDB.h"
#include "DB/CharacterDef.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>

COMPONENT(RichExpGaugeUiCtrl)

static constexpr int64_t thousand = 1000;

// ---- Before the reward ----

// Counts back to the first level at most.
template<class Levels> static LvAndExp CalcBefore(Levels& levels, LvAndExp now, int rewardExp)
{
    return levels.CalcLvAndExpBeforeReward(now.lv, now.exp, std::min(rewardExp, levels.CalcEverGained(now)));
}

template<class Levels>
void RichExpGaugeUiCtrl::InitWith(Levels& levels, LvAndExp now, int rewardExp, std::optional<int> gainedBefore)
{
    // If 1000 was ever gained and 940 of it before, a reward of 100 counts as 60.
    if (gainedBefore)    // who became full had no room for all of it
        rewardExp = std::min(rewardExp, levels.CalcEverGained(now) - *gainedBefore);
    else if (now.exp >= levels.GetDef(now.lv + 1).exp)    // who is full has no room for it
        rewardExp = 0;
    const LvAndExp before = CalcBefore(levels, now, rewardExp);
    const auto getRoom = [&] { return levels.CalcTotalExpRemainsToFinalLevel(before.lv, before.exp, GetLvLimit()); };
    _rewardExp = rewardExp > 0 ? std::min(rewardExp, getRoom()) : 0;
    // Fill raises the level up to this one and no further.
    _finalLv = now.lv;
    _currLv = before.lv;
    _newExpK = before.exp * thousand;
    _remainRewardExpK = _rewardExp * thousand;
    _state = State::None;
    _levelUpEffectRoot->SetActive(false);
}

void RichExpGaugeUiCtrl::InitWithPlayerExp(int rewardExp)
{
    // Set before InitWith, which reaches GetLvLimit, and that chooses the limit by this type.
    _expType = ExpType::Player;
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    InitWith(PlayerLevelDB::Get(), {player.lv, player.exp}, rewardExp);
    Refresh_();
}

void RichExpGaugeUiCtrl::InitWithCharExp(int64_t charNo, int rewardExp, std::optional<int> gainedBefore)
{
    _expType = ExpType::Char;
    const std::shared_ptr<Character> hero = ICharacterManager::Get().GetCharacter(charNo);
    InitWith(CharLevelDB::Get(), {hero->lv, hero->exp}, rewardExp, gainedBefore);
    if (_nameLb)
        _nameLb->SetText(hero->charDefCache()->Name());
    Refresh_();
}

// ---- Filling ----

int RichExpGaugeUiCtrl::GetLvLimit() const
{
    return _expType == ExpType::Player ? MiscDB::Get().maxPlayerLv0b() : IPlayerManager::Get().GetPlayerData().lv;
}

int RichExpGaugeUiCtrl::GetNeededExp() const
{
    if (_currLv >= MiscDB::Get().maxPlayerLv0b())
        return 0;
    return _expType == ExpType::Player ? PlayerLevelDB::Get().GetDef(_currLv + 1).exp
                                       : CharLevelDB::Get().GetDef(_currLv + 1).exp;
}

void RichExpGaugeUiCtrl::OnUpdate()
{
    if (_state != State::Running)
        return;
    // Taken before Fill. After a level-up the bar is at 0 and differs from this old need, so the
    // animation goes on; a bar that stays full at the last level equals it and ends.
    const int64_t needK = GetNeededExp() * thousand;
    if (needK > 0)
        Fill(needK);
    if (needK == 0 || _newExpK == needK || _remainRewardExpK == 0 || _currLv > GetLvLimit())
        _state = State::Done;
    Refresh_();
}

void RichExpGaugeUiCtrl::Fill(int64_t needK)
{
    // Thousandths keep the small steps of a frame from being cut to 0. For a need of 200, a
    // quarter of a second at speed 1 gives 200000 * 0.25 = 50000, which is 50 points.
    const auto share = int64_t(float(needK) * clocks.unscaledDelta * _speedFactor);
    // Stops at the end of the level: at 180 of 200 with 40 to come, a step of 50 adds 20, and the
    // other 20 wait for the next frame.
    const int64_t added = std::min({needK - _newExpK, share, _remainRewardExpK});
    _newExpK += added;
    _remainRewardExpK -= added;
    if (_newExpK < needK || _currLv >= _finalLv)
        return;
    _newExpK = 0;
    _currLv++;
    _levelUpEffectRoot->SetActive(true);
}

void RichExpGaugeUiCtrl::Refresh_()
{
    const bool isHero = _expType == ExpType::Char;
    const float share = isHero ? CharacterUtil::GetExpGauge(_currLv, _newExpK) : PlayerUtil::GetExpGauge(_currLv, int(_newExpK));
    // The rest is rounded down, so the gain is rounded up: 50 with 30500 thousandths to come shows
    // 20.
    const int64_t gained = _rewardExp - _remainRewardExpK / thousand, need = GetNeededExp();
    _expGauge->SetValue(share);
    if (share >= 1 && _currLv >= GetLvLimit())
        _expPlusLb->SetText("MAX");
    else if (isHero)
        _expPlusLb->SetText(Format("+{0}", gained));
    else
        _expPlusLb->SetText(Format("{0}% (+{1})", need ? _newExpK / thousand * 100 / need : 0, gained));
    if (_lvLb)
        _lvLb->SetText(std::to_string(_currLv + 1));
}
