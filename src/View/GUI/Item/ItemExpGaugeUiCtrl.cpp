/*
 * Turns level and experience into one number, level × 100 + percent, and shows it as a bar with
 * labels. UpdateWith picks the table and jumps to a value, TweenUpTo sets a new goal, and OnFrame
 * moves towards it and reports the arrival.
 */
#include "View/GUI/Item/ItemExpGaugeUiCtrl.h"

#include "DB/CostumeEnhanceDB.h"
#include "DB/I18N.h"
#include "DB/ItemEnhanceDB.h"
#include "Engine/Scene/Clocks.h"

#include <algorithm>
#include <cmath>

COMPONENT(ItemExpGaugeUiCtrl)

static constexpr int maxLv = 5;

float ItemExpGaugeUiCtrl::ToPercent(int enLv, int exp) const
{
    // Level 5 and levels beyond the table count as 500, the end of the scale.
    if (enLv >= maxLv || size_t(enLv) >= _expTable.size())
        return maxLv * 100;
    // At level 2 with 100 of 400 this gives 25 + 200 = 225. Integer division drops fractions, and
    // a table value of 0 is treated as 1 to avoid dividing by it.
    return float(exp * 100 / std::max(_expTable[size_t(enLv)], 1) + enLv * 100);
}

void ItemExpGaugeUiCtrl::UpdateWith(ItemType type, int rarity, int enLv, int exp)
{
    if (type != ItemType::Gear && type != ItemType::Costume)
        return;
    _expTable = type == ItemType::Gear ? ItemEnhanceDB::Get().GetDef(rarity).exps : CostumeEnhanceDB::Get().GetDef(rarity).exps;
    _goalTweenPercent = _currTweenPercent = ToPercent(enLv, exp);
    // ShowCurrent stops at level 4 with a full bar, so an item already at the top is shown with
    // its own level instead.
    enLv >= maxLv ? Show(enLv, 100) : ShowCurrent();
}

void ItemExpGaugeUiCtrl::TweenUpTo(int enLv, int exp, CallbackType cbComplete)
{
    _goalTweenPercent = ToPercent(enLv, exp);
    _cbComplete = std::move(cbComplete);
}

// Fast over a long way, slower towards its end.
void ItemExpGaugeUiCtrl::OnFrame()
{
    const float left = _goalTweenPercent - _currTweenPercent;
    if (left != 0) {
        // With 50 or more left it moves 200 points a second, with 10 left 40, and never less than
        // 20, so that it does arrive. Unscaled time keeps it independent of the game's speed.
        const float step = std::max(0.1f, std::min(50.0f, std::abs(left)) / 50) * float(clocks.unscaledDelta) * 200;
        _currTweenPercent = std::abs(left) <= step ? _goalTweenPercent : _currTweenPercent + std::copysign(step, left);
        // The callback waits for the next frame, after the final value has been shown. It is taken
        // out before the call, so it runs once and may itself start another run.
        ShowCurrent();
    } else if (const CallbackType done = std::exchange(_cbComplete, nullptr)) {
        done();
    }
}

// A run ends at the full bar of the last level.
void ItemExpGaugeUiCtrl::ShowCurrent()
{
    const bool isFull = _currTweenPercent >= maxLv * 100;
    // 225 shows as level 2 with 25 percent, 500 as level 4 with 100.
    Show(isFull ? maxLv - 1 : int(_currTweenPercent) / 100, isFull ? 100 : std::fmod(_currTweenPercent, 100.0f));
}

void ItemExpGaugeUiCtrl::Show(int lv, float percent)
{
    _levelDesc->SetText(Tr("Lv", lv));
    _percentDesc->SetText(Tr("퍼센트", int(percent)));
    _gauge->SetValue(percent / 100);
    // The optional second label names the next level, or MAX from level 4 on.
    if (_levelDesc2)
        _levelDesc2->SetText(lv + 1 >= maxLv ? Tr("MAX") : Tr("Lv", lv + 1));
}
