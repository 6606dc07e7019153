/*
 * Asks the player in a message box whether to go where more can be had, and goes there only after
 * Ok. GotoRubyShop uses this box when it has a discount message and otherwise opens the shop
 * directly. CountShortage stands apart and saves its count at once.
 */
#include "View/Util/ShortagePrompts.h"

#include "DB/I18N.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Option/PopupStatus.h"
#include "Ports/ButtonId.h"
#include "Ports/ILotteryManager.h"
#include "Ports/IScreens.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/ShopCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

void UiUtil::OfferWay(const std::string& text, std::function<void()> go, MsgBoxType type)
{
    // Without a box, go is dropped and not called.
    if (const Ref<MsgBoxUi> box = talk::ShowBox(Tr("알림"), text, type))
        box->SetResultCb([go = std::move(go)](const UiResult& result) {
            if (result.btId == ButtonId::Ok)
                go();
        });
}

void UiUtil::CountShortage(int condition)
{
    PopupStatus::Get().IncreaseConditionCount(condition);
    PopupStatus::Get().Save();
}

void UiUtil::GotoRubyShop(const std::string& advancedHeroSummonDiscountMsg)
{
    if (advancedHeroSummonDiscountMsg.empty())
        return IScreens::Get().GotoRubyShop();
    const std::string text =
        Tr("크리스탈_부족") + "\n" + Tr("VIP_팝업_크리스탈 상점 이동") + "\n" + advancedHeroSummonDiscountMsg;
    OfferWay(text, [] {
        // The shop is opened inside the reply's handler, after the discount has been set from the
        // new count.
        NetSend(NetHeroGachaRenew(), [](const HeroGachaRenewResult& result) {
            ILotteryManager::Get().ApproachAdvancedSummonDiscountPercent(result.heroGachaCnt);
            IShortcutManager::Get().GoTo(ShortcutIndexer::crystalShop);
        });
    });
}
