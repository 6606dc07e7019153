/*
 * Runs a slot machine that pays out crystals, in a private and a shared form that differ in their
 * counts, prices, end time and request. A pull is checked and sent, and the server's answer
 * already holds the win; the reels only act it out. From Idle the handle goes down in Start, the
 * reels turn in Run, and in Stop the handle returns while the reward popup opens. OnUpdate drives
 * this in fixed steps and draws in between. When the reward popup closes, counts and reels are set
 * anew.
 */
#include "View/GUI/Event/RubyBoosterEventPopupUi.h"

#include "DB/I18N.h"
#include "Engine/Scene/Clocks.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/PlayerText.h"
#include "Ports/IChargingEventsManager.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/EventCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Event/TimeLeft.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <algorithm>
#include <charconv>
#include <cmath>

COMPONENT(ChargingEventsCrystalBoosterUserListEntry)
COMPONENT(RubyBoosterEventPopupUi)

static constexpr float stepTime = 0.05f, handleTop = 53, handleSpeed = 300;
static constexpr float reelSpeeds[] = {0.5f, 1.5f, 3.5f, 3.5f, 4.5f};    // turns a second, from the last digit to the first
static ILobbyPopUpEventsManager& Booster() { return ILobbyPopUpEventsManager::Get(); }

void ChargingEventsCrystalBoosterUserListEntry::UpdateData(const std::string& userName, int count)
{
    _userName->SetText(PlayerText::ToPlain(userName));
    _crystalCount->SetText(I18N::Number(count));
}

// ---- What it shows ----

int RubyBoosterEventPopupUi::GetUses() const
{
    // The private form counts the player's own uses, or 0 as long as he has no status there.
    const auto own = Booster().privateRubyBooster();
    return !_uiParam->isPrivate ? Booster().rubyBoosterBoughtCount() : own && own->status ? own->status->cnt : 0;
}

int RubyBoosterEventPopupUi::GetPrice() const
{
    // The price depends on the uses so far, so it has to be read again after each pull.
    return _uiParam->isPrivate ? Booster().GetRubyBoosterPrivateRequireCount(GetUses())
                               : Booster().GetRubyBoosterRequireCount(GetUses());
}

int RubyBoosterEventPopupUi::GetMostToWin() const
{
    return _uiParam->isPrivate ? Booster().GetRubyBoosterPrivateMaxCount(GetUses()) : Booster().GetRubyBoosterMaxCount(GetUses());
}

int64_t RubyBoosterEventPopupUi::GetEndTime() const
{
    const auto own = Booster().privateRubyBooster();
    const auto event = Booster().GetEventListByType(CashEventType::RubyBooster);
    return _uiParam->isPrivate ? (own ? own->validTime : 0) : (event ? event->endTime : 0);
}

void RubyBoosterEventPopupUi::OnInit()
{
    const auto event = Booster().GetEventListByType(CashEventType::RubyBooster);
    _machineState = State::Idle;
    _handleHeight = handleTop;
    _title->SetText(Tr("크리스탈_부스터_이벤트_제목"));
    _desc1->SetText(!_uiParam->isPrivate && event ? event->subTitle : Tr("크리스탈_부스터_이벤트_팝업_설명2"));
    _chatObj->SetActive(!_uiParam->isPrivate);
    _privateBg->SetActive(_uiParam->isPrivate);
    for (const Ref<UITexture>& number : _numbers)
        number->GetTexture()->repeats = true;    // so that the reels turn on and on
    Rewind();
    ShowMachine();
    ShowCounts();
    ShowTime();
    if (_uiParam->isPrivate)
        return;
    // Only the shared form has a list of winners. IfOpen drops the answer if the popup is gone by
    // then.
    Booster().RequestRubyBooster(IfOpen([this](const std::vector<std::shared_ptr<Chat>>& winners) {
        ShowCounts();
        _acquirementListView->Rows<ChargingEventsCrystalBoosterUserListEntry>(
            winners, [](ChargingEventsCrystalBoosterUserListEntry& row, const std::shared_ptr<Chat>& winner) {
                // The winners come as chat messages, with the amount won in tickerTargetId.
                row.UpdateData(winner->writer, winner->tickerTargetId);
            });
    }));
}

void RubyBoosterEventPopupUi::ShowCounts()
{
    const int most = GetMostToWin();
    // The uses may exceed the allowed number, and the max keeps the rest from going below 0.
    _count->SetText(std::to_string(std::max(0, Booster().GetRubyBoosterCount() - GetUses())));
    _maxLimitCrystal->SetText(most < 1 ? "-" : I18N::Number(most));
    _curStepCrystal->SetText(most < 1 ? "-" : I18N::Number(GetPrice()));
    _curHaveCrystal->SetText(I18N::Number(IPlayerManager::Get().GetPlayerData().cash()));
}

void RubyBoosterEventPopupUi::ShowTime() { ShowTimeLeft(*_day, *_remainingTime, GetEndTime(), "{0}:{1}:{2}"); }

void RubyBoosterEventPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        ShowTime();
}

// ---- A pull ----

void RubyBoosterEventPopupUi::OnClickHandle()
{
    // No second pull while the machine moves or a request is under way, as both would write to
    // _won and the reels.
    if (_machineState != State::Idle || IsWaiting())
        return;
    if (IPlayerManager::Get().GetPlayerData().cash() < GetPrice())
        return IScreens::Get().GotoRubyShop();
    if (GetUses() >= Booster().GetRubyBoosterCount())
        return talk::Tell(Tr("정해진_횟수를_초과하였습니다."));
    const auto begin = [this](const CrystalBoosterActionResult& result) { Begin(result); };
    if (_uiParam->isPrivate)
        talk::Send(*this, NetCrystalPrivateBoosterActionResult(), begin);
    else
        talk::Send(*this, NetGetCrystalBoosterAction(), begin);
}

void RubyBoosterEventPopupUi::Begin(const CrystalBoosterActionResult& result)
{
    const std::string& text = result.addCrystal;
    // The whole text must be a number: "120" passes, while an empty text, "12a" and "-5" end here.
    // The machine then stays idle.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), _won);
    if (error != std::errc() || end != text.data() + text.size() || _won < 0)
        return QvDebug::Error("문자를 숫자로 변환할 수 없습니다." + text);
    Rewind();
    _time = 0;
    _machineState = State::Start;
}

// The machine runs in steps of its own, so that every win takes the same time on every device.
void RubyBoosterEventPopupUi::OnUpdate()
{
    if (_machineState == State::Idle)
        return;
    // What is left of the time carries over to the next frame. A frame of 0.12 seconds makes two
    // steps and leaves 0.02. Reaching Idle ends the loop early.
    for (_time += clocks.unscaledDelta; _time >= stepTime && _machineState != State::Idle; _time -= stepTime)
        Step();
    ShowMachine();
}

void RubyBoosterEventPopupUi::Rewind()
{
    std::ranges::fill(_heights, 0.f);
    std::ranges::fill(_seen, 0);
    std::ranges::fill(_latchAngles, 0.f);
}

void RubyBoosterEventPopupUi::ShowMachine()
{
    constexpr float leverLength = 30;    // the handle hides what is shorter
    // The height runs from handleTop down to its negative. At the top the handle is at rest, at 0
    // it hangs 53 lower.
    _handle->SetLocalPosition({_handle->GetLocalPosition().x, _restHeight + _handleHeight - handleTop, 0});
    _levers.at(0)->SetActive(_handleHeight > leverLength);
    _levers.at(1)->SetActive(_handleHeight < -leverLength);
    _downArrow->SetActive(_machineState == State::Idle);
    for (size_t i = 0; i < _latches.size(); i++)
        _latches[i]->SetLocalRotation(Quat::Euler({0, 0, i == 0 ? _latchAngles[i] : -_latchAngles[i]}));
    for (size_t reel = 0; reel < std::min(reelCount, _numbers.size()); reel++) {
        constexpr float digit = 0.1f;    // of the strip, whose top is the 0
        // Adds the time not yet used by a step, so that a reel glides between steps instead of
        // jumping.
        const float ahead = IsTurning(reel) ? reelSpeeds[reel] * _time : 0;
        // The window is one digit high and moves down the strip. A height of 0.3 puts its lower
        // edge at 1 - 0.1 - 0.3 = 0.6, which is the 3. Heights beyond 1 work because the texture
        // repeats.
        _numbers[reel]->SetUvRect({0, 1 - digit - _heights[reel] - ahead, 1, digit});
    }
}

void RubyBoosterEventPopupUi::Step()
{
    if (_machineState == State::Start) {
        // Each step moves it by 300 * 0.05 = 15, so the way of 106 takes 8 steps. The max makes it
        // land exactly on the end, which the comparison below relies on.
        _handleHeight = std::max(-handleTop, _handleHeight - handleSpeed * stepTime);
        if (_handleHeight == -handleTop)
            _machineState = State::Run;
    } else if (_machineState == State::Stop) {
        // Half as fast again on the way back: 22.5 a step, so 5 steps.
        _handleHeight = std::min(handleTop, _handleHeight + handleSpeed * 1.5f * stepTime);
        if (_handleHeight == handleTop)
            _machineState = State::Idle;
    } else {
        for (size_t reel = 0; reel < reelCount; reel++)
            TurnReel(reel);
    }
}

static constexpr int turns[] = {2, 4, 6, 8, 10};    // how often a reel shows its digit before it rests on it

// Both drawing and stepping ask this, so a reel that has had its count stands still in both.
bool RubyBoosterEventPopupUi::IsTurning(size_t reel) const { return _machineState == State::Run && _seen[reel] < turns[reel]; }

// Out by steps, and back at once.
static void Tick(float& latchAngle)
{
    constexpr float step = 25, widest = 40;
    // The angle goes 0, 25, 40 and back to 0.
    latchAngle = latchAngle < widest ? std::min(widest, latchAngle + step) : 0;
}

// The last digit rests first, the first one last. The outer reels move the latches beside them.
void RubyBoosterEventPopupUi::TurnReel(size_t reel)
{
    if (!IsTurning(reel))
        return;
    const bool isOuter = reel == 0 || reel + 1 == reelCount;
    // The latches are numbered the other way round: the reel of the last digit moves latch 1, that
    // of the first digit latch 0.
    if (isOuter)
        Tick(_latchAngles[reel == 0]);
    // Reel 0 has the ones. With 1234 won the reels from 0 on rest at 4, 3, 2, 1 and 0.
    const int digit = _won / int(std::pow(10, reel)) % 10;
    _heights[reel] += reelSpeeds[reel] * stepTime;
    // Counts the steps on which the digit shows, not full turns. Reel 0 moves 0.025 a step, a
    // quarter of a digit, so one pass can count several times.
    _seen[reel] += int(_heights[reel] * 10) % 10 == digit;
    if (IsTurning(reel))
        return;
    // Drops the turns and the fraction, so that the digit sits exactly in the window.
    _heights[reel] = float(digit) / 10;
    if (isOuter)
        _latchAngles[reel == 0] = 0;
    // A resting reel no longer counts, so the two are equal only when the last reel has come to
    // rest.
    if (!std::ranges::equal(_seen, turns))
        return;
    // Set before the popup opens, so that the handle rises behind it. The other reels of this step
    // then no longer count as turning.
    _machineState = State::Stop;
    Open(RewardPopupUiParam{.rewardArray = {Reward(RewardType::General, _won, PredefinedItemId::Gem)}},
        [this](const UiResult&) { OnWinShown(); });
}

void RubyBoosterEventPopupUi::OnWinShown()
{
    // Only now do the player's crystals, the price and the uses left change on the page, after the
    // win was shown.
    ShowCounts();
    Rewind();
    ShowMachine();
}
