/*
 * Passes a new icon or name on to the player manager, and answers two tutorial commands without a
 * server by booking their rewards in result.changed.
 */
#include "Net/Protocol/PlayerCommands.h"

#include "DB/ShopDB.h"
#include "DB/TutorialRewardsDB.h"
#include "Framework/Session/ContentReset.h"
#include "Logic/LogicEvents.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IPlayerManager.h"

void NetChangeIcon::HandleResult() { IPlayerManager::Get().OnChangePortraitIcon(result.selectedIconId); }

void NetChangePlayerName::HandleResult()
{
    // The name is set before the event, so that listeners already read the new one.
    IPlayerManager::Get().ChangePlayerName(param.name);
    LogicEvents::onPlayerModified();
    ContentReset::parts[ContentReset::RankingBoards]();    // they show the old name
}

// A tutorial that has given its rewards has begun.
void NetGetTutorialReward::DoRequestOffline()
{
    const TutorialRewardsDef* row = TutorialRewardsDB::Get().FindDef(param.tutorialId);
    // Rewards named by a developer take precedence, even an empty list. Otherwise the row of the
    // tutorial counts, and without a row nothing is given.
    UnifiedChangedUtil::CreateRewards(
        *result.changed, param.developerRewards.value_or(row ? row->rewards() : std::vector<Reward>()));
    // The id stays 0 when only developerRewards were passed, and then no tutorial is saved.
    if (param.tutorialId > 0)
        UnifiedChangedUtil::SaveTutorial(*result.changed, param.tutorialId, false);
}

void NetTutorialCheckPurchase::DoRequestOffline()
{
    const auto rewards = ShopDB::Get().GetDef(param.productId).rewards();
    // Guards the access to rewards[0] below.
    Require(!rewards.empty(), "Product {0} gives nothing.", param.productId);
    UnifiedChangedUtil::ModifyGem(*result.changed, rewards[0].quantity);
}
