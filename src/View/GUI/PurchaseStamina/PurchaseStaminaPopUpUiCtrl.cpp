/*
 * Fills the popup that trades gems for stamina and carries out the trade. OnCharge leads to the
 * shop when the cash is short and otherwise sends the request. The answer closes the popup with Ok
 * or Cancel as its result, and only then does a message or a reward popup follow. The price is
 * asked of NetChargeStamina anew each time it is shown or checked, so none is stored here that
 * could grow old.
 */
#include "View/GUI/PurchaseStamina/PurchaseStaminaPopUpUiCtrl.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Common/RewardNames.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/EntranceFeeCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(PurchaseStaminaPopUpUiCtrl)

void PurchaseStaminaPopUpUiCtrl::OnInit()
{
    if (!_uiParam->customTitle.empty())
        _title->SetText(_uiParam->customTitle);
    if (!_uiParam->customMsg.empty())
        _message->SetText(_uiParam->customMsg);
    _useDailyLimit->SetActive(false);
    _srcGoodsName->SetText(Tr("크리스탈를_행동력으로"));
    _destGoodsCount->SetText(std::to_string(MiscDB::Get().staminaChargeQuantity()));
    _srcGoodsImg->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(PriceUnitType(MiscDB::Get().staminaChargePriceUnitType())));
    ShowPrice();
}

// The price follows the day.
void PurchaseStaminaPopUpUiCtrl::OnLazyUpdate(LazyUpdateType) { ShowPrice(); }

void PurchaseStaminaPopUpUiCtrl::ShowPrice() { _srcGoodsCount->SetText(std::to_string(NetChargeStamina::GetPrice())); }

// Two refusals have a text of their own, and Discard is returned for them. Other codes get None
// and no message from here.
static NetErrorResult TellRefusal(int code)
{
    if (code == ErrorCode::NotEnoughCash)
        talk::Tell(Tr("크리스탈_부족"));
    else if (code == ErrorCode::ERROP_STAMINA_CHARGE_COUNT_MAX)
        talk::Tell(Tr("행동력_교환_가능_횟수_초과"));
    else
        return NetErrorResult::None;
    return NetErrorResult::Discard;
}

void PurchaseStaminaPopUpUiCtrl::OnCharge()
{
    // A second tap while the request is under way must not send a second purchase.
    if (IsWaiting())
        return;
    // Cash equal to the price is enough. The server may still refuse for lack of cash, which
    // TellRefusal covers.
    if (IPlayerManager::Get().GetPlayerData().cash() < NetChargeStamina::GetPrice()) {
        IScreens::Get().GotoRubyShop();
        return Close();
    }
    talk::Send(
        *this, NetChargeStamina(true), [this](const DefaultResult&) { OnCharged(); },
        [this](const NetError& error) {
            Close(UiResult{ButtonId::Cancel});    // whatever the reason
            return TellRefusal(error.code);
        });
}

void PurchaseStaminaPopUpUiCtrl::OnCharged()
{
    // Copied first, so that nothing has to be read from _uiParam once the popup is closing.
    const StaminaResultPopupType result = _uiParam->resultPopupType;
    Close(UiResult{ButtonId::Ok});
    if (result == StaminaResultPopupType::MsgBox)
        talk::Tell(Tr("행동력_교환이_완료되었습니다."));
    else if (result == StaminaResultPopupType::RewardPopup)
        Open(RewardPopupUiParam{
            .rewardArray = {Reward(RewardType::EntranceFee, MiscDB::Get().staminaChargeQuantity(), EntranceFeeType::Food)}});
}
