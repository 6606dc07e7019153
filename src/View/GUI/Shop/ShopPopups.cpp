#include "View/GUI/Shop/ShopPopups.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/ICharacterManager.h"

COMPONENT(ShopGreenMarkBuyPopUpUiCtrl)
COMPONENT(ShopInitPopUpUiCtrl)

// ---- Buying ----

void ShopGreenMarkBuyPopUpUiCtrl::OnTest()
{
    SetUiParam(ShopBuyPopUpUiParam{.productName = "A very long name of a product",
        .reward = Reward(RewardType::General, 10, 310005),
        .origReward = Reward(RewardType::General, -300, 1),
        .unit = PriceUnitType::Gem,
        .pay = 240});
}

void ShopGreenMarkBuyPopUpUiCtrl::OnInit()
{
    const ShopBuyPopUpUiParam& param = *_uiParam;
    Reward reward = param.reward;
    reward.quantity += param.bonusReward.quantity;
    _product->Setup(reward);
    _name->SetText(GameViewUtil::GetRewardName(reward));
    _desc->SetText(GameViewUtil::GetRewardDescString(reward));
    _have->SetText(Tr("보유_수량") + " " + I18N::Number(PlayerUtil::GetPlayerAmount(reward)));
    _unit->SetActive(param.unit != PriceUnitType::Cash);
    if (param.unit != PriceUnitType::Cash)
        _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(param.unit));
    _pay->SetText(param.formattedString.empty() ? param.symbolText + I18N::Number(int(param.pay)) : param.formattedString);
    const int before = -param.origReward.quantity;
    _originalPriceLb->SetText(before > int(param.pay) ? "[s]" + I18N::Number(before) + "[/s]" : "");
    ShowParty();
}

void ShopGreenMarkBuyPopUpUiCtrl::ShowParty()
{
    const GreenIndicatorInfo& info = _uiParam->indicatorInfo;
    _partyInfo->SetActive(info._activateGreenLight);
    for (size_t i = 0; i < _heros.size(); i++) {
        const auto hero =
            i < info._partyInfo.size() ? ICharacterManager::Get().FindCharacter(info._partyInfo[i]._charNo) : nullptr;
        const bool isWaiting = hero && info._partyInfo[i]._needCount > 0;
        _heros[i]->SetActive(isWaiting);
        if (!isWaiting)
            continue;
        _heros[i]->UpdateWith(hero);
        haveCountLbs.at(i)->SetText(I18N::Number(info._partyInfo[i]._needCount));
    }
}

// ---- New goods ----

void ShopInitPopUpUiCtrl::OnTest() { SetUiParam(ShopInitPopUpUiParam{.pay = 50, .initCnt = 3, .unit = PriceUnitType::Gem}); }

void ShopInitPopUpUiCtrl::OnInit()
{
    constexpr int renewalsOfADay = 10;
    _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->unit));
    _pay->SetText(I18N::Number(_uiParam->pay));
    _initCount->SetText(Tr("초기화_가능_횟수", _uiParam->initCnt, renewalsOfADay));
}
