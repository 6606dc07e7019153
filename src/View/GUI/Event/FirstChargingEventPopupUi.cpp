/*
 * Fills the popup about the first purchase with its rewards and texts when it opens, and serves
 * its two buttons. One asks for the premium packages and, if the popup is still there when they
 * come, replaces it with the shop. The other turns a flag in the saved options on and off, and the
 * check mark follows it.
 */
#include "View/GUI/Event/FirstChargingEventPopupUi.h"

#include "Framework/Time/ClockManager.h"
#include "Logic/Option/GeneralOption.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IPackageShopManager.h"
#include "View/GUI/PackageShop/PackageShopMainUi.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/EventTitle.h"

COMPONENT(FirstChargingEventPopupUi)

void FirstChargingEventPopupUi::OnInit()
{
    const auto bonus = ILobbyPopUpEventsManager::Get().GetFirstChargingEvent();
    missionRewards::ShowIn(_entries, bonus ? bonus->rewards : std::vector<Reward>());
    _checkFlag->SetActive(GeneralOption::Get().newChargingNoThanksFlag);
    LoadEventTitle(*_title);
    _sign0->SetText(Tr("크리스탈_충전_설명"));
    _sign1->SetText(Tr("크리스탈_충전_설명2"));
    _etcSentence->SetText(Tr("첫_충전_지급"));
}

void FirstChargingEventPopupUi::OnClickChargingBt()
{
    IPackageShopManager::Get().RequestShopInfo(ShopProductType::Package_Premium, IfOpen([this](ShopProductType shopId) {
        Close();
        PackageShopMainUi::Open(shopId);
    }));
}

void FirstChargingEventPopupUi::OnClickNoThanksToday()
{
    GeneralOption& option = GeneralOption::Get();
    // A second click takes the refusal back. The time is stamped only when the flag goes on, so
    // turning it off leaves the old stamp.
    option.newChargingNoThanksFlag = !option.newChargingNoThanksFlag;
    if (option.newChargingNoThanksFlag)
        option.newChargingNoThanksTime = ClockManager::serverTime();
    option.Save();
    _checkFlag->SetActive(option.newChargingNoThanksFlag);
}
