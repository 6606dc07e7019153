/*
 * Lets the player choose how many universal stones to swap, then sends that number. The slider and
 * the count buttons all lead to Choose, which clamps the count and redraws both stacks, the gauge
 * and the slider as a preview. Nothing is spent until the server answers the exchange request.
 */
#include "View/GUI/Barrack/ExchangeSoulStonePopUpUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Logic/Item/ItemUtil.h"
#include "Protocol/HeroCommands.h"
#include "View/GUI/Barrack/SoulGauge.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"

#include <cmath>

COMPONENT(ExchangeSoulStonePopUpUi)

void ExchangeSoulStonePopUpUi::OnTest()
{
    SetUiParam(ExchangeSoulStonePopUpUiParam{.soulStoneId = 511001, .universalCount = 5, .heldCount = 8, .neededCount = 20});
}

void ExchangeSoulStonePopUpUi::OnInit() { Choose(0); }

int ExchangeSoulStonePopUpUi::GetMax() const
{
    // With 5 universal stones and 8 of 20 held, min(5, 12) gives 5. When needed is 0 the
    // difference goes negative, and the outer max makes it 0.
    return std::max(std::min(_uiParam->universalCount, _uiParam->neededCount - _uiParam->heldCount), 0);
}

void ExchangeSoulStonePopUpUi::Choose(int count)
{
    const int max = GetMax(), held = _uiParam->heldCount;
    _count = std::clamp(count, 0, max);
    const RewardLook withCount{.show1Count = true};
    const int universalId = MiscDB::Get().uniqueSoulstone();
    _srcEntry->Setup(Reward(ItemUtil::GetRewardType(universalId), _uiParam->universalCount - _count, universalId), withCount);
    _destEntry->Setup(Reward(RewardType::Soul, held + _count, _uiParam->soulStoneId), withCount);
    _countLb->SetText(std::to_string(_count));
    ShowSoulGauge(*_soulStoneCountPb, *_stoneCountLb, held + _count, _uiParam->neededCount, _uiParam->neededCount == 0);
    _multiplyBtLb->SetText(Format("x {0}", max));
    // Moving the slider from here may report a change; the flag stops that from calling Choose
    // again.
    _isSettingSlider = true;
    // A max of 0 must not be divided by.
    _exchangeCountSlider->SetValue(max ? float(_count) / float(max) : 0);
    _isSettingSlider = false;
    _exchangeBt->SetButtonEnabled(_count > 0);
}

void ExchangeSoulStonePopUpUi::OnChangeSlider()
{
    if (!_isSettingSlider)
        Choose(int(std::nearbyint(_exchangeCountSlider->GetValue() * float(GetMax()))));    // halves to the even one
}

void ExchangeSoulStonePopUpUi::OnClickExchangeButton()
{
    if (_count < 1)
        return;
    talk::Send(*this, NetExchangeSoulStone(_uiParam->soulStoneId, _count), [this](const DefaultResult&) {
        Close();
        talk::Tell(Tr("만능조각_교환이_완료되었습니다."));
    });
}
