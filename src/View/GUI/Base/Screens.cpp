#include "View/GUI/Base/Screens.h"

#include "DB/I18N.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Option/PopupStatus.h"
#include "Ports/ButtonId.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/PurchaseStamina/ChargeStaminaUiParam.h"
#include "View/Util/QvUtilView.h"

void Screens::ShowPopup(UiId uiId, UiParamPtr param, WhenClosed whenClosed)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(uiId, std::move(param));
    if (popup && whenClosed)
        popup->SetResultCb(std::move(whenClosed));
}

void Screens::LoadMainUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadMainUi(uiId, std::move(param), UiPush::Push); }

void Screens::LoadStaticUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadStaticUi(uiId, std::move(param)); }

void Screens::CloseUi(UiId uiId)
{
    if (const Ref<UiCtrl> ui = GuiManager::Get().FindUi(uiId))
        ui->Close();
}

UiId Screens::GetCurrMainUiId() const { return GuiManager::Get().GetCurrMainUiId(); }

// What is not enough, and the shop that sells it. How often it happened is counted for the offers that follow.
static void OfferShop(const std::string& text, int shopShortcut, MsgBoxType type = MsgBoxType::OkCancel)
{
    if (const Ref<MsgBoxUi> box = GuiManager::Get().ShowMsgBox(Tr("알림"), text, type))
        box->SetResultCb([shopShortcut](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                IShortcutManager::Get().GoTo(shopShortcut);
        });
}

void Screens::OfferWay(const std::string& text, int shortcutIndex) { OfferShop(text, shortcutIndex); }

static void CountShortage(int condition)
{
    PopupStatus::Instance().IncreaseConditionCount(condition);
    PopupStatus::Instance().Save();
}

static constexpr int foodNotEnough = 11, sweepTicketNotEnough = 13, bossTicketNotEnough = 14;

void Screens::GotoRubyShop()
{
    OfferShop(Tr("크리스탈_부족") + "\n" + Tr("VIP_팝업_크리스탈 상점 이동"), ShortcutIndexer::crystalShop);
}

void Screens::GoToGoldShop() { OfferShop(Tr("골드가_부족합니다") + "\n" + Tr("골드상점_바로가기"), ShortcutIndexer::goldShop); }

void Screens::GoToPurchaseBossTicket()
{
    CountShortage(bossTicketNotEnough);
    OfferShop(Tr("보스티켓_부족") + " " + Tr("잡화상점_바로가기"), ShortcutIndexer::miscellaneousGoodsShop, MsgBoxType::YesNo);
}

void Screens::GoToPurchaseSweepTicket()
{
    CountShortage(sweepTicketNotEnough);
    OfferShop(Tr("소탕권이_부족합니다") + "\n" + Tr("재화상점_바로가기"), ShortcutIndexer::packageShopGoods);
}

void Screens::GoToPurchaseStamina()
{
    CountShortage(foodNotEnough);
    GuiManager::Get().ShowPopup(UiId::PurchaseStaminaPopUpUi,
        ChargeStaminaUiParam{.customTitle = Tr("소탕"), .customMsg = Tr("행동력_부족") + "\n" + Tr("크리스탈를_행동력으로")});
}

void Screens::ShowWebview(const std::string& url) { QvUtil::ShowWebview(url); }
