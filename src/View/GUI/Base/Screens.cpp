/*
 * Gives the rest of the program short ways to open and close screens, and to send the player to a
 * shop when something runs short. Opening goes through GuiManager; most shortages end in
 * OfferShop, which asks first and follows a shortcut on consent. Gold and stamina take their own
 * path because their callers want to hear of the answer.
 */
#include "View/GUI/Base/Screens.h"

#include "DB/I18N.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/PurchaseStamina/ChargeStaminaUiParam.h"
#include "View/Util/QvUtilView.h"
#include "View/Util/ShortagePrompts.h"

// The callback is attached after the popup has opened. If none opens, whenClosed is dropped
// without a call.
void Screens::ShowPopup(UiId uiId, UiParamPtr param, WhenClosed whenClosed)
{
    const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(uiId, std::move(param));
    if (popup && whenClosed)
        popup->SetResultCb(std::move(whenClosed));
}

// Pushes in every case, so the present screens are kept for the way back.
void Screens::LoadMainUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadMainUi(uiId, std::move(param), UiPush::Push); }

void Screens::LoadStaticUi(UiId uiId, UiParamPtr param) { GuiManager::Get().LoadStaticUi(uiId, std::move(param)); }

void Screens::CloseUi(UiId uiId)
{
    // Closing a screen that isn't found does nothing.
    if (const Ref<UiCtrl> ui = GuiManager::Get().FindUi(uiId))
        ui->Close();
}

UiId Screens::GetCurrMainUiId() const { return GuiManager::Get().GetCurrMainUiId(); }

static void OfferShop(const std::string& text, int shopShortcut, MsgBoxType type = MsgBoxType::OkCancel)
{
    UiUtil::OfferWay(
        text, [shopShortcut] { IShortcutManager::Get().GoTo(shopShortcut); }, type);
}

void Screens::OfferWay(const std::string& text, int shortcutIndex) { OfferShop(text, shortcutIndex); }

void Screens::GotoRubyShop()
{
    OfferShop(Tr("크리스탈_부족") + "\n" + Tr("VIP_팝업_크리스탈 상점 이동"), ShortcutIndexer::crystalShop);
}

void Screens::GoToGoldShop(std::function<void()> whenAnswered)
{
    const Ref<MsgBoxUi> box =
        talk::ShowBox(Tr("알림"), Tr("골드가_부족합니다") + "\n" + Tr("골드상점_바로가기"), MsgBoxType::OkCancel);
    // Without a box there is no answer, so whenAnswered isn't called.
    if (!box)
        return;
    box->SetResultCb([whenAnswered = std::move(whenAnswered)](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            IShortcutManager::Get().GoTo(ShortcutIndexer::goldShop);
        // Called for Cancel as well as Ok, and on Ok only after the shortcut has been followed.
        // Any other result passes in silence, so callers can't count on being called.
        if (whenAnswered && (result.btId == ButtonId::Ok || result.btId == ButtonId::Cancel))
            whenAnswered();
    });
}

void Screens::GoToPurchaseBossTicket()
{
    // Counted when the offer is made, whatever the player then answers.
    UiUtil::CountShortage(UiUtil::bossTicketNotEnough);
    OfferShop(Tr("보스티켓_부족") + " " + Tr("잡화상점_바로가기"), ShortcutIndexer::miscellaneousGoodsShop, MsgBoxType::YesNo);
}

void Screens::GoToPurchaseSweepTicket()
{
    UiUtil::CountShortage(UiUtil::sweepTicketNotEnough);
    OfferShop(Tr("소탕권이_부족합니다") + "\n" + Tr("재화상점_바로가기"), ShortcutIndexer::packageShopGoods);
}

void Screens::GoToPurchaseStamina(std::function<void()> whenBought)
{
    UiUtil::CountShortage(UiUtil::foodNotEnough);
    ShowPopup(UiId::PurchaseStaminaPopUpUi,
        ChargeStaminaUiParam{.customTitle = Tr("소탕"), .customMsg = Tr("행동력_부족") + "\n" + Tr("크리스탈를_행동력으로")},
        [whenBought = std::move(whenBought)](const UiResult& result) {
            // Only a popup closed with Ok counts as bought; otherwise whenBought is dropped.
            if (whenBought && result.btId == ButtonId::Ok)
                whenBought();
        });
}

void Screens::ShowWebview(const std::string& url) { QvUtil::ShowWebview(url); }
