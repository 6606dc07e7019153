/*
 * Answers the event requests without a server. Purchases go through BuyProductOffline and
 * OfflineEvents. For the booster, the number of earlier pulls selects price and prize range, and
 * for play time the book remembers which rewards were taken. Requests that break a limit end in
 * Refuse, before anything is booked.
 */
#include "DB/I18N.h"
#include "Framework/Math/Random.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Event/OfflineEvents.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ILobbyPopUpEventsManager.h"
#include "Protocol/EventCommands.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

static EventDeeds& GetDeeds() { return OfflineBook::Get().events; }
void NetGetStepPackageStatus::DoRequestOffline() { result.completeStepPackage = OfflineEvents::GetPackageStatuses(); }

void NetBuyStepPackageProduct::DoRequestOffline()
{
    result.basicRewards = BuyProductOffline(*result.changed, param.productId);
    // Needs the rewards from the line above, so the purchase has to come first.
    result.productStatus = OfflineEvents::OnBought(*result.changed, param.productId, result.basicRewards);
}

void NetBuyLvInvestProduct::DoRequestOffline()
{
    result.basicRewards = BuyProductOffline(*result.changed, param.productId);
    result.productStatus = OfflineEvents::OnBought(*result.changed, param.productId, result.basicRewards);
    // HandleResult passes this on to the purchase book.
    result.buyWhether = true;
}

// Who has won lately, and how much.
static std::vector<std::shared_ptr<Chat>> MakeWinners(int least)
{
    std::vector<std::shared_ptr<Chat>> winners;
    for (int i = 0; i < 10; i++) {
        auto winner = std::make_shared<Chat>();
        winner->writer = OfflineOpponents::GetName(i + 1);
        // With a least of 100 the ten winners get 100, 107 and so on up to 163.
        winner->tickerTargetId = least + 7 * i;
        winner->chat = std::to_string(winner->tickerTargetId);
        winners.push_back(std::move(winner));
    }
    return winners;
}

static int GetPrivateBoosterCount()
{
    const auto booster = ILobbyPopUpEventsManager::Get().privateRubyBooster();
    // Without a status the next pull counts as the first.
    return booster && booster->status ? booster->status->cnt : 0;
}

void NetGetCrystalBoosterStatus::DoRequestOffline()
{
    result.status = std::make_shared<CrystalBoosterStatus>(CrystalBoosterStatus{GetDeeds().boosterCount});
    // The winners' amounts start from the minimum of the first pull, however many the player has
    // made.
    result.chats = MakeWinners(ILobbyPopUpEventsManager::Get().GetRubyBoosterMinCount(0));
}

void NetGetPrivateCrystalBoosterStatus::DoRequestOffline()
{
    result.status = std::make_shared<CrystalBoosterStatus>(CrystalBoosterStatus{GetPrivateBoosterCount()});
}

static std::string PlayBooster(UnifiedChanged& uc, int price, int least, int most)
{
    // The argument is the number of possible amounts with both ends included: 10 to 30 makes 21.
    const int won = least + Random::Below(most - least + 1);
    UnifiedChangedUtil::Pay(uc, PredefinedItemId::Gem, price);
    UnifiedChangedUtil::ModifyGem(uc, won);
    // Returns the prize and not the gain: a pull that costs 50 and wins 70 gives "70".
    return std::to_string(won);
}

static void CheckUses(int uses)
{
    // Uses count from 0, so a limit of 3 admits the uses 0, 1 and 2.
    if (uses >= ILobbyPopUpEventsManager::Get().GetRubyBoosterCount())
        Refuse(ErrorCode::ERROR_OVER_LIMIT_BOUGHT_COUNT);
}

void NetGetCrystalBoosterAction::DoRequestOffline()
{
    const ILobbyPopUpEventsManager& booster = ILobbyPopUpEventsManager::Get();
    const int use = GetDeeds().boosterCount;
    CheckUses(use);
    result.addCrystal = PlayBooster(*result.changed, booster.GetRubyBoosterRequireCount(use), booster.GetRubyBoosterMinCount(use),
        booster.GetRubyBoosterMaxCount(use));
    // Raised last, because the old count selects the price and range above.
    GetDeeds().boosterCount++;
}

void NetCrystalPrivateBoosterActionResult::DoRequestOffline()
{
    const ILobbyPopUpEventsManager& booster = ILobbyPopUpEventsManager::Get();
    // Read from the lobby manager and not raised here: HandleResult does that, on the same status.
    const int use = GetPrivateBoosterCount();
    CheckUses(use);
    result.addCrystal = PlayBooster(*result.changed, booster.GetRubyBoosterPrivateRequireCount(use),
        booster.GetRubyBoosterPrivateMinCount(use), booster.GetRubyBoosterPrivateMaxCount(use));
}

void NetGetPlayTimeStatus::DoRequestOffline()
{
    constexpr int notTaken = -1;
    result.status = std::make_shared<PlayTimeStatus>();
    result.status->rewardCheck.assign(DemoEvents::Get().playTimeRewards.size(), notTaken);
    for (int taken : GetDeeds().playTimeRewards)
        if (size_t(taken) < result.status->rewardCheck.size())
            result.status->rewardCheck[size_t(taken)] = 1;
}

void NetGetPlayTimeRewards::DoRequestOffline()
{
    const auto& rewards = DemoEvents::Get().playTimeRewards;
    // An index outside the list, negative ones included, gets the same refusal as a reward already
    // taken. The next check relies on Refuse not returning, since it uses the index.
    if (size_t(param.idx) >= rewards.size() || std::ranges::count(GetDeeds().playTimeRewards, param.idx) > 0)
        Refuse(ErrorCode::AlreadyAccepted);
    // playTime is in minutes, accPlayTime in milliseconds. A reward for 30 minutes needs
    // 1,800,000, and exactly that is enough.
    if (param.accPlayTime < rewards[size_t(param.idx)].playTime * TimeStampConst::Minute)
        Refuse(ErrorCode::TimeLimit);
    // Noted after both checks, so a refused request doesn't use up the reward.
    GetDeeds().playTimeRewards.push_back(param.idx);
    result.rewardCheck = IntChangeIndexed{param.idx, 1};
    result.basicRewards = UnifiedChangedUtil::CreateRewards(*result.changed, rewards[size_t(param.idx)].rewards);
}
