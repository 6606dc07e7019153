/*
 * Passes the results of the event requests on to the managers and the purchase book that keep
 * them.
 */
#include "Protocol/EventCommands.h"

#include "Framework/Time/ClockManager.h"
#include "Logic/Option/OfflineBook.h"
#include "Logic/Shop/PurchaseBook.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Ports/IStepPackageManager.h"

void NetGetStepPackageStatus::HandleResult() { IStepPackageManager::Get().SetProductStatuses(result.completeStepPackage); }
void NetBuyStepPackageProduct::HandleResult() { purchaseBook::Enter(param.productId, result.productStatus); }
void NetBuyLvInvestProduct::HandleResult() { purchaseBook::EnterFund(param.productId, result.buyWhether); }

// A pull counts, whether or not anybody sees the reels come to rest.
void NetGetCrystalBoosterAction::HandleResult()
{
    // The answer carries just the crystals won and no count, so the count is raised here.
    ILobbyPopUpEventsManager& booster = ILobbyPopUpEventsManager::Get();
    booster.SetRubyBoosterBoughtCount(booster.rubyBoosterBoughtCount() + 1);
}

void NetCrystalPrivateBoosterActionResult::HandleResult()
{
    // Without a booster of his own, or without its status, there is nothing to count.
    if (const auto own = ILobbyPopUpEventsManager::Get().privateRubyBooster(); own && own->status)
        own->status->cnt++;
}

void NetGetPlayTimeStatus::HandleResult() { IPlayTimeEventManager::Get().OnPlayTimeStatus(result.status); }
