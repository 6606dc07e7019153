/*
 * Answers four player requests without a server: a new icon, a new name, a tutorial's reward and a
 * tutorial purchase. Checks come first, then gems, rewards and tutorial marks are recorded in
 * result.changed through UnifiedChangedUtil. The icon and the name are also written straight into
 * the player's own guild entry.
 */
#include "DB/MiscDB.h"
#include "DB/ShopDB.h"
#include "DB/TutorialRewardsDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Text/QvUtilText.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Protocol/OfflineOpponents.h"
#include "Protocol/PlayerCommands.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>

void NetChangeIcon::DoRequestOffline()
{
    result.selectedIconId = param.selectedIconId;
    IGuildManager::Get().self()->portrait = param.selectedIconId;
}

static bool IsTaken(const std::string& name)
{
    // The opponents' uids run from 1 to people, both included.
    for (int64_t uid = 1; uid <= OfflineOpponents::people; uid++)
        if (TextUtil::IsSameName(name, OfflineOpponents::GetName(uid)))
            return true;
    return false;
}

void NetChangePlayerName::DoRequestOffline()
{
    if (IsTaken(param.name))
        Refuse(ErrorCode::PlayerNameAlreadyExist);
    // The first name is free; a later change costs gems.
    if (!param.create)
        UnifiedChangedUtil::ModifyGem(*result.changed, -MiscDB::Get().playerRenameCost());
    IGuildManager::Get().self()->name = param.name;    // his guild knows it, too
}

// A tutorial that has given its rewards has begun. One that begins again gives none.
void NetGetTutorialReward::DoRequestOffline()
{
    const auto& saved = IPlayerManager::Get().GetPlayerData().savedTutorials;
    const std::string id = std::to_string(param.tutorialId);
    // Tutorial 7 has begun if S7 or E7 is saved. Ids of 0 or less skip this test and are not saved
    // below.
    if (param.tutorialId > 0 && (std::ranges::count(saved, "S" + id) || std::ranges::count(saved, "E" + id)))
        return;
    const TutorialRewardsDef* row = TutorialRewardsDB::Get().FindDef(param.tutorialId);
    // developerRewards, when set, replace those of the table; without a row the list is empty.
    UnifiedChangedUtil::CreateRewards(
        *result.changed, param.developerRewards.value_or(row ? row->rewards() : std::vector<Reward>()));
    if (param.tutorialId > 0)
        UnifiedChangedUtil::SaveTutorial(*result.changed, param.tutorialId, false);
}

void NetTutorialCheckPurchase::DoRequestOffline()
{
    const auto rewards = ShopDB::Get().GetDef(param.productId).rewards();
    // rewards[0] below needs at least one entry.
    Require(!rewards.empty(), "Product {0} gives nothing.", param.productId);
    UnifiedChangedUtil::ModifyGem(*result.changed, rewards[0].quantity);
}
